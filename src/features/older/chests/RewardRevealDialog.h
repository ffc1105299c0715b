#pragma once

#include <variant>

#include "engine/ui/Widgets.h"
#include "features/older/chests/ChestPrototype.h"
#include "model/RewardData.h"
#include "ui/AbstractDialog.h"

namespace game {

// What the player has won pops up one after another, each at a place of its own. He takes it by a tap, or by
// a finger that passes over it; who is in a hurry taps beside it.
//   DialogManager::PopDialog<RewardRevealDialog>()->SetRewards(cards);
class RewardRevealDialog final : public AbstractDialog {
 public:
  // Cards of the older kind, and then goods and experience. They are his already. The drawing of the chest in
  // which they were stays behind them.
  void SetRewards(const std::vector<RewardUnitStackInfo>& cards, const std::vector<RewardData>& goods = {},
                  const std::string& chest = "");

  engine::Ref<engine::SceneObject> PlacementsRoot;  // for each number of cards an object with as many places
  engine::Ref<engine::SceneObject> RewardParent, CardTemplate;
  engine::Ref<engine::ui::Sprite> Chest;
  float MinTimeBetweenPops = 0.15f, MaxTimeBetweenPops = 0.25f;
  float WaitBeforeAutocollect = 10;  // if a setting says that he needn't do anything
  FIELDS(AbstractDialog, PlacementsRoot, RewardParent, CardTemplate, Chest, MinTimeBetweenPops,
         MaxTimeBetweenPops, WaitBeforeAutocollect)

  void DoSingleTapCollect();
  METHODS(AbstractDialog, DoSingleTapCollect)
  void OnBackPressed() override { m_IsInAHurry = true; }

 private:
  using Reward = std::variant<RewardUnitStackInfo, RewardData>;
  engine::Routine Reveal(std::vector<Reward> rewards);
  void Pop(const Reward& reward, const engine::SceneObject& place);
  void Take(engine::SceneObject* card);

  std::vector<engine::Ref<engine::SceneObject>> m_Left;  // that he has yet to take
  bool m_IsInAHurry = false;
};

}  // namespace game
