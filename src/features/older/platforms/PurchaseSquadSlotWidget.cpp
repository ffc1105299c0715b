/*
 * Shows the board for one squad place that isn't open yet and opens that place on a tap.
 * SlotToOpen decides for both Refresh and OnPurchaseSlot, so what is shown and what a tap may do
 * follow the same rule; SquadDotsGrid asks it too. Init chooses the place, Refresh fills the board
 * for it.
 */
#include "features/older/platforms/PurchaseSquadSlotWidget.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "features/older/OlderPrice.h"
#include "features/oldmaps/SquadSlotPrototype.h"
#include "model/PlayerData.h"
#include "model/PlayerNews.h"
#include "model/PlayerSquads.h"
#include "ui/CostCell.h"

namespace game {

namespace {

bool IsOldEnough(const SquadSlotPrototype& slot) {
  return PlayerData::Get().PlayerLevel() >= slot.LevelUnlock;
}

Price PriceOf(const SquadSlotPrototype& slot) {
  return OlderPrice(slot.SkipCurrency, slot.SkipCost);
}

}  // namespace

const SquadSlotPrototype* PurchaseSquadSlotWidget::SlotToOpen(int squadIndex) {
  if (squadIndex >= std::min(GameConfig::Get().Squads.MaxSquads, SquadSlots.Size())) return nullptr;
  const SquadSlotPrototype& slot = SquadSlots.At(squadIndex);
  const auto squad = PlayerSquads::GetSquad(squadIndex);
  // A place that is open from the start has LevelUnlock 0. Any other needs a squad with
  // SeenUnlock, whatever the player's level.
  return slot.LevelUnlock == 0 || (squad && squad->SeenUnlock) ? nullptr : &slot;
}

void PurchaseSquadSlotWidget::Init(int squadIndex) {
  // The view calls this on each update, so only a change of index asks for a refresh.
  if (std::exchange(m_Index, squadIndex) != squadIndex) RefreshSoon();
}

void PurchaseSquadSlotWidget::Refresh() {
  const SquadSlotPrototype* slot = SlotToOpen(m_Index);
  Board->SetActive(slot);
  if (!slot) return;
  SquadLabel->SetTerm("SQUAD_ID_" + std::to_string(m_Index + 1));
  LevelLabel->SetParameter("Value", std::to_string(slot->LevelUnlock));
  const bool isOldEnough = IsOldEnough(*slot);
  LevelLabel->Host()->SetActive(!isOldEnough);
  UnlockNowButton->SetActive(isOldEnough);
  GemButton->SetActive(!isOldEnough && GameConfig::Get().Squads.AllowGemUnlock);
  Cost->SetData(PriceOf(*slot));
}

void PurchaseSquadSlotWidget::OnPurchaseSlot() {
  const SquadSlotPrototype* slot = SlotToOpen(m_Index);
  // From the unlock level on, the price isn't looked at.
  if (!slot || (!IsOldEnough(*slot) && PriceOf(*slot).WhyNotPay().Tell())) return;
  PlayerData::Get().Record<PlayerSquads>().SeenUnlocks.push_back(m_Index);
  PlayerNews::Tell();
}

REGISTER(PurchaseSquadSlotWidget)

}  // namespace game
