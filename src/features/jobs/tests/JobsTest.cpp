/*
 * Plays the job board against a test server, tries the choice of a crew on small made-up jobs, and
 * checks the real table. JobsTest puts a board on the server and opens the screen; its tests then
 * click as a player would and compare what the client holds afterwards. TapOnABadLine repeats the
 * important clicks on a line that breaks, to show that nothing is paid or given twice. JobCrewTest
 * needs no screen, and the last test asks whether each job of the table can be done at all.
 */
#include "battle/sim/UnitPrototype.h"
#include "bounty.pb.h"
#include "features/jobs/BountyCommands.h"
#include "features/jobs/BountyLevelPrototype.h"
#include "features/jobs/BountyTaskPrototype.h"
#include "features/jobs/JobCrew.h"
#include "features/jobs/OfferARewardDelegateHeroDialog.h"
#include "features/jobs/PlayerBounty.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/HeroData.h"
#include "model/HeroOccupyType.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "testing/ContentTest.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RewardDialog.h"
#include "ui/TipDialog.h"

namespace game {
namespace {

constexpr int CountSheep = 11, PaintFerry = 13;
constexpr int Whetstone = 6101;  // both bring two of them
// In milliseconds, as the times in the messages are, while the test clock below is moved by
// seconds.
constexpr int64_t Hour = 3'600'000;

class JobsTest : public MainScreenTest {
 protected:
  // The player has come to the third chapter, and stands before a board with two jobs for two people each.
  JobsTest() {
    PlayerData::Get().CurMaxChapterID = 3;
    PlayerOnServer->Kept<Init>().set_curchapterid(3);
    auto& board = PlayerOnServer->Kept<BountyInfoResponse>();
    board.mutable_info()->set_level(1);
    // Far enough ahead that the board isn't renewed before a test wants it.
    board.set_nextresettime(TimeUtils::GetTimeMS() + 5 * Hour);
    for (int id : {CountSheep, PaintFerry}) {
      ::BountyTaskInfo& job = *board.add_task();
      // The same number serves as uuid and taskid here, which is enough as the two jobs differ.
      job.set_uuid(id);
      job.set_taskid(id);
    }
    // Only now, when the server has its board ready, does the player go there.
    FeatureDoor::Enter("BOUNTY");
    PlayUntil([] { return Jobs().size() == 2; });
    Play(3);
  }

  static std::vector<std::shared_ptr<BountyData>> Jobs() {
    return PlayerData::Get().Record<PlayerBounty>().BountyDataList();
  }
  static int64_t Diamonds() { return PlayerData::Get().GetAmount(PlayerDataKey::Diamond); }
  // The line breaks in the middle of the answer, and on the next one each answer comes twice.
  template <class Condition>
  bool TapOnABadLine(const engine::SceneObject* button, Condition isDone) {
    // Has to be set before the click, or the answer could come through whole.
    Server.Misbehave = {.Cut = 1};
    Click(button);
    const bool isBroken = PlayUntil([] { return !IsConnected(); });
    // Only after the break, so that the doubled answers fall on the new line.
    Server.Misbehave = {.Repeat = 1};
    const bool isOver = PlayUntil(isDone) && PlayUntil(&HasSettled);
    Play(1);
    Server.Misbehave = {};
    // Counts the break too; otherwise a line that held would pass without having tried anything.
    return isBroken && isOver;
  }
};

TEST_F(JobsTest, WhoeverGoesIsBackTheNextDayAndPaidOnce) {
  Click(engine::World::FindObject("Send"));
  Play(0.5);
  auto* dialog = DialogManager::FindDialog<OfferARewardDelegateHeroDialog>();
  ASSERT_TRUE(dialog);
  const engine::SceneObject* send = dialog->Host()->Find("Board/Send");
  // Still without a crew, so the click has to end in a tip and not in a command.
  Click(send);
  EXPECT_TRUE(engine::World::Find<TipDialog>()) << "nobody was chosen";
  // Held through the whole test: messages change this object in place, so it shows each later
  // state.
  const auto job = Jobs()[0];
  // Choose is called directly and its cards are clicked one by one, because the board has level 1
  // and the button for it needs level 2.
  for (const auto& card : JobCrew::Choose(PlayerData::Get().HeroDic().Values(), *job->Proto))
    dialog->OnClickUnit(card);
  Play(2);
  ASSERT_TRUE(TapOnABadLine(send, [&] { return job->State() == BountyState::Underway; }));
  EXPECT_FALSE(dialog->IsShowing());
  ASSERT_EQ(job->HeroId.size(), 2);
  EXPECT_TRUE(HeroOccupation::IsBusy(HeroOccupyType::OfferReward, PlayerData::Get(), job->HeroId[0]));

  // A day later both the job's time and the reset have passed.
  engine::Clock::AdvanceForTest(24 * 3600);
  ASSERT_TRUE(PlayUntil([] { return IsConnected() && HasSettled(); }));
  Play(5);
  EXPECT_EQ(job->State(), BountyState::Back);
  // The job with a crew stays through the reset and the free one is replaced: 1 + 2 = 3.
  EXPECT_EQ(Jobs().size(), 3) << "two new ones have come beside it";

  const int64_t before = PlayerData::Get().GetItemCount(Whetstone);
  ASSERT_TRUE(TapOnABadLine(engine::World::FindObject("Claim"),
                            [] { return DialogManager::FindDialog<RewardDialog>(); }));
  // Two and not four, although the answer came twice.
  EXPECT_EQ(PlayerData::Get().GetItemCount(Whetstone), before + 2);
  EXPECT_EQ(Jobs().size(), 2);
  // The one finished job counts once towards the next level.
  EXPECT_EQ(PlayerData::Get().Record<PlayerBounty>().CurCount, 1);
}

TEST_F(JobsTest, DiamondsBringPeopleBackAndOtherJobs) {
  MayDiffer.insert({"job"});
  const int64_t before = Diamonds();
  ASSERT_TRUE(TapOnABadLine(engine::World::FindObject("Exchange"), [before] { return Diamonds() < before; }));
  // The exchange costs 30, and the broken line doesn't make it 60.
  EXPECT_EQ(Diamonds(), before - 30);
  EXPECT_EQ(Jobs().size(), 2);
  // Nobody had gone on either of the first jobs, so both had to give way.
  for (const auto& job : Jobs()) EXPECT_FALSE(job->Proto->Id == CountSheep || job->Proto->Id == PaintFerry);

  // Of eight hours 4000 s are over, so seven have to be paid.
  ::BountyTaskInfo& mission = *PlayerOnServer->Kept<BountyInfoResponse>().mutable_task(0);
  mission.set_taskid(41);
  mission.add_heroid(1);
  mission.set_starttime(TimeUtils::GetServerTimeMS() - 4'000'000);
  mission.set_endtime(mission.starttime() + 8 * Hour);
  // The job was changed on the server alone, so the client has to ask for the board again.
  GetBountyInfoCommand.Fetch();
  Play(2);
  Click(engine::World::FindObject("Hurry"));
  Answer(&TipManagerDialog::m_RightBtn);
  ASSERT_TRUE(PlayUntil([] { return Jobs()[0]->State() == BountyState::Back; }));
  Play(1);
  // 28800 - 4000 = 24800 s are left, which is 6.9 hours and so 7 steps of 5 diamonds. With the 30
  // from before, 65 are gone.
  EXPECT_EQ(Diamonds(), before - 30 - 7 * 5);

  // New ones come at midnight, and at once others for them.
  auto& board = PlayerOnServer->Kept<BountyInfoResponse>();
  board.set_nextresettime(TimeUtils::GetTimeMS());
  Click(engine::World::FindObject("Exchange"));
  // A second exchange makes it 2 * 30 + 35 = 95 in all.
  ASSERT_TRUE(PlayUntil([before] { return Diamonds() == before - 2 * 30 - 7 * 5; }));
  EXPECT_EQ(board.task_size(), 3) << "one of them with people";
}

// Fills a crew for the first job, closes the dialog without sending, and opens it for the second.
// Should the dialog be the same object again, OnInit must have cleared the crew.
TEST_F(JobsTest, EachJobBeginsWithoutACrew) {
  auto open = [](const std::shared_ptr<BountyData>& job) {
    auto dialog = DialogManager::PopDialog<OfferARewardDelegateHeroDialog>();
    dialog->OnInit(job);
    return dialog;
  };
  auto dialog = open(Jobs()[0]);
  for (const auto& card : JobCrew::Choose(PlayerData::Get().HeroDic().Values(), *Jobs()[0]->Proto))
    dialog->OnClickUnit(card);
  dialog->CloseDialog();
  // Calls the click itself: an earlier crew left in place could be sent here, while an empty one
  // gets the tip.
  open(Jobs()[1])->OnDelegateBtnClick();
  Play(1);
  EXPECT_TRUE(engine::World::Find<TipDialog>()) << "nobody was chosen";
  // Nothing was sent, so nobody is on the way.
  EXPECT_EQ(Jobs()[1]->State(), BountyState::Offered);
}

// --- Who goes ---

struct JobCrewTest : ContentTest {
  // "oda_01:3 lanternkeep_01:1", each with his stars.
  static JobCrew::Cards Cards(const std::string& names) {
    JobCrew::Cards cards;
    std::istringstream words(names);
    for (std::string word; words >> word;) {
      // Splits "oda_01:3" into the name "oda_01" and 3 stars.
      auto colon = word.find(':');
      cards.push_back(HeroData::CreateALocalHeroDataByConfigId(
          {.HeroId = word.substr(0, colon), .Star = std::stoi(word.substr(colon + 1))}));
    }
    return cards;
  }
  // Gives the names in the order in which they were picked, each with a space after it, so the
  // tests see the ranking as well as the crew.
  static std::string Choose(const std::string& names, const char* job) {
    std::string chosen;
    for (const auto& card :
         JobCrew::Choose(Cards(names), engine::ReadRow<BountyTaskPrototype>(engine::Json::Parse(job))))
      chosen += card->HeroId + " ";
    return chosen;
  }
};

TEST_F(JobCrewTest, EverybodyFitsAndNobodyIsMissing) {
  constexpr const char* hard = R"({"unitNum": 3, "require": [
    {"type": 1, "para": 2, "num": 3}, {"type": 2, "para": 1, "num": 2}, {"type": 2, "para": 3, "num": 1}]})";
  // oda_01:1 drops out first, having fewer than 2 stars. By demands met, oda_01:2 and quill_01
  // stand at 110, yssa_01 at 101 and gorrum_01 at 100. The first two go in the order of the list,
  // then yssa_01 brings the last thing missing, and gorrum_01 stays at home despite his 3 stars.
  EXPECT_EQ(Choose("gorrum_01:3 oda_01:1 oda_01:2 quill_01:4 yssa_01:2", hard), "oda_01 quill_01 yssa_01 ");
  // All three places get filled, but the second demand stands at 1 of 2, so the whole crew is
  // given up.
  EXPECT_EQ(Choose("gorrum_01:3 oda_01:2 yssa_01:2", hard), "") << "only one belongs to that people";
  constexpr const char* heroes = R"({"unitNum": 3, "require": [
    {"type": 1, "para": 1, "num": 3}, {"type": 2, "para": 1, "num": 2}, {"type": 3, "para": 2, "num": 2}]})";
  // oda_01 meets all three demands and goes first, though last in the list. Then slinger_01 with
  // 110 comes before yssa_01 with 101, as both bring two things and the earlier demand weighs
  // more.
  EXPECT_EQ(Choose("yssa_01:1 slinger_01:1 oda_01:1", heroes), "oda_01 slinger_01 yssa_01 ");

  constexpr const char* twoPeoples = R"({"unitNum": 4, "require": [
    {"type": 1, "para": 1, "num": 4}, {"type": 2, "para": 2, "num": 2}, {"type": 2, "para": 1, "num": 2}]})";
  // The people asked for first fills its two places first: 110 goes before 101. yssa_01 brings
  // only stars, 100, and is left over.
  EXPECT_EQ(Choose("oda_01:1 gorrum_01:1 quill_01:1 yssa_01:1 mossjaw_01:1", twoPeoples),
            "gorrum_01 mossjaw_01 oda_01 quill_01 ");

  // Without demands all cards are worth the same, and the first one in the list is taken.
  EXPECT_EQ(Choose("yssa_01:1 oda_01:1", R"({"unitNum": 1})"), "yssa_01 ") << "asks for nobody special";
  // One card can't fill two places, even if nothing else is asked.
  EXPECT_EQ(Choose("yssa_01:1", R"({"unitNum": 2})"), "");
}

// Tries each job of the real table with one card for each star, 1 to 5, of each basic unit that
// has such a form. A job that fails here asks for more than its places can hold or than the units
// can give.
TEST_F(ContentTest, Jobs) {
  HasText(BountyTaskDatas, &BountyTaskPrototype::Name);
  JobCrew::Cards everybody;
  constexpr int mostStars = 5;
  for (const UnitPrototype& unit : Units)
    for (int star = 1; star <= mostStars && unit.BaseUnitPrototype() == &unit; ++star)
      if (FindUnitPrototype(&unit, star))
        everybody.push_back(HeroData::CreateALocalHeroDataByConfigId({.HeroId = unit.Id, .Star = star}));
  for (const BountyTaskPrototype& job : BountyTaskDatas)
    EXPECT_FALSE(JobCrew::Choose(everybody, job).empty()) << "nobody can do job " << job.Id;
}

}  // namespace
}  // namespace game
