#include "features/campaign/MainStageOtherPlayerInfoDialog.h"
#include "features/campaign/PlayerStoryMap.h"
#include "features/campaign/StarRewardNewDialog.h"
#include "features/profile/PlayerLevelUpDialog.h"
#include "features/todaystrouble/DailyBattleDialog.h"
#include "gallery/DialogSample.h"
#include "model/PlayerData.h"
#include "reward.pb.h"

namespace gallery {

using namespace game;

const DialogSample<DailyBattleDialog> daily([](DailyBattleDialog& dialog) { dialog.OnInit(); });
const DialogSample<MainStageOtherPlayerInfoDialog> others([](MainStageOtherPlayerInfoDialog& dialog) {
  dialog.OnInit(PlayerData::Get().Record<PlayerStoryMap>().GetOhterPlayerInfo(1, 2, 3));
});
const DialogSample<StarRewardNewDialog> stars([](StarRewardNewDialog& dialog) { dialog.SetData(); });
const DialogSample<PlayerLevelUpDialog> level([](PlayerLevelUpDialog& dialog) {
  ::RewardList presents;
  ::Reward& stamina = *presents.add_reward();
  stamina.set_type(::ResourceType);
  stamina.set_id(4);
  stamina.set_rewardcount(20);
  stamina.set_totalcount(125);
  ::Reward& key = *presents.add_reward();
  key.set_type(::ItemType);
  key.set_id(4001);
  key.set_rewardcount(1);
  PlayerData::Get().LastUpLevelReward = std::make_shared<::RewardList>(std::move(presents));
  dialog.Show(15, 16);
});

}  // namespace gallery
