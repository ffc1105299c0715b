/*
 * Plays the onboarding lessons inside the running game and checks, after each tap or wait, whether
 * a lesson still holds the player. A fixture starts a lesson by name or registers steps, lets time
 * pass, uses widgets found by their onboarding id, and then reads the glass pane, the pause state
 * and the step records. That state lives in singletons and in the player data, so what one lesson
 * settles or hides is still so for the next one in the same test. Derived fixtures first bring the
 * game to where their lessons belong: the world map or a running story battle.
 */
#include "battle/modes/BattleCommands.h"
#include "battle/screen/GameStageView.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleCheat.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "battle/view/AbstractPickupWidget.h"
#include "engine/io/Json.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/Layout.h"
#include "features/album/UnitDetailsDialog.h"
#include "features/album/UnitGalleryView.h"
#include "features/older/comics/ABDialog.h"
#include "features/older/onboarding/AvailableForOnboarding.h"
#include "features/older/onboarding/HighlightScripts.h"
#include "features/older/onboarding/OnboardTracking.h"
#include "features/older/onboarding/OnboardingScripts.h"
#include "features/older/platforms/SquadPlatformsView.h"
#include "features/oldmaps/MapChooserView.h"
#include "features/oldmaps/MapTracking.h"
#include "features/oldmaps/SquadTrainingView.h"
#include "features/settings/LanguageSettingDialog.h"
#include "features/squad/EditSquadView.h"
#include "foundation/TimeManager.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "model/PlayerSquads.h"
#include "model/UnitInventory.h"
#include "model/UnlockPrototype.h"
#include "settings/SettingUtil.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/GlassPaneManager.h"

namespace game {
namespace {

using engine::SceneObject;
using enum OBConditionType;

// Starts a lesson by its name, taps where it points, and looks at what is left.
class OnboardingTest : public MainScreenTest {
 protected:
  // A failed ASSERT leaves only this helper, not the test that called it, so the lines after the
  // call still run.
  void Start(const char* lesson, double seconds = 2) {
    ASSERT_TRUE(OnboardingScripts::Start(lesson)) << lesson;
    Play(seconds);
  }
  // The widget is looked up at the moment of the tap, so it must exist by then. The second of play
  // afterwards lets the lesson react before the caller checks anything.
  void Tap(const char* widget) {
    SceneObject* target = AvailableForOnboarding::FindWidget(widget);
    ASSERT_TRUE(target) << widget;
    Click(target);
    Play(1);
  }
  // Anywhere, to close what is said.
  void Read() {
    // The click comes after three seconds, so a text that takes a moment to appear is already
    // there to be closed.
    Play(3);
    Click(engine::Vector2(20, 20));
    Play(1);
  }

  static GlassPaneManager& Pane() { return *GlassPaneManager::Instance(); }
  static bool IsTeaching() { return Pane().IsShowingOnboarding(); }
  // Stricter than the absence of a lesson. One that has ended but left a child on the pane, a
  // blocked screen or a paused game still fails here.
  static bool IsPlayerFree() {
    return !IsTeaching() && !GlassPaneManager::IsBlocking() && !Pane().HasChild() &&
           !TimeManager::IsGamePaused();
  }
};

// --- Steps ---

class OnboardingStepsTest : public OnboardingTest {
 protected:
  // It begins when its widget is there, and is done when that has been used.
  SceneObject* AddWidget(const char* id, engine::Vector3 place = {}) {
    // Without a place the button sits at the origin of the dialog root. Tests with two buttons set
    // them apart, so that a click on one does not land on the other.
    SceneObject* button = engine::Instantiate("UI/Button", DialogManager::Instance()->DialogRoot);
    button->SetLocalPosition(place);
    button->Add<AvailableForOnboarding>()->UniqueId = id;
    return button;
  }
  // One id serves three times: as the name of the step, as the widget to highlight and as the
  // interaction that ends it. The wish for the widget is added behind the other conditions, so
  // Step("second", {{OBStepComplete, "first"}}) needs both the finished first step and its own
  // button.
  static engine::Pin<OnboardStep> Step(const char* id, std::vector<OBCondition> others = {}) {
    others.emplace_back(WidgetAvailable, id);
    engine::Pin step =
        new OnboardStep(id, others, new HighlightClickableUI(id, {}), {{WidgetInteraction, id}});
    step->Tag = "test";
    return step;
  }
  // Asks the player's record by id and not a step object, so a new step with an old id counts as
  // done.
  static bool IsComplete(const char* id) {
    return PlayerData::Get().Record<OnboardTracking>().IsStepComplete(id);
  }
};

TEST_F(OnboardingStepsTest, OneStepFollowsAnother) {
  OnboardManager::RegisterSteps({Step("first"), Step("second", {{OBStepComplete, "first"}})});
  EXPECT_TRUE(IsPlayerFree()) << "there is nothing to speak of";
  // The second button comes alone at first. Its widget condition is met, but the step must still
  // wait for "first" to be complete.
  AddWidget("second");
  Play(0.2);
  EXPECT_FALSE(IsTeaching());
  AddWidget("first", {0, 200, 0});
  Play(0.2);
  EXPECT_TRUE(GlassPaneManager::IsBlocking());
  // The pane is blocking while "first" is taught, so this click must neither finish that step nor
  // use up the second one, which is still taught afterwards.
  Click(AvailableForOnboarding::FindWidget("second"));
  EXPECT_FALSE(IsComplete("first"));
  Tap("first");
  EXPECT_TRUE(IsComplete("first"));
  EXPECT_TRUE(IsTeaching()) << "now about the second one";
  Tap("second");
  EXPECT_TRUE(IsComplete("second"));
  EXPECT_TRUE(IsPlayerFree());

  // A fresh step object under a known id: completion is kept by id, so it must not begin again.
  OnboardManager::RegisterSteps({Step("first")});
  Play(0.2);
  EXPECT_FALSE(IsTeaching()) << "he knows it";
}

TEST_F(OnboardingStepsTest, OneScriptSettlesOtherSteps) {
  const auto step = Step("left");
  // No time is played between these calls and their checks, so both scripts must have taken effect
  // by the time Start returns.
  OnboardManager::Start(new MarkStepsComplete({step}));
  EXPECT_TRUE(IsComplete("left"));
  OnboardManager::Start(new ResetSteps({step}));
  EXPECT_FALSE(IsComplete("left"));
  // With no conditions to wait for, the step runs its script during registration itself.
  OnboardManager::RegisterSteps(
      {new OnboardStep("there is nothing to do", {}, new MarkStepsComplete({step}), {})});
  EXPECT_TRUE(IsComplete("left"));
}

TEST_F(OnboardingStepsTest, OneSpeaksAtATime) {
  AddWidget("left", {-300, 0, 0});
  AddWidget("right", {300, 0, 0});
  // Both buttons are already there, so either step could begin. The one registered first gets its
  // turn and the other waits.
  OnboardManager::RegisterSteps({Step("left")});
  OnboardManager::RegisterSteps({Step("right")});
  Play(0.2);
  EXPECT_TRUE(OnboardTracking::IsStepInProgress("left"));
  EXPECT_FALSE(OnboardTracking::IsStepInProgress("right"));
  // What it spoke of is gone: nobody waits for that for ever.
  Destroy(AvailableForOnboarding::FindWidget("left"));
  Play(0.2);
  EXPECT_TRUE(OnboardTracking::IsStepInProgress("right"));
  // This time the widget is only hidden, not destroyed. That must end the step just as well.
  AvailableForOnboarding::FindWidget("right")->SetActive(false);
  Play(0.2);
  EXPECT_TRUE(IsPlayerFree());
}

TEST_F(OnboardingStepsTest, WhatIsDoneCanBeSaved) {
  OnboardTracking tracking;
  tracking.MarkStepComplete("Army Intro");
  const engine::Json saved = tracking.ToJson();
  // The whole text is compared, so the key and the spelling of the step name belong to the save
  // format.
  EXPECT_EQ(saved.Write(), R"({"completed":["Army Intro"]})");
  EXPECT_TRUE(OnboardTracking::FromJson(saved).IsStepComplete("Army Intro"));
  // A save without the list loads as nothing done.
  EXPECT_FALSE(OnboardTracking::FromJson(engine::Json::NewObject()).IsStepComplete("Army Intro"));
}

TEST_F(OnboardingStepsTest, ConditionsJoin) {
  OBCondition either{LogicalOr, std::vector<OBCondition>{{WidgetInteraction, "a"}, {WidgetInteraction, "b"}}};
  // The vector takes a copy of the first condition, which is why every interaction below is told
  // to both of them.
  OBCondition neither{LogicalNot, std::vector{either}};
  const auto hear = [&](const char* id) {
    either.Check({WidgetInteraction, id});
    neither.Check({WidgetInteraction, id});
    return std::pair(either.Met(), neither.Met());
  };
  EXPECT_EQ(hear("b"), std::pair(true, false));
  // The match with "b" must not stick: after "c" the first condition is unmet again and its
  // negation is met.
  EXPECT_EQ(hear("c"), std::pair(false, true));
}

// --- Lessons ---

TEST_F(OnboardingTest, EachStepHasItsScript) {
  // No time is played between the starts, and most of these lessons are far from their own screen.
  // Only the lookup by name counts here. Some lessons answer to two spellings, such as "First Gate
  // Click" here and "FirstGateClick" in the gate tests.
  for (const char* step :
       {"Show Intro Comic", "Disable FF Button", "Highlight Fast Forward", "Require Map Scroll",
        "First Reveal Main Screen", "First Gate", "First Missed Objective", "First Gate Click",
        "Highlight Training Skip Button", "Go To Second Squad", "Army Intro", "HighlightStar", "RateGame"})
    EXPECT_TRUE(OnboardingScripts::Start(step)) << step;
  // A name that belongs to no lesson is reported as false.
  EXPECT_FALSE(OnboardingScripts::Start("MainScreenView"));
}

TEST_F(OnboardingTest, TheCourseBeginsWithAComic) {
  for (int stage = 2; stage <= 5; ++stage) OpenStage(stage);
  // He has seen what that opens.
  for (const UnlockPrototype& feature : UnlockDatas) SettingUtil::SetUnLockFunctionPlayTween(feature.Id, 1);
  Play(2);
  // From here on nothing is started by name; the registered steps have to follow one another by
  // themselves.
  OnboardingScripts::RegisterOnboardingSteps();
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<IntroDialog>(); }));
  // Escape must not close the comic, or a player could fall out of the course at its very
  // beginning.
  PressKey(engine::Key::Escape);
  Play(1);
  ASSERT_TRUE(DialogManager::FindDialog<IntroDialog>()->IsShowing());
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<LanguageSettingDialog>(); }));
  Play(1);
  EXPECT_FALSE(IsTeaching()) << "he has yet to choose";
  DialogManager::FindDialog<LanguageSettingDialog>()->CloseDialog();
  Play(3);
  EXPECT_TRUE(IsTeaching());
  Tap("hud_button_play");
  ASSERT_TRUE(PlayUntil([] { return IsIn("big_map"); }));
  Play(2);
  EXPECT_TRUE(IsPlayerFree());
}

TEST_F(OnboardingTest, ACardLeavesAndAnotherOneComes) {
  for (int stage = 2; stage <= 5; ++stage) OpenStage(stage);
  Play(2);
  Start("Army Intro");
  Tap("hud_button_army");
  auto* editor = DialogManager::FindDialog<EditSquadView>();
  ASSERT_TRUE(editor);
  Play(1);
  // Counts anew at each call, so the number from before the click can be compared with the one
  // after it.
  const auto countSquad = [] { return PlayerData::Get().Formation().At(1)->AllMembers().size(); };
  const size_t before = countSquad();
  // The third place, as children count from 0. It has to hold a card for the click to take one
  // out.
  Click(editor->Places->Child(2)->Find("Card"));
  Play(2);
  EXPECT_EQ(countSquad(), before - 1);
  // Taking a card out is only half of the lesson, so it must still be running.
  EXPECT_TRUE(IsTeaching());
}

TEST_F(OnboardingTest, HeFindsHisSecondSquad) {
  MayDiffer.insert({"level"});
  PlayerData::Get().SetPlayerLevel(15, 0);
  Play(1);
  DialogManager::CloseAll();  // the congratulation
  GameStateManager::SwitchToState<SquadPlatformsState>();
  ASSERT_TRUE(PlayUntil([] { return IsIn("squad_platforms"); }));
  Start("Go To Second Squad");
  EXPECT_TRUE(IsTeaching());
  // A drag of 850 to the left brings the next platform into view, where the widget for the tap
  // below is found.
  Drag({1100, 350}, {250, 350});
  Play(2);
  Tap("squad_slot_unlock");
  // Squads count from 0 here, so 1 is the second one.
  EXPECT_TRUE(PlayerSquads::GetSquad(1)->SeenUnlock);
  EXPECT_TRUE(IsTeaching()) << "now he puts it together";
  Tap("hud_button_army");
  EXPECT_TRUE(DialogManager::FindDialog<EditSquadView>());
  // The squad dialog is still open at this point. An open dialog alone does not keep the player
  // from being free.
  EXPECT_TRUE(IsPlayerFree());
}

TEST_F(OnboardingTest, ASquadNeedNotWait) {
  // The same lesson is started three times. Off the training screen it ends by itself, with nobody
  // in training it has something to say first, and with a squad in training it points to the skip
  // button.
  Start("TrainingSkip");
  EXPECT_TRUE(IsPlayerFree()) << "nobody trains on the main screen";
  GameStateManager::SwitchToState<SquadTrainingState>();
  ASSERT_TRUE(PlayUntil([] { return IsIn("train_squad"); }));
  Start("TrainingSkip");
  Read();  // that there is nothing to skip
  EXPECT_TRUE(IsPlayerFree());

  // These two lessons also prepare the last case: a squad must be assigned and its training
  // started before there is anything to skip.
  Start("Highlight Assign Button");
  Tap("training_1_assign");
  Start("Highlight Training Start Button");
  Tap("hud_squad_start");
  Start("TrainingSkip");
  EXPECT_TRUE(IsTeaching());
  Tap("training_1_skip");
  EXPECT_TRUE(IsPlayerFree());
}

TEST_F(OnboardingTest, NobodyIsLockedOutWhenTheTargetVanishes) {
  for (int stage = 2; stage <= 5; ++stage) OpenStage(stage);
  Play(2);
  // Starts a lesson, hides its target and allows three seconds for the player to be let go. The
  // target stays hidden, so each call uses another widget.
  const auto vanish = [&](const char* lesson, const char* widget) {
    Start(lesson);
    EXPECT_TRUE(IsTeaching()) << lesson;
    SceneObject* target = AvailableForOnboarding::FindWidget(widget);
    ASSERT_TRUE(target) << widget;
    target->SetActive(false);
    Play(3);
    EXPECT_TRUE(IsPlayerFree()) << lesson;
  };
  vanish("Go To Game", "hud_button_play");
  vanish("Army Intro", "hud_button_army");
  GameStateManager::SwitchToState<MapChooserState>();
  ASSERT_TRUE(PlayUntil([] { return IsIn("world_map"); }));
  vanish("Unlock Reminder 1", "hud_button_gallery");
  vanish("Highlight Training Button", "hud_button_train");
  GameStateManager::SwitchToState<SquadTrainingState>();
  ASSERT_TRUE(PlayUntil([] { return IsIn("train_squad"); }));
  vanish("Highlight Assign Button", "training_1_assign");
}

class GateLessonsTest : public OnboardingTest {
 protected:
  // A fatal assertion cannot stand in a constructor, so reaching the map is not asserted here and
  // shows only in what the tests expect later.
  GateLessonsTest() {
    for (int stage = 2; stage <= 5; ++stage) OpenStage(stage);
    FeatureDoor::Enter("OLD_MAPS");
    PlayUntil([] { return IsIn("world_map"); });
  }
  static MapTracking& Tracking() { return PlayerData::Get().Record<MapTracking>(); }
  // All battles, and in all but one all there is; then he stands before the gate.
  void WinAll(bool isOneLate) {
    for (BattleSave* battle : Tracking().Battles()) battle->UpdateBattleObjectives(true, true, true);
    // Has to come after the loop, which would otherwise fill this battle's objectives again. It
    // stays won and lacks only the last of its three.
    if (isOneLate) Tracking().Battles()[7]->Objectives = {true, true, false};
    auto& view = dynamic_cast<MapChooserView&>(*GameStateManager::GetCurrentView());
    // The gate is the last entry in the list. The three seconds give the list time to come to rest
    // before a lesson looks at it.
    view.Center->CenterOn(view.Entries->Host()->Children().back());
    Play(3);
  }
};

TEST_F(GateLessonsTest, WhatIsMissingIsShownWhereItIs) {
  Start("FirstMissedObjective");
  EXPECT_TRUE(IsPlayerFree()) << "he has yet to win";
  WinAll(true);
  // With one objective still open the gate lesson has nowhere to lead and must end by itself.
  Start("FirstGateClick");
  EXPECT_TRUE(IsPlayerFree());

  Start("FirstMissedObjective");
  Read();
  Play(1);
  // Depends on the battle that WinAll leaves incomplete: choose one on another map there and this
  // number changes too.
  EXPECT_EQ(Tracking().LastEntry, 1) << "the map with the battle";
  EXPECT_TRUE(IsTeaching());
  Read();
  EXPECT_TRUE(IsPlayerFree());
}

TEST_F(GateLessonsTest, TheCourseGoesOnWithEachOfItsBattles) {
  MayDiffer.insert({"level"});
  PlayerData::Get().SetPlayerLevel(3, 0);
  const auto battles = Tracking().Battles();
  // With the first two battles won, the third is the next one, and it is the one started below.
  for (int won : {0, 1}) battles[won]->UpdateBattleObjectives(true, false, false);
  OnboardingScripts::RegisterOnboardingSteps();
  // Registration alone must not begin this step, as it needs a running battle.
  EXPECT_FALSE(OnboardTracking::IsStepInProgress("Require Pickup Click"));
  StartBattle(battles[2]->Id, PlayerData::Get().Formation().At(1)->MemberUuids());
  EXPECT_TRUE(PlayUntil([] { return OnboardTracking::IsStepInProgress("Require Pickup Click"); }));
}

TEST_F(GateLessonsTest, TheShutWayToTheLeagueIsNotForNewcomers) {
  auto* button = engine::Instantiate("UI/Button", DialogManager::Instance()->DialogRoot);
  button->Add<AvailableForOnboarding>()->UniqueId = "ui_pvp_button_disabled";
  Start("Disable PvP Button");
  // The lesson leaves the button in place and switches off its collider, so it can be seen but not
  // clicked.
  EXPECT_FALSE(button->Get<engine::BoxCollider>()->IsOn());
}

TEST_F(GateLessonsTest, HeIsLedThroughTheGate) {
  WinAll(false);
  Start("FirstGateClick");
  Read();
  Play(4);
  // One closed text is enough; the passage to the second gate follows without another tap.
  EXPECT_EQ(Tracking().CurrentGate()->Number, 2);
  EXPECT_TRUE(IsPlayerFree());
}

class AlbumLessonsTest : public GateLessonsTest {
 protected:
  static UnitInventory& Album() { return PlayerData::Get().Record<UnitInventory>(); }
  // Finds the card by its position in the list the gallery loads for the unit's race, so that race
  // must be on show and the grid must keep the same order. Units are compared by address. A unit
  // found third in the list gives 2, and the grid's Child(2) is clicked.
  void TapCard(const char* unit) {
    auto& view = dynamic_cast<UnitGalleryView&>(*GameStateManager::GetCurrentView());
    const auto shown = UnitGalleryView::LoadGalleryUnits(Units[unit].Race);
    const auto place = std::ranges::find(shown, &Units[unit]) - shown.begin();
    Click(view.UnitGrid->Host()->Child(static_cast<int>(place)));
    Play(1);
  }
};

TEST_F(AlbumLessonsTest, SomebodyNewIsLetIn) {
  Start("Unlock Gallery Click");
  EXPECT_TRUE(IsPlayerFree()) << "nobody waits";
  // The returned card is kept, so that its lock can be checked after the recruiting.
  const auto card = Album().AddCards(&Units["mudrunner_01"], 100);
  Start("Unlock Gallery Click");
  Tap("hud_button_gallery");
  ASSERT_TRUE(PlayUntil([] { return IsIn("unit_gallery"); }));
  Play(3);
  TapCard("mudrunner_01");
  ASSERT_TRUE(DialogManager::FindDialog<UnitDetailsDialog>());
  // Opening the details ends this lesson; recruiting is a separate one.
  EXPECT_TRUE(IsPlayerFree());
  Start("Highlight Recruit Button");
  Tap("hud_button_unit_evolve");
  EXPECT_FALSE(card->CardLocked);
  EXPECT_FALSE(IsTeaching());
}

TEST_F(AlbumLessonsTest, StarsBringSomebody) {
  for (const char* unit : {"slinger_01", "lamplighter_01", "gatewarden_01", "mudrunner_01"})
    Album().Raise(Album().AddCards(&Units[unit], 20));
  FeatureDoor::Enter("GALLERY");
  ASSERT_TRUE(PlayUntil([] { return IsIn("unit_gallery"); }));
  Play(1);
  // Asked for before the lesson and copied, so that the same unit can be looked for after the
  // reveal.
  const std::string guest = Album().ReturnRevealable()->Id;
  Start("First Reveal Main Screen");
  Read();
  TapCard(guest.c_str());
  EXPECT_TRUE(Album().FindUnit(guest));
  EXPECT_TRUE(IsPlayerFree());
}

class BattleLessonsTest : public OnboardingTest {
 protected:
  BattleLessonsTest() {
    StartBattle({BattleType::Story, 1, 2, 1}, PlayerData::Get().Formation().At(1)->MemberUuids());
    // While the stage loads there may be no battle yet, so its existence is tested before it is
    // asked whether it runs.
    PlayUntil([] { return StageManager::FindBattle() && StageManager::FindBattle()->IsRunning; });
    Play(1);
  }
};

TEST_F(BattleLessonsTest, TheBattleWaitsForWhoLearns) {
  Start("Highlight Mana Button", 3);
  EXPECT_TRUE(TimeManager::IsGamePaused());
  Read();
  EXPECT_TRUE(IsPlayerFree());

  // The id contains the enabled state, so the wait lasts until the first slot can really be used.
  ASSERT_TRUE(PlayUntil([] { return AvailableForOnboarding::FindWidget("unitButtonEnabled_Slot_0"); }));
  Start("Spawn First Peasant", 1);
  EXPECT_TRUE(TimeManager::IsGamePaused());
  Tap("unitButtonEnabled_Slot_0");
  EXPECT_TRUE(IsPlayerFree());
  EXPECT_GT(StageManager::Instance()->PlayerArmy->Units().size(), 1);
}

TEST_F(BattleLessonsTest, WhoForgetsHisPotIsReminded) {
  // Ten seconds must pass without a pause: the reminder is only for a player who leaves the pot
  // alone for longer.
  Start("Resource Upgrade Reminder 2", 10);
  EXPECT_FALSE(TimeManager::IsGamePaused());
  ASSERT_TRUE(PlayUntil(&TimeManager::IsGamePaused));
  Play(0.2);
  Tap("hud_resource_button");
  EXPECT_TRUE(IsPlayerFree());
  EXPECT_EQ(StageManager::Instance()->PlayerArmy->CurrentResourceIndex, 1);

  // The tap above already raised the resource index to 1, so this reminder finds nothing to say,
  // even in 20 seconds.
  Start("Resource Upgrade Reminder 3", 20);
  EXPECT_TRUE(IsPlayerFree()) << "he has a larger one";
}

TEST_F(BattleLessonsTest, ALongRoadIsDragged) {
  Start("Require Map Scroll");
  EXPECT_TRUE(IsPlayerFree()) << "he sees both towers";
  auto& camera = *dynamic_cast<GameStageView&>(*GameStateManager::GetCurrentView()).WorldCamera();
  // Makes the road longer than the screen by moving the left limit out. The camera is then put on
  // that limit with its depth unchanged, so there is a way to drag.
  camera.MinX = -40;
  camera.Host()->SetLocalPosition({camera.MinX, 0, camera.Host()->LocalPosition().z});
  Start("Require Map Scroll");
  EXPECT_TRUE(TimeManager::IsGamePaused());
  // Stops as soon as the lesson lets go. The limit of 20 keeps a lesson that never ends from
  // hanging the test.
  for (int drag = 0; drag < 20 && IsTeaching(); ++drag) Drag({1100, 350}, {200, 350});
  EXPECT_TRUE(IsPlayerFree());
}

TEST_F(BattleLessonsTest, AFallenEnemyLeavesAPower) {
  // Started directly and not through the helper, which would let two seconds pass before the wait
  // for an enemy.
  ASSERT_TRUE(OnboardingScripts::Start("Require Pickup Click"));
  ASSERT_TRUE(PlayUntil([] { return StageManager::Instance()->EnemyArmy->Units().size() > 1; }));
  EXPECT_FALSE(TimeManager::IsGamePaused());
  StageManager::Instance()->Cheat(BattleCheat::KillEnemies);
  ASSERT_TRUE(PlayUntil(&TimeManager::IsGamePaused));
  auto* pickup = engine::World::Find<AbstractPickupWidget>();
  ASSERT_TRUE(pickup);
  EXPECT_NE(pickup->PickupType(), PickupType::UnitFragment);
  Play(0.2);
  // The lesson shows a copy of the pickup under the same name with a suffix. The click has to go
  // to that copy.
  const auto* copy = engine::World::FindObject(pickup->Host()->Name() + "_hoist");
  ASSERT_TRUE(copy);
  Click(copy);
  Play(0.2);
  EXPECT_FALSE(TimeManager::IsGamePaused());
  // The game runs on while the lesson stays, so IsPlayerFree would be wrong here.
  EXPECT_TRUE(IsTeaching()) << "it still watches his pot";
}

}  // namespace
}  // namespace game
