/*
 * Fills the new hero dialog from a card the player owns and decides when it may close.
 * SetDataByUUID starts the delay before it fills the widgets, OnBackClick ignores clicks until
 * that delay has passed, and DoHide tells whoever set the callback.
 */
#include "features/cards/NewHeroGetDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Sprite.h"
#include "features/cards/HeroIconItem.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "ui/StarComponent.h"

namespace game {

namespace {

const char* RarityTerm(int quality) {
  constexpr const char* Terms[] = {"UI/Common/Common", "UI/Common/Rare", "UI/Common/Legend",
                                   "UI/Common/Mascot"};
  // Qualities count from 1 and the array from 0, so 3 gives Legend; 0 ends up as Common and 9 as
  // Mascot.
  return Terms[std::clamp(quality, 1, 4) - 1];
}

}  // namespace

void NewHeroGetDialog::SetDataByUUID(int64_t heroUUID) {
  m_MayCloseAt = engine::Clock::RealTime() + DelayTime;
  auto hero = PlayerData::Get().GetPlayerHero(heroUUID);
  // The delay is already running here, so an unknown card leaves the widgets as they were but the
  // dialog can still be closed.
  if (!hero) return;
  const UnitPrototype& unit = *hero->UnitProto;
  Portrait->SetSpriteName(HeroIconItem::LargePortraitOf(*hero));
  RaceIcon->SetSpriteName(unit.RaceIcon());
  HeroName->SetTerm(unit.LocKey);
  HeroDes->SetTerm(unit.UnitDescription);
  Rarity->SetTerm(RarityTerm(unit.Quality));
  Stars->SetData(hero->Star);
}

void NewHeroGetDialog::OnBackClick() {
  if (engine::Clock::RealTime() >= m_MayCloseAt) DestroyDialog();
}

void NewHeroGetDialog::DoHide() {
  // The exchange empties m_closeCB before the call, so hiding again, even from inside the
  // callback, doesn't call it twice.
  if (auto closed = std::exchange(m_closeCB, nullptr)) closed();
}

REGISTER(NewHeroGetDialog)

}  // namespace game
