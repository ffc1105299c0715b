/*
 * Tests the fake services through the interfaces that the game uses, with answers scripted on the
 * fakes. Calls are recorded at once, but their answers come only when Frame or RunSeconds lets
 * time pass. The tests therefore check the state before and after such a step.
 */
#include <thread>

#include "engine/device/services/ExpansionFiles.h"
#include "engine/device/services/RewardedVideos.h"
#include "engine/device/services/SignIn.h"
#include "engine/device/services/SocialNetwork.h"
#include "engine/device/services/StoreBilling.h"
#include "engine/device/services/StoreReview.h"
#include "engine/testing/EngineTest.h"

namespace engine {

namespace {

using testing::ElementsAre;

class ServicesTest : public EngineTest {};

TEST_F(ServicesTest, AnswersComeAsScripted) {
  FakeStoreBilling& store = FakeStoreBilling::Get();
  // The first payment fails with 7 after two seconds, the second is never answered, and the third
  // works after one second. The fourth finds the script used up and gets the default answer.
  store.Payments.Next({.ErrorCode = 7}, 2).NextSilence().Next({}, 1);
  std::vector<int> answers;
  auto mainThread = std::this_thread::get_id();
  std::vector<std::string> delivered;
  store.Delivered +=
      {Nobody, [&](const StoreBilling::Delivery& delivery) { delivered.push_back(delivery.OrderKey); }};
  for (const char* order : {"late", "silent", "soon", "unscripted"})
    StoreBilling::Get().Pay("gold", order, {Nobody, [&](const StoreBilling::Payment& payment) {
                                              answers.push_back(payment.ErrorCode);
                                              EXPECT_EQ(std::this_thread::get_id(), mainThread);
                                            }});
  EXPECT_TRUE(answers.empty());  // never inside the call

  RunSeconds(3);
  // In order of arrival: "unscripted", then "soon" after one second, then "late" after two.
  // "silent" is missing.
  EXPECT_THAT(answers, ElementsAre(0, 0, 7));
  // Only payments with code 0 are delivered, so "late" isn't here either.
  EXPECT_THAT(delivered, ElementsAre("unscripted", "soon"));
  EXPECT_THAT(store.Calls, ElementsAre("Pay(gold, late)", "Pay(gold, silent)", "Pay(gold, soon)",
                                       "Pay(gold, unscripted)"));
}

TEST_F(ServicesTest, VideosTellWhatHappens) {
  using Notice = RewardedVideos::Notice;
  std::vector<Notice> notices;
  RewardedVideos::Listener listener = {Nobody,
                                       [&](RewardedVideo*, Notice notice) { notices.push_back(notice); }};
  FakeRewardedVideos& fake = FakeRewardedVideos::Get();
  // Used up by the first Load; the second gets the default, Loaded.
  fake.Loads.Next(Notice::FailedToLoad);
  auto failed = RewardedVideos::Get().Load("unit", "7", "1|3|td", listener);
  auto video = RewardedVideos::Get().Load("unit", "7", "1|3|td", listener);
  EXPECT_FALSE(video->IsLoaded());
  Frame();
  EXPECT_FALSE(failed->IsLoaded());
  ASSERT_TRUE(video->IsLoaded());
  // Closed before Earned, because listeners must cope with either order.
  fake.Shows.Next({Notice::Closed, Notice::Earned});
  video->Show();
  Frame();
  EXPECT_THAT(notices, ElementsAre(Notice::FailedToLoad, Notice::Loaded, Notice::Closed, Notice::Earned));
}

TEST_F(ServicesTest, TheSignedInUserOutlivesTheRun) {
  std::string path = TestFolder() + "/user";
  FakeSignIn& service = FakeSignIn::Get();
  service.KeepUserIn(path);
  // Only the first of the two rounds is cancelled, so there is still no user when the second
  // begins. That one signs in.
  service.SignIns.Next({SignIn::Outcome::Cancelled});
  for (int i = 0; i < 2; ++i) {
    EXPECT_FALSE(service.CurrentUser());
    service.SignInWith({SignIn::Provider::PlayGames, "code"}, [](const SignIn::Result&) {});
    Frame();
  }
  // Without a callback the link must be added all the same.
  service.LinkWith({SignIn::Provider::Email, "password", "a@example.org"}, nullptr);
  Frame();

  // A separate object shares nothing with the first but the file, as a new run of the program
  // would.
  FakeSignIn nextRun;
  nextRun.KeepUserIn(path);
  ASSERT_TRUE(nextRun.CurrentUser());
  // The first link comes from signing in, the second from LinkWith.
  ASSERT_EQ(nextRun.CurrentUser()->Links.size(), 2u);
  EXPECT_EQ(nextRun.CurrentUser()->Links[1].Email, "a@example.org");
}

TEST_F(ServicesTest, EventsAreRecordedWithTheirKinds) {
  // The number 5 and the text "5" must differ in the record, hence the quotation marks.
  Analytics::Get().LogEvent("level", {{"level", int64_t(5)}, {"id", "5"}, {"share", 0.5}});
  EXPECT_THAT(FakeAnalytics::Get().Calls, ElementsAre("LogEvent(level, level=5, id=\"5\", share=0.500000)"));
}

}  // namespace

}  // namespace engine
