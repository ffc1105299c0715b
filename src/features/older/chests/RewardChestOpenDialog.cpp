#include "features/older/chests/RewardChestOpenDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "data/PlayerLevelPrototype.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/album/UnitCards.h"
#include "features/older/chests/GachaTracking.h"
#include "foundation/EventManager.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "model/UnitInventory.h"
#include "ui/BaseItemCell.h"

namespace game {

void RewardChestOpenDialog::CreateChest(const ChestPrototype& chest) {
  PlayerData& player = PlayerData::Get();
  m_Chest = &chest;
  m_Rewards = chest.GenerateRewardInfo(player.PlayerLevel());
  auto& cards = player.Record<UnitInventory>();
  for (const auto& [unit, amount] : m_Rewards) cards.AddCards(unit, amount);
  cards.Save();
  Title->SetTerm(chest.LocKey);
  Chest->SetSpriteName(chest.Template);
  Chest->Host()->SetActive(true);
  Cards->Host()->SetActive(false);
}

void RewardChestOpenDialog::OnChestClick() {
  const ChestPrototype* chest = std::exchange(m_Chest, nullptr);
  if (!chest) return CloseDialog();
  EventManager::QueueEvent(ChestOpeningEvent{chest});
  PlayerData::Get().Record<PlayerHistoryTracking>().IncrementTrackedInfo(TrackedInfoKey::ChestOpenedCount);
  ShowCards(chest->LocKey.c_str(), m_Rewards);
}

void RewardChestOpenDialog::ShowCards(const char* title, const std::vector<RewardUnitStackInfo>& cards) {
  engine::PlaySound("reward.lands");
  Title->SetTerm(title);
  Chest->Host()->SetActive(false);
  Cards->Host()->SetActive(true);
  Cards->Show(cards, CardTemplate, [](BaseItemCell& cell, const RewardUnitStackInfo& stack) {
    ShowUnitCards(cell, *stack.Unit, stack.Amount);
  });
}

void LevelUpDialog::SetData() {
  const int level = PlayerData::Get().PlayerLevel();
  LevelLabel->SetText(engine::ToText(level + 1));
  const ChestPrototype* chest = RewardChestUtils::PickChest(PlayerLevels[level].Chests);
  chest ? CreateChest(*chest) : CloseDialog();
}

REGISTER(RewardChestOpenDialog)
REGISTER(LevelUpDialog)

}  // namespace game
