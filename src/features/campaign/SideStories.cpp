/*
 * Plugs the side stories into the shared battle code and runs their buttons on the map. ChapterId
 * of such a BattleId is the id of a MainStoryBranchDatas row, which gives the battle, the title
 * and the rewards. The won ones are shared through SlideStoryId: UpdateDone replaces that list
 * after a battle, and a button reads it when enabled.
 */
#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "engine/core/Class.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "features/campaign/MainStageManager.h"
#include "features/campaign/MainStoryBranchPrototype.h"
#include "features/campaign/PlayerStoryMap.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"

namespace game {

namespace {

// A battle beside the way. Its button is there until it is won.
class MainStageBranchLineLevelButton final : public engine::Component {
 public:
  // The id of a MainStoryBranchDatas row, passed on as ChapterId of the battle.
  int LevelId = -1;
  FIELDS(Component, LevelId)

  void OnClick() { MainStageManager::OpenBattle({BattleType::SideStory, LevelId}); }
  METHODS(Component, OnClick)

  void OnEnable() override {
    const std::vector<int>& done = PlayerData::Get().Record<PlayerStoryMap>().SlideStoryId;
    // Looked up only on enabling, so a win while the button stays enabled does not hide it by
    // itself.
    Host()->SetActive(std::ranges::count(done, LevelId) == 0);
  }
};

REGISTER(MainStageBranchLineLevelButton)

const AbstractBattlePrototype* FindRow(const BattleId& id) {
  const MainStoryBranchPrototype* row = MainStoryBranchDatas.Find(id.ChapterId);
  // The battle is found in two steps, as the branch row only names it by AreaIndex. An unknown id
  // gives null.
  return row ? PvEBattles.Find(row->AreaIndex) : nullptr;
}

std::string Title(const BattleId& id) {
  return MainStoryBranchDatas[id.ChapterId].BattleDesc;
}

std::vector<RewardData> Rewards(const BattleId& id) {
  return RewardManager::GetRewardDatas(MainStoryBranchDatas[id.ChapterId].StarsRewards);
}

void UpdateDone(const ::BattleEndRequest&, const ::BattleEndResponse& reply) {
  // The reply is taken as the complete list, so it replaces the old one. An empty list changes
  // nothing, which keeps the wins known so far.
  if (reply.sidestoryid_size() > 0)
    PlayerData::Get().Record<PlayerStoryMap>().SlideStoryId.assign(reply.sidestoryid().begin(),
                                                                   reply.sidestoryid().end());
}

const BattleMode sideStory(
    BattleType::SideStory,
    {.Rules = {.Row = &FindRow},
     .Title = &Title,
     .Rewards = &Rewards,
     .Conditions = "Battle/Ready/Aside",
     .Task = ETaskType::BattleStory,  // after the last stage they are what is left of it
     .End = &UpdateDone});

}  // namespace

}  // namespace game
