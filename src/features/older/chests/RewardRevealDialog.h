#pragma once

#include "engine/ui/Widgets.h"
#include "features/older/chests/ChestPrototype.h"
#include "ui/AbstractDialog.h"

namespace game {

// Cards that the player has won pop up one after another, each at a place of its own. He takes them by a tap,
// or by a finger that passes over them; who is in a hurry taps beside them.
//   DialogManager::ForceDialog<RewardRevealDialog>()->SetRewards(cards);
class RewardRevealDialog final : public AbstractDialog {
 public:
  // They are his already.
  void SetRewards(std::vector<RewardUnitStackInfo> rewards);

  engine::Ref<engine::SceneObject> PlacementsRoot;  // for each number of cards an object with as many places
  engine::Ref<engine::SceneObject> RewardParent, CardTemplate;
  float MinTimeBetweenPops = 0.15f, MaxTimeBetweenPops = 0.25f;
  float WaitBeforeAutocollect = 10;  // if a setting says that he needn't do anything
  FIELDS(AbstractDialog, PlacementsRoot, RewardParent, CardTemplate, MinTimeBetweenPops, MaxTimeBetweenPops,
         WaitBeforeAutocollect)

  void DoSingleTapCollect();
  METHODS(AbstractDialog, DoSingleTapCollect)
  void OnBackPressed() override { m_IsInAHurry = true; }

 private:
  engine::Routine Reveal(std::vector<RewardUnitStackInfo> rewards);
  void Pop(const RewardUnitStackInfo& reward, const engine::SceneObject& place);
  void Take(engine::SceneObject* card);

  std::vector<engine::Ref<engine::SceneObject>> m_Left;  // that he has yet to take
  bool m_IsInAHurry = false;
};

}  // namespace game
