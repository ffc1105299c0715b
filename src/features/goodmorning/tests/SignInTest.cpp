#include "activity.pb.h"
#include "features/goodmorning/PlayerSignIn.h"
#include "features/goodmorning/SignInCommands.h"
#include "features/goodmorning/SignInDialog.h"
#include "features/goodmorning/SignInPrototype.h"
#include "model/ChooseBoxData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "testing/ContentTest.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RedPointSystem.h"
#include "ui/RewardDialog.h"
#include "ui/RewardShelf.h"

namespace game {
namespace {

constexpr int TORN_MAP = 3002, TOKEN = 2001, OATS = 2015, MEDALS = 6101;
constexpr int SecondsOfDay = 24 * 3600;

class SignInTest : public MainScreenTest {
 protected:
  static const PlayerSignIn& SignIn() { return PlayerData::Get().Record<PlayerSignIn>(); }
  static bool HasNews() { return RedPointSystem::Holds(RedPointFunctionBranch::HasSignInRewardCanGet); }

  // The game stays open over night.
  void Sleep() {
    const int days = SignIn().LoginDays;
    engine::Clock::AdvanceForTest(SecondsOfDay);
    ASSERT_TRUE(PlayUntil([&] { return SignIn().LoginDays != days; }));
  }
  void Open() {
    DialogManager::CloseAll();
    FeatureDoor::Enter("SIGN");
    Play(1);
  }
  // The lantern of a day in the first week.
  void Press(int day, const char* button) {
    Open();
    auto* dialog = DialogManager::FindDialog<SignInDialog>();
    ASSERT_TRUE(dialog);
    Click(engine::World::FindObject("Lanterns")->Child(day - 1)->Find(button));
    ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); })) << day;
    Play(1);
  }
};

TEST_F(SignInTest, FiveMorningsOneMissedOneDoubled) {
  const int64_t diamonds = PlayerData::Get().GetAmount(PlayerDataKey::Diamond);
  EXPECT_TRUE(HasNews());
  Press(1, "Lit/AD");
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Diamond), diamonds + 60);
  EXPECT_FALSE(HasNews()) << "the advert has taken the present";

  Sleep();
  Press(2, "Lit/Claim");
  Sleep();  // the third one waits
  Sleep();
  Sleep();
  Press(4, "Lit/Claim");
  EXPECT_EQ(DialogManager::FindDialog<RewardDialog>()->Rewards->Host()->ChildCount(), 2)
      << "the third one's, too";
  EXPECT_TRUE(HasNews()) << "the fifth one may bring two";
  EXPECT_TRUE(DialogManager::FindDialog<SignInDialog>()->IsShowing());
  Press(5, "Lit/Claim");
  EXPECT_FALSE(HasNews());
  EXPECT_TRUE(DialogManager::FindDialog<SignInDialog>()->IsShowing()) << "he sees what he gets";
  DialogManager::CurrentDialog()->OnBackPressed();
  Play(4);
  EXPECT_FALSE(DialogManager::CurrentDialog()) << "nothing is left to take";
  Open();
  EXPECT_TRUE(DialogManager::FindDialog<SignInDialog>()->IsShowing()) << "he may look";
  const std::map<int, int> gifts = {{TORN_MAP, 5}, {TOKEN, 3}, {OATS, 3}, {MEDALS, 10}};
  for (auto [item, count] : gifts) EXPECT_EQ(PlayerData::Get().GetItemCount(item), count) << item;
}

TEST_F(SignInTest, AHatboxComesIntoTheBag) {
  MayDiffer.insert({"Good Morning"});
  constexpr int day = 14, box = 2;
  PlayerOnServer->Kept<SevenDayInfoResponse>().set_loginday(day);
  ReceiveSevenDayRewardRequest request;
  request.set_day(day);
  ReceiveSignInRewardCommand.Send(request);
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }));
  const auto hatbox = PlayerData::Get().GetChooseBoxData(box);
  ASSERT_TRUE(hatbox);
  EXPECT_EQ(hatbox->Count, 1);
  EXPECT_TRUE(RedPointSystem::Holds(RedPointFunctionBranch::IsHasNewItemOrChooseBox));
}

TEST_F(SignInTest, ARoundEndsWhenAllIsTakenAndTheSecondWeekComesAgain) {
  auto& kept = PlayerOnServer->Kept<SevenDayInfoResponse>();
  kept.set_loginday(36);
  for (int day = 2; day <= 35; ++day) kept.add_receiveday(day);
  GetSignInInfoCommand.Fetch();
  PlayUntil(&HasSettled);
  EXPECT_EQ(SignIn().Round, 1) << "the first lantern still waits";
  Press(1, "Lit/Claim");
  EXPECT_EQ(SignIn().Round, 2);
  EXPECT_EQ(SignIn().StateOf(SignInDatas[36]), PrizeState::Claimable) << "it has waited";
  Sleep();
  EXPECT_EQ(SignIn().StateOf(SignInDatas[37]), PrizeState::Claimable);
  EXPECT_EQ(SignIn().StateOf(SignInDatas[38]), PrizeState::Locked);

  // The last round follows itself.
  kept.set_loginday(63);
  for (int day = 36; day <= 63; ++day) kept.add_receiveday(day);
  Sleep();
  EXPECT_EQ(SignIn().Round, 2);
  EXPECT_EQ(SignIn().LoginDays, 36);
  EXPECT_TRUE(HasNews());
}

TEST_F(ContentTest, SignIn) {
  HasText(SignInDatas, &SignInPrototype::AdDescKey);
  for (const SignInPrototype& row : SignInDatas)
    EXPECT_FALSE(RewardManager::GetRewardDatas(row.RewardIds).empty()) << row.Id;
}

}  // namespace
}  // namespace game
