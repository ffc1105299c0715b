#include "battle/modes/BattleMode.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "features/campaign/MainStageManager.h"
#include "features/campaign/MainStoryBranchPrototype.h"
#include "features/campaign/PlayerStoryMap.h"
#include "features/campaign/StoryStages.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "settings/SavedFormation.h"

namespace game {

namespace {

// A battle beside the way. Its button is there until it is won.
class MainStageBranchLineLevelButton final : public engine::Component {
 public:
  int LevelId = -1;
  FIELDS(Component, LevelId)

  void OnClick() { MainStageManager::OpenBattle({BattleType::SideStory, LevelId}); }
  METHODS(Component, OnClick)

  void OnEnable() override {
    const std::vector<int>& done = PlayerData::Get().Record<PlayerStoryMap>().SlideStoryId;
    Host()->SetActive(std::ranges::count(done, LevelId) == 0);
  }
};

REGISTER(MainStageBranchLineLevelButton)

const BattleMode sideStory(
    BattleType::SideStory,
    {.Title = [](const BattleId& id) { return MainStoryBranchDatas[id.ChapterId].BattleDesc; },
     .Enemies = &StoryEnemyCards,
     .Rewards =
         [](const BattleId& id) {
           return RewardManager::GetRewardDatas(MainStoryBranchDatas[id.ChapterId].StarsRewards);
         },
     .SaveSquad =
         [](const BattleId&, const FormationData& squad) {
           squad.SaveAs(SavedFormation(EPlayerSettingKey::MainStoryBranch));
         }});

}  // namespace

}  // namespace game
