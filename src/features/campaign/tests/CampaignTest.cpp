/*
 * Plays the campaign through the game's own dialogs against a test server: the map, victories,
 * star boxes, battles of the day, side stories and sweeps. EnterAfter writes the player's progress
 * into the server's record, logs in and waits for the home screen, so that the client starts from
 * that progress. The tests then click, let time pass with Play or PlayUntil, and compare what the
 * client shows with what PlayerOnServer keeps. Two content tests at the end check the tables
 * themselves.
 */
#include "battle.pb.h"
#include "battle/modes/BattleCommands.h"
#include "battle/modes/BattleMode.h"
#include "battle/screen/BattleFailDialog.h"
#include "battle/screen/BattleReadyDialog.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/driver/BattleRules.h"
#include "battle/sim/driver/StageManager.h"
#include "dailyStory.pb.h"
#include "data/ItemPrototype.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "features/bag/KnapsackDialog.h"
#include "features/campaign/BlockLevelButton.h"
#include "features/campaign/MainStageManager.h"
#include "features/campaign/MainStageOtherPlayerInfoDialog.h"
#include "features/campaign/MainStagePlayerIcon.h"
#include "features/campaign/MainStoryAreaPrototype.h"
#include "features/campaign/PlayerStoryMap.h"
#include "features/campaign/StarBox.h"
#include "features/campaign/StarRewardBar.h"
#include "features/campaign/StarRewardNewDialog.h"
#include "features/campaign/StoryStages.h"
#include "features/draws/NewHeroGetDialog.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/mainscreen/MainScreenView.h"
#include "features/parcels/PushGiftPackageDialog.h"
#include "features/profile/OtherPlayerInfoDialog.h"
#include "features/profile/PlayerLevelUpDialog.h"
#include "features/squad/BattleSquad.h"
#include "features/squad/EditSquadView.h"
#include "features/tasks/PlayerTasks.h"
#include "features/todaystrouble/DailyBattleDialog.h"
#include "features/todaystrouble/DailyPvePrototype.h"
#include "features/todaystrouble/PlayerDailyStories.h"
#include "init.pb.h"
#include "model/ChapterData.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/MainStoryPrototype.h"
#include "model/PlayerData.h"
#include "model/PlayerNews.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "platform/ADBtnItem.h"
#include "story.pb.h"
#include "task.pb.h"
#include "testing/ContentTest.h"
#include "testing/ServerTest.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/HeroIconItem.h"
#include "ui/RedPointSystem.h"
#include "ui/RewardDialog.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"

namespace game {
namespace {

class CampaignTest : public ServerTest {
 protected:
  CampaignTest() {
    LoadSampleTables();
    for (const char* bundle : {"extra_screen", "extra_corvaletophud", "extra_mainstage", "extra_movie"})
      LoadSampleBundle(bundle);
  }

  // All stages up to this one, with so many stars each.
  void EnterAfter(int lastArea, int lastStage, int stars) {
    // The stages of the record are cleared first, so that only those added below remain. They must
    // all be in place before Login, from which the client learns of them.
    SignIn();
    auto& state = PlayerOnServer->Kept<Init>();
    state.clear_story();
    // Areas before the last one get all their five stages. EnterAfter(2, 4, 3) thus adds nine:
    // 1-1-1 to 1-1-5 and 1-2-1 to 1-2-4.
    for (int area = 1; area <= lastArea; ++area)
      for (int stage = 1; stage <= (area < lastArea ? 5 : lastStage); ++stage)
        AddRatedStage(1, area, stage, stars);
    // One more stage, not yet won, is where the player stands. After area 2 it is the first of
    // chapter 2; otherwise it is the next in the same area, so EnterAfter(1, 2, 2) adds 1-1-3.
    AddRatedStage(lastArea == 2 ? 2 : 1, lastArea == 2 ? 1 : lastArea, lastArea == 2 ? 1 : lastStage + 1, 0);
    // Chapter 2 asks for this level, so a test can go on there without raising the player first.
    state.set_playerlevel(StoryDatas[2].UnlockLevel);
    Login();
    GameStateManager::SwitchToState<MainScreenState>();
    // A failed ASSERT ends only this helper; the test that called it runs on.
    ASSERT_TRUE(PlayUntil([] { return IsIn("home_screen"); }));
    Play(25);  // what is new has been shown
  }
  void AddRatedStage(int chapter, int area, int stage, int stars) {
    // A stage counts as won as soon as it has a star. Three entries are written in any case: two
    // stars become set, set, not set.
    StoryInfo& info = AddStage({chapter, area, stage}, stars > 0);
    for (int i = 0; i < 3; ++i) info.add_star(i < stars);
  }
  static bool IsIn(const std::string& state) {
    // While one state gives way to another the answer is no, whatever the name of the current one.
    return !GameStateManager::Transitioning() && GameStateManager::CurrentState()->GetStateName() == state;
  }
  // Until the player is back on a screen.
  void Win(BattleReadyDialog& ready, const char* screen = "home_screen") {
    ready.OnPlayBtnClick();
    WinBattle();
    ASSERT_TRUE(PlayUntil([&] {
      // A hero who joins after the victory opens a dialog. It is closed whenever the poll finds
      // it, for the player has to get past it to the screen.
      if (auto* newcomer = DialogManager::FindDialog<NewHeroGetDialog>()) newcomer->OnBackClick();
      return IsIn(screen);
    }));
  }
  static BlockLevelButton* Stage(int number) {
    // The numbers run on through the areas of a chapter: Stage(9) is stage 4 of area 2.
    return engine::World::FindObject("Stage" + std::to_string(number))->Get<BlockLevelButton>();
  }
};

TEST_F(CampaignTest, ABattleMayServeTwoStagesWithEnemiesOfTheirOwn) {
  constexpr int chapter = 99;
  StoryDatas.Read(R"({"td_mainstory_data": [{"id": 99, "areaIndex": ["twice"]}]})", AnyTable::Absent::Stay);
  StoryAreaDatas.Read(R"({"td_mainstory_area_data": [{
    "id": "twice", "battle01": "lowcrossing_1", "battle02": "lowcrossing_1",
    "battleLevel": [{"level01": 2}, {"level01": 7}], "battleStar": [{"star01": 1}, {"star01": 3}]}]})",
                      AnyTable::Absent::Stay);
  // Both stages name the same battle, so the difference can come only from battleLevel and
  // battleStar, which are read by the stage's place in the area.
  EXPECT_EQ(StoryEnemies({BattleType::Story, chapter, 1, 1}).front().Level, 2);
  EXPECT_EQ(StoryEnemies({BattleType::Story, chapter, 1, 2}).front().Level, 7);
  EXPECT_EQ(StoryEnemies({BattleType::Story, chapter, 1, 2}).front().Star, 3);
}

TEST_F(CampaignTest, AnotherKindOfBattleMayBorrowAStageWithItsEnemies) {
  // It is static so that the lambda below can use it without a capture.
  static constexpr BattleId stage{BattleType::Story, 1, 1, 2};
  BattleRules::Enter(BattleType::Vostrel,
                     {.Row = [](const BattleId&) { return BattleRules::FindRow(stage); }});
  // Checked first, because two empty lists would also have the same size. The battle is found
  // again by its Id, which leads StoryEnemies to the stage that lends it.
  EXPECT_GT(StoryEnemies({BattleType::Vostrel}).size(), 0u);
  EXPECT_EQ(StoryEnemies({BattleType::Vostrel}).size(), StoryEnemies(stage).size());
}

// As the screen before the battle shows them.
TEST_F(CampaignTest, EachStageKnowsTheLevelsOfItsEnemies) {
  Login();
  // Each id names the last stage to look at in its area, and the loop counts down from there to
  // stage 1.
  for (BattleId id : {BattleId{BattleType::Story, 1, 1, 5},
                      {BattleType::Story, 1, 2, 4},
                      {BattleType::Story, 2, 1, 5},
                      {BattleType::Story, 3, 1, 5}})
    for (; id.StageId > 0; --id.StageId) {
      auto enemies = BattleMode::Of(id.Type).Enemies(id);
      EXPECT_GT(enemies.size(), 1u);
      for (const auto& enemy : enemies) EXPECT_GT(enemy->Level, 0) << id.ChapterId << "-" << id.StageId;
    }
}

TEST_F(CampaignTest, WhoHasWonBeforeThereWasATowerGetsItOnce) {
  SignIn();
  AddRatedStage(2, 1, 3, 1);
  // The first login brings the tower; the second must not add another.
  for (int login = 0; login < 2; ++login) Login();
  EXPECT_EQ(PlayerData::Get().GetPlayerHerosByConfigID("heronspire_01").size(), 1u);
}

TEST_F(CampaignTest, AVictoryThatIsAnsweredLateOpensTheNextStage) {
  EnterAfter(1, 1, 2);
  EXPECT_FALSE(Stage(3)->Now->IsActive());
  // The late answer is played by hand. AddStage puts 1-1-3 into the server's record, and a copy
  // goes straight to UpdateLevelInfo, as the stages in the answer to a battle do. No login comes
  // between.
  Messages<::StoryInfo> stages;
  *stages.Add() = AddStage({1, 1, 3}, false);
  PlayerData::Get().UpdateLevelInfo(stages);
  Play(0.1);
  EXPECT_TRUE(Stage(3)->Now->IsActive());
}

TEST_F(CampaignTest, TheMapShowsWhereThePlayerStands) {
  // Stages 1 and 2 are won, so 3 is the one to play, and 6 must be locked.
  EnterAfter(1, 2, 2);
  EXPECT_TRUE(Stage(2)->Done->IsActive());
  EXPECT_TRUE(Stage(3)->Now->IsActive());
  EXPECT_EQ(Stage(3)->NowNumber->Text(), "3");
  EXPECT_TRUE(Stage(6)->Locked->IsActive());
  EXPECT_EQ(MainStageManager::StageName(Stage(6)->Battle()), "1-6");

  // A click on a locked stage must leave the player on the map.
  Click(Stage(6)->Host());
  Play(1);
  EXPECT_TRUE(IsIn("home_screen"));
}

TEST_F(CampaignTest, AVictoryBringsItsStarsAndOpensTheNextStage) {
  Login();
  GameStateManager::SwitchToState<MainScreenState>();
  ASSERT_TRUE(PlayUntil([] { return IsIn("home_screen"); }));
  Play(3);
  Click(Stage(1)->Host());
  engine::Ref<BattleReadyDialog> ready = DialogManager::FindDialog<BattleReadyDialog>();
  ASSERT_TRUE(ready);
  Play(0.5);
  Win(*ready);
  EXPECT_TRUE(Stage(2)->Now->IsActive());
  auto* bar = engine::World::FindObject("StarBar")->Get<StarRewardBar>();
  // The victory has just earned three stars, but the count begins at 0. It is expected to reach 3
  // only after the level-up dialog has been closed and the stars have had their time to fly.
  Play(0.2);
  EXPECT_EQ(bar->Count->Text(), "0");
  Play(6);
  auto* level = DialogManager::FindDialog<PlayerLevelUpDialog>();
  ASSERT_TRUE(level) << "it waits until he has read it";
  level->DestroyDialog();
  Play(6);
  EXPECT_EQ(bar->Count->Text(), "3");
  // The server has counted the battle for the first task, too.
  EXPECT_EQ(PlayerOnServer->Kept<GetTaskInfoResponse>().taskinfo(0).taskvalue(), 1);
}

TEST_F(CampaignTest, NewStarsWaitForNobodyWhoLooksAtAnotherChapter) {
  EnterAfter(1, 2, 3);
  auto ready = DialogManager::PopDialog<BattleReadyDialog>();
  ready->OnInit({BattleType::Story, 1, 1, 3});
  Play(0.5);
  Win(*ready);
  // The chapter changes right after the victory, before the stars have landed. Chapter 2 has no
  // stars, so the count must stay at 0 and take nothing from the flight begun for chapter 1.
  PlayerData::Get().CurChapterID = 2;
  Play(3);
  EXPECT_EQ(engine::World::FindObject("StarBar")->Get<StarRewardBar>()->Count->Text(), "0");
}

TEST_F(CampaignTest, AStarBoxOpensOnce) {
  // Two stages with three stars each make the six stars that the first box asks for.
  EnterAfter(1, 2, 3);
  auto* boxes = engine::World::FindObject("StarBar")->Get<StarRewardBar>()->Boxes->Host();
  const int64_t gold = PlayerData::Get().GetAmount(PlayerDataKey::Gold);
  // On a good line the answer is lost, and a login tells of the box before it comes again.
  if (Server.Line == server::BadLine::None) Server.Line = server::BadLine::Unanswered;
  Click(boxes->Child(0));
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }));
  Play(0.5);
  EXPECT_FALSE(engine::World::Find<TipDialog>()) << "The server refused a second request.";
  // The box is told of twice, by the login and by the answer, and must still be entered once.
  EXPECT_EQ(PlayerData::Get().GetChapterDataById(1)->HasReceivedReward.size(), 1u);
  EXPECT_GT(PlayerData::Get().GetAmount(PlayerDataKey::Gold), gold);
  EXPECT_EQ((StarBox{1, 0}.State()), StarBoxState::Received);
  EXPECT_EQ((StarBox{1, 1}.State()), StarBoxState::Lock);
  // Reached gives fractions of a box: 5 of 6 stars are about 0.83.
  EXPECT_GT(StarBox::Reached(1, 5), 0.8f) << "5 of 6 stars are nearly there";
  EXPECT_EQ(PlayerOnServer->Kept<Init>().storystarreward(0).index_size(), 1);
}

TEST_F(CampaignTest, TheStarBoxesBeginAtTheChapterOnShow) {
  EnterAfter(2, 4, 3);
  PlayerData::Get().CurChapterID = 2;
  auto dialog = DialogManager::PopDialog<StarRewardNewDialog>();
  auto* view = dialog->Host()->GetInTree<engine::ui::ScrollView>();
  view->Panel()->SetClipRegion({0, 0}, {1110, 242});  // room for one of the three
  dialog->SetData();
  // With room for one row of three, the list can move by two rows. Chapter 2 is one row down,
  // which is half of the way.
  EXPECT_NEAR(view->Progress().y, 0.5, 0.05);
}

TEST_F(CampaignTest, TheBattlesOfTheDayMayCloseWhenTheirAnswerComes) {
  EnterAfter(1, 2, 3);
  auto daily = DialogManager::PopDialog<DailyBattleDialog>();
  // The dialog is destroyed before it is filled, so the data meets one that is about to go. It
  // must bear that, and be gone a second later.
  daily->DestroyDialog();
  daily->OnInit();  // it is known already, and answers are heard until the end of the frame
  Play(1);
  EXPECT_FALSE(daily);
}

TEST_F(CampaignTest, ACardFightsInOneBattleOfTheDay) {
  EnterAfter(1, 2, 3);
  auto daily = DialogManager::PopDialog<DailyBattleDialog>();
  daily->OnInit();
  Play(1);
  const BattleId first{BattleType::DailyStory, 1};
  // The star is changed only in the client's data of the day, which shows that Enemies reads it
  // from there.
  PlayerData::Get().Record<PlayerDailyStories>().DailyActivityData->mutable_dailystoryinfo(0)->set_star(0, 4);
  EXPECT_EQ(BattleMode::Of(first.Type).Enemies(first).front()->Star, 4);
  daily->OnBattleBtnClick();
  engine::Ref<BattleReadyDialog> ready = DialogManager::FindDialog<BattleReadyDialog>();
  Play(1);
  Win(*ready, "big_map");
  const auto& today = PlayerOnServer->Kept<GetDailyStoryInfoResponse>();
  EXPECT_EQ(today.dailystoryinfo(0).wincount(), 1);
  // One victory of the three a day allows leaves two.
  EXPECT_EQ(PlayerData::Get().Record<PlayerDailyStories>().DailyBattlesLeft(1), 2);
  // The cards that won must rest, so the squad for the second battle of the day keeps the tower
  // alone.
  const FormationData& rested = BattleSquad::Of({BattleType::DailyStory, 2});
  EXPECT_TRUE(rested.Tower()) << "It has stood there all day.";
  EXPECT_EQ(rested.AllMembers().size(), 1u);
  EXPECT_FALSE(RedPointSystem::Holds(RedPointFunctionBranch::IsHasDailyActivityDataCount));
  EXPECT_EQ(WhyNotFight(first).Term(), "Campaign/Daily/AllTired");

  ::DailyStoryInfo over = today.dailystoryinfo(0);
  // A copy of the day's record is changed step by step and given to the client. Three battles use
  // up the attempts; with three victories as well, the reason becomes that all is won, so that one
  // goes before the missing attempts.
  over.set_battlecount(3);
  PlayerData::Get().Record<PlayerDailyStories>().UpdateDailyStoryInfo(over);
  EXPECT_EQ(WhyNotFight(first).Term(), "Error/49") << "no attempts left";
  over.set_wincount(3);
  PlayerData::Get().Record<PlayerDailyStories>().UpdateDailyStoryInfo(over);
  EXPECT_EQ(WhyNotFight(first).Term(), "Error/67") << "all won";
}

TEST_F(CampaignTest, TheDaysEnemiesAreAsStrongAsTheBestSquad) {
  MayDiffer.insert({"card"});
  EnterAfter(1, 2, 3);
  constexpr int level = 12;
  // All cards get the same level on the server, so the best squad is of level 12 whichever cards
  // it has. The client isn't told, so its cards no longer match the server's.
  for (::Hero& card : *PlayerOnServer->Kept<Init>().mutable_hero()) card.set_herolevel(level);
  auto& yesterday = PlayerOnServer->Kept<GetDailyStoryInfoResponse>();
  yesterday.Clear();
  DailyStoryInfo& lost = *yesterday.add_dailystoryinfo();
  lost.set_chapterid(1);
  // One defeat is on record before the battle starts. With LevelsAbove at 3, the enemy would stand
  // at 12 + 3 - 2 = 13.
  lost.set_failcount(1);
  StartBattle({BattleType::DailyStory, 1}, {1, 2, 3});
  ASSERT_TRUE(PlayUntil([] { return StageManager::FindBattle() && StageManager::FindBattle()->IsRunning; }));
  EXPECT_EQ(StageManager::Instance()->EnemyArmy->UnitLevel(0), level + DailyPveDatas[1].LevelsAbove - 2)
      << "less what the defeat has brought";

  StageManager::Instance()->Play(PlayerMoveKind::GiveUp);
  // This refers to the server's own record, so each poll below sees its present count, which goes
  // from 1 to 2 when the defeat arrives.
  const auto& today = PlayerOnServer->Kept<GetDailyStoryInfoResponse>().dailystoryinfo(0);
  ASSERT_TRUE(PlayUntil([&] { return today.failcount() == 2; }));
  EXPECT_TRUE(today.herouuid().empty()) << "only winners rest";
}

TEST_F(CampaignTest, ASweepsGoldIsTripledLikeThatOfABattle) {
  EnterAfter(1, 2, 3);
  BattleSweepResponse gift;
  // Two sweeps follow, so the server gives two of the item that pays for them. The client must
  // take in the same gift, or it would not know that it has them.
  PlayerOnServer->Give({ItemType, PriceOfSweep.Id, 2}, gift);
  RewardManager::HandleRewardList(gift.reward(), {.OpenWnd = false});
  const BattleId stage{BattleType::Story, 1, 1, 2};
  // The stage is won already, so its rewards are the gold alone.
  const int64_t pay = BattleMode::Of(stage.Type).Rewards(stage).front().Count;
  auto gold = [] { return PlayerData::Get().GetAmount(PlayerDataKey::Gold); };
  auto sweep = [&] {
    SweepBattle(stage);
    EXPECT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }));
    Play(3);
    return DialogManager::FindDialog<RewardDialog>();
  };
  const int64_t before = gold();
  sweep()->OnCloseDialog();
  EXPECT_TRUE(PlayUntil([&] { return gold() == before + pay; }));
  sweep()->ThreeTimes->OnADBtnClick();
  // The first sweep paid once and the second three times, thanks to the advert. At 75 a sweep that
  // is 75 + 225 = 300 more than before.
  EXPECT_TRUE(PlayUntil([&] { return gold() == before + 4 * pay; }));
}

TEST_F(CampaignTest, WhoRisesGetsAnotherSquad) {
  MayDiffer.insert({"level"});
  EnterAfter(1, 2, 3);
  auto tabsAt = [](int level) {
    // The level is set in the client only, so it differs from the server's from here on.
    PlayerData::Get().SetPlayerLevel(level, 0);
    return BattleSquad::MainTabs().size();
  };
  // Below level 4 there are no tabs at all, rather than a single one; level 4 brings two and level
  // 10 a third.
  EXPECT_EQ(tabsAt(3), 0u) << "There is nothing to choose.";
  EXPECT_EQ(tabsAt(4), 2u);
  EXPECT_EQ(tabsAt(10), 3u);
}

TEST_F(CampaignTest, ASlowTapIsOneAndHoldingACardIsNone) {
  MayDiffer.insert({"card 1", "squad 1"});
  EnterAfter(1, 2, 3);
  auto editor = DialogManager::PopDialog<EditSquadView>();
  editor->OnInit({BattleType::Story, 1, 1, 1}, 1);
  Play(1);
  // Holds down the card in the first place, which is the tower's, for so many seconds. The half
  // second after the release lets the editor act on it.
  auto tap = [this, &editor](float seconds) {
    Press(OnScreen(editor->Places->Child(0)->GetInTree<HeroIconItem>()->Host()));
    Play(seconds);
    Release();
    Play(0.5);
  };
  // A reference to the squad itself, so the checks below see each change the editor makes.
  const FormationData& squad = BattleSquad::Of({BattleType::Story}, 1);
  ASSERT_TRUE(squad.Tower());
  tap(1);
  EXPECT_TRUE(squad.Tower()) << "he only read it";
  editor->OnDetails();
  ASSERT_TRUE(DialogManager::FindDialog<KnapsackUnitDetailsDialog>()) << "there is more to read";
  EXPECT_EQ(DialogManager::FindDialog<KnapsackUnitDetailsDialog>()->Hero(), squad.Tower());
  const std::string health = editor->CardHealth->Text();
  // The level is raised behind the editor's back, as training in the details dialog would do, and
  // Tell passes the news on. The editor underneath must then show another health.
  squad.Tower()->Level += 5;
  PlayerNews::Tell();
  Play(1);
  DialogManager::FindDialog<KnapsackUnitDetailsDialog>()->CloseDialog();
  Play(1);
  EXPECT_NE(editor->CardHealth->Text(), health) << "he has trained it there";
  // A quarter of a second still counts as a tap and takes the tower out, whereas the full second
  // above did not.
  tap(0.25);
  EXPECT_FALSE(squad.Tower());
}

TEST_F(CampaignTest, WhoWantsToTrainAfterADefeatGetsThere) {
  EnterAfter(1, 2, 3);
  StartBattle({BattleType::DailyStory, 1}, {1, 2, 3});
  ASSERT_TRUE(PlayUntil([] { return StageManager::FindBattle() && StageManager::FindBattle()->IsRunning; }));
  Play(1);
  // The player's own tower falls, which loses the battle and opens the dialog of defeat.
  StageManager::Instance()->KillTower(StageManager::Instance()->PlayerArmy.Get());
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<BattleFailDialog>(); }));
  Play(2);
  DialogManager::FindDialog<BattleFailDialog>()->OnClickGoToUpLevelBtn();
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<KnapsackDialog>(); }));
  // The wait leaves time for any later change of screen, which would take the bag away again.
  Play(5);
  EXPECT_TRUE(DialogManager::FindDialog<KnapsackDialog>()) << "He was led back to the map of the world.";
}

TEST_F(CampaignTest, ASideStoryIsThereUntilItIsWon) {
  EnterAfter(2, 4, 3);
  // Chapter 2 has to be reached on both sides, so one statement sets the client's furthest chapter
  // and the server's current one.
  PlayerOnServer->Kept<Init>().set_curchapterid(PlayerData::Get().CurMaxChapterID = 2);
  MainStageManager::ShowChapter(2);
  Play(1);
  Click(engine::World::FindObject("Aside"));
  engine::Ref<BattleReadyDialog> ready = DialogManager::FindDialog<BattleReadyDialog>();
  ASSERT_TRUE(ready);
  EXPECT_TRUE(PlayerData::Get().ModeFormation(ready->CurBattleId())->Tower())
      << "The main squad comes along.";
  const int64_t gold = PlayerData::Get().GetAmount(PlayerDataKey::Gold);
  Play(0.5);
  Win(*ready);
  EXPECT_GT(PlayerData::Get().GetAmount(PlayerDataKey::Gold), gold);
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Physical), 120);
  // Once won, the side story leaves the map, and the server keeps its id.
  EXPECT_FALSE(engine::World::FindObject("Aside"));
  EXPECT_EQ(PlayerOnServer->Kept<Init>().sidestoryid_size(), 1);
  constexpr int playStages = 202;
  EXPECT_EQ(PlayerData::Get().Record<PlayerTasks>().Tasks.Find(playStages)->TaskValue, 1);
}

TEST_F(CampaignTest, HeadsStandOverTheStages) {
  EnterAfter(1, 2, 2);
  // Two other players stand at stage 8, so a click on the heads opens a list. Stage 4 has one,
  // whose own dialog opens at once. At stage 3, where the player himself stands, the click goes to
  // the battle.
  Click(Stage(8)->Host()->GetInTree<MainStagePlayerIcon>()->Host());
  Play(0.5);
  auto* others = DialogManager::FindDialog<MainStageOtherPlayerInfoDialog>();
  ASSERT_TRUE(others);
  EXPECT_EQ(others->Players->Host()->ChildCount(), 2);
  others->CloseDialog();
  Play(0.5);
  Click(Stage(4)->Host()->GetInTree<MainStagePlayerIcon>()->Host());
  Play(0.5);
  auto* onlyOne = DialogManager::FindDialog<OtherPlayerInfoDialog>();
  ASSERT_TRUE(onlyOne);
  EXPECT_EQ(onlyOne->PlayerName->Text(), "Wim Oarlock");
  onlyOne->CloseDialog();
  Play(0.5);
  const BattleId battle = Stage(3)->Battle();
  Click(Stage(3)->Host()->GetInTree<MainStagePlayerIcon>()->Host());
  auto* ready = DialogManager::FindDialog<BattleReadyDialog>();
  ASSERT_TRUE(ready);
  EXPECT_EQ(ready->CurBattleId(), battle);
}

TEST_F(CampaignTest, TheParcelForAVictoryComesWhenItWasCelebrated) {
  EnterAfter(2, 3, 3);
  // EnterAfter(2, 3, 3) wins 1-2-3 but puts the player at 2-1-1, so the stage that follows in area
  // 2 is added here to be fought.
  AddStage({1, 2, 4}, false);
  MainStageManager::OpenBattle({BattleType::Story, 1, 2, 4});
  DialogManager::FindDialog<BattleReadyDialog>()->OnPlayBtnClick();
  WinBattle();
  auto parcel = [] { return DialogManager::FindDialog<PushGiftPackageDialog>(); };
  // The battle is won, but its celebration isn't over, so no parcel may show yet. When it comes at
  // last, there must be no battle left.
  EXPECT_FALSE(parcel());
  ASSERT_TRUE(PlayUntil([&] {
    if (auto* newcomer = DialogManager::FindDialog<NewHeroGetDialog>()) newcomer->OnBackClick();
    return parcel();
  }));
  EXPECT_FALSE(StageManager::FindBattle());
}

TEST_F(CampaignTest, ThePlayerGoesOnToTheNextChapter) {
  // Nine stages with one star each are enough for the first star box, so the button asks about it
  // before it lets the player go on.
  EnterAfter(2, 4, 1);
  Click(engine::World::FindObject("BattleButton"));
  Play(1);
  auto* question = DialogManager::FindDialog<TipManagerDialog>();  // a star box waits
  ASSERT_TRUE(question);
  Click(question->m_RightBtn);
  ASSERT_TRUE(PlayUntil([] { return IsIn("big_map"); }));
  Play(2);
  // Chapter 3 can't be entered by skipping 2: the click must change nothing, and only chapter 2
  // leads on.
  Click(engine::World::FindObject("Chapter3"));
  Play(1);
  EXPECT_EQ(PlayerData::Get().CurMaxChapterID, 1);
  Click(engine::World::FindObject("Chapter2"));
  ASSERT_TRUE(PlayUntil([] { return IsIn("home_screen"); }));
  EXPECT_EQ(PlayerOnServer->Kept<Init>().curchapterid(), 2);
  Play(2);
  EXPECT_EQ(Stage(1)->Battle(), (BattleId{BattleType::Story, 2, 1, 1}));

  PressKey(engine::Key::Escape);  // the film of the chapter
  Click(engine::World::FindObject("PreviousBtn"));
  Play(1);
  // Going back changes the chapter on show but not the furthest one, which stays at 2.
  EXPECT_EQ(Stage(9)->Battle(), (BattleId{BattleType::Story, 1, 2, 4}));
  EXPECT_EQ(PlayerData::Get().CurMaxChapterID, 2);
}

TEST_F(CampaignTest, AfterTheLastStageTheButtonLeadsToWhatIsLeft) {
  MayDiffer.insert({"side stories", "stage 2-1-4"});
  SignIn();
  auto& state = PlayerOnServer->Kept<Init>();
  state.clear_story();
  for (const MainStoryPrototype& chapter : StoryDatas)
    for (int stage = 0; stage < chapter.StageNum; ++stage)
      AddRatedStage(chapter.Id, stage / 5 + 1, stage % 5 + 1, chapter.Id == 2 && stage == 3 ? 2 : 3);
  state.set_curchapterid(3);
  state.add_sidestoryid(1);
  Login();
  Play(1);
  // The next step is chosen in an order that is taken away piece by piece here: first the side
  // story not yet won, then the stage that lacks a star, and in the end the battles of the day.
  EXPECT_EQ(MainStageManager::NextStep().Battle, (BattleId{BattleType::SideStory, 2}));
  PlayerData::Get().Record<PlayerStoryMap>().SlideStoryId.push_back(2);
  EXPECT_EQ(MainStageManager::NextStep().Battle, (BattleId{BattleType::Story, 2, 1, 4}));
  PlayerData::Get().GetLevelById(2, 1, 4)->Star = {1, 1, 1};
  // With all stages at three stars, PlayStage still opens a battle of the story, while
  // TakeNextStep below goes on to the battles of the day.
  MainStageManager::PlayStage();
  EXPECT_EQ(DialogManager::FindDialog<BattleReadyDialog>()->CurBattleId().Type, BattleType::Story);
  MainStageManager::TakeNextStep();
  EXPECT_TRUE(PlayUntil([] { return DialogManager::FindDialog<DailyBattleDialog>(); }));
}

TEST_F(CampaignTest, AWonStagePromisesWhatItPays) {
  EnterAfter(1, 2, 2);
  auto ready = DialogManager::PopDialog<BattleReadyDialog>();
  auto promised = [&](int stage) {
    ready->OnInit({BattleType::Story, 1, 1, stage});
    Play(0.1);
    // Only active children count, so a hidden cell isn't taken for a reward.
    return std::ranges::count_if(ready->m_RewardGrid->Host()->Children(), &engine::SceneObject::IsActive);
  };
  // Stage 3 isn't won yet and promises its first rewards; stage 2 is won and promises gold alone.
  EXPECT_GT(promised(3), 1) << "a card joins";
  EXPECT_EQ(promised(2), 1) << "gold";
  MainStageManager::SweepStage();
  EXPECT_EQ(ready->CurBattleId(), (BattleId{BattleType::Story, 1, 1, 2}));
  auto gold = [&] { return ready->m_RewardGrid->Host()->FindInTree<BaseItemCell>()->Count->Text(); };
  EXPECT_EQ(gold(), "75");
  ::BuffInfo morePay;
  morePay.set_buffid(3);
  morePay.set_param(1);
  PlayerData::Get().UpdatePrivilege(morePay);
  // The dialog is open already, so it is asked to draw itself again. The rate is then 2, and the
  // 75 of the same stage becomes 150.
  ready->RefreshSoon();
  Play(0.1);
  EXPECT_EQ(gold(), "150") << "as the advert has promised";
}

TEST_F(ContentTest, Campaign) {
  HasText(StoryDatas, &MainStoryPrototype::ChapterName);
}

// A hero drops his splinters wherever he fights.
TEST_F(ContentTest, SplintersNameTheStagesWhereTheyDrop) {
  std::map<std::string, std::vector<std::string>> stages;
  for (const MainStoryPrototype& chapter : StoryDatas)
    for (int area = 1; area <= std::ssize(chapter.AreaIndex); ++area)
      for (int stage = 1; stage <= 5; ++stage) {
        const BattleId id{BattleType::Story, chapter.Id, area, stage};
        // A place without a row gives null and is passed over, so asking for five stages in each
        // area does no harm.
        if (auto* battle = dynamic_cast<const PvEBattlePrototype*>(BattleRules::FindRow(id)))
          for (const std::string& enemy : battle->Formation)
            stages[enemy].push_back(MainStageManager::StageName(id));
      }
  for (const ItemPrototype& item : ItemDatas) {
    constexpr int splinter = 2;
    std::vector<std::string> named;
    for (const ItemFromParam& from : item.itemFromParams)
      named.push_back(
          MainStageManager::StageName({BattleType::Story, from.ChapterId, from.AreaId, from.StageId}));
    // The lists must agree in order and number, not just in content. A hero who stands twice in a
    // Formation needs that stage named twice, and an item of another kind may name none.
    EXPECT_EQ(named, item.SubType == splinter ? stages[item.Param.at(1)] : std::vector<std::string>())
        << item.Id;
  }
}

}  // namespace
}  // namespace game
