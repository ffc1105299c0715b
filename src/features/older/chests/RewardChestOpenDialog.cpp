/*
 * Gives the player a chest's cards as soon as the chest appears; the tap only reveals them.
 * CreateChest rolls the contents, adds them to the inventory and saves, and keeps the list for
 * RewardRevealDialog. LevelUpDialog uses the same path with a chest from the table of levels.
 */
#include "features/older/chests/RewardChestOpenDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "data/PlayerLevelPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/older/chests/GachaTracking.h"
#include "features/older/chests/RewardRevealDialog.h"
#include "foundation/EventManager.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "model/UnitInventory.h"
#include "ui/DialogManager.h"

namespace game {

void RewardChestOpenDialog::CreateChest(const ChestPrototype& chest) {
  PlayerData& player = PlayerData::Get();
  // Keeps the address, so the chest must outlive the dialog's use of it, as a row of the table
  // does.
  m_Chest = &chest;
  m_Rewards = chest.GenerateRewardInfo(player.PlayerLevel());
  auto& cards = player.Record<UnitInventory>();
  for (const auto& [unit, amount] : m_Rewards) cards.AddCards(unit, amount);
  cards.Save();
  Title->SetTerm(chest.LocKey);
  Chest->SetSpriteName(chest.Template);
}

void RewardChestOpenDialog::OnChestClick() {
  // Taking the pointer away makes a second tap, or the back button after a tap, do nothing;
  // otherwise the opening would be counted and shown twice.
  const ChestPrototype* chest = std::exchange(m_Chest, nullptr);
  if (!chest) return;
  EventManager::QueueEvent(ChestOpeningEvent{chest});
  PlayerData::Get().Record<PlayerHistoryTracking>().IncrementTrackedInfo(TrackedInfoKey::ChestOpenedCount);
  DialogManager::PopDialog<RewardRevealDialog>()->SetRewards(m_Rewards, {}, chest->Template);
  CloseDialog();
}

void LevelUpDialog::SetData() {
  const int level = PlayerData::Get().PlayerLevel();
  // At level 4 the label says 5, while the chest comes from row 4.
  LevelLabel->SetText(engine::ToText(level + 1));
  const ChestPrototype* chest = RewardChestUtils::PickChest(PlayerLevels[level].Chests);
  // Without a chest in that row there is nothing to tap, so the dialog closes at once.
  chest ? CreateChest(*chest) : CloseDialog();
}

REGISTER(RewardChestOpenDialog)
REGISTER(LevelUpDialog)

}  // namespace game
