/*
 * Drives rewarded videos from the tap to the payout, between a fake ad network and a test server.
 * A test scripts what the network will say through Loads and Shows, starts a video through
 * ADManager or a button, and lets time pass with Play or PlayUntil before it looks at goods, tips
 * and Network.Calls. The goods come by way of the server, so they may arrive well after the video
 * has ended. Between two videos of the shop ad the tests call Rest, since that ad pauses for an
 * hour.
 */
#include "battle.pb.h"
#include "data/GameConfig.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "foundation/EventManager.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/ERewardType.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "platform/ADBtnItem.h"
#include "platform/ADManager.h"
#include "platform/ADPrototype.h"
#include "platform/AdTipsDialog.h"
#include "platform/AdvertRewards.h"
#include "platform/PlayVideoButton.h"
#include "platform/PlayerAdverts.h"
#include "testing/ContentTest.h"
#include "testing/ServerTest.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/LoadingManager.h"
#include "ui/RewardDialog.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

using Notice = engine::RewardedVideos::Notice;
using Kind = game::ERewardType;
using testing::Contains;
using testing::ElementsAre;

constexpr int ShopAd = 5, BattleAd = 10, Purse = 2013, PurseRow = 1108, Gold = 2;
const std::string PurseParameter = "1,1108";

std::string lastFor;
// Built once, when the program starts. It writes to lastFor, which has to stay above it: objects
// of one source file are built from top to bottom.
const AdvertFollowUp hear({ShopAd}, [](const AdvertReward& reward) { lastFor = reward.Parameter; });

// Appends to one string, so that a missing, doubled or swapped event shows in the text: one video
// watched to its end gives "begins 5, seen".
class Viewer final : public engine::Component {
 public:
  void OnStarted(const VideoStartedEvent& video) { Seen += "begins " + std::to_string(video.AdId); }
  void OnEnded(const VideoEndedEvent& video) { Seen += video.Finished ? ", seen" : ", left"; }
  std::string Seen;
};

class AdvertsTest : public ServerTest {
 protected:
  AdvertsTest() {
    constexpr int64_t morning = 1'800'000'000, nanoseconds = 1'000'000'000;  // 15 January 2027, 8:00
    // Comes before Login, so that the session starts at the fixed hour. The product is 1.8e18
    // nanoseconds, within the 9.2e18 that an int64_t can hold.
    engine::Clock::SetWallTimeForTest(morning * nanoseconds);
    Login();
  }

  int64_t Purses() const { return PlayerData::Get().GetItemCount(Purse); }
  static int Views(int adId) { return PlayerData::Get().Record<PlayerAdverts>().GetAdvertLookTimes(adId); }
  static bool IsWaiting() { return LoadingManager::Instance()->IsLoading(); }
  static std::string Tip() {
    auto* tip = engine::World::Find<TipDialog>();
    return tip ? tip->Text() : "";
  }
  // What a battle has brought, and the player has not taken yet.
  void PromiseGold(int amount) {
    // A reference to the server's own message, so each call adds to it: two calls before a claim
    // leave two rewards waiting.
    auto& waiting = PlayerOnServer->Kept<BattleAcceptRewardResponse>();
    ::Reward& gold = *waiting.mutable_reward()->add_reward();
    gold.set_type(::ERewardType::ResourceType);
    gold.set_id(Gold);
    gold.set_rewardcount(amount);
  }
  // Until the next video may be watched.
  void Rest() {
    constexpr int hour = 3600;
    auto settle = [this] {
      Play(1);
      ASSERT_TRUE(PlayUntil([] { return IsConnected() && HasSettled(); }));
    };
    settle();  // what the line has lost comes again, and counts from now
    // The clock jumps by the shop ad's whole pause; the frames played afterwards let the game
    // notice.
    engine::Clock::AdvanceForTest(hour);
    settle();
  }

  engine::FakeRewardedVideos& Network = engine::FakeRewardedVideos::Get();
};

TEST_F(AdvertsTest, AWatchedVideoBringsItsReward) {
  auto* viewer = Managers->Add<Viewer>();
  EventManager::AddListener<&Viewer::OnStarted>(viewer);
  EventManager::AddListener<&Viewer::OnEnded>(viewer);
  ADManager::OnClickAd(ShopAd, PurseParameter);
  ASSERT_TRUE(PlayUntil([&] { return Purses() == 1; }));
  EXPECT_THAT(
      Network.Calls,
      ElementsAre("Load(shop, " + std::to_string(PlayerData::Get().Uuid) + ", 1|5|1,1108|td)", "Show()"));
  EXPECT_EQ(viewer->Seen, "begins 5, seen");
  EXPECT_EQ(Views(ShopAd), 1);
  EXPECT_EQ(lastFor, PurseParameter);
  EXPECT_TRUE(DialogManager::FindDialog<RewardDialog>());
  Play(1);
  EXPECT_FALSE(IsWaiting());

  ADManager::OnClickAd(ShopAd, PurseParameter);  // too soon
  Play(2);
  EXPECT_EQ(Network.Calls.size(), 2u);
  // With the first one this makes three views. Three rests take the clock from 8:00 to a little
  // after 11:00, so the fourth tap is past the pause and is refused by the count alone.
  for (int views : {2, 3}) {
    Rest();
    ADManager::OnClickAd(ShopAd, PurseParameter);
    ASSERT_TRUE(PlayUntil([&] { return Purses() == views; }));
  }
  Rest();
  ADManager::OnClickAd(ShopAd, PurseParameter);
  EXPECT_EQ(Tip(), "That was the last ad for now.");
}

TEST_F(AdvertsTest, TheNetworkMayTellThingsInAnyOrder) {
  struct Case {
    std::vector<Notice> Notices;
    int Purses;
  };
  int64_t expected = 0;
  // The expected sum runs 0, 1, 1, 2. A video closed without Earned pays nothing, Earned pays even
  // when it follows Closed, and the second Closed of that case doesn't pay again.
  for (const Case& each :
       {Case{{Notice::Opening, Notice::Closed}, 0},  // left early
        Case{{Notice::Opening, Notice::Closed, Notice::Earned, Notice::Closed}, 1},
        Case{{Notice::FailedToShow}, 0}, Case{{Notice::Earned, Notice::Opening, Notice::Closed}, 1}}) {
    Network.Shows.Next(each.Notices);
    ADManager::OnClickAd(ShopAd, PurseParameter);
    Play(5);
    EXPECT_EQ(Purses(), expected += each.Purses);
    EXPECT_FALSE(IsWaiting());
    Rest();
  }
}

TEST_F(AdvertsTest, AVideoThatDoesNotComeKeepsNobodyWaiting) {
  for (int i = 0; i < 3; ++i) Network.Loads.Next(Notice::FailedToLoad);
  ADManager::OnClickAd(ShopAd, PurseParameter);
  ASSERT_TRUE(PlayUntil([&] { return Purses() == 1; })) << "it is asked for again";
  Rest();

  // This load takes 30 seconds. After 5 the player still waits, after 11 he has been let go with a
  // tip, and the 25 that follow make 36, so by then the video has arrived.
  Network.Loads.Next(Notice::Loaded, 30);
  ADManager::OnClickAd(ShopAd, PurseParameter);
  Play(5);
  EXPECT_TRUE(IsWaiting());
  Play(6);
  EXPECT_FALSE(IsWaiting());
  EXPECT_EQ(Tip(), "No ad to show right now. Try again in a moment.");
  Play(25);
  // The late one is shown the next time, if it was meant for the same.
  size_t calls = Network.Calls.size();
  bool isPlayed = false;
  // No frame is played before the checks, so a loaded video has to start and answer within the
  // call. One new network call leaves no room for another load.
  ADManager::Instance()->PlayAd(ShopAd, PurseParameter, {Nobody, [&](bool played) { isPlayed = played; }});
  EXPECT_TRUE(isPlayed);
  EXPECT_EQ(Network.Calls.size(), calls + 1);

  Rest();
  Network.Loads.Next(Notice::Loaded, 30);
  ADManager::Instance()->PlayAd(ShopAd, PurseParameter);
  Play(35);
  // The waiting video was loaded for 1,1108. A show has no parameter in its text, so 1,1109 in the
  // last call means that a new load was asked for.
  ADManager::Instance()->PlayAd(ShopAd, "1,1109");
  EXPECT_THAT(Network.Calls.back(), testing::HasSubstr("1,1109")) << "the one that waits is for other goods";
}

TEST_F(AdvertsTest, TheServerMayHearOfItLater) {
  // The video has been seen, but the server answers that it isn't ready. The game has to keep
  // asking quietly: still waiting after 5 seconds, and without a tip.
  Server.Misbehave = {.Refuse = 1, .Only = "advert.getAdvertPushInfo", .Code = AdvertNotReady};
  ADManager::OnClickAd(ShopAd, PurseParameter);
  Play(5);
  EXPECT_TRUE(IsWaiting());
  EXPECT_EQ(Tip(), "");
  Server.Misbehave = {};
  ASSERT_TRUE(PlayUntil([&] { return Purses() == 1; }, 2));

  Rest();
  Server.Misbehave = {.Refuse = 1, .Only = "advert.getAdvertPushInfo", .Code = AdvertNotReady};
  ADManager::OnClickAd(ShopAd, PurseParameter);
  Play(15);
  EXPECT_FALSE(IsWaiting()) << "nobody waits for ever";
}

TEST_F(AdvertsTest, TheFirstOneIsFreeAndEarmuffsSpareTheOthers) {
  // Each round promises 100 gold and taps the button for three times as much, so it pays 300: 5000
  // becomes 5300, 5600 and 5900. The first round is free, the second costs a ticket, the third a
  // video.
  auto more = [&] {
    PromiseGold(100);
    DialogManager::PopDialog<RewardDialog>()->SetData({RewardData(Kind::ResourceType, Gold, 100)},
                                                      {.IsThree = true});
    DialogManager::FindDialog<RewardDialog>()->ThreeTimes->OnADBtnClick();
  };
  auto gold = [] { return PlayerData::Get().GetAmount(PlayerDataKey::Gold); };
  more();
  ASSERT_TRUE(PlayUntil([&] { return gold() == 5300; }));
  Play(0.5f);
  EXPECT_EQ(gold(), 5300) << "what waited is not taken once more";
  EXPECT_TRUE(Network.Calls.empty());

  ::Item earmuffs;
  earmuffs.set_configid(ADManager::SkipTicket);
  earmuffs.set_uuid(ADManager::SkipTicket);
  earmuffs.set_count(1);
  *PlayerOnServer->Kept<Init>().add_item() = earmuffs;
  // The ticket goes to the server above and to the client here, as both have to know of it when it
  // is spent.
  PlayerData::Get().UpdateItem(earmuffs);
  more();
  ASSERT_TRUE(PlayUntil([&] { return gold() == 5600; }));
  EXPECT_EQ(PlayerData::Get().GetItemCount(ADManager::SkipTicket), 0);
  EXPECT_TRUE(Network.Calls.empty());
  more();
  ASSERT_TRUE(PlayUntil([&] { return gold() == 5900; }));
  EXPECT_THAT(Network.Calls, Contains("Show()"));
}

TEST_F(AdvertsTest, WhoHasEarmuffsMayListenAllTheSame) {
  ::Item earmuffs;
  earmuffs.set_configid(ADManager::SkipTicket);
  earmuffs.set_uuid(ADManager::SkipTicket);
  earmuffs.set_count(2);
  *PlayerOnServer->Kept<Init>().add_item() = earmuffs;
  PlayerData::Get().UpdateItem(earmuffs);
  auto offer = DialogManager::PopDialog<AdTipsDialog>();
  offer->OnInit(ShopAd, PurseParameter);
  Play(1);
  Click(offer->Watch);
  ASSERT_TRUE(PlayUntil([&] { return Purses() == 1; }));
  EXPECT_EQ(PlayerData::Get().GetItemCount(ADManager::SkipTicket), 2);

  Rest();
  offer = DialogManager::PopDialog<AdTipsDialog>();
  offer->OnInit(ShopAd, PurseParameter);
  Play(1);
  Click(offer->AdBtnItem->Host());
  // The purse and the spent ticket may arrive apart, so the tickets are counted only once
  // everything has settled.
  ASSERT_TRUE(PlayUntil([&] { return Purses() == 2 && HasSettled(); }));
  EXPECT_EQ(PlayerData::Get().GetItemCount(ADManager::SkipTicket), 1);

  offer = DialogManager::PopDialog<AdTipsDialog>();
  offer->OnInit(ShopAd, PurseParameter, {engine::Nobody, [] {}});
  Play(1);
  EXPECT_FALSE(offer->Watch->IsActive()) << "he can only decline";
  EXPECT_EQ(offer->AdBtnItem->Host()->Find("Text")->Get<engine::Localizer>()->Term, "Item/5001");
}

TEST_F(AdvertsTest, OneThatRestsForAWeekSaysSo) {
  constexpr int behindTheDoor = 14;
  ::AdvertInfo advert;
  advert.set_id(behindTheDoor);
  advert.set_lookcount(1);
  advert.set_lastlooktime(TimeUtils::GetServerTimeMS());
  // Written to the client alone, as if the ad had been seen just now. After BeginDay the count no
  // longer stands in the way but the time of the last view does, so the tip changes to the pause.
  PlayerData::Get().Record<PlayerAdverts>().Refresh(advert);
  ADManager::OnClickAd(behindTheDoor);
  EXPECT_EQ(Tip(), "That was the last ad for now.");
  PlayerData::Get().Record<PlayerAdverts>().BeginDay();
  ADManager::OnClickAd(behindTheDoor);
  EXPECT_THAT(Tip(), testing::HasSubstr("Back in"));
}

TEST_F(AdvertsTest, ALostConnectionLosesNoReward) {
  PromiseGold(100);
  Network.Shows.Next({Notice::Opening, Notice::Earned, Notice::Closed}, 5);
  ADManager::Instance()->PlayAd(BattleAd);
  Play(1);
  Server.Disconnect();
  Play(1);
  ASSERT_TRUE(PlayUntil(&HasSettled));
  // Read after the reconnection but before the video ends, since the check needs the full 300 on
  // top: three times the promised 100.
  const int64_t before = PlayerData::Get().GetAmount(PlayerDataKey::Gold);
  EXPECT_TRUE(PlayUntil([&] { return PlayerData::Get().GetAmount(PlayerDataKey::Gold) == before + 300; }));
}

TEST_F(AdvertsTest, TheButtonTellsWhenThereIsTheNextOne) {
  auto& button =
      *engine::Instantiate("UI/ADBtnItem", DialogManager::Instance()->DialogRoot)->Get<ADBtnItem>();
  button.SetData(ShopAd, PurseParameter);
  EXPECT_TRUE(button.ADNode->IsActiveSelf());
  EXPECT_FALSE(button.CoolDown->IsActiveSelf());
  Play(1);
  Click(button.Host());
  ASSERT_TRUE(PlayUntil([&] { return Purses() == 1; }));
  Play(1);
  EXPECT_FALSE(button.ADNode->IsActiveSelf());
  ASSERT_TRUE(button.CoolDown->IsActiveSelf());
  // An hour less one to ten seconds, 59:59 to 59:50, so the test doesn't depend on how long the
  // payout took.
  EXPECT_THAT(button.CDTimeLb->Get<engine::ui::Label>()->Text(), testing::StartsWith("59:5"));
  button.OnADBtnClick();
  EXPECT_THAT(Tip(), testing::StartsWith("You've had it already. Back in 59:5"));
  Rest();
  EXPECT_TRUE(button.ADNode->IsActiveSelf());
}

TEST_F(AdvertsTest, OneThatNoTableKnowsSaysSo) {
  constexpr int unknown = 99;
  ::AdvertInfo advert;
  advert.set_id(unknown);
  auto& adverts = PlayerData::Get().Record<PlayerAdverts>();
  adverts.Refresh(advert);
  EXPECT_FALSE(adverts.IsADAvailable(unknown));
  ADManager::OnClickAd(unknown);
  EXPECT_EQ(Tip(), "No ad to show right now. Try again in a moment.");
}

TEST_F(AdvertsTest, TheQuotaIsAsOfNow) {
  auto* button = engine::SceneObject::Create("Button")->Add<PlayVideoButton>();
  auto* label = engine::SceneObject::Create("PlayButtonLabel", button->Host())->Add<engine::ui::Label>();
  button->PlayButtonLabel = label;
  Play(1);
  EXPECT_EQ(label->Text(), "Watch an ad (up to 25 a day)");
  GameConfig::Change().Ads.AdVideoQuota = 7;
  EventManager::QueueEvent(VideoQuotaUpdatedEvent{});
  Play(1);
  EXPECT_EQ(label->Text(), "Watch an ad (up to 7 a day)");
}

TEST_F(ContentTest, Adverts) {
  std::set<std::pair<int, int>> known;
  // The second value is false when the pair is there already, so two rows may share an AdId only
  // on different platforms.
  for (const ADPrototype& row : AdDatas)
    EXPECT_TRUE(known.emplace(row.PlatformId, row.AdId).second) << row.Id;
}

}  // namespace

}  // namespace game
