#include "battle/actions/AbilityLogic.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/factory/PoolHelper.h"
#include "battle/sim/factory/ProjectileData.h"
#include "battle/sim/unit/UnitReference.h"
#include "engine/fsm/Machine.h"
#include "engine/io/Resources.h"
#include "engine/scene/Battle.h"
#include "engine/scene/Template.h"
#include "testing/BattleTest.h"

namespace game {
namespace {

struct ActionsTest : BattleTest {
  ActionsTest() { BuildQuiet(); }

  // It stands still.
  UnitInstance* Put(ArmyInstance* army, int index, float x) {
    UnitInstance* unit = army->SpawnUnitFree(index);
    unit->TeleportToPosition(x);
    unit->RequestDisable();
    return unit;
  }
  // Lets a unit do something to another, as content says it. The machine has some variables for answers.
  engine::fsm::Machine* Do(const std::string& action, UnitInstance* actor, UnitInstance* target = nullptr) {
    engine::SceneObject* original = engine::ReadTemplate("Do",
                                                         R"({ "UnitReference": {}, "Machine": { "Program": {
        "variables": { "Float": { "Float": -1 }, "Places": { "Array": [] }, "Left": { "Float": -12 }, "Right": { "Float": 4 } },
        "states": { "Do": { "actions": [)" + action + "] } } } } }");
    engine::SceneObject* object = engine::Instantiate(original, actor->View());
    DestroyNow(original);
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
  auto* machine = Do(throwBack, warden, warden);
  EXPECT_EQ(*machine->FindVariable<float>("Right"), 2);
  Run(1);
  EXPECT_NEAR(warden->PositionX(), -1, 0.02f);
  EXPECT_NEAR(warden->PositionY(), ground + 0.5f, 0.01f);
  // Hit again in the air: from there, and the same way.
  Do(throwBack, warden, warden);
  EXPECT_NEAR(warden->PositionX(), -1, 0.02f);
  Run(2.1f);
  EXPECT_NEAR(warden->PositionX(), -3, 0.02f);
  EXPECT_EQ(warden->PositionY(), ground);

  const UnitInstance* tower = Stage.PlayerArmy->TowerUnit();
  Do(R"({ "KnockbackTarget": { "Distance": 30, "Velocity": 30 } })", warden, warden);
  Run(1.1f);
  EXPECT_FLOAT_EQ(warden->PositionX(), tower->PositionX() + tower->Radius());
}

TEST_F(ActionsTest, AProjectileFollowsItsTargetAndGoesBackWhenItHasHit) {
  UnitInstance* archer = Put(Stage.PlayerArmy.Get(), 3, -2);
  UnitInstance* warden = Put(Stage.EnemyArmy.Get(), 0, 2);
  engine::Ref<engine::SceneObject> arrow =
      engine::ReadTemplate("Arrow", R"({ "ProjectileData": { "FlightSpeed": 8, "TargetRoot": true } })");
  auto* hit = engine::Resources::Find<engine::SceneObject>("battle/abilities/Hit")->Get<AbilityLogic>();
  auto fire = [&] {
    return ProjectileFactory::SpawnProjectile(arrow->Get<ProjectileData>(), {-2, 0, 0}, archer, warden, hit,
                                              false);
  };
  ASSERT_TRUE(fire());
  Run(0.25f);
  warden->TeleportToPosition(4);  // a quarter of a second longer
  float life = warden->Life();
  Run(0.4f);
  EXPECT_EQ(warden->Life(), life);
  Run(0.2f);
  EXPECT_LT(warden->Life(), life);
  EXPECT_TRUE(PoolHelper::Spawned<ProjectileData>().empty());

  // It lands where the target was.
  ASSERT_TRUE(fire());
  warden->Cleanup();
  Run(1);
  EXPECT_TRUE(PoolHelper::Spawned<ProjectileData>().empty());
  EXPECT_FALSE(fire());
  DestroyNow(arrow);
}

TEST_F(ActionsTest, MinionsComeWhereTheyAreCalled) {
  UnitInstance* oda = Put(Stage.PlayerArmy.Get(), 4, 1);
  oda->SummonParentProtoID = "gorrum";
  float mana = Stage.PlayerArmy->CurrentResources;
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
  EXPECT_EQ(Stage.PlayerArmy->CurrentResources, mana);
}

TEST_F(ActionsTest, PlacesLieBetweenTheTowers) {
  UnitInstance* warden = Put(Stage.PlayerArmy.Get(), 0, 0);
  float left = Stage.PlayerArmy->TowerUnit()->PositionX(), right = Stage.EnemyArmy->TowerUnit()->PositionX();
  auto lock = [&](const std::string& option) {
    auto* machine = Do(
        R"({ "LockAreaToPlayableArea": { "Left": { "variable": "Left" }, "Right": { "variable": "Right" }, "LockOption": ")" +
            option + "\" } }",
        warden);
    return engine::Vector2(*machine->FindVariable<float>("Left"), *machine->FindVariable<float>("Right"));
  };
  ASSERT_GT(left, -12);
  EXPECT_EQ(lock("ChopRemainder"), engine::Vector2(left, 4));
  EXPECT_EQ(lock("ShiftArea"), engine::Vector2(left, std::min(left + 16, right)));

  auto* machine = Do(
      R"({ "GetRandomPositions": { "ArrayStore": { "variable": "Places" }, "MinX": 0, "MaxX": 10, "NumPositions": 4, "Behavior": "EvenlySpaced" } })",
      warden);
  std::vector<float> places;
  for (const auto& place : *machine->FindVariable<engine::fsm::Array>("Places"))
    places.push_back(place->As<float>());
  EXPECT_EQ(places, std::vector<float>({1.25f, 3.75f, 6.25f, 8.75f}));
}

}  // namespace
}  // namespace game
