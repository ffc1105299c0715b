/*
 * Checks the player's data from the first login on: costs that the server reports, prices, stamina
 * that grows back, privileges that end, and later logins. The fixture fills State, a message of
 * the server, and Login() builds the player from it; a test that changes State and calls Login()
 * again plays a later message to the same player. The login steps and the purchase offer below
 * exist for the whole run and leave their traces in Visits and KeysOffered.
 */
#include "model/PlayerData.h"

#include "buff.pb.h"
#include "engine/text/Language.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "model/EquipData.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/ItemData.h"
#include "model/LoginStep.h"
#include "model/Price.h"
#include "model/PrivilegeData.h"
#include "model/RelicData.h"
#include "model/RelicSuitData.h"
#include "model/ResourceData.h"
#include "model/TaskProgress.h"
#include "reward.pb.h"
#include "testing/GameTest.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {

using engine::Nobody;

namespace {

constexpr int Bread = 2001, Key = 2007;  // items

// What a feature of the test keeps.
struct Visits {
  // Kept with the player, so the counts show whether a later login reached the same one.
  int FirstLogins = 0, Logins = 0;
};
bool isFaulty = false;
int KeysOffered = 0;
// Answers whether it takes care of what is missing. Only a price in keys is counted.
const PurchaseOffer keys([](const Price& price) {
  const bool isKey = price.Kind == ERewardType::ItemType && price.Id == Key;
  KeysOffered += isKey;
  return isKey;
});

// Constructed before the step that counts first logins and of the same phase, so that a count of 1
// shows that its exception didn't stop the other one.
const LoginStep faulty(LoginStep::FirstLogin, [](PlayerData&, const ::Init&) {
  if (isFaulty) throw engine::Exception("a faulty step");
});
const LoginStep first(LoginStep::FirstLogin,
                      [](PlayerData& player, const ::Init&) { ++player.Record<Visits>().FirstLogins; });
const LoginStep each(LoginStep::LoggedIn,
                     [](PlayerData&, const ::Init&) { ++PlayerData::Get().Record<Visits>().Logins; });

class PlayerDataTest : public GameTest {
 protected:
  PlayerDataTest() {
    LoadSampleTables();
    State.set_uid(7);
    State.set_playerlevel(3);
    // In milliseconds, as are the refresh times of the stamina.
    State.set_servertime(1'000'000);
    SetResource(PlayerDataKey::Gold, 100);
    SetResource(PlayerDataKey::Diamond, 1000);
    // 120 is full, so the 600 s since the refresh add nothing.
    SetResource(PlayerDataKey::Physical, 120)->set_lastrefreshtime(400'000);
    // Two stacks of the same item, seven in all.
    AddStack(1, Bread, 3);
    AddStack(2, Bread, 4);
  }
  // The flag outlives the test and would make the next logins throw as well.
  ~PlayerDataTest() override { isFaulty = false; }

  ::Resource* SetResource(PlayerDataKey key, int64_t count) {
    ::Resource* resource = nullptr;
    // Looks for an entry of this kind first, so a second call changes the resource instead of
    // adding another.
    for (::Resource& known : *State.mutable_resource())
      if (known.configid() == static_cast<int>(key)) resource = &known;
    if (!resource) resource = State.add_resource();
    resource->set_configid(static_cast<int>(key));
    resource->set_count(count);
    return resource;
  }
  void AddStack(int64_t uuid, int item, int64_t count) {
    ::Item* stack = State.add_item();
    stack->set_uuid(uuid);
    stack->set_configid(item);
    stack->set_count(count);
  }

  PlayerData& Login() {
    EXPECT_TRUE(DataManager::Instance()->BuildNativerPlayer(State));
    return PlayerData::Get();
  }
  void Hear(PlayerDataKey key) { Heard += engine::NameOf(key) + " "; }

  // Each entry is the kind, the id, how many were spent and how many the server says are left.
  static ::CostList Costs(std::initializer_list<std::array<int, 4>> costs) {
    ::CostList list;
    for (auto [type, id, spent, left] : costs) {
      ::Cost* cost = list.add_cost();
      cost->set_type(static_cast<::ERewardType>(type));
      cost->set_id(id);
      cost->set_costcount(spent);
      cost->set_count(left);
    }
    return list;
  }

  ::Init State;
  std::string Heard;
};

TEST_F(PlayerDataTest, EachPaidCostIsAnnouncedOnce) {
  PlayerData& player = Login();
  player.OnPlayerDataChangedAny += {Nobody, [this](PlayerDataKey key) { Hear(key); }};
  player.OnPlayerDataChanged(PlayerDataKey::Diamond) +=
      {Nobody, [this](PlayerDataKey) {
         Heard += std::to_string(PlayerData::Get().GetAmount(PlayerDataKey::Diamond)) + " ";
       }};
  int spent = 0;
  player.OnUpdateTaskCount += {Nobody, [&spent](const TaskProgress& progress) {
                                 // Only diamonds are counted, so the bread must not show in the
                                 // sum.
                                 if (progress.Type == ETaskType::PlayerDiamondConsume)
                                   spent += progress.Count;
                               }};

  // The listener for diamonds reads 950, so the new amount is in place before anyone is told, and
  // it is heard before the general one. The bread goes from 3 + 4 to 4. The entry of kind 4 adds
  // nothing to Heard.
  player.SpendPlayerRes(Costs({{1, 3, 50, 950}, {2, Bread, 3, 0}, {4, 100101, 1, 0}}));
  EXPECT_EQ(Heard, "950 Diamond Item ");
  EXPECT_EQ(spent, 50);
  EXPECT_EQ(player.GetItemCount(Bread), 4);

  // A sweep that raised the level: its reward has set the stamina already.
  player.OnUseCostListSpecial(Costs({{1, 4, 6, 0}, {1, 2, 60, 40}}));
  // The cost says that 0 is left, yet the stamina stays at 120, while the gold follows its entry
  // down to 40.
  EXPECT_EQ(player.GetAmount(PlayerDataKey::Physical), 120);
  EXPECT_EQ(player.GetAmount(PlayerDataKey::Gold), 40);
}

TEST_F(PlayerDataTest, TellsWhatIsMissingForAPrice) {
  Login();
  auto canPay = [](std::vector<int> price) { return Price(price).CanPay(); };
  EXPECT_TRUE(canPay({1, 2, 100}));
  EXPECT_FALSE(canPay({1, 2, 101}));
  EXPECT_TRUE(canPay({2, Bread, 7}));  // from two stacks
  EXPECT_FALSE(canPay({2, Key, 1}));
  EXPECT_FALSE(canPay({4, 100101, 0}));  // no price is paid in heroes
  ExpectError("A price needs a kind");
  // A kind and an id without an amount make no price: this is logged and can't be paid.
  EXPECT_FALSE(canPay({1, 2}));
  // CanPay() only answers; up to here nothing has been shown to the player.
  EXPECT_FALSE(DialogManager::IsDialogShowing());

  const Refusal poor = Price({1, 2, 101}).WhyNotPay();
  EXPECT_STREQ(poor.ButtonStyle("button-main"), "button-main") << "What is missing is seen at the price.";
  // Tell() is what opens the dialog.
  EXPECT_TRUE(poor.Tell());
  EXPECT_EQ(engine::World::Find<TipDialog>()->Text(), "Not enough: Gold");

  // Nobody is sent shopping by the mere sight of a price.
  EXPECT_FALSE(Price(ERewardType::ItemType, Key, 1).CanPay());
  EXPECT_EQ(KeysOffered, 0);
  // Now the player is told, and the offer for keys takes over.
  EXPECT_TRUE(Price(ERewardType::ItemType, Key, 1).WhyNotPay().Tell());
  EXPECT_EQ(KeysOffered, 1);
}

TEST_F(PlayerDataTest, StaminaRegrowsFromWhenAPointWasMissing) {
  PlayerData& player = Login();
  ResourceData& stamina = player.Resource(PlayerDataKey::Physical);
  EXPECT_EQ(stamina.LastRefreshTime, 400'000);

  RunSeconds(1);
  // The old refresh time dates from when the stamina was full. Regrowth has to start now, about 1
  // s after the login, or the long wait would bring points back at once.
  player.SetPlayerDataByKey(PlayerDataKey::Physical, 119);  // it was full
  int64_t missingSince = stamina.LastRefreshTime;
  EXPECT_NEAR(missingSince, 1'001'000, 50);
  RunSeconds(1);
  // A second missing point must not start the wait anew, or spending would cost the time already
  // waited.
  player.SetPlayerDataByKey(PlayerDataKey::Physical, 118);
  EXPECT_EQ(stamina.LastRefreshTime, missingSince);

  // The server knows better.
  SetResource(PlayerDataKey::Physical, 110)->set_lastrefreshtime(999'000);
  Login();
  // The reference from the first login still holds, because the later one updates the same object.
  EXPECT_EQ(stamina.Count, 110);
  EXPECT_EQ(stamina.LastRefreshTime, 999'000);
}

TEST_F(PlayerDataTest, StaminaComesBackAsTheServerCountsIt) {
  SetResource(PlayerDataKey::Physical, 100)->set_lastrefreshtime(600'000);  // 400 s ago; a point takes 360 s
  PlayerData& player = Login();
  auto after = [&](double seconds) {
    // The clock jumps without any frames; the two seconds after it let the game notice. They count
    // too, so each call takes 2 s more than it says.
    engine::Clock::AdvanceForTest(seconds);
    RunSeconds(2);
    return player.GetAmount(PlayerDataKey::Physical);
  };
  // 400 s are one point of 360 s and 40 s towards the next.
  EXPECT_EQ(after(0), 101);
  EXPECT_EQ(after(300), 101);
  // 40 s, 300 s and 20 s, with 2 s for each of the three calls, make 366 s: just enough for the
  // next point.
  EXPECT_EQ(after(20), 102) << "the 40 s count";
  EXPECT_EQ(after(10 * 360), 112) << "while the computer slept";
  // A battle costs 10 points; one more had come back before the server took them.
  player.OnUseCostList(Costs({{::ResourceType, static_cast<int>(PlayerDataKey::Physical), 10, 103}}));
  EXPECT_EQ(after(350), 103);
  EXPECT_EQ(after(360), 104);
  EXPECT_EQ(after(100 * 360), player.MaxPhysical());
  // With a guest card there is room for more. What came until it ended stays.
  player.UpdateLocalPrivilege(PrivilegeData::MoreStamina, TimeUtils::GetServerTimeMS() + 10 * 365'000);
  // The jump is far longer than the privilege, so only the ten points from its time go beyond 120.
  // They stay when the limit is 120 again.
  EXPECT_EQ(after(100 * 360), 130);
  EXPECT_EQ(player.MaxPhysical(), 120);
}

TEST_F(PlayerDataTest, PrivilegesEndWithTheirTimeOrTheirBattles) {
  // The same field means different things: for 6 it is a time, 5 s after the login, for 3 a number
  // of battles, and 11 has no end at 0.
  for (auto [id, param] : {std::pair{6, 1'005'000}, {3, 1}, {11, 0}}) {
    ::BuffInfo* privilege = State.add_buffinfo();
    privilege->set_buffid(id);
    privilege->set_param(param);
  }
  PlayerData& player = Login();
  auto active = [&] {
    std::string ids;
    for (int id : {6, 3, 11})
      if (player.GetPrivilegeData(id)->IsPrivilegeActive()) ids += std::to_string(id) + " ";
    return ids;
  };
  EXPECT_EQ(active(), "6 3 11 ");
  // Uses up the one battle of privilege 3 and leaves the others alone.
  player.OnRefreshPrivilege();
  EXPECT_EQ(active(), "6 11 ");
  // One second past the end of privilege 6.
  RunSeconds(6);
  EXPECT_EQ(active(), "11 ");
}

TEST_F(PlayerDataTest, ALaterLoginBringsTheSamePlayerUpToDate) {
  PlayerData& player = Login();
  // Held across the second login, to see that the item is updated and not replaced.
  auto bread = player.ItemList().front();
  player.OnPlayerDataChanged(PlayerDataKey::Gold) += {Nobody, [this](PlayerDataKey key) { Hear(key); }};

  SetResource(PlayerDataKey::Gold, 5);
  State.mutable_item(0)->set_count(30);
  EXPECT_EQ(&Login(), &player);
  // One announcement for the one change of gold; the listener from before the login is still
  // there.
  EXPECT_EQ(Heard, "Gold ");
  EXPECT_EQ(bread->Count, 30);
  EXPECT_EQ(player.Record<Visits>().FirstLogins, 1);
  EXPECT_EQ(player.Record<Visits>().Logins, 2);
}

// As after some minutes without a connection, in which the server did what the game never heard of.
TEST_F(PlayerDataTest, ALaterLoginLeavesNothingThatTheServerHasNoMore) {
  // Three cards, of which only 11 and 12 join the squad below.
  for (int64_t uuid : {11, 12, 13}) {
    ::Hero& card = *State.add_hero();
    card.set_uuid(uuid);
    card.set_configid(uuid == 11 ? "lanternkeep_01" : "gatewarden_01");
    card.set_herolevel(1);
    card.set_star(1);
  }
  ::HeroFormation& squad = *State.add_formation();
  squad.set_index(1);
  for (int64_t uuid : {11, 12}) squad.add_herouuid(uuid);
  // The entry just added has the index id - 1, which the mutable_ calls rely on.
  for (int id : {1, 2}) {
    State.add_equip()->set_configid(id);
    State.mutable_equip(id - 1)->set_level(5);
    State.add_choosebox()->set_configid(id);
    State.mutable_choosebox(id - 1)->set_count(3);
    State.add_buffinfo()->set_buffid(10 + id);
    ::RelicInfo& relic = *State.add_relic();
    relic.set_suitid(1);
    relic.set_sequence(id);
    relic.set_quality(2);
    State.add_heroskininfo()->set_heroid("unit" + std::to_string(id));
  }
  PlayerData& player = Login();
  // Puts all that a login could leave behind into one text, so that a listener can take it down as
  // well.
  auto count = [&player] {
    std::ostringstream text;
    text << player.HeroDic().Size() << " cards, " << player.Formation().At(1)->AllMembers().size()
         << " in the squad, " << player.ItemDic().Size() << " items, gear:";
    for (const auto& [id, gear] : player.EquipDic()) text << " " << id << " at " << gear->Level;
    text << ", boxes: " << player.GetAllChooseBoxData().size() << ", stars: " << player.GetRelicTotalStar()
         << ", skins:";
    for (int id : {1, 2}) text << " " << (player.GetSkinDataById("unit" + std::to_string(id)) != nullptr);
    text << ", privileges:";
    for (int id : {11, 12}) text << " " << (player.GetPrivilegeData(id) != nullptr);
    return text.str();
  };
  // If the first login were incomplete, the comparison after the second would show nothing. The
  // four stars are two relics of quality 2.
  ASSERT_EQ(count(),
            "3 cards, 2 in the squad, 2 items, gear: 1 at 5 2 at 5, boxes: 2, stars: 4, skins: 1 1, "
            "privileges: 1 1");

  // What screens hold stays, and they are told once, when all is there.
  auto card = player.GetPlayerHero(11);
  auto gear = player.GetEquipData(1);
  auto relic = FindRelic(player.RelicSuitDic(), State.relic(0));
  // Heard can equal a single count() only if the listener runs once and after every part is up to
  // date.
  player.OnPlayerDataChanged(PlayerDataKey::Hero) += {Nobody, [&](PlayerDataKey) { Heard += count(); }};
  // From here the last of each kind goes, and what stays changes: the gear falls to level 4 and
  // the relic rises to quality 3.
  State.mutable_hero()->RemoveLast();
  State.mutable_item()->RemoveLast();
  State.mutable_equip()->RemoveLast();
  State.mutable_equip(0)->set_level(4);
  State.mutable_choosebox()->RemoveLast();
  State.mutable_relic()->RemoveLast();
  State.mutable_relic(0)->set_quality(3);
  State.mutable_heroskininfo()->RemoveLast();
  State.mutable_buffinfo()->RemoveLast();
  State.mutable_formation(0)->mutable_herouuid()->RemoveLast();
  Login();
  EXPECT_EQ(
      count(),
      "2 cards, 1 in the squad, 1 items, gear: 1 at 4, boxes: 1, stars: 3, skins: 1 0, privileges: 1 0");
  EXPECT_EQ(Heard, count());
  // The same objects as before, not equal copies; the relic taken before the login shows its new
  // quality as well.
  EXPECT_EQ(player.GetPlayerHero(11), card);
  EXPECT_EQ(player.GetEquipData(1), gear);
  EXPECT_EQ(relic->Quality, 3);
}

TEST_F(PlayerDataTest, ALoginDoesNotDisturbWhoChoosesHisSquad) {
  ::HeroFormation& squad = *State.add_formation();
  squad.set_index(1);
  squad.add_herouuid(1);
  auto formation = Login().Formation().At(1);
  // The player's own choice, which the server hasn't been told of.
  formation->HeroIDS = {2, 3};
  // The server sends the same squad as before, so there is no news and the choice stays.
  Login();
  EXPECT_EQ(formation->HeroIDS, (std::vector<int64_t>{2, 3}));
  // Now its list differs from the one it sent last, and it replaces the choice.
  squad.add_herouuid(4);  // the server has news
  Login();
  EXPECT_EQ(formation->HeroIDS, (std::vector<int64_t>{1, 4}));
}

TEST_F(PlayerDataTest, AFaultyFeatureDoesNotSpoilTheLogin) {
  isFaulty = true;
  // Has to come before Login(), in which the step throws.
  ExpectError("a faulty step");
  EXPECT_EQ(Login().Record<Visits>().FirstLogins, 1);
}

}  // namespace

}  // namespace game
