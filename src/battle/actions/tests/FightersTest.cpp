/*
 * Plays short scenes on a quiet field and checks what fighters, heroes and towers do to each
 * other. A scene puts units of either army at places along x, lets the simulation run for some
 * seconds, and compares life, buffs, position or mana with what was there before. The foe's units
 * walk towards smaller x. Units that should only be a target or a bystander are disabled, so that
 * a change can be traced to the one under test. Where a test has several scenes on the same Stage,
 * Cleanup takes units away before the next one.
 */
#include "battle/actions/EnemyAiInstance.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Random.h"
#include "engine/io/Bundle.h"
#include "engine/scene/Battle.h"
#include "testing/BattleTest.h"

namespace game {
namespace {

// What makes each of the sample's fighters worth his mana.
struct FightersTest : BattleTest {
  FightersTest() { BuildQuiet(); }

  // Takes the kind without its ending, so "yssa" becomes "yssa_01". The cost is ignored, so a test
  // needs no mana to fill the field.
  UnitInstance* Put(ArmyInstance* army, const std::string& kind, float x) {
    UnitInstance* unit = army->SpawnUnit(Units.Find(kind + "_01"), 5, {.IgnoreCost = true});
    unit->TeleportToPosition(x);
    return unit;
  }
  UnitInstance* PutOwn(const std::string& kind, float x) { return Put(Stage.PlayerArmy.Get(), kind, x); }
  UnitInstance* PutFoe(const std::string& kind, float x) { return Put(Stage.EnemyArmy.Get(), kind, x); }
  // It stands, and does nothing.
  UnitInstance* PutIdleFoe(const std::string& kind, float x) {
    UnitInstance* foe = PutFoe(kind, x);
    foe->RequestDisable();
    return foe;
  }
  // Leaves 30% of the life. A check for more than 0.4 afterwards thus asks for healing of over a
  // tenth of the full life.
  static void Wound(UnitInstance* unit) { unit->SetLife(unit->MaxLife() * 0.3f); }
};

TEST_F(FightersTest, HealersMendTheMostWoundedButNeitherFoesNorTheTower) {
  for (const char* healer : {"lamplighter", "yssa"}) {
    // The slinger stands unhurt at -4.5, nearer to the healer at -5 than the wounded warden at -4,
    // so mending whoever is closest would not pass.
    UnitInstance *warden = PutOwn("gatewarden", -4), *slinger = PutOwn("slinger", -4.5f),
                 *foe = PutIdleFoe("gatewarden", 0);
    warden->RequestDisable();
    slinger->RequestDisable();
    UnitInstance* tower = Stage.PlayerArmy->TowerUnit();
    for (UnitInstance* unit : {warden, foe, tower}) Wound(unit);
    float foesLife = foe->Life(), towersLife = tower->LifeAsPercent();
    engine::Ref<UnitInstance> mender = PutOwn(healer, -5);
    Run(6);
    EXPECT_GT(warden->LifeAsPercent(), 0.4f) << healer;
    EXPECT_EQ(foe->Life(), foesLife) << healer;
    EXPECT_LT(tower->LifeAsPercent(), towersLife + 0.04f) << healer << ": it only patches itself";
    // The first healer would otherwise go on mending in the second round. The tower stays, and is
    // wounded anew there.
    for (UnitInstance* unit : {warden, slinger, foe, mender.Get()}) unit->Cleanup();
  }
}

TEST_F(FightersTest, WhoShootsUpwardsHitsWingsAndOthersAreFlownOver) {
  // She starts at 0 and flies towards the player's side, over the warden at -1 and on to the
  // slinger at -5.
  UnitInstance* heron = PutFoe("heronrider", 0);
  UnitInstance *warden = PutOwn("gatewarden", -1), *slinger = PutOwn("slinger", -5);
  float life = warden->Life();
  Run(1);
  EXPECT_LT(heron->PositionX(), -1) << "nobody has stopped her";
  Run(2);
  EXPECT_LT(heron->LifeAsPercent(), 1);
  EXPECT_EQ(warden->Life(), life);
  // Life alone could be full again after a hit, so the one who struck last is looked at too.
  EXPECT_EQ(warden->LastHitBy, nullptr);
  EXPECT_TRUE(slinger->IsAliveAndViewable());
}

TEST_F(FightersTest, BurstsAndPianosReachAllWhoStandNear) {
  // The distances are the point: the burst at 0 has to reach 1, but not 4.
  UnitInstance *first = PutIdleFoe("gatewarden", 0), *near = PutIdleFoe("slinger", 1),
               *far = PutIdleFoe("gatewarden", 4);
  engine::Ref<UnitInstance> imp = PutOwn("cinderimp", -2);
  Run(2);
  EXPECT_LT(first->LifeAsPercent(), 1);
  EXPECT_LT(near->LifeAsPercent(), 1);
  EXPECT_EQ(far->LifeAsPercent(), 1);
  EXPECT_FALSE(imp && imp->IsAliveAndViewable()) << "it went with them";

  UnitInstance* porter = PutOwn("snowporter", 3);
  float life = far->Life();
  // He is killed by hand, one step away from the far foe at 4: the life goes to zero, and the
  // event tells his logic of it.
  porter->SetLife(0);
  porter->SendLogicEvent("DEAD");
  Run(0.5f);
  EXPECT_EQ(far->Life(), life) << "the piano is still in the air";
  // One and a half seconds after his death the piano must have landed, and have cost more than 150
  // life.
  Run(1);
  EXPECT_LT(far->Life(), life - 150);
}

TEST_F(FightersTest, HeroesUseTheirSkills) {
  UnitInstance* foe = PutIdleFoe("snowporter", 0);
  // Lets a hero meet the foe from two steps away. He is still on the field when this returns, so
  // the caller can look at him, and has to clean him up before the next one comes.
  auto meet = [&](const std::string& hero) {
    engine::Ref<UnitInstance> unit = PutOwn(hero, -2);
    Run(2.2f);
    return unit;
  };
  auto oda = meet("oda");
  EXPECT_TRUE(foe->Buffs.HasBuff(BuffType::Taunted));
  oda->Cleanup();
  auto ingra = meet("ingra");
  EXPECT_LT(foe->Buffs.Product(BuffType::MovementSpeed), 1);
  ingra->Cleanup();
  // With the healer beside the foe there are two to take from, and the loss has to show on the
  // foe.
  UnitInstance* healer = PutIdleFoe("yssa", 1);
  auto hob = meet("nettlewick");
  EXPECT_LT(foe->DamageAddition(), 0) << "healers have nothing that he could take";
  healer->Cleanup();
  // The test puts no cinderimp itself, so this one was brought by a hero.
  EXPECT_EQ(Stage.PlayerArmy->CalcUnitCount("cinderimp_01"), 1);
  hob->Cleanup();
  UnitInstance* hurt = PutOwn("gatewarden", -2.5f);
  hurt->RequestDisable();
  Wound(hurt);
  meet("gorrum")->Cleanup();
  EXPECT_GT(hurt->LifeAsPercent(), 0.4f);
  auto quill = meet("quill");
  EXPECT_GT(quill->PositionX(), foe->PositionX()) << "he knows a short cut";
  Run(1);
  EXPECT_EQ(foe->LastHitBy, quill) << "and looks back";
}

TEST_F(FightersTest, PaperHardlyOpensADoor) {
  UnitInstance *door = Stage.EnemyArmy->TowerUnit(), *foe = PutIdleFoe("snowporter", 0);
  // Gives the life lost in the first step that hurts the target, or 0 if none does within 320
  // steps.
  auto lostBy = [&](UnitInstance* target, float from) {
    const float life = target->Life();
    UnitInstance* quill = PutOwn("quill", from);
    // A crit in one of the two runs would spoil the comparison, so the chance is lowered by a
    // whole 1.
    quill->Buffs.AddBuff({.BuffType = BuffType::CritChance, .Value = -1});
    for (int step = 0; step < 320 && target->Life() >= life; ++step) Run(engine::Battle::StepTime);
    quill->Cleanup();
    return life - target->Life();
  };
  const float cut = lostBy(foe, -3);
  // Without a real cut the comparison below would mean nothing: 0 against 0 would pass. With a cut
  // of 50 the door has to lose 20, give or take 1.
  ASSERT_GT(cut, 20);
  foe->Cleanup();
  EXPECT_NEAR(lostBy(door, door->PositionX() - 4), 0.4f * cut, 1);
}

TEST_F(FightersTest, SkillsGrowWithStars) {
  UnitInstance* foe = PutIdleFoe("snowporter", 0);
  // Adds up the time of those steps after which the foe is taunted. His life is filled up before
  // each step, so that he lasts through all 640.
  auto secondsOfToll = [&](const char* oda) {
    UnitInstance* unit = Stage.PlayerArmy->SpawnUnit(Units.Find(oda), 5, {.IgnoreCost = true});
    unit->TeleportToPosition(-2);
    double seconds = 0;
    for (int step = 0; step < 640; ++step) {
      foe->SetLife(foe->MaxLife());
      Run(engine::Battle::StepTime);
      if (foe->Buffs.HasBuff(BuffType::Taunted)) seconds += engine::Battle::StepTime;
    }
    unit->Cleanup();
    return seconds;
  };
  EXPECT_NEAR(secondsOfToll("oda_01"), 4, 0.05);
  // Five stars make the toll last 1.2 times as long as one.
  EXPECT_NEAR(secondsOfToll("oda_05"), 4.8, 0.05);

  // Starts from where the army spawns its units and stops once he is past the foe at 0, or after
  // 320 steps. At one star the foe must be untouched by then, at three he must be hurt.
  auto lifeAfterShortcut = [&](const char* quill) {
    foe->SetLife(foe->MaxLife());
    UnitInstance* unit = Stage.PlayerArmy->SpawnUnit(Units.Find(quill), 1, {.IgnoreCost = true});
    for (int step = 0; step < 320 && unit->PositionX() < foe->PositionX(); ++step)
      Run(engine::Battle::StepTime);
    const float life = foe->LifeAsPercent();
    unit->Cleanup();
    return life;
  };
  EXPECT_EQ(lifeAfterShortcut("quill_01"), 1);
  EXPECT_LT(lifeAfterShortcut("quill_03"), 1);
}

TEST_F(FightersTest, TowersStrikeEveryTwoSecondsAtTheirDoors) {
  const UnitInstance *keep = Stage.PlayerArmy->TowerUnit(), *mossjaw = Stage.EnemyArmy->TowerUnit();
  // One guest before each tower, three steps on the inner side of it. The foe's is idle already,
  // the player's is disabled below.
  UnitInstance* guests[] = {PutIdleFoe("snowporter", keep->PositionX() + 3),
                            PutOwn("snowporter", mossjaw->PositionX() - 3)};
  guests[1]->RequestDisable();
  int blows[] = {0, 0};
  for (int step = 0; step < 800; ++step) {
    // Full life before each step means that a loss seen after it is a new blow, so a wound isn't
    // counted twice, and the guests survive.
    for (UnitInstance* guest : guests) guest->SetLife(guest->MaxLife());
    Run(engine::Battle::StepTime);
    for (int i : {0, 1}) blows[i] += guests[i]->LifeAsPercent() < 1;
  }
  EXPECT_NEAR(blows[0], 5, 1);
  EXPECT_NEAR(blows[1], 5, 1);
}

TEST_F(FightersTest, TheFlareBlindsEverybodyAndIsDearerEachTime) {
  UnitInstance* tower = Stage.PlayerArmy->TowerUnit();
  Run(21);  // its wait
  UnitInstance *near = PutFoe("gatewarden", 0), *far = PutFoe("gatewarden", 5);
  Stage.PlayerArmy->CurrentResources = 100;
  Stage.Play(PlayerMoveKind::FireTower);
  Run(1);
  for (const UnitInstance* foe : {near, far}) {
    EXPECT_LT(foe->LifeAsPercent(), 1);
    EXPECT_TRUE(foe->ActiveBuffTable.Contains("DEBUFF_Basic_Disable"));
  }
  // Mana may also have come in during that second, so at least 25 have been taken by the flare.
  EXPECT_LT(Stage.PlayerArmy->CurrentResources, 75);
  EXPECT_EQ(tower->CurrentAbilityCost(), 50);
  EXPECT_FALSE(Stage.PlayerArmy->CanFireTowerAbility(15));
}

TEST_F(FightersTest, ATowersTrickCostsManaAtEachRank) {
  // Both sides must agree for each unit: a tower that can be collected has costs, and whatever
  // else there is has none.
  for (const UnitPrototype& unit : Units)
    EXPECT_EQ(unit.UnitAbilityCosts().empty(), unit.UnitType != UnitType::Tower || !unit.IsCollectable)
        << unit.Id;
}

TEST_F(FightersTest, ATowerInDangerCallsForHelpOnce) {
  UnitInstance* tower = Stage.PlayerArmy->TowerUnit();
  Run(21);
  // The trick is used once first, so that the check further down is about a second use, which
  // costs 50.
  Stage.PlayerArmy->CurrentResources = 100;
  Stage.Play(PlayerMoveKind::FireTower);
  Run(1);
  // Now the only mana to be seen is what the call for help brings.
  Stage.PlayerArmy->ResourceGenerationEnabled = false;
  // Empties the pot, sets the tower to this share of its life, and tells how much mana has come
  // five seconds later.
  auto manaAt = [&](float life) {
    Stage.PlayerArmy->CurrentResources = 0;
    tower->SetLife(tower->MaxLife() * life);
    Run(5);
    return Stage.PlayerArmy->CurrentResources;
  };
  EXPECT_EQ(manaAt(0.7f), 0);
  EXPECT_EQ(manaAt(0.6f), 60);
  // Only eleven seconds after the first use, and 60 mana are enough for the 50.
  EXPECT_TRUE(Stage.PlayerArmy->CanFireTowerAbility());
  EXPECT_EQ(manaAt(0.3f), 0);
}

TEST_F(FightersTest, WhoHasAFullPotWhenTheBellRingsStillGetsMost) {
  ArmyInstance& army = *Stage.PlayerArmy;
  army.ResourceGenerationEnabled = false;
  army.CurrentResources = static_cast<float>(army.CurrentResourceCap());
  army.TowerUnit()->SetLife(army.TowerUnit()->MaxLife() * 0.6f);
  Run(1);
  // The help comes bit by bit. What falls into the first second finds the pot full, so 40 of the
  // 60 are left to come.
  army.CurrentResources = 0;  // he spends it
  Run(5);
  EXPECT_EQ(army.CurrentResources, 40);
}

TEST_F(FightersTest, WavesComeAtTheirTimeAndTheLastOneAgain) {
  const PvEBattlePrototype& row = *PvEBattles.Find("lowcrossing_4");
  Stage.BuildBattle({BattleType::Story, 1, 1, 4}, row, 0, 1);
  ArmyPrototype army;
  army.TowerUnit = "mossjaw_01";
  army.Units = {"drumbreaker_01", "pepperer_01", "mudrunner_01", ""};
  Stage.SetArmies(engine::Make<ArmyInstance>(army, true), engine::Make<ArmyInstance>(army, false));
  Stage.BuildField();
  Stage.StartGame();
  engine::Bundle* waves = engine::Bundle::Load("src/battle/actions/tests/waves");
  // The waves under test come from the bundle of the tests and not from the battle's own state
  // machine.
  Stage.CurrentBattle->ReplaceFSM(waves->Find<engine::SceneObject>("four"));
  // The enemy's own decisions would add units to those that are counted below.
  Stage.EnemyAi->Pause();
  // Counts the waves that begin in this span. The spans follow each other, so 0 in 7.5 seconds and
  // then 1 in the next puts the first wave between 7.5 and 8.5.
  auto comesWithin = [this](float seconds) {
    int before = Stage.CurWave;
    Run(seconds);
    return Stage.CurWave - before;
  };
  EXPECT_EQ(comesWithin(7.5f), 0);
  EXPECT_EQ(comesWithin(1), 1);
  Run(1);
  EXPECT_EQ(Stage.EnemyArmy->CalcUnitCount("drumbreaker_01"), 1);
  // Removes all of the enemy's units but the tower, so that the next count is of one wave alone.
  auto sendHome = [this] {
    for (UnitInstance* unit : Stage.EnemyArmy->FindUnits(
             [](const UnitInstance& unit) { return unit.Prototype->UnitType != UnitType::Tower; }))
      unit->Cleanup();
  };
  sendHome();
  EXPECT_EQ(comesWithin(12), 1);
  EXPECT_EQ(Stage.EnemyArmy->CalcUnitCount("drumbreaker_01"), 5);
  EXPECT_EQ(Stage.EnemyArmy->CalcUnitCount("mudrunner_01"), 3);
  sendHome();
  EXPECT_EQ(comesWithin(15), 1);
  sendHome();
  EXPECT_EQ(comesWithin(16), 1);
  // "52 drumbreaker mudrunner" is the last one.
  Run(5);
  sendHome();
  // The field was emptied after the last wave, so one of each kind means that it has come a second
  // time.
  EXPECT_EQ(comesWithin(31), 1);
  EXPECT_EQ(Stage.EnemyArmy->CalcUnitCount("drumbreaker_01"), 1);
  EXPECT_EQ(Stage.EnemyArmy->CalcUnitCount("mudrunner_01"), 1);
}

}  // namespace
}  // namespace game
