/*
 * Shows one head in the PlayerIconCell on the same object and lets m_Others decide what a tap
 * does. An empty list stands for the player's own head, so ShowPlayer clears it and ShowOthers
 * fills it. OnClick then opens the farthest battle, the profile of a single other player, or the
 * list when there are several.
 */
#include "features/campaign/MainStagePlayerIcon.h"

#include "engine/core/Class.h"
#include "features/campaign/MainStageManager.h"
#include "features/campaign/MainStageOtherPlayerInfoDialog.h"
#include "features/profile/OtherPlayerInfoDialog.h"
#include "features/profile/PlayerAvatarFrames.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "player.pb.h"
#include "ui/DialogManager.h"
#include "ui/PlayerIconCell.h"

namespace game {

void MainStagePlayerIcon::ShowPlayer() {
  PlayerData& player = PlayerData::Get();
  m_Others.clear();
  Get<PlayerIconCell>()->SetData(player.PlayerIcon, player.Record<PlayerAvatarFrames>().AvatarFrameId, 0);
}

void MainStagePlayerIcon::ShowOthers(const Others& others) {
  m_Others = others;
  // The list must not be empty, as front() has no meaning then.
  const ::OtherPlayerInfo& first = *others.front();
  Get<PlayerIconCell>()->SetData(first.icon(), first.avatarframeid(), 0);
}

void MainStagePlayerIcon::OnClick() {
  if (m_Others.empty()) return MainStageManager::OpenBattle(PlayerData::Get().PlayerFarestBattleID());
  if (m_Others.size() > 1)
    return DialogManager::PopDialog<MainStageOtherPlayerInfoDialog>()->OnInit(m_Others);
  ::PlayerInfoRequest who;
  who.set_uid(m_Others.front()->uid());
  who.set_formationtype(static_cast<::FormationType>(FormationType::StoryFormation));
  OtherPlayerInfoDialog::Open(who);
}

REGISTER(MainStagePlayerIcon)

}  // namespace game
