/*
 * Lets the player step through signs and grounds or pick them from a dialog. Each way ends in
 * SetData, which stores the pair and redraws everything from it, so the arrows, the preview and
 * the values that Badge() and Ground() return cannot drift apart.
 */
#include "features/guild/GuildBadgeChoice.h"

#include "engine/core/Class.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Sprite.h"
#include "features/guild/GuildBadgeBgPrototype.h"
#include "features/guild/GuildBadgePrototype.h"
#include "features/guild/GuildFlagItem.h"
#include "features/guild/GuildSeleteBadgeAndFlagDialog.h"
#include "model/PlayerNews.h"
#include "ui/DialogManager.h"

namespace game {

void GuildBadgeChoice::SetData(int badge, int ground) {
  m_Badge = badge;
  m_Ground = ground;
  Whole->SetData(badge, ground);
  Sign->SetSpriteName(GuildBadgePrototypeDatas[badge].Icon);
  SignGround->SetSpriteName(GuildBadgeBgPrototypeDatas[ground].Icon);
  // An arrow shows only if the neighbouring number has a row. That keeps the steps inside the
  // table: at badge 1 with no row 0, there is no way back.
  PreviousBadge->SetActive(GuildBadgePrototypeDatas.Contains(badge - 1));
  NextBadge->SetActive(GuildBadgePrototypeDatas.Contains(badge + 1));
  PreviousGround->SetActive(GuildBadgeBgPrototypeDatas.Contains(ground - 1));
  NextGround->SetActive(GuildBadgeBgPrototypeDatas.Contains(ground + 1));
  engine::TweenRotation::Begin(Thread, 0.5f, {0, 0, -360})->From = {};
  PlayerNews::Tell();  // whether it can be saved
}

void GuildBadgeChoice::OnChooseBadge() {
  // The other half of the badge is read when the choice arrives, not when the dialog opens.
  DialogManager::ForceDialog<GuildSeleteBadgeAndFlagDialog>()->OnInit(
      GuildChangeBadgeType::BadgeFg, m_Badge, {this, [this](int badge) { SetData(badge, m_Ground); }});
}

void GuildBadgeChoice::OnChooseGround() {
  DialogManager::ForceDialog<GuildSeleteBadgeAndFlagDialog>()->OnInit(
      GuildChangeBadgeType::BadgeBg, m_Ground, {this, [this](int ground) { SetData(m_Badge, ground); }});
}

REGISTER(GuildBadgeChoice)

}  // namespace game
