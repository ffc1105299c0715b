/*
 * Plays battles with the whole screen open and compares what the player would see with the state
 * of the simulation. ShownBattle loads the sample data and waits until the battle runs;
 * BattleScreenTest also pauses the enemy's AI and lets mana gather, and the fixtures derived from
 * it choose another stage. The tests act through clicks, through Stage, or through commands and
 * events queued for the battle. Those take effect while frames run, so a check comes after some
 * frames or seconds.
 */
#include "battle/actions/EnemyAiInstance.h"
#include "battle/report/BattleRecording.h"
#include "battle/report/BattleStatisticManager.h"
#include "battle/screen/BattleFailDialog.h"
#include "battle/screen/BottomHudButton.h"
#include "battle/screen/GameStageView.h"
#include "battle/screen/HudObjectives.h"
#include "battle/screen/PausedDialog.h"
#include "battle/screen/SpeedToggleWidget.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/PlayVfxEvent.h"
#include "battle/sim/unit/DamageUtils.h"
#include "battle/view/AbstractPickupWidget.h"
#include "battle/view/AimMark.h"
#include "battle/view/CompiledVfx.h"
#include "battle/view/FloatingTextManager.h"
#include "battle/view/InGameHpBar.h"
#include "battle/view/Ranks.h"
#include "buff.pb.h"
#include "data/GameConfig.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/io/Files.h"
#include "engine/scene/Battle.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/stairs/TowerChallengeBattlePrototype.h"
#include "features/tutorials/TutorialsManager.h"
#include "foundation/EventManager.h"
#include "foundation/ScreenUtils.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "model/UnitInventoryItem.h"
#include "settings/CheatsData.h"
#include "settings/SettingUtil.h"
#include "testing/BattleTest.h"
#include "ui/DialogManager.h"
#include "ui/ToolTipHandler.h"

namespace game {

namespace {

// As the player sees it, with a stage of the story that has all buttons.
struct ShownBattle : BattleTest {
  // The data and the player's cards have to be there before the state is switched. Switching
  // begins the loading, and the loop runs frames until the battle has started.
  void Open() {
    engine::Device::Known().IsDeveloperBuild = true;
    LoadSampleBundle("extra_screen");
    ::Init player;
    player.set_uid(1);
    DataManager::Instance()->BuildNativerPlayer(player);
    PrepareCards();
    GameStateManager::SwitchToState<PlayStageState>();
    while (!StageManager::FindBattle()->IsRunning) Frame();
  }
  static CameraManipulator* Camera() {
    return dynamic_cast<GameStageView*>(GameStateManager::GetCurrentView())->WorldCamera();
  }
  static float CameraX() { return Camera()->Host()->Position().x; }
  // So that not all of it is seen.
  static void LengthenRoad() { Camera()->LookAtRoad(-12, 12); }
};

struct BattleScreenTest : ShownBattle {
  BattleScreenTest() { Open(); }
  // Sets the stage but opens nothing. The derived fixture calls Open itself, once it has prepared
  // its tables or expected errors.
  explicit BattleScreenTest(BattleId id) { Id = id; }
  void Open() {
    ShownBattle::Open();
    // With its AI paused the enemy doesn't spend its mana on soldiers of its own accord, so tests
    // can place the ones they need.
    Stage.EnemyAi->Pause();
    RunSeconds(12);  // the pot fills
  }
  BottomHudButton* Button(const std::string& name) {
    return GameStateManager::GetCurrentView()->Host()->Find("LowerPart/" + name)->Get<BottomHudButton>();
  }
  int Count(const std::string& unit) const { return Stage.PlayerArmy->CalcUnitCount(unit); }
  // The enemy's card is struck down, and leaves it.
  UnitFragmentPickupWidget* DropSplinter(const UnitInventoryItem& card, int item = 107) {
    // The splinter is noted under the card's Uuid, and the soldier is made from the same card, so
    // that his death can leave it.
    StageManager::FindBattle()->AddUnitFragment(card.Uuid, {item, 1});
    UnitInstance* unit = Stage.EnemyArmy->SpawnUnit(card.Prototype(), 1, {.IgnoreCost = true});
    unit->TeleportToPosition(-2);
    // The life is read when the command runs, not when it is queued, so the blow is exactly deadly
    // even if it has changed in between.
    engine::Battle::Current()->Command(
        {unit, [unit] { DamageUtils::ApplyDamage({.Amount = unit->Life(), .Target = unit}); }});
    // Null tells that nothing was dropped in time; callers assert on it before they use the
    // pickup.
    if (!RunUntil([] { return AbstractPickupWidget::IsAnyLeft(); })) return nullptr;
    RunSeconds(0.25f);
    return engine::World::FindAll<UnitFragmentPickupWidget>().at(0);
  }
};

TEST_F(ShownBattle, LeavesARecordingThatNeedsNoScreen) {
  Open();
  Stage.Play(PlayerMoveKind::AutoPlayOn);
  RunSeconds(70);
  // The path is taken while the first battle runs. Both recordings are read from it, so the second
  // battle has to replace the file of the first.
  const std::string file = BattleStatisticManager::Instance()->CurrentCsvPath + ".json";
  std::vector<std::string> recordings;
  // The first battle is given up after 70 seconds of auto-play, the second 30 seconds after the
  // restart. That is why the two recordings can't be equal.
  for (PlayerMoveKind move : {PlayerMoveKind::GiveUp, PlayerMoveKind::Restart, PlayerMoveKind::GiveUp}) {
    Stage.Play(move);
    RunSeconds(30);
    if (move == PlayerMoveKind::GiveUp) recordings.push_back(engine::Files::Read(file));
  }
  EXPECT_NE(recordings[0], recordings[1]);
  for (const std::string& text : recordings) {
    // The recording is played again from its text alone and has to reach the state that was
    // recorded with it.
    auto recorded = BattleRecording::Read(text);
    EXPECT_EQ(recorded.Play().State, recorded.State);
  }
}

TEST_F(BattleScreenTest, AFallenTowerIsSeenFromCloseByAndAfterwardsTheWholeRoad) {
  const auto* view = Camera()->Get<engine::Camera>();
  // An orthographic size is half the height of what the camera sees, so a smaller one means a
  // closer look.
  const float whole = view->OrthographicSize;
  ASSERT_TRUE(Camera()->SeesWholeRoad());
  Stage.KillTower(Stage.PlayerArmy.Get());
  RunSeconds(1.5f);
  EXPECT_LT(view->OrthographicSize, whole * 0.8f);
  // The player's tower stands on the left, at negative x.
  EXPECT_LT(CameraX(), -1);
  // The restart has to undo both the zoom and the shift, or the next battle would begin with a
  // close-up of the tower.
  Stage.Play(PlayerMoveKind::Restart);
  RunSeconds(2);
  EXPECT_NEAR(view->OrthographicSize, whole, 0.01f);
  EXPECT_TRUE(Camera()->SeesWholeRoad());
  EXPECT_NEAR(CameraX(), 0, 0.1f);
}

TEST_F(BattleScreenTest, AHandShowsWhatIsPlayedForThePlayer) {
  auto* hand = GameStateManager::GetCurrentView()->Host()->Find("LowerPart/AutoPlayHand/Hand");
  EXPECT_FALSE(hand->IsActive());
  Stage.Play(PlayerMoveKind::AutoPlayOn);
  // Auto-play chooses its own moment for a card. The limit of 30 seconds of game time turns a hand
  // that never comes into a failure instead of an endless loop.
  for (double end = engine::Clock::GameTime() + 30; !hand->IsActive() && engine::Clock::GameTime() < end;)
    Frame();
  ASSERT_TRUE(hand->IsActive());
  Stage.Play(PlayerMoveKind::AutoPlayOff);
  RunSeconds(1);
  EXPECT_FALSE(hand->IsActive());
}

TEST_F(BattleScreenTest, ACardAnswersTheFingerAtOnce) {
  BottomHudButton* gatewarden = Button("Card1");
  ASSERT_TRUE(gatewarden->IsReady());
  float mana = Stage.PlayerArmy->CurrentResources;
  Click(gatewarden->Host());
  // A single frame has to be enough for the soldier to stand there and the mana to be paid.
  Frame();
  EXPECT_EQ(Count("gatewarden_01"), 1);
  EXPECT_LT(Stage.PlayerArmy->CurrentResources, mana);

  Frame();
  EXPECT_FALSE(gatewarden->IsReady());
  // This click comes while the card still waits, so it may add neither a soldier nor a move.
  Click(gatewarden->Host());
  Frame();
  EXPECT_EQ(Count("gatewarden_01"), 1) << "it has to wait";
  EXPECT_EQ(StageManager::FindBattle()->Moves.size(), 2u) << "the first one switches auto-play off";
}

TEST_F(BattleScreenTest, ACardIsNotReadyWhileItsArmyWouldRefuseIt) {
  // The penalty is set in the army, not in the button, so the button has to ask the army whether
  // it is ready.
  Stage.PlayerArmy->SetCooldownPenalty(Stage.PlayerArmy->UnitPrototype(0), 20);
  Click(Button("Card1")->Host());
  RunSeconds(1);
  EXPECT_NE(Button("Card1")->Seconds->Text(), "") << "however long it takes";
  RunSeconds(14);  // longer than the card's own wait
  // After 1 + 14 = 15 seconds the card's own wait is over, but the penalty of 20 is not.
  EXPECT_FALSE(Button("Card1")->IsReady());
  EXPECT_TRUE(RunUntil([this] { return Button("Card1")->IsReady(); }));
}

TEST_F(BattleScreenTest, ThePotGrowsOnceItIsPaid) {
  BottomHudButton* pot = Button("Upgrade");
  ASSERT_TRUE(pot->IsReady());
  int most = Stage.PlayerArmy->CurrentResourceCap();
  Click(pot->Host());
  // Paying for the pot is a move of the battle, so the cap grows a little after the click and not
  // within it.
  RunSeconds(0.1f);
  EXPECT_GT(Stage.PlayerArmy->CurrentResourceCap(), most);
}

struct EarlyBattleScreenTest : BattleScreenTest {
  // The first stage of the story. The error is announced before Open, since opening the battle is
  // what can raise it.
  EarlyBattleScreenTest() : BattleScreenTest({BattleType::Story, 1, 1, 1}) {
    ExpectError("a wave needs the card 'cinderimp'");  // not in this squad
    Open();
  }
};

TEST_F(EarlyBattleScreenTest, TimeGoesSlowlyUntilANewcomerStopsAnEnemy) {
  // At -1 the enemy is already on the player's side of the road, which is what makes time slow
  // down.
  Stage.EnemyArmy->SpawnUnit(Stage.EnemyArmy->UnitPrototype(0), 1)->TeleportToPosition(-1);
  ASSERT_TRUE(RunUntil([] { return engine::Clock::TimeScale() < 0.5f; }));
  EXPECT_GT(engine::Clock::TimeScale(), 0) << "what stands still looks broken";
  Click(Button("Card1")->Host());
  // Playing a card is the answer that the lesson waits for; three frames later time has to run at
  // full speed again.
  Frames(3);
  EXPECT_GE(engine::Clock::TimeScale(), 1);
}

TEST_F(EarlyBattleScreenTest, ANewcomerMeetsOneCardAfterTheOther) {
  for (const char* name : {"Card1", "Card2", "HeroCard"}) {
    // Full mana before each card makes the lessons depend on their order and not on the prices.
    Stage.PlayerArmy->CurrentResources = 100;
    RunSeconds(7);
    auto* lesson = Button(name)->Get<BaseTutorialsTrigger>();
    EXPECT_TRUE(TutorialsManager::Running()) << name;
    // The running lesson must be the first one on this very button, not just any lesson.
    EXPECT_EQ(TutorialsManager::Instance()->Current(), lesson->TutorialsPassers.at(0).Id) << name;
    Click(Button(name)->Host());
  }
  Stage.PlayerArmy->CurrentResources = 100;
  // Mana and time are there for a further lesson, so its absence shows that none is repeated.
  RunSeconds(15);
  EXPECT_FALSE(TutorialsManager::Running()) << "he knows them";
}

TEST_F(EarlyBattleScreenTest, WhatIsLockedStaysSo) {
  Stage.PlayerArmy->CurrentResources = 100;
  RunSeconds(20);  // the tower could strike
  for (const char* name : {"TowerSkill", "Upgrade"}) {
    // The button takes the click, but its lock has to stay and no move may reach the battle.
    Click(Button(name)->Host());
    EXPECT_TRUE(Button(name)->Lock->IsActive()) << name;
  }
  RunSeconds(0.1f);
  EXPECT_EQ(StageManager::FindBattle()->Moves.size(), 1u) << "it switches auto-play off";
}

TEST_F(EarlyBattleScreenTest, NobodyIsTaughtWhileHisTowerFalls) {
  // This enemy alone would bring up the lesson of the slow time. The tower falls in the same
  // moment, and the battle must still come to its end within ten seconds.
  Stage.EnemyArmy->SpawnUnit(Stage.EnemyArmy->UnitPrototype(0), 1)->TeleportToPosition(-1);
  engine::Battle::Current()->Command({&Stage, [this] { Stage.KillTower(Stage.PlayerArmy.Get()); }});
  RunSeconds(10);
  EXPECT_FALSE(StageManager::FindBattle()->IsRunning);
}

struct ThirdStageTest : BattleScreenTest {
  ThirdStageTest() : BattleScreenTest({BattleType::Story, 1, 1, 3}) {
    ExpectError("a wave needs the card 'pepperer'");  // not in this squad
    Open();
    // What the earlier stages teach is marked as known, so that those lessons can't take the place
    // of the ones tested here.
    for (const char* name : {"Card1", "Card2", "HeroCard", "Upgrade"})
      for (const auto& lesson : Button(name)->Get<BaseTutorialsTrigger>()->TutorialsPassers)
        TutorialsManager::MarkKnown(lesson.Id.sectionId);
    // A lesson may have begun while the battle was opened; marking it as known is followed by
    // closing it.
    TutorialsManager::Instance()->CloseTutorials();
  }
  static int Section() {
    // 0 stands for no running lesson.
    return TutorialsManager::Running() ? TutorialsManager::Instance()->Current().sectionId : 0;
  }
};

TEST_F(ThirdStageTest, TheFlareIsTaughtOverACrowdAndTheYawnIsNamed) {
  // Each call adds one enemy at the same place and leaves the earlier ones, so there are one, then
  // two, then three.
  auto meet = [this] {
    Stage.PlayerArmy->CurrentResources = 100;
    Stage.EnemyArmy->SpawnUnit(Stage.EnemyArmy->UnitPrototype(0), 1, {.IgnoreCost = true})
        ->TeleportToPosition(-1);
    RunSeconds(1);
  };
  meet();
  EXPECT_EQ(Section(), 0) << "one is no crowd";
  meet();
  meet();
  EXPECT_EQ(Section(), 4);
  // Using the tower's skill is what the lesson asks for, so it has to close.
  Click(Button("TowerSkill")->Host());
  RunSeconds(2);
  EXPECT_EQ(Section(), 0);
  // The enemy tower's last attack is moved far into the past, so that its wait is over and
  // FireTowerAbility accepts the call.
  Stage.EnemyArmy->TowerUnit()->LastAttack = UnitInstance::LongAgo;
  ASSERT_TRUE(Stage.EnemyArmy->FireTowerAbility(true, 0));
  RunSeconds(0.7f);
  EXPECT_EQ(Section(), 32) << "before the blow";
}

TEST_F(BattleScreenTest, TheBarsOfSoldiersCanBeSwitchedOff) {
  // Bars are switched off after the first soldier has got his. The second one then adds none, and
  // the count stays at 1.
  Stage.PlayerArmy->CurrentResources = 100;
  for (const char* card : {"Card1", "Card2"}) {
    Click(Button(card)->Host());
    RunSeconds(1);
    EXPECT_EQ(engine::World::FindAll<InGameHpBar>().size(), 1u) << card;
    SettingUtil::SetShowHPBarsAboveUnits(false);
  }
}

TEST_F(BattleScreenTest, ATowerShowsHowMuchItHasTaken) {
  UnitInstance* tower = Stage.EnemyArmy->TowerUnit();
  std::vector<std::string> heard;
  // The player of sounds is replaced by one that notes their names. It refers to the local list,
  // so it has to be removed before the test ends.
  engine::SetSoundPlayer({engine::Nobody, [&heard](const auto& request) { heard.push_back(request.Sound); }});
  auto lookAt = [&](float life) {
    tower->SetLife(tower->MaxLife() * life);
    // The life is set directly, without a blow. The view notices the change on its own within the
    // two frames.
    Frames(2);
    return tower->SkeletonAnim->Renderer()->Skin();
  };
  EXPECT_EQ(lookAt(0.6f), "cracked");
  EXPECT_THAT(heard, testing::Contains("tower-cracks"));
  EXPECT_EQ(lookAt(0.3f), "breaking");
  // A tower that is whole again loses its cracks: the skin follows the present life, not the
  // lowest.
  EXPECT_EQ(lookAt(1), "default");
  engine::SetSoundPlayer(nullptr);
}

TEST_F(BattleScreenTest, WhatATowerHasLeftIsTheSameOnEachScreen) {
  // 89.6% is chosen because rounding to the nearest would give 90. Each screen has to round down
  // to 89, and the enemy's door then shows 100 - 89 = 11.
  for (const auto& army : {Stage.PlayerArmy, Stage.EnemyArmy})
    army->TowerUnit()->SetLife(army->TowerUnit()->MaxLife() * 0.896f);
  auto pause = DialogManager::PopDialog<PausedDialog>();
  Frames(2);
  // The dialog carries a board of its own, which has to fill its labels although the battle is
  // paused.
  const auto* board = pause->Host()->FindInTree<HudObjectives>();
  EXPECT_EQ(board->OwnLife->Text(), "89%") << "too little for the star";
  EXPECT_EQ(board->DoorOpened->Text(), "11%");
  pause->CloseDialog();
  ::BattleUpdate report;
  // The same 89.6%, this time as the numbers of a report: 896 of 1000.
  report.set_monstertowertotalhp(1000);
  report.set_monstertowerhp(896);
  auto result = DialogManager::PopDialog<BattleFailDialog>();
  result->SetData(report, {});
  EXPECT_EQ(result->TowerLifeText->Get<engine::ui::Label>()->Text(), "89% left");
}

TEST_F(BattleScreenTest, TheViewGoesToTheTowerThatFalls) {
  // When the whole road fits on the screen the camera has no need to move, so the road is made
  // longer first.
  LengthenRoad();
  float start = CameraX();
  engine::Battle::Current()->Command({&Stage, [this] { Stage.KillTower(Stage.EnemyArmy.Get()); }});
  // Early enough that the tower is still falling: the view has to get there before the battle is
  // over.
  RunSeconds(0.7f);
  EXPECT_GT(CameraX(), start + 1);
  EXPECT_TRUE(StageManager::FindBattle()->IsRunning) << "it still falls";
  while (StageManager::FindBattle()->IsRunning) Frame();
  // The victory is counted when the battle ends, and just once.
  EXPECT_EQ(PlayerData::Get().Record<PlayerHistoryTracking>().GetTrackedInfo(TrackedInfoKey::TotalBattleWon),
            1);
}

TEST_F(BattleScreenTest, HoweverFastItWasTheEndIsSeenAtItsOwnPace) {
  ::BuffInfo speed;
  // This id is one of the two privileges that SpeedToggleWidget accepts; without it the click
  // would show a tip and change nothing.
  speed.set_buffid(11);
  PlayerData::Get().UpdatePrivilege(speed);
  Click(GameStateManager::GetCurrentView()->Host()->Find("UpperPart/SpeedWidget"));
  EXPECT_GT(engine::Clock::TimeScale(), 1);
  Stage.Play(PlayerMoveKind::GiveUp);
  RunSeconds(0.1f);
  // The end comes while the faster speed is still chosen, so the screen has to give it up by
  // itself.
  EXPECT_EQ(engine::Clock::TimeScale(), 1);
}

TEST_F(BattleScreenTest, ABattleBeginsAsFastAsThePlayerHasChosenLast) {
  SpeedToggleWidget& speed = *GameStateManager::GetCurrentView()->Host()->GetInTree<SpeedToggleWidget>();
  auto begin = [&speed] {
    // Reset applies the same level with which a battle starts, which saves opening a second one.
    speed.Reset();
    return engine::Clock::TimeScale();
  };
  // Without a privilege the click is refused and stores nothing. So the first speed, 1.5, also
  // remains after the privilege has come.
  speed.OnClick();
  EXPECT_EQ(begin(), 1.5f) << "he may not";
  ::BuffInfo privilege;
  privilege.set_buffid(11);
  PlayerData::Get().UpdatePrivilege(privilege);
  EXPECT_EQ(begin(), 1.5f) << "he has chosen nothing";
  speed.OnClick();
  EXPECT_EQ(begin(), 2.25f);
  // There are two speeds here, 1.5 and 2.25, so the second click wraps around to the first and
  // stores that as the choice.
  speed.OnClick();
  EXPECT_EQ(begin(), 1.5f);
}

TEST_F(BattleScreenTest, TheAlarmIsSeenWhileTheTowerSuffers) {
  UnitInstance* tower = Stage.PlayerArmy->TowerUnit();
  auto* alarm = GameStateManager::GetCurrentView()->Host()->Find("UpperPart/PlayerTowerBar/Alarm");
  // The part is taken of the full life, so equal parts are equal blows however much the tower has
  // already lost.
  auto isSeenAfterBlow = [&](float part) {
    engine::Battle::Current()->Command(
        {tower, [=] { DamageUtils::ApplyDamage({.Amount = tower->MaxLife() * part, .Target = tower}); }});
    RunSeconds(0.1f);
    return alarm->IsActive();
  };
  EXPECT_FALSE(isSeenAfterBlow(0.02f)) << "a scratch";
  EXPECT_TRUE(isSeenAfterBlow(0.2f));
  RunSeconds(2);
  EXPECT_FALSE(alarm->IsActive()) << "they have gone";

  const auto* text = alarm->Find("AlarmText")->Get<engine::Localizer>();
  auto* tottering = GameStateManager::GetCurrentView()->Host()->Find("UpperPart/PlayerTowerBar/Tottering");
  // The blows now add up to 0.02 + 0.2 + 0.2 = 0.42 of the full life, enough for the bell but not
  // yet for tottering.
  EXPECT_TRUE(isSeenAfterBlow(0.2f));
  EXPECT_EQ(text->Term, "Battle/Alarm/Bell");
  EXPECT_FALSE(tottering->IsActive());
  RunSeconds(5);
  EXPECT_TRUE(isSeenAfterBlow(0.1f));
  EXPECT_EQ(text->Term, "Battle/Alarm") << "the bell rings once";
  // Together with the last two blows it is 0.82, which leaves the tower less than a fifth of its
  // life.
  EXPECT_TRUE(isSeenAfterBlow(0.3f));
  EXPECT_EQ(text->Term, "Battle/Alarm/Tottering") << "in the place of the bell, which still rings";
  EXPECT_TRUE(tottering->IsActive());
}

TEST_F(BattleScreenTest, TheRingLiesUnderTheMostEnemies) {
  auto* ring = engine::World::FindAll<AimMark>().at(0)->Host();
  // One enemy at -4 draws the ring there. One at 3 makes it a tie, and the ring stays. With 3.5
  // there are two close together, so it moves to 3, and 4 doesn't shift it any more.
  for (float place : {-4.f, 3.f, 3.5f, 4.f}) {
    UnitInstance* enemy = Stage.EnemyArmy->SpawnUnitFree(0);
    // A disabled soldier neither walks nor fights, so he stays where he was put.
    enemy->RequestDisable();
    enemy->TeleportToPosition(place);
    RunSeconds(1);
    EXPECT_NEAR(ring->Position().x, place < 3.5f ? -4 : 3, 0.1f) << "the one at " << place << " has come";
  }
  engine::Renderer* tower = Stage.PlayerArmy->TowerUnit()->SkeletonAnim->Renderer();
  // A lower order is drawn first, so each part of the ring lies beneath the tower.
  for (auto* part : ring->GetAllInTree<engine::Renderer>()) EXPECT_LT(part->Order(), tower->Order());
}

TEST_F(BattleScreenTest, ThePotTellsWhatReallyComes) {
  auto* tip = Button("Upgrade")->Get<ToolTipHandler>();
  Stage.PlayerArmy->Ai = nullptr;  // and its handicap
  Frame();
  EXPECT_THAT(tip->ToolTipKeyText, testing::HasSubstr("fills by 8 a second"));
  // The relics add half to the 8 a second: 8 * 1.5 = 12. The text has to be made anew within a
  // frame.
  Stage.PlayerArmy->ResourceRelicRate = 0.5f;
  Frame();
  EXPECT_THAT(tip->ToolTipKeyText, testing::HasSubstr("fills by 12 a second"));
}

TEST_F(BattleScreenTest, ATrickThatIsNotAimedShowsItsReach) {
  EXPECT_TRUE(AimMark::IsAimed());
  auto* ring = engine::World::FindAll<AimMark>().at(0)->Host();
  const float width = ring->LocalScale().x;
  // Exchanging the armies gives the player the enemy's tower, without the need for another battle.
  std::swap(Stage.PlayerArmy, Stage.EnemyArmy);  // theirs is a Mossjaw
  Frame();
  EXPECT_FALSE(AimMark::IsAimed());
  // The ring doesn't seek enemies now; it lies around the tower itself, three times as wide as
  // before.
  EXPECT_EQ(ring->Position().x, Stage.PlayerArmy->TowerUnit()->PositionX());
  EXPECT_EQ(ring->LocalScale().x, 3 * width);
}

TEST_F(BattleScreenTest, WhoLooksElsewhereIsWarnedOfEachHitOnHisTower) {
  UnitInstance* tower = Stage.PlayerArmy->TowerUnit();
  engine::SceneObject* warning =
      GameStateManager::GetCurrentView()->Host()->Find("UpperPart/TowerAttackWarning");
  LengthenRoad();
  auto* camera = Camera();
  auto lookAt = [&](float x) {
    // The camera is put there directly, since dragging it would take time. MaxX is the end away
    // from the player's tower, MinX the end at it.
    camera->Host()->SetLocalPosition({x, 0, 0});
    Frames(2);
    return warning->IsActive();
  };
  tower->SetLife(tower->MaxLife() - 10);
  EXPECT_TRUE(lookAt(camera->MaxX));
  // Looking at the tower takes the warning back, and it stays away when the player looks elsewhere
  // again.
  EXPECT_FALSE(lookAt(camera->MinX));
  EXPECT_FALSE(lookAt(camera->MaxX)) << "he has seen it";
  tower->SetLife(tower->MaxLife());
  // The lowest life counts. The tower had already lost 10, so losing 5 after being healed is no
  // news, while losing 20 is.
  tower->SetLife(tower->MaxLife() - 5);
  EXPECT_FALSE(lookAt(camera->MaxX)) << "it was worse before";
  tower->SetLife(tower->MaxLife() - 20);
  EXPECT_TRUE(lookAt(camera->MaxX));
}

TEST_F(ShownBattle, DevelopersNeitherPayNorWait) {
  // The cheats are set before Open, so that they hold from the battle's first moment.
  CheatsData::Set(CheatFlag::IgnoreCosts, true);
  CheatsData::Set(CheatFlag::IgnoreUnitCooldown, true);
  Open();
  Stage.EnemyAi->Pause();
  Frames(3);
  const float mana = Stage.PlayerArmy->CurrentResources;
  engine::SceneObject* cards = GameStateManager::GetCurrentView()->Host()->Find("LowerPart");
  // The hero is played twice in a row, which his wait would forbid. The tower's skill comes right
  // after, without time to load.
  for (const char* card : {"HeroCard", "HeroCard", "TowerSkill"}) {
    Click(cards->Find(card));
    Frames(2);
  }
  EXPECT_EQ(Stage.PlayerArmy->CalcUnitCount("oda_01"), 2);
  EXPECT_EQ(StageManager::FindBattle()->Moves.back().Kind, PlayerMoveKind::FireTower);
  // Mana may have grown by itself in these frames, so it is enough that it hasn't become less.
  EXPECT_GE(Stage.PlayerArmy->CurrentResources, mana);
}

TEST_F(ShownBattle, TheViewOfASpectatorFollowsTheFight) {
  // The setting has to be there before the screen is opened. The test then never touches the
  // camera, so all of its movement comes from following the fight.
  GameConfig::Change().SpectatorCameraEnabled = true;
  Open();
  Stage.EnemyAi->Pause();
  LengthenRoad();
  float start = CameraX();
  // The soldier stands far to the right of where the view begins, so that following him moves it
  // more than 4.
  Stage.PlayerArmy->SpawnUnitFree(0)->TeleportToPosition(6);
  RunSeconds(4);
  EXPECT_GT(CameraX(), start + 4);
}

TEST_F(BattleScreenTest, ASplinterIsTappedInTime) {
  const UnitInventoryItem& card = *Stage.EnemyArmy->UnitsDatas()[0];
  auto* pickup = DropSplinter(card);
  ASSERT_TRUE(pickup);
  // Without the privilege for it no hand helps, and the player has to tap for himself.
  EXPECT_FALSE(pickup->Hand->IsActive());
  // The pickup lives in the world and a click on the screen, so its place is converted first.
  engine::Vector3 place = ScreenUtils::GetCharacterScreenPosition(pickup->Host()->Position());
  Click(engine::Vector2(place));
  RunSeconds(1);
  EXPECT_EQ(StageManager::FindBattle()->GetRecordCount(card.Uuid), 1);
  EXPECT_FALSE(AbstractPickupWidget::IsAnyLeft());

  const UnitInventoryItem& other = *Stage.EnemyArmy->UnitsDatas()[1];
  // Nobody taps this one. After five seconds it has to be gone without being counted for its card.
  ASSERT_TRUE(DropSplinter(other, 3002));
  RunSeconds(5);
  EXPECT_FALSE(AbstractPickupWidget::IsAnyLeft()) << "it has burst";
  EXPECT_EQ(StageManager::FindBattle()->GetRecordCount(other.Uuid), 0);
}

struct DailyBattleScreenTest : BattleScreenTest {
  DailyBattleScreenTest() : BattleScreenTest({BattleType::DailyStory, 1}) {
    // This is the opening without the pause of the AI and the 12 seconds of BattleScreenTest, so
    // that the clock has hardly moved.
    ShownBattle::Open();
    StageManager::FindBattle()->FSM->SetActive(false);  // no waves
    RunSeconds(1);
  }
};

TEST_F(DailyBattleScreenTest, ItsWatchEndsNothing) {
  auto* board = GameStateManager::GetCurrentView()->Host()->Find("UpperPart/Objectives");
  EXPECT_FALSE(board->Find("Unharmed")->IsActive()) << "that is for the story";
  // Refers to the label's own text, so it changes with the clock and needn't be fetched again.
  const std::string& time = board->Find("TimerLabel")->Get<engine::ui::Label>()->Text();
  EXPECT_EQ(time.substr(0, 2), "3:") << "of four minutes";
  // Together with the second from the fixture this is more than the four minutes, so the clock has
  // run out and words take the place of 0:00.
  Run(240);
  Frame();
  EXPECT_EQ(time, "No hurry");
  EXPECT_TRUE(StageManager::FindBattle()->IsRunning);
}

struct TowerBattleScreenTest : BattleScreenTest {
  TowerBattleScreenTest() : BattleScreenTest({BattleType::Tower, 7}) {
    // The stage refers to a row of this table, which therefore has to exist before the battle is
    // opened.
    Fill(TowerChallengeBattleDatas, R"({"id": 7, "battle": "quiet-field"})");
    Open();
  }
};

TEST_F(TowerBattleScreenTest, TheWatchShowsTheEndOfABattleThatHasOne) {
  auto* board = GameStateManager::GetCurrentView()->Host()->Find("UpperPart/Objectives");
  EXPECT_FALSE(board->Find("Unharmed")->IsActive()) << "that is for the story";
  const std::string& time = board->Find("TimerLabel")->Get<engine::ui::Label>()->Text();
  EXPECT_EQ(time.substr(0, 2), "3:") << "of four minutes";
  // The goal "in time" is hidden in this battle, and HudObjectives then leaves picked-up seconds
  // out of the clock.
  Stage.PickUp(PickupType::TimeBonus, 0);
  RunSeconds(0.1f);
  EXPECT_EQ(time.substr(0, 2), "3:") << "nobody can put the end off";

  const engine::SceneObject* warning = board->Find("ProgressPlate");
  auto runUntil = [&](const std::string& left) {
    // Steps of a tenth can't skip a shown second. 3000 of them are 300 seconds, more than the
    // battle lasts, so a text that never comes fails.
    for (int part = 0; part < 3000 && time != left; ++part) RunSeconds(0.1f);
    ASSERT_EQ(time, left);
  };
  // The warning belongs to the last 30 seconds, so the two checks lie shortly before and after
  // that moment.
  runUntil("0:32");
  EXPECT_FALSE(warning->IsActive());
  runUntil("0:29");
  EXPECT_TRUE(warning->IsActive());
  EXPECT_EQ(warning->Find("Progress")->Get<engine::ui::Label>()->Text(),
            engine::Language::Text("Battle/TimeDecides"));
  runUntil("0:00");
  RunSeconds(1);
  EXPECT_FALSE(StageManager::FindBattle()->IsRunning);
  auto result = DialogManager::PopDialog<BattleFailDialog>();
  // With an empty report the dialog has to find the reason for the defeat in the battle that has
  // just ended.
  result->SetData({}, {});
  EXPECT_EQ(result->SpeechText->Term, "Battle/Fail/TimeIsUp");
}

TEST_F(BattleScreenTest, FriendAndFoeAreToldApartAndACrowdIsAFile) {
  std::vector<UnitInstance*> crowd;
  for (int i = 0; i < 18; ++i) {
    // Enemies get the even places and the player's soldiers the odd ones, nine of each, all at the
    // same point of the road.
    crowd.push_back((i % 2 ? Stage.PlayerArmy : Stage.EnemyArmy)->SpawnUnitFree(0));
    crowd.back()->RequestDisable();
    crowd.back()->TeleportToPosition(0);
  }
  RunSeconds(2);
  auto picture = [](const UnitInstance* unit) {
    return unit->SkeletonPoolRef->Get<engine::SkeletonRenderer>();
  };
  EXPECT_NE(picture(crowd[0])->Light, picture(crowd[1])->Light);
  for (const UnitInstance* unit : crowd) {
    // Where the soldiers fight stays the same for all. Their pictures alone are moved apart, each
    // pair by more than 0.1.
    EXPECT_EQ(unit->PositionX(), 0) << "only the eye is helped";
    for (const UnitInstance* other : crowd) {
      if (unit == other) continue;
      EXPECT_GT(glm::distance(Ranks::PlaceOf(*unit), Ranks::PlaceOf(*other)), 0.1f);
      if (unit->Army()->IsPlayer && !other->Army()->IsPlayer) {
        EXPECT_GT(picture(unit)->SortingOrder, picture(other)->SortingOrder) << "ours stand in front";
      }
    }
  }
}

TEST_F(BattleScreenTest, BlowsOfSoldiersAreAddedUp) {
  UnitInstance *ours = Stage.PlayerArmy->SpawnUnitFree(0), *theirs = Stage.EnemyArmy->SpawnUnitFree(0);
  for (UnitInstance* unit : {ours, theirs}) {
    unit->RequestDisable();
    unit->TeleportToPosition(0);
  }
  // All six blows are queued without a frame in between, so they fall close enough together to be
  // added up.
  for (int blow = 0; blow < 3; ++blow)
    engine::Battle::Current()->Command(
        {ours, [=] {
           DamageUtils::ApplyDamage(
               {.Amount = 7, .Type = DamageType::magic, .Attacker = ours, .Target = theirs});
           DamageUtils::ApplyDamage(
               {.Amount = 5, .Type = DamageType::magic, .Attacker = theirs, .Target = ours});
         }});
  auto shown = [] {
    std::vector<std::string> texts;
    for (const auto* text : engine::World::FindAll<FlyingTextWidget>())
      texts.push_back(text->Get<engine::ui::Label>()->Text());
    return texts;
  };
  EXPECT_TRUE(RunUntil([&] { return !shown().empty(); }));
  // Three blows of 7 against the enemy make 21, three of 5 against the player's soldier make -15.
  // Six numbers, or two with other sums, would fail.
  EXPECT_THAT(shown(), testing::UnorderedElementsAre("21", "-15"));
}

TEST_F(BattleScreenTest, NumbersSideBySideDoNotReadAsOne) {
  auto showAt = [](float x) {
    FloatingTextManager::Float("82", {x, 0, 0}, TextType::Dealt);
    const auto texts = engine::World::FindAll<FlyingTextWidget>();
    // Each number is placed further right than those before it, so the rightmost is the newest.
    return *std::ranges::max_element(texts, {}, [](auto* text) { return text->Host()->LocalPosition().x; });
  };
  for (int pair = 0; pair < 50; ++pair) {  // each lands a little elsewhere
    // Pairs lie 5 apart, so that a number doesn't have to make way for an earlier pair, while the
    // two of one pair are just 0.5 apart.
    const auto left = static_cast<float>(2000 + 5 * pair);
    const auto *first = showAt(left), *second = showAt(left + 0.5f);
    const engine::Vector3 way = second->Host()->LocalPosition() - first->Host()->LocalPosition();
    const float width = first->Get<engine::ui::Label>()->PrintedSize().x, digit = width / 2;
    // Both texts have two digits, so half the width is one digit. They have to be apart by the
    // width and a quarter of a digit sideways, or by more than a digit in height.
    EXPECT_TRUE(std::abs(way.x) > width + digit / 4 || std::abs(way.y) > digit) << way.x << " " << width;
  }
}

TEST_F(BattleScreenTest, FireAndWoodAreSeenWhereABlowLands) {
  UnitInstance* gate = Stage.EnemyArmy->SpawnUnitFree(0);
  UnitInstance* hero = Stage.PlayerArmy->SpawnUnitFree(4);
  ASSERT_TRUE(gate && hero);
  auto strike = [gate, this](UnitInstance* attacker) {
    // The victim and the blow are the same both times, so a different effect can come from the
    // attacker alone.
    engine::Battle::Current()->Command(
        {gate, [=] { DamageUtils::ApplyUnitDamageExternal(attacker, gate, 1, DamageType::physical); }});
    Frames(2);
    std::vector<std::string> names;
    for (const auto* effect : engine::World::FindAll<CompiledVfx>()) names.push_back(effect->Name());
    return names;
  };
  EXPECT_THAT(strike(Stage.PlayerArmy->TowerUnit()), testing::Contains("hit-fire"));
  EXPECT_THAT(strike(hero), testing::Contains("hit-wood"));
}

TEST_F(BattleScreenTest, WordsTellWhatNumbersCant) {
  UnitInstance *hero = Stage.PlayerArmy->SpawnUnitFree(4), *foe = Stage.EnemyArmy->SpawnUnitFree(0);
  for (UnitInstance* unit : {hero, foe}) unit->RequestDisable();
  auto strike = [&](bool isCritical) {
    RunSeconds(1);  // the last words are gone
    engine::Battle::Current()->Command({foe, [=] {
                                          DamageUtils::ApplyDamage({.Amount = 10,
                                                                    .Type = DamageType::magic,
                                                                    .Attacker = hero,
                                                                    .Target = foe,
                                                                    .IsCritical = isCritical});
                                        }});
    Frames(2);
    std::vector<std::string> texts;
    for (const auto* text : engine::World::FindAll<FlyingTextWidget>())
      texts.push_back(text->Get<engine::ui::Label>()->Text());
    return texts;
  };
  EXPECT_THAT(strike(true), testing::UnorderedElementsAre("10", "Lucky!"));
  foe->Buffs.AddBuff({.BuffType = BuffType::DamageReflection, .Value = 0.5f});
  // Half of the 10 goes back: the foe loses 5, the hero 5 as well, shown with a minus, and a word
  // tells why.
  EXPECT_THAT(strike(false), testing::UnorderedElementsAre("5", "-5", "Returned!"));
  foe->Buffs.AddBuff({.BuffType = BuffType::PointShield, .Value = 1});
  // The reflection is still in place, but the shield takes the whole blow, so nothing is returned
  // and no word appears.
  EXPECT_THAT(strike(false), testing::ElementsAre("0"));
}

TEST_F(BattleScreenTest, WhoIsCharmedWearsTheColourOfHisNewSide) {
  UnitInstance *ours = Stage.PlayerArmy->SpawnUnitFree(0), *theirs = Stage.EnemyArmy->SpawnUnitFree(0);
  Frames(2);
  auto ring = [](const UnitInstance* unit) {
    return unit->View()->Find("SideRing")->Get<engine::SpriteRenderer>()->SpriteName;
  };
  EXPECT_NE(ring(theirs), ring(ours));
  // He changes sides while he stands on the road, so the ring he already wears has to change with
  // him.
  Stage.PlayerArmy->MoveToThisArmy(theirs);
  Frames(2);
  EXPECT_EQ(ring(theirs), ring(ours));
}

TEST_F(BattleScreenTest, NoEffectOutlivesItsOwnerOrItsBattle) {
  auto isShown = [this](const std::string& name) {
    // The effects are asked for through queued events, and two frames let them appear or go.
    Frames(2);
    return std::ranges::any_of(engine::World::FindAll<CompiledVfx>(),
                               [&](const auto* effect) { return effect->Name() == name; });
  };
  UnitInstance* tower = Stage.PlayerArmy->TowerUnit();
  engine::SceneObject* owner = engine::SceneObject::Create("Shield", tower->View());
  // The effect is carried by the tower but belongs to the shield. It has to end with the shield,
  // although its carrier is still there.
  EventManager::QueueEvent(
      PlayVfxEvent{.Vfx = "shielded", .Carrier = tower->SkeletonPoolRef, .Owner = owner});
  EXPECT_TRUE(isShown("shielded"));
  Destroy(owner);
  EXPECT_FALSE(isShown("shielded"));

  // This one has neither carrier nor owner, so nothing but the cleaning up of the screen can end
  // it.
  EventManager::QueueEvent(PlayVfxEvent{.Vfx = "fog"});
  EXPECT_TRUE(isShown("fog"));
  AbstractUIView* view = GameStateManager::GetCurrentView();
  view->Host()->SetActive(false);
  view->Cleanup(nullptr);
  EXPECT_FALSE(isShown("fog"));
}

TEST_F(BattleScreenTest, AFlyingLightSparklesInFrontOfItself) {
  // It has a body as high as that of whom it heals.
  engine::SceneObject* light = FromTemplate(R"({
    "BoxCollider2D": { "Offset": [0, 0.9] }, "SpawnCompiledVFX": { "CompiledVfxFile": "pickup-sparkle" } })");
  Frames(2);
  auto* sparkle = light->FindInTree<CompiledVfx>();
  ASSERT_TRUE(sparkle);
  // The collider's middle is 0.9 higher. The sparkle has to ignore that and sit on the light
  // itself.
  EXPECT_EQ(sparkle->Host()->Position(), light->Position());
  const int order =
      engine::Instantiate("battle/projectiles/lamplight")->Get<engine::Renderer>()->SortingOrder;
  // Each part of the sparkle needs a higher order than the projectile, or the light would cover
  // it.
  for (auto* part : sparkle->Host()->GetAllInTree<engine::Renderer>()) EXPECT_GT(part->SortingOrder, order);
}

// Nobody leaves them yet; whatever has them in its template does.
TEST_F(BattleScreenTest, OtherPickupsHelpAtOnce) {
  const UnitInventoryItem& card = *Stage.EnemyArmy->UnitsDatas()[0];
  auto take = [&](const std::string& kind) {
    engine::SceneObject* pickup = engine::Instantiate("UI/Battle/Pickups/" + kind, nullptr);
    // The type is Mana for all kinds, yet each helps in its own way: that comes from the template,
    // not from this field.
    pickup->Get<AbstractPickupWidget>()->Init(
        {.Uuid = card.Uuid, .Unit = card.Prototype(), .Position = {-2, -1.8f, 0}, .Type = PickupType::Mana});
    Frame();
    EXPECT_NE(pickup->Find("Bubble/Icon")->Get<engine::ui::Sprite>()->SpriteName(), "") << kind;
    pickup->Get<AbstractPickupWidget>()->OnClick();
    Frames(2);
  };
  const BattleInstance& battle = *StageManager::FindBattle();
  Stage.PlayerArmy->CurrentResources = 0;
  take("Mana");
  EXPECT_GE(Stage.PlayerArmy->CurrentResources, 50);
  take("Frenzy");
  EXPECT_TRUE(Stage.PlayerArmy->Frenzied);
  take("TimeBonus");
  EXPECT_EQ(battle.PickupTimeBoost, 15);
  take("ScoreMult");
  EXPECT_EQ(battle.PvpScoreMult(), 2);
  take("Unit");
  EXPECT_EQ(battle.PickupUnitRewards.ValueOr(card.Prototype(), 0), 1);
  UnitInstance* enemy = Stage.EnemyArmy->SpawnUnit(Stage.EnemyArmy->UnitPrototype(0), 1);
  float place = enemy->PositionX();
  take("Freeze");
  // The enemy walks until the pickup has been taken, so his place is read again afterwards. From
  // then on he may not move at all.
  place = enemy->PositionX();
  RunSeconds(1);
  EXPECT_EQ(enemy->PositionX(), place);
  EXPECT_FALSE(AbstractPickupWidget::IsAnyLeft());
}

TEST_F(BattleScreenTest, AHandTapsSplintersForWhoHasThePrivilege) {
  ::BuffInfo autoPlay;
  autoPlay.set_buffid(12);
  PlayerData::Get().UpdatePrivilege(autoPlay);
  const UnitInventoryItem& card = *Stage.EnemyArmy->UnitsDatas()[0];
  auto* pickup = DropSplinter(card);
  ASSERT_TRUE(pickup);
  // The hand is there as soon as the splinter has fallen, and the test itself doesn't click.
  EXPECT_TRUE(pickup->Hand->IsActive());
  EXPECT_TRUE(pickup->Q4Vfx->IsActive());
  RunSeconds(1.5f);
  EXPECT_FALSE(AbstractPickupWidget::IsAnyLeft());
  // The splinter was counted and not just gone: one that bursts untouched leaves the count at 0.
  EXPECT_EQ(StageManager::FindBattle()->GetRecordCount(card.Uuid), 1);
}

}  // namespace

}  // namespace game
