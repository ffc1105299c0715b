#include "features/playtime/OnLineRewardComponent.h"
#include "features/playtime/OnLineRewardDialog.h"
#include "features/playtime/OnLineRewardPrototype.h"
#include "features/playtime/PlayerOnLineReward.h"
#include "model/PlayerData.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"

namespace game {

TEST_F(MainScreenTest, TimeInTheGameIsRewardedOnce) {
  const int64_t gems = PlayerData::Get().GetAmount(PlayerDataKey::Diamond);
  auto* reward = engine::World::FindObject("Online")->Get<OnLineRewardComponent>();
  reward->OnReceiveBtnClick();
  EXPECT_TRUE(DialogManager::FindDialog<OnLineRewardDialog>());
  DialogManager::CloseAll();
  Play(OnLineRewardDatas[1].OnlineTime);
  reward->OnReceiveBtnClick();
  reward->OnReceiveBtnClick();
  Play(2);
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Diamond), gems + 5);
  EXPECT_EQ(PlayerData::Get().Record<PlayerOnLineReward>().Next()->Id, 2);
}

}  // namespace game
