#pragma once

#include "engine/ui/Widgets.h"
#include "features/older/chests/ChestPrototype.h"
#include "ui/AbstractDialog.h"

namespace game {

struct ChestOpeningEvent {
  const ChestPrototype* ChestProto;
};

// A chest that the player opens with a tap. RewardRevealDialog shows the cards that were in it.
//   DialogManager::ForceDialog<RewardChestOpenDialog>()->CreateChest(chest);
class RewardChestOpenDialog : public AbstractDialog {
 public:
  // What is in it is the player's from now on.
  void CreateChest(const ChestPrototype& chest);

  engine::Ref<engine::Localizer> Title;
  engine::Ref<engine::ui::Sprite> Chest;
  FIELDS(AbstractDialog, Title, Chest)

  void OnChestClick();
  METHODS(AbstractDialog, OnChestClick)
  void OnBackPressed() override { OnChestClick(); }

 private:
  const ChestPrototype* m_Chest = nullptr;  // none once it was opened
  std::vector<RewardUnitStackInfo> m_Rewards;
};

// The chest that comes with a new level, just before the player has reached it.
class LevelUpDialog final : public RewardChestOpenDialog {
 public:
  void SetData();

  engine::Ref<engine::ui::Label> LevelLabel;
  FIELDS(RewardChestOpenDialog, LevelLabel)
};

}  // namespace game
