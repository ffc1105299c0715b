/*
 * Runs battle actions written as JSON, the way content gives them, and checks what becomes of
 * units, armies and variables. Put places a unit that doesn't act by itself, so that what moves or
 * hurts it comes from the test. Do wraps the action text in a machine with a single state, sets
 * actor and target and starts it; answers come back through the machine's variables or are read
 * from the units. What takes time is played with Run, whose seconds are chosen to fall clearly
 * before or after the moment in question. The last test uses a machine of its own, which belongs
 * to a targeting logic.
 */
#include "battle/actions/AbilityLogic.h"
#include "battle/actions/ProjectileData.h"
#include "battle/actions/TargetingLogic.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyReference.h"
#include "battle/sim/factory/PoolHelper.h"
#include "battle/sim/factory/UnitViewData.h"
#include "battle/sim/unit/DamageUtils.h"
#include "battle/sim/unit/UnitReference.h"
#include "engine/core/Text.h"
#include "engine/fsm/Machine.h"
#include "engine/io/Resources.h"
#include "engine/scene/Battle.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "testing/BattleTest.h"

namespace game {
namespace {

struct ActionsTest : BattleTest {
  ActionsTest() { BuildQuiet(); }

  // It stands still.
  UnitInstance* Put(ArmyInstance* army, int index, float x) {
    // The index is a place in the army's line-up. In the player's army 0 is the gatewarden, 1 the
    // slinger, 3 the archer and 4 oda, and the tests rely on that order.
    UnitInstance* unit = army->SpawnUnitFree(index);
    unit->TeleportToPosition(x);
    // Stops the unit's own logic, which would otherwise walk and fight while a test is measuring.
    // A test that needs the logic has to wake it again.
    unit->RequestDisable();
    return unit;
  }
  // Lets a unit do something to another, as content says it. The machine has some variables for answers.
  engine::fsm::Machine* Do(const std::string& action, UnitInstance* actor, UnitInstance* target = nullptr) {
    // The text lands between the brackets of "actions", so a caller may pass several actions with
    // commas between them, or a bare quoted name for one without settings. The starting values
    // matter too: tests count on Float being -1, Left -12 and Right 4.
    engine::SceneObject* original = engine::ReadTemplate("Do",
                                                         R"({ "UnitReference": {}, "Machine": { "Program": {
        "variables": { "Float": { "Float": -1 }, "Places": { "Array": [] }, "Object": { "SceneObject": null }, "Left": { "Float": -12 }, "Right": { "Float": 4 } },
        "states": { "Do": { "actions": [)" + action + "] } } } } }");
    // The copy is hung on the actor's view and lives on, while the template it was made from has
    // done its work and is destroyed.
    engine::SceneObject* object = engine::Instantiate(original, actor->View());
    DestroyNow(original);
    // Both units must be in place before "Start" is sent, as the actions look them up when they
    // are entered. Callers read the variables right after this function returns.
    object->Get<UnitReference>()->ActingUnit = actor;
    object->Get<UnitReference>()->TargetUnit = target;
    auto* machine = object->Get<engine::fsm::Machine>();
    machine->Send("Start");
    return machine;
  }
};

TEST_F(ActionsTest, AUnitIsThrownBackInAnArcButNotBehindItsTower) {
  UnitInstance* warden = Put(Stage.PlayerArmy.Get(), 0, 0);
  float ground = warden->BaseHeight;
  const std::string throwBack =
      R"({ "KnockbackTarget": { "Velocity": { "variable": "Float" }, "KnockTimeStore": { "variable": "Right" } } })";
  // The warden is both actor and target, so he throws himself.
  auto* machine = Do(throwBack, warden, warden);
  // The flight time is written to Right over its initial 4. The checks below fit a throw of 2
  // units in 2 seconds: after one second he is halfway, at -1 and half a unit above the ground.
  EXPECT_EQ(*machine->FindVariable<float>("Right"), 2);
  Run(1);
  EXPECT_NEAR(warden->PositionX(), -1, 0.02f);
  EXPECT_NEAR(warden->PositionY(), ground + 0.5f, 0.01f);
  // Hit again in the air: from there, and the same way.
  Do(throwBack, warden, warden);
  EXPECT_NEAR(warden->PositionX(), -1, 0.02f);
  // The second throw starts at -1 and covers another 2 units, hence -3. The extra tenth of a
  // second makes sure that he has landed, so the height can be compared exactly.
  Run(2.1f);
  EXPECT_NEAR(warden->PositionX(), -3, 0.02f);
  EXPECT_EQ(warden->PositionY(), ground);

  const UnitInstance* tower = Stage.PlayerArmy->TowerUnit();
  // 30 units at a speed of 30 take one second and would carry him from -3 to about -33, far behind
  // the tower. He has to stop at its front edge, its position plus its radius.
  Do(R"({ "KnockbackTarget": { "Distance": 30, "Velocity": 30 } })", warden, warden);
  Run(1.1f);
  EXPECT_FLOAT_EQ(warden->PositionX(), tower->PositionX() + tower->Radius());
}

TEST_F(ActionsTest, WhoHasASecondModelBecomesItAndWhoHasNoneIsGone) {
  UnitInstance* slinger = Put(Stage.PlayerArmy.Get(), 1, 0);
  // Held in a Ref because this unit ceases to exist during the test; a plain pointer couldn't show
  // that.
  engine::Ref<UnitInstance> warden = Put(Stage.PlayerArmy.Get(), 0, 0);
  // This is the loaded template itself, not a copy. The alternate model set on it would still be
  // there for later tests, so the last line of this one takes it away again.
  auto* view = engine::Resources::Find<engine::SceneObject>("CharTemplates/slinger_01")->Get<UnitViewData>();
  view->AlternateSkeletonModelTemplate = engine::Resources::Find<engine::SceneObject>("battle/figures/oda");
  Do(R"("SwapModelForAltVersion")", slinger);
  EXPECT_EQ(slinger->SkeletonAnim->Skeleton()->Data().Name(), "oda");
  EXPECT_TRUE(slinger->IsAliveAndViewable());
  Do(R"("SwapModelForAltVersion")", warden);
  EXPECT_FALSE(warden);
  view->AlternateSkeletonModelTemplate = nullptr;
}

TEST_F(ActionsTest, ALargerUnitTakesLargerSteps) {
  // Plays two seconds of walking at a given size and returns the way covered. The unit's logic is
  // disabled, so the animation alone carries it forward.
  auto walk = [this](float size) {
    UnitInstance* warden = Put(Stage.PlayerArmy.Get(), 0, -6);
    warden->SkeletonPoolRef->SetLocalScale({size, size, 1});
    warden->RequestUnitAnimation(AnimationType::Walk);
    Run(2);
    // He started at -6, so adding 6 gives the distance.
    float way = warden->PositionX() + 6;
    // Clears the road, so that the second walker doesn't meet the first.
    warden->Cleanup();
    return way;
  };
  float usual = walk(1);
  // Without this, two units that hardly moved could still give a fitting ratio by chance.
  EXPECT_GT(usual, 1);
  EXPECT_NEAR(walk(1.5f) / usual, 1.5f, 0.1f);
}

TEST_F(ActionsTest, TheEffectOfAShieldEndsWithIt) {
  UnitInstance* warden = Put(Stage.PlayerArmy.Get(), 0, 0);
  // The order of the two actions counts: the first stores the effect it has started in Object, and
  // the second hands that same object to the buff, which then ends it together with the shield.
  auto* machine = Do(R"({ "PlayCompiledVfx": {
    "CompiledVfx": "shielded", "PlayOnCaster": true, "VfxStore": { "variable": "Object" } } },
    { "ApplyPassiveBuff": { "Type": "PointShield", "Value": 1, "ApplyToCaster": true, "VFXObject": { "variable": "Object" } } })",
                     warden);
  engine::Ref<engine::SceneObject> effect =
      *machine->FindVariable<engine::Ref<engine::SceneObject>>("Object");
  // Makes sure there was an effect at all; otherwise the last check would pass with nothing to
  // end.
  ASSERT_TRUE(effect);
  // The shield has a value of 1, and this single blow uses it up.
  DamageUtils::ApplyDamage({.Amount = 10, .Target = warden});
  EXPECT_FALSE(effect);
}

TEST_F(ActionsTest, AProjectileFollowsItsTargetAndGoesBackWhenItHasHit) {
  UnitInstance* archer = Put(Stage.PlayerArmy.Get(), 3, -2);
  UnitInstance* warden = Put(Stage.EnemyArmy.Get(), 0, 2);
  engine::Ref<engine::SceneObject> arrow =
      engine::ReadTemplate("Arrow", R"({ "ProjectileData": { "FlightSpeed": 8, "TargetRoot": true } })");
  // The ability that the arrow brings to its target. The loss of life below shows that it was
  // carried out.
  auto* hit = engine::Resources::Find<engine::SceneObject>("battle/abilities/Hit")->Get<AbilityLogic>();
  auto fire = [&] {
    return ProjectileFactory::SpawnProjectile(arrow->Get<ProjectileData>(), {-2, 0, 0}, archer, warden, hit,
                                              false);
  };
  ASSERT_TRUE(fire());
  // At speed 8 the 4 units from -2 to 2 would take half a second, so the arrow is now halfway, at
  // 0. Moving the target to 4 leaves 4 more units and puts the hit at 0.75 seconds: the next check
  // comes at 0.65, before it, and the one after at 0.85.
  Run(0.25f);
  warden->TeleportToPosition(4);  // a quarter of a second longer
  float life = warden->Life();
  Run(0.4f);
  EXPECT_EQ(warden->Life(), life);
  Run(0.2f);
  EXPECT_LT(warden->Life(), life);
  // An empty list means that the arrow has gone back to its pool and isn't left lying in the
  // battle.
  EXPECT_TRUE(PoolHelper::Spawned<ProjectileData>().empty());

  // It lands where the target was.
  ASSERT_TRUE(fire());
  // The target vanishes with the arrow in the air. The way to its last place at 4 is 6 units, or
  // 0.75 seconds, so one second is enough for it to arrive and be put away.
  warden->Cleanup();
  Run(1);
  EXPECT_TRUE(PoolHelper::Spawned<ProjectileData>().empty());
  // With the target gone no new shot comes about, and the caller gets nothing back.
  EXPECT_FALSE(fire());
  DestroyNow(arrow);
}

TEST_F(ActionsTest, MinionsComeWhereTheyAreCalled) {
  UnitInstance* oda = Put(Stage.PlayerArmy.Get(), 4, 1);
  // Marks oda as somebody who was summoned himself. His minions must then name that first summoner
  // and not him.
  oda->SummonParentProtoID = "gorrum";
  // Kept to show at the end that neither summoning was paid for by the army.
  float mana = Stage.PlayerArmy->CurrentResources;
  // The minion is named without its suffix, and "slinger_01" is what comes. Oda stands at 1 and
  // the offset is 2, so both minions appear at 3.
  Do(R"({ "SummonMinion": { "MinionId": "slinger", "UseLevelFrom": "Specified", "SpecifiedMinionLevel": 9, "Quantity": 2, "Offset": [2, 0, 0] } })",
     oda);
  std::vector<UnitInstance*> minions = Stage.PlayerArmy->FindUnits(
      [](const UnitInstance& unit) { return unit.Prototype->Id == "slinger_01"; });
  ASSERT_EQ(minions.size(), 2u);
  for (const UnitInstance* minion : minions) {
    EXPECT_FLOAT_EQ(minion->PositionX(), 3);
    EXPECT_EQ(minion->Level, 9);
    EXPECT_EQ(minion->SummonParentProtoID, "gorrum");
  }
  // Without a summoner of his own, oda's id is the one passed on.
  oda->SummonParentProtoID.clear();
  Do(R"({ "SummonMinion": { "MinionId": "slinger" } })", oda);
  // The newest unit stands last in the list, so back() is the minion just called.
  EXPECT_EQ(Stage.PlayerArmy->Units().back()->SummonParentProtoID, "oda_01") << "whose skins help him";
  EXPECT_EQ(Stage.PlayerArmy->CurrentResources, mana);
}

TEST_F(ActionsTest, PlacesLieBetweenTheTowers) {
  UnitInstance* warden = Put(Stage.PlayerArmy.Get(), 0, 0);
  float left = Stage.PlayerArmy->TowerUnit()->PositionX(), right = Stage.EnemyArmy->TowerUnit()->PositionX();
  // Locks the area from -12 to 4 and returns its new edges. Every call starts a new machine, so
  // the second option doesn't begin with the result of the first.
  auto lock = [&](const std::string& option) {
    auto* machine = Do(
        R"({ "LockAreaToPlayableArea": { "Left": { "variable": "Left" }, "Right": { "variable": "Right" }, "LockOption": ")" +
            option + "\" } }",
        warden);
    return engine::Vector2(*machine->FindVariable<float>("Left"), *machine->FindVariable<float>("Right"));
  };
  // The left edge must lie behind the tower, or there would be nothing to cut off or to shift.
  ASSERT_GT(left, -12);
  EXPECT_EQ(lock("ChopRemainder"), engine::Vector2(left, 4));
  // Shifting keeps the width, 4 - (-12) = 16, unless the other tower is nearer than that; then the
  // area ends there.
  EXPECT_EQ(lock("ShiftArea"), engine::Vector2(left, std::min(left + 16, right)));

  // From 0 to 10 with 4 places makes parts of 2.5, and each place is the middle of its part: 1.25,
  // then 2.5 further each time.
  auto* machine = Do(
      R"({ "GetRandomPositions": { "ArrayStore": { "variable": "Places" }, "MinX": 0, "MaxX": 10, "NumPositions": 4, "Behavior": "EvenlySpaced" } })",
      warden);
  std::vector<float> places;
  for (const auto& place : *machine->FindVariable<engine::fsm::Array>("Places"))
    places.push_back(place->As<float>());
  EXPECT_EQ(places, std::vector<float>({1.25f, 3.75f, 6.25f, 8.75f}));
}

TEST_F(ActionsTest, EffectsTakeHoldAndGoAgain) {
  UnitInstance *slinger = Put(Stage.PlayerArmy.Get(), 1, 0), *foe = Put(Stage.EnemyArmy.Get(), 1, 2);
  float life = foe->Life();
  // The shields take the blow before life does: 50 - 30 leaves 20 and life is untouched.
  Do(R"({ "ApplyUnitShields": { "ShieldAmount": 50 } }, { "ApplySetDamageToUnit": { "Damage": 30 } })",
     slinger, foe);
  EXPECT_EQ(foe->Shields(), 20);
  EXPECT_EQ(foe->Life(), life);
  // A quarter of the maximum, which is still 50 although only 20 are left: 20 + 12.5 = 32.5.
  Do(R"({ "RegenUnitShields": { "Type": "PercentMaxShield", "RegenAmount": 0.25 } })", slinger, foe);
  EXPECT_EQ(foe->Shields(), 32.5f);
  Do(R"({ "RemoveUnitShields": { "AllShields": true } })", slinger, foe);
  EXPECT_EQ(foe->Shields(), 0);

  // Put on again, a fire burns longer, but not hotter.
  Do(R"("ApplyDotEffect")", slinger, foe);
  // The first 1.5 seconds cost 5 life. The fire is then renewed, and after 3 more seconds the
  // whole loss is 15 and the buff has gone from the table.
  Run(1.5f);
  EXPECT_EQ(foe->Life(), life - 5);
  Do(R"("ApplyDotEffect")", slinger, foe);
  Run(3);
  EXPECT_EQ(foe->Life(), life - 15);
  EXPECT_TRUE(foe->ActiveBuffTable.IsEmpty());

  // Two who stop it: it goes on after the second one.
  foe->LogicFSM->Host()->SetActive(true);
  // Ends in the middle of the template's name; each use below completes it with Basic_Disable or
  // Freeze and the duration.
  const std::string stop = R"({ "ApplyActiveBuffWithParams": { "BuffTemplate": "battle/buffs/DEBUFF_)";
  Do(stop + R"(Basic_Disable", "EffectDuration": 1 } })", slinger, foe);
  Do(stop + R"(Freeze", "EffectDuration": 2 } })", slinger, foe);
  // At 1.5 seconds the first buff has run out and the second, of 2 seconds, still holds. The end
  // of one must not wake a unit that the other still stops. At 2.5 both are over.
  Run(1.5f);
  EXPECT_FALSE(foe->LogicFSM->Host()->IsActive());
  Run(1);
  EXPECT_TRUE(foe->LogicFSM->Host()->IsActive());
  // Back to standing still, as the rest of the test needs the foe where it is.
  foe->RequestDisable();

  // A friend takes off what the foes have put on.
  UnitInstance* friendOfFoe = Put(Stage.EnemyArmy.Get(), 0, 3);
  // Put on by the slinger, and thus by an enemy of the foe, although the template is called BUFF.
  // What the friend's dispel removes depends on who gave it, not on its name.
  Do(R"({ "ApplyActiveBuff": { "BuffTemplate": "battle/buffs/BUFF_Frenzy_1" } })", slinger, foe);
  Do(R"({ "ApplyPassiveBuff": { "Type": "PointShield", "Value": 2 } })", friendOfFoe, foe);
  Do(R"("DispelTarget")", friendOfFoe, foe);
  EXPECT_TRUE(foe->ActiveBuffTable.IsEmpty());
  EXPECT_TRUE(foe->Buffs.HasBuff(BuffType::PointShield));
  // The other way round: dispelled by an enemy, the foe loses what its friend had given.
  Do(R"("DispelTarget")", slinger, foe);
  EXPECT_FALSE(foe->Buffs.HasBuff(BuffType::PointShield));

  Do(R"({ "ApplySubAbility": { "AbilityTemplate": "battle/abilities/Hit" } })", slinger, foe);
  EXPECT_LT(foe->Life(), life - 15);
  // The foe is the target, but the buff goes to those whom the targeting template finds. The
  // friend stands one unit away and is among them.
  Do(R"({ "ApplyTargetedActiveBuff": {
    "TargetLogicTemplate": "battle/targeting/Around", "BuffTemplate": "battle/buffs/DEBUFF_Freeze" } })",
     slinger, foe);
  EXPECT_TRUE(friendOfFoe->ActiveBuffTable.Contains("DEBUFF_Freeze"));
  Do(R"("KillTarget")", slinger, foe);
  EXPECT_FALSE(foe->IsAliveAndViewable());
}

TEST_F(ActionsTest, EachBuffEndsAtItsOwnTime) {
  UnitInstance *slinger = Put(Stage.PlayerArmy.Get(), 1, 0), *foe = Put(Stage.EnemyArmy.Get(), 1, 2);
  for (const char* seconds : {"1", "2"})
    Do(R"({ "ApplyPassiveBuff": { "Type": "MovementSpeed", "Value": 0.5, "Lifetime": )" +
           std::string(seconds) + " } }",
       slinger, foe);
  // Two buffs of 0.5 multiply to 0.25. The checks come at 0.7, 1.4 and 2.1 seconds: both still
  // work, then only the one of 2 seconds, then none, which leaves a product of 1.
  for (float speed : {0.25f, 0.5f, 1.f}) {
    Run(0.7f);
    EXPECT_EQ(foe->Buffs.Product(BuffType::MovementSpeed), speed);
  }
}

TEST_F(ActionsTest, WhoIsHiddenStopsNobody) {
  UnitInstance *slinger = Put(Stage.PlayerArmy.Get(), 1, 0), *foe = Put(Stage.EnemyArmy.Get(), 1, 1);
  // Shows that the foe stands near enough to block, so the second answer can only come from the
  // buff.
  EXPECT_TRUE(Stage.CheckUnitBlocked(slinger));
  foe->Buffs.AddBuff({.BuffType = BuffType::Nontargetable});
  EXPECT_FALSE(Stage.CheckUnitBlocked(slinger));
}

TEST_F(ActionsTest, AnotherBrainRulesForAWhile) {
  UnitInstance* slinger = Put(Stage.PlayerArmy.Get(), 1, -3);
  // Put has stopped the slinger, and this test needs his brain at work.
  slinger->RequestResumeLogicFsm();
  Run(0.5f);
  engine::Ref<engine::fsm::Machine> first = slinger->LogicFSM;
  // A copy of the name, to be compared when this brain comes back.
  const std::string state = first->CurrentState()->Name();
  float x = slinger->PositionX();
  const std::string push = R"({ "PushNewUnitBrain": { "NewBrainTemplate": "battle/brains/Tower" } })";
  // Pushes twice, so two brains lie on top of the first one.
  Do(push + ", " + push, slinger);
  EXPECT_NE(slinger->LogicFSM, first);
  Run(1);
  EXPECT_EQ(slinger->PositionX(), x) << "towers don't walk";
  // Replacing swaps the top brain and leaves the depth at two. The third pop then finds nothing
  // more to take off and must leave the first brain in charge.
  Do(R"({ "ReplaceUnitBrain": { "NewBrainTemplate": "battle/brains/Hero" } }, "PopUnitBrain", "PopUnitBrain", "PopUnitBrain")",
     slinger);
  EXPECT_EQ(slinger->LogicFSM, first);
  EXPECT_EQ(first->CurrentState()->Name(), state) << "where it was";
  // The first brain came back in its old state; this event sets it going, and he walks again.
  first->Send("STUNNED_RESUME");
  Run(1);
  EXPECT_GT(slinger->PositionX(), x);
  Do(R"({ "PushNewTargetingLogic": { "NewTargetingTemplate": "battle/targeting/Wounded" } }, "PopTargetingLogic")",
     slinger);
  // Replaces the targeting and resets the brain. The check after a second asks only that he still
  // has both.
  Do(R"({ "ReplaceUnitTargeting": { "NewTargetingTemplate": "battle/targeting/Front" } }, "ReSetUnitBrain")",
     slinger);
  Run(1);
  EXPECT_TRUE(slinger->TargetingLogic && slinger->LogicFSM);
}

TEST_F(ActionsTest, BlowsFallAtTheMarksOfTheirAnimation) {
  UnitInstance *warden = Put(Stage.PlayerArmy.Get(), 0, 0), *foe = Put(Stage.EnemyArmy.Get(), 2, 1.3f);
  for (const char* attack :
       {"PerformGenericAttackLoop", "PerformGenericChannelLoop", "PerformGenericChannelRecovery"}) {
    // The warden's logic is disabled, so nobody looks for targets on his behalf; without them the
    // attack would have nobody to strike.
    warden->TargetingLogic->ApplyLogic();
    ASSERT_TRUE(warden->TargetingLogic->HasTargets());
    Do("\"" + std::string(attack) + "\"", warden);
    int blows = 0;
    for (int step = 0; step < 320; ++step) {  // his arm may still need a rest
      // Filled up before every step, so a blow shows as less than full life in the step where it
      // falls. The foe also can't die before the count is done.
      foe->SetLife(foe->MaxLife());
      Run(engine::Battle::StepTime);
      // The comparison adds 1 for a step with a loss of life and 0 for one without.
      blows += foe->LifeAsPercent() < 1;
    }
    EXPECT_EQ(blows, 2) << attack;
  }
}

TEST_F(ActionsTest, AMindOfOneActionPlaysAWholeArmy) {
  engine::SceneObject* mind = engine::ReadTemplate("Mind", R"({ "Machine": {
    "Program": { "states": { "Play": { "actions": ["PerformCustomAI"] } } } } })");
  // The reference tells the mind which army it plays. The mind hangs on the battle's host, since
  // it belongs to no unit.
  engine::Instantiate(mind, engine::Battle::Current()->Host())->Add<ArmyReference>()->Army = Stage.PlayerArmy;
  DestroyNow(mind);
  Put(Stage.EnemyArmy.Get(), 0, 3);
  Run(60);
  EXPECT_GT(Stage.PlayerArmy->Units().size(), 1u);
  EXPECT_GT(Stage.PlayerArmy->CurrentResourceIndex, 0);
}

TEST_F(ActionsTest, AMindRemembersItsHeroAndItsTowerAfterAWhile) {
  // One round waits a second, asks about the tower's ability, and on NO asks about the hero. The
  // tower needs a utility of 2 at first and 0 once 25 seconds have passed; the hero is called when
  // he has been missing for 5.
  engine::SceneObject* mind = engine::ReadTemplate("Mind", R"({ "Machine": { "Program": { "states": {
    "Think": { "actions": [{ "Wait": { "Time": 1 } }], "finished": "WantTower" },
    "WantTower": {
      "actions": [{ "ShouldFireTowerAbility": {
        "YesEvent": "YES", "NoEvent": "NO", "RequiredUtility": 2, "LateUtility": 0, "LateAfter": 25 } }],
      "events": { "YES": "FireTower", "NO": "WantHero" } },
    "FireTower": { "actions": ["FireTowerAbility"], "finished": "Think" },
    "WantHero": {
      "actions": [{ "PickMissingHero": { "YesEvent": "YES", "NoEvent": "NO", "After": 5 } }],
      "events": { "YES": "Call", "NO": "Think" } },
    "Call": { "actions": ["SpawnArmyUnit"], "finished": "Think" } } } } })");
  ArmyInstance& army = *Stage.PlayerArmy;
  engine::Instantiate(mind, engine::Battle::Current()->Host())->Add<ArmyReference>()->Army = &army;
  DestroyNow(mind);
  // Fills the pot and clears the cooldowns before each stretch, so that a NO comes from the mind's
  // rules and not from lack of means.
  auto runWithFullPot = [&](float seconds) {
    army.CurrentResources = 100;
    army.ResetAllUnitCooldowns();
    Run(seconds);
  };
  // Counts how often the hero was spawned; one who never came has no entry and counts as 0.
  auto heroes = [&] { return Stage.CurrentBattle->PlayerUnitSpwanMap.ValueOr(army.HeroPrototype(), 0); };
  // The stretches add up to 4.5, 9, 24 and 30 seconds. The hero is due after 5, so he is missing
  // at the first check and there at the second. The tower's turn comes after 25, so at 24 it is
  // still silent and by 30 it has fired.
  runWithFullPot(4.5f);
  EXPECT_EQ(heroes(), 0);
  runWithFullPot(4.5f);
  EXPECT_EQ(heroes(), 1);
  runWithFullPot(15);
  EXPECT_EQ(heroes(), 1) << "once is enough";
  EXPECT_EQ(army.TowerUnit()->AbilityCostIndex, 0);
  EXPECT_FALSE(army.HasFiredTower);
  runWithFullPot(6);
  EXPECT_EQ(army.TowerUnit()->AbilityCostIndex, 1);
  EXPECT_TRUE(army.HasFiredTower);
}

TEST_F(ActionsTest, AnArmyIsHelpedThroughOneOfItsUnits) {
  ArmyInstance& army = *Stage.PlayerArmy;
  UnitInstance* slinger = Put(&army, 1, 0);
  army.CurrentResources = 60;
  Do(R"({ "AddPower": { "Caster": true, "Value": 20 } })", slinger);
  EXPECT_EQ(army.CurrentResources, 80);
  float rate = army.CurrentResourceRate();
  Do(R"({ "OverclockUnits": { "OverclockDuration": 1, "OverclockManaK": 2 } })", slinger);
  EXPECT_FLOAT_EQ(army.CurrentResourceRate(), 2 * rate);
  // The buff must reach units that join while the overclocking lasts, so this slinger has to be
  // spawned before the second is over.
  army.SpceialChanceOverride = 1;
  EXPECT_TRUE(army.SpawnUnitFree(1)->ActiveBuffTable.Contains("BUFF_Overclock"));
  Run(1.1f);
  EXPECT_FLOAT_EQ(army.CurrentResourceRate(), rate);

  const UnitPrototype* warden = army.UnitPrototype(0);
  // Spawned in the regular way and not free, to start a cooldown. The ASSERT makes sure that there
  // is one to reset.
  army.SpawnUnit(0);
  ASSERT_GT(army.GetCooldownRemaining(warden), 0);
  Do(R"({ "ResetUnitCooldown": { "MinionId": "gatewarden_01" } })", slinger);
  EXPECT_EQ(army.GetCooldownRemaining(warden), 0);

  // Spawns a warden and tells whether he arrives unhurt. The ability added below is a hit that
  // falls on each newcomer, so lost life shows that it is in force.
  auto comesWhole = [&army] { return army.SpawnUnitFree(0)->LifeAsPercent() == 1; };
  const std::string add = R"({ "AddOnSpawnAbilityToArmy": {
    "AbilityTemplate": "battle/abilities/Hit", "ApplyToCasterArmy": true, "AbilityStore": { "variable": "Object" } } })";
  // Both actions run in one machine, because the variable Object carries the added ability over to
  // its removal.
  Do(add + R"(, { "RemoveOnSpawnAbilityFromArmy": {
    "RemoveFromCasterArmy": true, "ExistingAbility": { "variable": "Object" } } })",
     slinger);
  EXPECT_TRUE(comesWhole());
  // The counterpart without removal: it proves that the ability does hurt, so the check before it
  // means something. It stays on the army, so it comes last.
  Do(add, slinger);
  EXPECT_FALSE(comesWhole());
}

// An archer looks around, with a slinger behind him and three foes ahead.
TEST_F(ActionsTest, TargetsAreFoundFilteredAndSorted) {
  ArmyInstance *own = Stage.PlayerArmy.Get(), *others = Stage.EnemyArmy.Get();
  // One letter for each unit, so that a list of targets can be written as a word. Small letters
  // are the archer's side and capitals the others, except for T, his own tower.
  std::map<const UnitInstance*, char> names = {{own->TowerUnit(), 'T'}, {others->TowerUnit(), 'K'}};
  auto put = [&](char name, ArmyInstance* army, const char* kind, float x, float life) {
    UnitInstance* unit = army->SpawnUnit(Units.Find(kind), 5, {.IgnoreCost = true});
    unit->TeleportToPosition(x);
    unit->RequestDisable();
    // The share of life differs between the damaged units, so that sorting by health has just one
    // right order: S, s, H.
    unit->SetLife(unit->MaxLife() * life);
    names[unit] = name;
    return unit;
  };
  UnitInstance* archer = put('a', own, "reedarcher_01", 0, 1);
  put('s', own, "slinger_01", -2, 0.5f);
  UnitInstance* warden = put('W', others, "gatewarden_01", 1.5f, 1);
  put('S', others, "slinger_01", 2.5f, 0.3f);
  put('H', others, "heronrider_01", 3.5f, 0.6f);
  // Gives GetLastHitByAttacker somebody to find. The warden is an enemy, so he turns up only with
  // IncludeEnemy.
  archer->LastHitBy = warden;

  // Builds a targeting logic whose machine enters Look on the event GetTargets, lets it run once
  // for the archer, and returns the letters of the targets in the order found.
  auto look = [&](const std::string& actions) {
    engine::SceneObject* original =
        engine::ReadTemplate("Look", R"({ "UnitReference": {}, "TargetingLogic": {}, "Machine": { "Program": {
          "events": { "GetTargets": "Look" }, "states": { "Wait": {}, "Look": { "actions": [)" +
                                         actions + "] } } } } }");
    engine::SceneObject* object = engine::Instantiate(original, archer->View());
    DestroyNow(original);
    object->Get<UnitReference>()->ActingUnit = archer;
    auto* logic = object->Get<TargetingLogic>();
    logic->ApplyLogic();
    std::string found;
    // The list may be absent, which reads as an empty word. A unit without a letter would add a
    // zero character and so make the comparison fail.
    if (logic->Targets)
      for (const auto& target : *logic->Targets) found += names[target];
    // Removed after each look, so that no remembered targets or old machines reach the next line.
    DestroyNow(object);
    return found;
  };
  // Whom the actions behind the line leave. "All" is everybody on the road.
  const std::string looks = R"(a | "GetTargetsSelf"
KWSH | "GetTargetsInAttackRange"
a | { "GetTargetsInAttackRange": { "IncludeEnemy": false, "IncludeSelf": true } }
a | { "GetTargetsInAttackRangeExtended": { "IncludeEnemy": false, "IncludeSelf": true } }
sWS | { "GetTargetsWithinRange": { "Range": 3, "IncludeFriendly": true } }
WS | { "GetTargetsWithinRange": { "Range": 3, "IncludeSelf": true, "UseRangeMethod": "InFrontOfUnit" } }
W | "GetTargetsAggro"
S | { "GetTargetsAggro": { "SearchBehindDistance": 2 } }
S | { "GetTargetsNoSheepdog": { "SearchBehindDistance": 5 } }
W | { "GetTargetsWithinRangeOfAbility": { "Range": 2 } }
asWS | { "GetTargetsWithinRangeOfObject": { "Range": 3, "IncludeFriend": true, "IncludeSky": false } }
S | { "GetTargetsWithinBounds": { "IncludeEnemy": true, "SpecifyInBoundCheck": true, "SpecifiedBoundOrigin": 3, "SpecifiedBoundRadius": 1 } }
 | "GetLastHitByAttacker"
W | { "GetLastHitByAttacker": { "IncludeEnemy": true } }
aWsSHTK | All, "SortTargetsByPosition"
TKHSsWa | All, { "SortTargetsByPosition": { "SortingMethod": "ClosestToHome" } }
SsH | All, "FilterTargetsByHealth"
SsaHWTK | All, { "FilterTargetsByHealth": { "SortingMethod": "ClosestToZeroLife", "OnlyDamagedUnits": false } }
sSH | All, "FilterTargetsByDamagedOrDebuff"
H | All, { "FilterTargetsByMoveType": { "AllowType": "sky" } }
TaKWH | All, { "FilterTargetsByUnitID": { "Ids": ["slinger_01"] } }
sS | All, { "FilterTargetsByUnitID": { "Ids": ["slinger_01"], "Mode": "Keep" } }
asWSH | All, "FilterTargetsByUnitType"
aWs | All, { "FilterTargetsGetClosest": { "MaxResults": 3 } }
HSs | All, { "FilterTargetsGetFarthest": { "MaxResults": 3 } }
KWSH | All, "FilterTargetsInFront"
Tas | All, { "FilterTargetsInFront": { "UseRangeMethod": "BehindUnit" } }
as | All, { "FilterTargetsMaxCap": { "MaxResults": 2 } }
HS | All, { "FilterTargetsMaxCap": { "MaxResults": 2, "Mode": "FromTail", "DeprioritizeTowers": false } }
 | All, { "FilterTargetsMinCap": { "MinResults": 7 } }
TasKWSH | All, { "FilterTargetsMinCap": { "MinResults": 6 } }
SH | All, { "FilterTargetsByPoolAllocation": { "PoolCount": 5, "PoolAllocationMethod": "Hit" } }
TK | All, "RememberCurrentTargets", "FilterTargetsByUnitType", { "FilterTargetsCompareToStored": { "Operation": "NotInTargets" } }
 | All, "ClearStoredTargets", "FilterTargetsByUnitType")";
  // Each line is a case of its own: the expected letters in order, a bar, then the actions. "All"
  // yields seven units, as TasKWSH. FilterTargetsMinCap leaves nobody with 7 and everybody with 6,
  // so the count must exceed MinResults. In the TK case all seven are remembered, the filter by
  // type drops the towers, and comparing gives those remembered but no longer present.
  for (const std::string& line : engine::Split(looks, "\n")) {
    // Where nobody is expected the line begins with the separator, so bar is 0 and the expected
    // word is empty.
    size_t bar = line.find(" | ");
    std::string actions = line.substr(bar + 3);
    // "All" is only a shorthand at the start; it is replaced by the action that collects
    // everybody, and the filters after the comma stay as written.
    if (actions.starts_with("All"))
      actions.replace(
          0, 3, R"({ "GetArmyUnits": { "IncludePlayer": true, "IncludeSelf": true, "AllowTowers": true } })");
    EXPECT_EQ(look(actions), line.substr(0, bar)) << line;
  }
}

}  // namespace
}  // namespace game
