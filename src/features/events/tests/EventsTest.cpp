/*
 * Plays the events through with a moving clock and a test server, then checks goods, letters and
 * what the hub shows. The fixture counts the days in m_Day, and its two ways of waiting only go
 * forward, so a test names its days in ascending order. Open brings up a new hub, and Press clicks
 * a button on the panel that it chose. Several tests send commands directly as well, to ask for
 * what the dialogs wouldn't offer. The last test reads the tables instead of playing.
 */
#include "activity.pb.h"
#include "activity_flowers.pb.h"
#include "activity_list.pb.h"
#include "battle/modes/BattleCommands.h"
#include "engine/text/Localizer.h"
#include "features/arena/ArenaPvPBattleManager.h"
#include "features/bag/ItemNumberSelectDialog.h"
#include "features/events/ActivityCommands.h"
#include "features/events/ActivityPrototype.h"
#include "features/events/FlowerLevelPrototype.h"
#include "features/events/FlowerPKPrototype.h"
#include "features/events/FlowerTimesPrototype.h"
#include "features/events/PlayerSignActivity.h"
#include "features/events/RoulettePrototype.h"
#include "features/events/SevendayRewardMainDialog.h"
#include "features/events/SevendayRewardPrototype.h"
#include "features/events/TreePrototype.h"
#include "features/events/TurntableDrawUIControl.h"
#include "features/sevendays/PlayerSevenDayTasks.h"
#include "features/sevendays/SevenDayCommands.h"
#include "foundation/TimeUtils.h"
#include "mail.pb.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "platform/ADManager.h"
#include "server/Event.h"
#include "server/Tasks.h"
#include "testing/ContentTest.h"
#include "testing/MainScreenTest.h"
#include "ui/CountPicker.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RewardDialog.h"
#include "ui/UILoopTitleGrid.h"

namespace game {
namespace {

constexpr int Boat = 60003, Lantern = 60005, Fish = 60008, Poppy = 60009, Bluebell = 60010;

class EventsTest : public MainScreenTest {
 protected:
  // The game stays open meanwhile. The first day is day 1.
  void WaitUntilDay(int day) {
    // Each day is played for a while before the next one begins, so that its changes reach the
    // player. For a day already reached nothing happens.
    for (; m_Day < day; ++m_Day) {
      engine::Clock::AdvanceForTest(SecondsOfDay);
      Play(2);
      PlayUntil(&HasSettled);
    }
  }
  void StayAwayUntilDay(int day) {
    // Skips to the eve of the day, and the loop of WaitUntilDay adds the last one before anything
    // is played. From day 11 to day 14 that is 2 days and then 1. The day must lie ahead.
    engine::Clock::AdvanceForTest((day - m_Day - 1) * SecondsOfDay);
    m_Day = day - 1;
    WaitUntilDay(day);
  }
  // Given on the server first, and its answer is then handled as a real one would be, so both
  // sides count the same. No window opens that could cover the hub.
  void Own(int item, int count) {
    ReceiveSignResponse gift;
    PlayerOnServer->Give({ItemType, item, count}, gift);
    RewardManager::HandleRewardList(gift.rewardlist(), {.OpenWnd = false});
  }
  // Waits, as the bad line fails one command in two seconds only, and the next ones shall be hit, too.
  SevendayRewardMainDialog* Open() {
    // Closing everything makes the hub choose anew: the first event with news, or else the first
    // one. Press therefore acts on that event, not on one chosen earlier.
    DialogManager::CloseAll();
    FeatureDoor::Enter("Events");
    Play(3);
    return DialogManager::FindDialog<SevendayRewardMainDialog>();
  }
  // On the panel that is shown.
  void Press(const std::string& button) {
    const engine::SceneObject* panels = Open()->Panels;
    // The path of the button starts at the active panel, so the same path may exist on others.
    for (int i = 0; i < panels->ChildCount(); ++i)
      if (panels->Child(i)->IsActive()) Click(panels->Child(i)->Find(button));
    PlayUntil(&HasSettled);
    Play(1);
  }
  static int64_t Count(int item) { return PlayerData::Get().GetItemCount(item); }
  static ::Activity& Event(ActivityTag tag) { return PlayerData::Get().Record<PlayerActivities>().Of(tag); }

  // What lies in the last letter of this kind.
  std::map<int, int64_t> InLetter(int kind) {
    std::map<int, int64_t> goods;
    for (const ::PlayerMail& mail : PlayerOnServer->Kept<GetAllMailResponse>().mail())
      if (mail.mailid() == kind) {
        // Emptied at each match, so the last letter wins. Equal goods within one letter are added
        // up, which means that the size of the result counts kinds of goods and not pieces.
        goods.clear();
        for (const Reward& reward : mail.rewardlist().reward()) goods[reward.id()] += reward.rewardcount();
      }
    return goods;
  }

 private:
  static constexpr int SecondsOfDay = 24 * 3600;
  int m_Day = 1;
};

TEST_F(EventsTest, TheyComeEndAndComeAgain) {
  // Each event lasts a week and the round takes four, so the lanterns of day 8 return on day 36.
  // They share that week with the seven dry days, but presents are listed first.
  const std::map<int, std::string> beginnings = {
      {8, "Lanterns"}, {15, "Wheel"}, {22, "Tree"}, {29, "Flowers"}, {36, "Lanterns"}};
  EXPECT_FALSE(FeatureDoor::IsOpen("Events"));
  for (const auto& [day, panel] : beginnings) {
    WaitUntilDay(day);
    ASSERT_TRUE(FeatureDoor::IsOpen("Events")) << day;
    EXPECT_EQ(Open()->CurLeftCell().Look.Name, panel) << day;
  }
  // The one that he looks at ends.
  ASSERT_TRUE(DialogManager::FindDialog<SevendayRewardMainDialog>());
  // The hub is left open from day 36 on and not entered again. Its own Refresh has to notice that
  // the lanterns are over and go on to the wheel.
  WaitUntilDay(43);
  EXPECT_EQ(DialogManager::FindDialog<SevendayRewardMainDialog>()->CurLeftCell().Look.Name,
            std::string("Wheel"));
}

TEST_F(EventsTest, ALanternForEachDayAndNoneIsLost) {
  constexpr int token = 2001, whetstone = 6101;
  WaitUntilDay(8);
  EXPECT_TRUE(FeatureDoor::HasNews("Events"));
  const int64_t tokens = Count(token);
  Press("Lanterns/Day1/Lit/Claim");
  EXPECT_EQ(Count(token), tokens + 1);
  EXPECT_FALSE(FeatureDoor::HasNews("Events"));

  // Day 10 is the third day of the lanterns. Day 2 has gone by unclaimed, so its button now asks
  // for an advert.
  WaitUntilDay(10);
  const int64_t whetstones = Count(whetstone);
  Press("Lanterns/Day2/Missed/AD");
  EXPECT_TRUE(PlayUntil([&] { return Count(whetstone) == whetstones + 4; }));
  EXPECT_EQ(PlayerData::Get().Record<PlayerSignActivity>().Activities().Find(1)->StateOf(2),
            RewardReceiveState::OnReceive);

  // Not without the advert, and not twice.
  WaitUntilDay(11);
  const int64_t fish = Count(Fish);
  // On the fourth day, day 1 is already claimed, day 3 was missed and day 5 is still to come. The
  // server has to refuse each of them.
  for (int day : {1, 3, 5}) {
    ReceiveSignRequest request;
    request.set_id(1);
    request.set_day(day);
    ReceiveSignActivityRewardCommand.Send(request);
    PlayUntil(&HasSettled);
  }
  EXPECT_EQ(Count(Fish), fish);

  // Lands on the seventh day without having been there on the fifth and sixth.
  StayAwayUntilDay(14);
  const auto& lanterns = *PlayerData::Get().Record<PlayerSignActivity>().Activities().Find(1);
  EXPECT_EQ(lanterns.StateOf(7), RewardReceiveState::Receive) << "the last day, whoever missed one";
  WaitUntilDay(15);
  EXPECT_EQ(InLetter(server::Event::LeftLying).size(), 5u) << "those of days 3 to 7";
  // The second round begins on day 36. He looks in on that day, claims nothing and returns when it
  // has ended.
  StayAwayUntilDay(36);
  StayAwayUntilDay(43);
  EXPECT_EQ(InLetter(server::Event::LeftLying).size(), 7u) << "all, for who came on the first day only";
}

TEST_F(EventsTest, EachRowOfPresentsHasAPageAndAMark) {
  // Adds a second activity beside row 1, which must stay in the table because the test shows both.
  ASSERT_EQ(SevendayRewardDatas.Read(R"({"td_sevenday_reward_data": [
    {"id": 2, "lastTime": 2, "reward": [4200, 4201], "icon": "event-tree", "name": "SevenDays/Title"}]})",
                                     AnyTable::Absent::Stay),
            "");
  Messages<::SignActivityInfo> both;
  for (int id : {1, 2}) {
    ::SignActivityInfo& row = *both.Add();
    row.set_id(id);
    row.set_loginday(1);
  }
  // Day 1 of the first activity is taken, so only the second one has news. The hub must open with
  // that one although it is listed later.
  both[0].add_receiveid(1);
  PlayerData::Get().Record<PlayerSignActivity>().Load(both);
  SevendayRewardMainDialog* hub = Open();
  auto name = [hub] { return hub->Panels->Find("Lanterns/Name")->Get<engine::Localizer>()->Term; };
  EXPECT_EQ(name(), "SevenDays/Title") << "the one that has news";
  // Both use the panel Lanterns, which stays active throughout. The new name appears only if the
  // choice of another cell redraws it.
  Click(hub->Events->Host()->Child(0));
  Play(1);
  EXPECT_EQ(name(), "Activity/Lanterns");
  EXPECT_FALSE(hub->Events->Host()->Child(0)->Find("RedPoint")->IsActive());
  EXPECT_TRUE(hub->Events->Host()->Child(1)->Find("RedPoint")->IsActive());
}

TEST_F(EventsTest, EachPrizeOfTheWheelIsWonOnce) {
  WaitUntilDay(15);
  // A turn costs a fish, and without one no prize may appear.
  Press("Turn");
  EXPECT_FALSE(DialogManager::FindDialog<RewardDialog>()) << "he has no fish";
  Own(Fish, 40);
  // Asked anew each time: the server makes its list again at each login.
  auto wheel = [this] { return Event(ActivityTag::ChristmasRouletteActivity).christmasroulette(); };
  const int64_t before = Count(Fish);
  // One repetition of the command must not cost a second fish.
  Server.Misbehave = {.Repeat = 1, .Only = "activity_list.turn"};
  Press("Turn");
  EXPECT_EQ(Count(Fish), before - 1);
  EXPECT_FALSE(DialogManager::FindDialog<RewardDialog>()) << "it still turns";
  EXPECT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }, 5));

  // The best one brings the next wheel, at the latest after all others.
  for (int turns = 1; wheel().id() == 1; ++turns) {
    ASSERT_LT(turns, 8);
    EXPECT_TRUE(wheel().receiveindex().empty() || wheel().receiveindex_size() == turns);
    ChristmasRouletteStartCommand.Send();
    PlayUntil(&HasSettled);
  }
  EXPECT_EQ(wheel().id(), 2);
  EXPECT_TRUE(wheel().receiveindex().empty());

  // It is refused when the event is over, and he can try again.
  const int64_t left = Count(Fish);
  // A refused turn costs nothing. The next one has to work, so the refusal must not leave the
  // wheel locked.
  Server.Misbehave = {.Refuse = 1, .Only = "activity_list.turn", .Code = 6};
  Press("Turn");
  EXPECT_EQ(Count(Fish), left);
  Server.Misbehave = {};
  Press("Turn");
  EXPECT_EQ(Count(Fish), left - 1);
  // Comes about a second after the turn began, while the wheel is still moving. The prize has to
  // be shown without waiting for it to rest.
  PressKey(engine::Key::Escape);
  Play(1);
  EXPECT_FALSE(DialogManager::FindDialog<SevendayRewardMainDialog>()->IsShowing());
  EXPECT_TRUE(DialogManager::FindDialog<RewardDialog>()) << "who leaves sees it, too";
}

TEST_F(EventsTest, TheTreeGrowsAndBeginsAnew) {
  constexpr int velvet = 2004, key = 4001;
  WaitUntilDay(22);
  Own(Lantern, 3);
  auto tree = [this]() -> const ::ChristmasTree& {
    return Event(ActivityTag::ChristmasTreeActivity).christmastree();
  };
  // Three times the same item has to bring 300 experience, so one Lantern is worth 100. The four
  // levels use up 40 + 60 + 80 + 100 = 280, which leaves the 20 checked below.
  for (int i = 0; i < 3; ++i) {
    ChristmasTreeAddExpRequest request;
    request.set_itemid(Lantern);
    ChristmasTreeAddExpCommand.Send(request);
    PlayUntil(&HasSettled);
  }
  EXPECT_EQ(tree().level(), 4);  // 40, 60, 80 and 100 of 300
  EXPECT_EQ(tree().exp(), 20);

  EXPECT_TRUE(FeatureDoor::HasNews("Events"));
  const int64_t diamonds = PlayerData::Get().GetAmount(PlayerDataKey::Diamond);
  Press("Next/TakeIt");
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Diamond), diamonds + 10);
  Play(2);
  const int64_t keys = Count(key);
  ChristmasTreeGetRewardRequest first;
  first.set_level(1);
  // The same level is asked for twice, and only one key may come of it.
  for (int i = 0; i < 2; ++i) {
    ChristmasTreeGetRewardCommand.Send(first);
    PlayUntil(&HasSettled);
  }
  EXPECT_EQ(Count(key), keys + 1);

  // These are not hung on the tree. They must survive its end and still be there on day 50, four
  // weeks after day 22, when the next tree starts at level 0.
  Own(Boat, 5);
  WaitUntilDay(29);
  EXPECT_EQ(InLetter(server::Event::LeftLying).size(), 5u);
  EXPECT_EQ(InLetter(server::Event::LeftLying).count(velvet), 0u);
  WaitUntilDay(50);
  EXPECT_EQ(Count(Boat), 5);
  EXPECT_EQ(tree().level(), 0);
}

// While the tree is on, a won story battle brings one Boat.
TEST_F(EventsTest, WhoeverWinsFindsSomethingOnTheRoad) {
  MayDiffer.insert({"stage 1-1-1"});
  WaitUntilDay(22);
  StartBattle({BattleType::Story, 1, 1, 1}, PlayerData::Get().Formation().At(1)->MemberUuids());
  WinBattle();
  EXPECT_EQ(Count(Boat), 1);
}

// The same week and the same formation as in the test before, but another type of battle, so the
// type alone must keep the Boat away.
TEST_F(EventsTest, NothingIsFoundInADuel) {
  WaitUntilDay(22);
  PlayerData::Get().Record<ArenaPvPBattleManager>().Rival.Uid = 10'000'000'000'101;
  StartBattle({BattleType::TestBattle}, PlayerData::Get().Formation().At(1)->MemberUuids());
  WinBattle();
  EXPECT_EQ(Count(Boat), 0) << "It is free, as often as he likes.";
}

TEST_F(EventsTest, FlowersMakeFriendsAndTheWinnersShareThePrize) {
  constexpr int prize = 14;
  WaitUntilDay(29);
  Own(Poppy, 12);
  Own(Bluebell, 8);
  Press("People/First/Give");
  auto* picker = DialogManager::FindDialog<ItemNumberSelectDialog>();
  ASSERT_TRUE(picker);
  EXPECT_EQ(picker->Verb->Term, "Events/Flowers/Give");
  // He owns 12, yet the picker must stop at the limit of 10 for one gift, so 12 - 10 = 2 are left.
  picker->Picker->OnMax();
  picker->OnClickYesBtn();
  PlayUntil(&HasSettled);
  EXPECT_EQ(Count(Poppy), 2) << "ten at once";
  auto flowers = [this]() -> const auto& {
    return Event(ActivityTag::SendFlowerActivity).flowerinfo();
  };
  EXPECT_EQ(flowers().intimacy(0).level(), 2);

  constexpr int whetstone = 6101;
  const int64_t whetstones = Count(whetstone);
  const engine::SceneObject* presents = Open()->Panels->Find("Flowers/Paper/TimesRewards");
  // The list is sorted with the greatest number first, so the last child is the reward for 5
  // flowers. Ten have been given, which makes it claimable.
  const engine::SceneObject* forFive = presents->Child(presents->ChildCount() - 1);
  Click(forFive->Find("Reward"));
  PlayUntil(&HasSettled);
  EXPECT_EQ(Count(whetstone), whetstones + 5);

  // The second one gets 8, which brings the total to 10 + 8 = 18 flowers.
  ActivityFlowerSendFlowerRequest request;
  request.set_id(2);
  request.set_count(8);
  SendFlowerCommand.Send(request);
  PlayUntil(&HasSettled);
  EXPECT_EQ(flowers().intimacy(1).exp(), 8);
  // Row 3 isn't reached with 18 flowers. The panel would only preview it, so the request is sent
  // directly to see the server refuse it. The list still holds just the reward for 5.
  ActivityFlowerGetRewardRequest tooMany;
  tooMany.set_id(3);
  GetFlowerRewardCommand.Send(tooMany);
  PlayUntil(&HasSettled);
  EXPECT_EQ(flowers().receivedlist_size(), 1);

  WaitUntilDay(36);
  // With 18 flowers the reward for 15 was reached but not taken, so it comes by letter. The prize
  // of the contest lies in a letter of its own kind.
  EXPECT_EQ(InLetter(server::Event::LeftLying).size(), 1u) << "for 15 flowers";
  EXPECT_EQ(InLetter(prize).size(), 2u);
}

TEST_F(EventsTest, EachDryDayHasItsTasks) {
  MayDiffer.insert({"task", "promotion task"});
  constexpr int fights = 511, whetstone = 6101;
  // A second row with the type of the week. RowsOf finds both rows by that type, so the same week
  // is listed under two names.
  ASSERT_EQ(ActivityPrototypeDatas.Read(
                R"({"td_activity_data": [{"id": 5, "type": 4, "activityName": "SevenDays/Title"}]})",
                AnyTable::Absent::Stay),
            "");
  WaitUntilDay(36);
  SevendayRewardMainDialog* hub = Open();
  EXPECT_EQ(hub->Events->Host()->ChildCount(), 3) << "the lanterns, and both names of the week";
  // Counted on the server alone, so the client knows nothing of the fights until the list is
  // fetched.
  server::CountForTasks(*PlayerOnServer, {ETaskType::BattleStory, 3});
  GetActivityListCommand.Fetch();
  PlayUntil(&HasSettled);
  const auto& week = PlayerData::Get().Record<PlayerSevenDayActivity>();
  EXPECT_TRUE(week.HasTaskCanGet());
  const int64_t whetstones = Count(whetstone);
  // Claimed twice, paid once: the whetstones may rise by 4 and not by 8. With that no task is left
  // to claim.
  for (int i = 0; i < 2; ++i) {
    ReceiveActivityWeeklyRewardRequest request;
    request.set_id(fights);
    ReceiveActivityWeeklyRewardCommand.Send(request);
    PlayUntil(&HasSettled);
  }
  EXPECT_EQ(Count(whetstone), whetstones + 4);
  EXPECT_FALSE(week.HasTaskCanGet());
}

TEST_F(EventsTest, ARouletteComesToRestInTheMiddleOfASector) {
  auto* wheel = engine::SceneObject::Create("Wheel")->Add<TurntableDrawUIControl>();
  // Eight equal sectors of 45 degrees make the full circle.
  wheel->allAngel = std::vector<float>(8, 45);
  int rests = 0;
  constexpr int last = 7, newer = 9;
  // Sector 7 comes twice, to see that a wheel already resting there still turns and reports again.
  // Sector 9 doesn't exist and has to end at the last one, 7.
  for (int sector : {2, 0, last, last, newer}) {
    wheel->OnSetIndex(sector, {Nobody, [&rests] { ++rests; }});
    const int before = rests;
    ASSERT_TRUE(PlayUntil([&] { return rests > before; }, 30));
    // The wheel starts half a sector before the top, so sector 2 rests at 2 * 45 - 22.5 = 67.5
    // degrees. For sector 7 the 292.5 become -67.5, as remainder brings angles between -180 and
    // 180.
    const float expected = std::remainder(45.f * static_cast<float>(std::min(sector, last)) - 22.5f, 360.f);
    // The difference is reduced once more, so that angles a whole turn apart count as equal.
    EXPECT_NEAR(std::remainder(wheel->Host()->LocalEuler().z - expected, 360.f), 0, 0.1f) << sector;
  }
}

// Checks the tables for what would show only late in play: a missing text or picture, or a
// reference to something that isn't there.
TEST_F(ContentTest, Events) {
  HasText(ActivityPrototypeDatas, &ActivityPrototype::ActivityName);
  HasText(SevendayRewardDatas, &SevendayRewardPrototype::Name);
  HasText(SevendayRewardDatas, &SevendayRewardPrototype::Desc);
  HasPicture(SevendayRewardDatas, &SevendayRewardPrototype::Icon);
  HasText(FlowerPKDatas, &FlowerPKPrototype::WinTitle);
  HasText(FlowerPKDatas, &FlowerPKPrototype::WinContent);
  // The next wheel must be a row of the same table, or the best prize would lead nowhere.
  Refers(RoulettePrototypeDatas, &RoulettePrototype::NextId, RoulettePrototypeDatas);
  // Type and id are checked together, as an id says nothing without its type. A failure names the
  // wheel's row.
  for (const RoulettePrototype& row : RoulettePrototypeDatas)
    for (const RouletteRewardParam& prize : row.RewardList)
      EXPECT_TRUE(Exists(prize.RewardType, prize.RewardId)) << row.Id;
  // A decoration that adds nothing would be used up without making the tree grow.
  for (int item : TreeDecorations) EXPECT_GT(ExperienceOfDecoration(item), 0) << item;
}

}  // namespace
}  // namespace game
