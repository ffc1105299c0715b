/*
 * Checks that RewardManager puts a list of rewards into PlayerData at once, then shows it in
 * windows and calls OnFinish when the last of them ends. The fixture builds a player and a list
 * with gold and an item, to which tests add their own rewards. Finished counts the calls, so it
 * tells a missing one as well as a doubled one.
 */
#include "model/RewardManager.h"

#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/draws/NewHeroGetDialog.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "model/ERewardType.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "reward.pb.h"
#include "testing/GameTest.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/RewardDialog.h"
#include "ui/RewardShelf.h"

namespace game {

namespace {

constexpr int Token = 2001;  // an item

class RewardManagerTest : public GameTest {
 protected:
  RewardManagerTest() {
    LoadSampleTables();
    ::Init state;
    state.set_uid(7);
    DataManager::Instance()->BuildNativerPlayer(state);
    ::Reward& gold = Add(ERewardType::ResourceType, 2, 500);
    gold.mutable_resource()->set_configid(2);
    // The model takes 1500 from here as the new amount and does not add the 500 above.
    gold.mutable_resource()->set_count(1500);
    ::Reward& token = Add(ERewardType::ItemType, Token, 3);
    token.mutable_item()->set_uuid(90);
    token.mutable_item()->set_configid(Token);
    token.mutable_item()->set_count(3);
  }

  ::Reward& Add(ERewardType type, int id, int64_t count) {
    ::Reward* reward = Rewards.add_reward();
    // The cast keeps the number, so both enums have to agree on their values.
    reward->set_type(static_cast<::ERewardType>(type));
    reward->set_id(id);
    reward->set_rewardcount(count);
    return *reward;
  }

  ::RewardList Rewards;
  int Finished = 0;
  RewardDisplay Display{.OnFinish = {Nobody, [this] { ++Finished; }}};
};

TEST_F(RewardManagerTest, TheModelHasAllBeforeThePlayerSeesIt) {
  Add(ERewardType::Skin, 1, 1);  // comes along in silence
  *Add(ERewardType::ItemType, Token, 2).mutable_item() = Rewards.reward(1).item();
  for (int task = 0; task < 13; ++task) Add(ERewardType::PlayerExp, 0, 5);
  RewardManager::HandleRewardList(Rewards, Display);
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), 1500);
  EXPECT_EQ(PlayerData::Get().GetItemCount(Token), 3);

  auto* window = DialogManager::FindDialog<RewardDialog>();
  ASSERT_TRUE(window);
  // Gold, the item and the experience: equal rewards share a cell, 3 + 2 = 5 and 13 * 5 = 65, and
  // the skin gets none.
  ASSERT_EQ(window->Rewards->Host()->ChildCount(), 3);
  Frames(60);
  EXPECT_EQ(window->Rewards->Host()->Child(1)->Get<BaseItemCell>()->Count->Text(), "5") << "of two parts";
  EXPECT_EQ(window->Rewards->Host()->Child(2)->Get<BaseItemCell>()->Count->Text(), "65");
  EXPECT_EQ(Finished, 0);
  PressKey(engine::Key::Escape);
  EXPECT_EQ(Finished, 1);
  EXPECT_FALSE(DialogManager::IsDialogShowing());
}

TEST_F(RewardManagerTest, WhoWaitsGoesOnHoweverTheWindowEnds) {
  RewardManager::HandleRewardList(Rewards, Display);
  RewardManager::HandleRewardList(Rewards, Display);  // takes the same window
  // The first caller is told as soon as the second takes over the window; the second has to wait
  // until it closes.
  EXPECT_EQ(Finished, 1);
  DialogManager::CloseAll();
  EXPECT_EQ(Finished, 2);

  // An empty list finishes at once and opens no window.
  RewardManager::HandleRewardList({}, Display);
  EXPECT_EQ(Finished, 3);
  EXPECT_FALSE(DialogManager::IsDialogShowing());
}

TEST_F(RewardManagerTest, NewHeroesComeInOneAfterAnother) {
  for (int uuid : {70, 71}) {
    ::Hero* hero = Add(ERewardType::HeroType, 1002, 1).mutable_hero();
    hero->set_uuid(uuid);
    hero->set_configid("quill_01");
    hero->set_herolevel(1);
    hero->set_star(1);
  }
  Display.OpenObtainHeroWnd = true;
  RewardManager::HandleRewardList(Rewards, Display);
  EXPECT_TRUE(PlayerData::Get().GetPlayerHero(71)) << "the model waits for nobody";
  // Each Escape ends one hero's dialog, and the reward window only comes after the second.
  for (int hero = 0; hero < 2; ++hero) {
    EXPECT_TRUE(DialogManager::FindDialog<NewHeroGetDialog>());
    EXPECT_FALSE(DialogManager::FindDialog<RewardDialog>());
    RunSeconds(3);
    PressKey(engine::Key::Escape);
  }
  EXPECT_TRUE(DialogManager::FindDialog<RewardDialog>());
  DialogManager::CloseAll();
  // One call for the whole chain of three windows.
  EXPECT_EQ(Finished, 1);
}

}  // namespace

}  // namespace game
