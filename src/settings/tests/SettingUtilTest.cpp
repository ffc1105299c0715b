/*
 * Checks settings in both directions: a value goes in through SettingUtil or SavedFormation and is
 * then looked up in Preferences under its literal key, or read back through the getter. The
 * literal keys and texts are the contract, since a changed key would lose what players have
 * already stored. The other tests cover the change of player, defaults, rounding and the places of
 * a formation.
 */
#include "settings/SettingUtil.h"

#include "engine/io/Preferences.h"
#include "model/DataManager.h"
#include "settings/SavedFormation.h"
#include "settings/older/OlderSettingUtil.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using engine::Preferences;
using Key = EPlayerSettingKey;

// Every test begins as player 42 on account ann, hence the prefixes in the expected keys.
class SettingUtilTest : public GameTest {
 protected:
  SettingUtilTest() {
    SettingUtil::UsePlayer(42);
    SettingUtil::UseAccount("ann");
  }
};

ENUM(Feature, SHOP, SIGN = 9);

// Earlier versions have written these keys; they must be found again.
TEST_F(SettingUtilTest, KeysStayAsTheyAre) {
  SettingUtil::SetPlayerInt(Key::GiftRecharge, 1, 7);
  EXPECT_EQ(Preferences::Int("Player_42_GiftRecharge_7_INT"), 1);
  EXPECT_EQ(SettingUtil::GetPlayerInt(Key::GiftRecharge, 7), 1);
  EXPECT_EQ(SettingUtil::GetPlayerInt(Key::GiftRecharge), 0);

  // 9007199254740993 is the first whole number a double can't hold. A detour through one would
  // give ...992 and fail here.
  int64_t precise = (1LL << 53) + 1;
  SettingUtil::SetPlayerLong(Key::GiftLastPushTime, precise, 7);
  EXPECT_EQ(Preferences::Text("Player_42_GiftLastPushTime_7_LONG"), std::to_string(precise));
  EXPECT_EQ(SettingUtil::GetPlayerLong(Key::GiftLastPushTime, 7), precise);
  SettingUtil::DeletePushGiftKey(7);
  EXPECT_EQ(SettingUtil::GetPlayerLong(Key::GiftLastPushTime, 7), 0);

  // The key ends in the enumerator's name, not in its value 9.
  SettingUtil::SetUnLockFunctionPlayTween(Feature::SIGN, 1);
  EXPECT_TRUE(Preferences::Has("Player_42_UnLockFunctionPlayTweenSIGN"));
  // The three numbers are joined without separators: 2, 0 and 301 give 20301.
  SettingUtil::SetNewGetItem(2, 0, 301, true);
  EXPECT_EQ(Preferences::Int("Player_42_NewGetItem20301"), 1);
  // The first two numbers go into the key as 51, the other three into the value.
  SettingUtil::SetRougeLikeSetRewardIdByNpcIdAndIndex(5, 1, 2, 30, 4);
  EXPECT_EQ(Preferences::Text("Player_42_RougeLikeSetRewardIdByNpcIdAndIndex51"), "2|30|4");
  SettingUtil::SetMainUIIsFold(1);
  EXPECT_EQ(Preferences::Int("MainUI_Fold"), 1);
  SettingUtil::SetAccountString(EAccountSettingKey::Server_Uid_Map, "{}");
  EXPECT_EQ(Preferences::Text("Account_ann_Server_Uid_Map"), "{}");
}

TEST_F(SettingUtilTest, EachPlayerHasTheirOwnAndNobodyHasNone) {
  // The default is 1, so only a stored 0 tells a kept value from a missing one.
  SettingUtil::SetNewLevelUp("100101", 0);
  EXPECT_EQ(SettingUtil::GetNewLevelUp("100101"), 0);
  SettingUtil::UsePlayer(43);
  EXPECT_EQ(SettingUtil::GetNewLevelUp("100101"), 1);
  engine::DestroyNow(DataManager::Instance());  // as when the game reloads
  SettingUtil::SetNewLevelUp("100101", 0);
  OlderSettingUtil::SetEditSquadSelectHigh(false);
  EXPECT_EQ(SettingUtil::GetNewLevelUp("100101"), 1);
  EXPECT_TRUE(OlderSettingUtil::GetEditSquadSelectHigh());
}

TEST_F(SettingUtilTest, ATimeKeptAsAFloatIsNearlyRight) {
  SettingUtil::SetRougelikeDeleteEventTime(0, 1'700'000'000'123);
  // Between 2^40 and 2^41 neighbouring floats lie 131072 apart, so rounding may shift the time by
  // up to 65536. This one comes back as 1700000038912.
  EXPECT_NEAR(static_cast<double>(SettingUtil::GetRougelikeDeleteEventTime(0)), 1.7e12, 131072 / 2);
  EXPECT_EQ(SettingUtil::GetRougelikeDeleteEventTime(0) % 131072, 0);
}

TEST_F(SettingUtilTest, OnlyGuildAndSystemKeepTheirChat) {
  SettingUtil::SetChatMessageData(1, "secret");
  SettingUtil::SetChatMessageData(2, "hello");
  EXPECT_EQ(SettingUtil::GetChatMessageData(1), "");
  EXPECT_EQ(SettingUtil::GetChatMessageData(2), "hello");
  EXPECT_EQ(SettingUtil::GetChatMessageData(3), "");
}

TEST_F(SettingUtilTest, FormationsComeBackWithoutStaleCards) {
  SavedFormation boss(Key::BossBattle);
  // Six places hold the two leading cards and the first four of the list, so 5 is dropped.
  boss.Save(100, 200, {1, 2, 3, 4, 5});
  EXPECT_EQ(boss.Cards(), (std::vector<int64_t>{100, 200, 1, 2, 3, 4}));
  // Zeros are left out on reading, and unused places are overwritten with 0 so that the old cards
  // don't return.
  boss.Save(0, 200, {7});
  EXPECT_EQ(boss.Cards(), (std::vector<int64_t>{200, 7}));
  EXPECT_EQ(Preferences::Text("Player_42_BossBattle0"), "0");
  EXPECT_EQ(Preferences::Text("Player_42_BossBattle5"), "0");
  boss.Delete();
  EXPECT_FALSE(Preferences::Has("Player_42_BossBattle0"));

  // Here the place comes before the number (0, 12); for the next two keys the number comes first
  // (3, 0 and 2, 6).
  SavedFormation(Key::DailyBattle, 12).Save(9, 0, {});
  EXPECT_EQ(Preferences::Text("Player_42_DailyBattle012"), "9");
  SavedFormation(Key::RaceBattle, 3).Save(9, 0, {});
  EXPECT_EQ(Preferences::Text("Player_42_RaceBattle30"), "9");
  SavedFormation(Key::OtherRougeLikeBattle, 2).Save({1, 2, 3, 4, 5, 6, 7});
  EXPECT_EQ(Preferences::Text("Player_42_OtherRougeLikeBattle26"), "7");
  EXPECT_FALSE(Preferences::Has("Player_42_OtherRougeLikeBattle27"));
}

}  // namespace
}  // namespace game
