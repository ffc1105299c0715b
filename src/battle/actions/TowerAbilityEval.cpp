/*
 * Tells how much a tower's ability would help at this moment, and lets computer-led armies act on
 * it. TowerAbilityEval::ShouldFireTowerAbility finds the rule for the tower's id and returns its
 * score, where 1 stands for a clear yes and 0 for no use. One action compares that score with a
 * threshold and sends an event, another waits until the ability can be fired and fires it. The
 * last one plays a whole army, using the score as one weight in a draw among spawning, upgrading,
 * firing and doing nothing. The rules only read the battle; the changes are made by the actions.
 */
#include "battle/actions/TowerAbilityEval.h"

#include <limits>

#include "battle/actions/AiUtils.h"
#include "battle/actions/ArmyMove.h"
#include "battle/actions/EnemyAiInstance.h"
#include "battle/actions/TargetingUtils.h"
#include "battle/actions/UnitAction.h"
#include "battle/sim/AttackRangePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Battle.h"

namespace game {
namespace {

using Test = engine::FunctionRef<bool(const UnitInstance&)>;

constexpr float ProjectileRadius = 2.5f;  // that it is assumed to hit
constexpr float ScreenClearRange = 10;    // to each side of the middle of the enemies

bool IsTower(const UnitInstance& unit) {
  return unit.Prototype->UnitType == UnitType::Tower;
}
// Leaves out units without a view, so they count neither as targets nor in the sums of life and
// damage that use this filter.
constexpr auto Anybody = [](const UnitInstance& unit) { return unit.View() != nullptr; };
// The tower must belong to an army that has an opponent; neither is checked here.
const ArmyInstance& EnemyOf(const UnitInstance& tower) {
  return *tower.Army()->OppositeArmy();
}

// As much as it costs is enough.
float Gain(const AiUtils::Units& hit, const UnitInstance& tower) {
  // The order of the checks matters: hitting nobody is worth 0 even for a free ability, and a cost
  // below 1 never reaches the division. An impact of 30 mana at a cost of 40 gives 0.75, and one
  // of 60 is cut to 1.
  int cost = tower.CurrentAbilityCost();
  if (hit.empty()) return 0;
  if (cost < 1) return 1;
  return std::min(AiUtils::GetManaImpactFromDamage(hit, tower.Damage()) / static_cast<float>(cost), 1.f);
}

UnitInstance* FrontMost(const ArmyInstance& army) {
  UnitInstance* front = nullptr;
  for (UnitInstance* unit : army.FindUnits(Anybody))
    if (!front || unit->InFrontOf(*front)) front = unit;
  return front;
}

// The front unit belongs to the result itself. An army with nobody in view gives an empty list,
// which the rules below turn into 0.
AiUtils::Units AroundFrontMost(const ArmyInstance& army) {
  UnitInstance* front = FrontMost(army);
  if (!front) return {};
  return army.FindUnits([front](const UnitInstance& unit) {
    return unit.View() && unit.DistanceTo(*front) <= ProjectileRadius;
  });
}

// The filter applies to the attackers only; the targets are all those in view. One pair that can
// hit is enough, and the search stops there.
bool CanAnybodyHit(const ArmyInstance& attackers, const ArmyInstance& targets, Test isCounted) {
  for (UnitInstance* attacker : attackers.FindUnits(isCounted))
    for (UnitInstance* target : targets.FindUnits(Anybody))
      if (attacker->CanHit(*target, false, 0, TargetingMethod::InFrontOfUnit)) return true;
  return false;
}

// --- The ways to tell ---

float EvalTowerAbilityRandom(UnitInstance&) {
  return engine::Battle::Random().Range(0, 1);
}

// For the ability that ends all waits: how much of them is still to come.
float EvalTowerAbilityResetCooldowns(UnitInstance& tower) {
  ArmyInstance& army = *tower.Army();
  float remaining = 0, whole = 0;
  int count = 0, waiting = 0;
  auto add = [&](const UnitPrototype* unit) {
    remaining += army.GetCooldownRemaining(unit);
    whole += army.GetCooldownDuration(unit);
  };
  for (int i = 0; i < static_cast<int>(army.Prototype.Units.size()); ++i) {
    const UnitPrototype* unit = army.UnitPrototype(i);
    // A unit dearer than the present cap could not be bought anyway, so its wait says nothing
    // about the ability.
    if (!unit || unit->BaseSpawnCost > army.CurrentResourceCap()) continue;
    add(unit);
    ++count;
    if (army.GetCooldownRemaining(unit) > 0) ++waiting;
  }
  // The hero adds to the sums but not to the counts, so he cannot prevent the full score below.
  if (army.HeroPrototype()) add(army.HeroPrototype());
  // When all counted units wait the answer is 1, however short the waits, and also when none was
  // counted. Otherwise it is a share: three waits of 10 seconds with 10, 5 and 0 left give 15 /
  // 30, so 0.5.
  if (waiting == count) return 1;
  return whole > 0 ? remaining / whole : 0;
}

// For the ability that brings mana: what fifteen seconds of income leave after its price.
float EvalTowerAbilityResourceGain(UnitInstance& tower) {
  constexpr float seconds = 15;
  int cost = tower.CurrentAbilityCost(), cap = tower.Army()->CurrentResourceCap();
  // A rate of 10 brings 150; less a cost of 50 that leaves 100, which is 0.25 of a cap of 400. An
  // ability that does not earn back its price scores 0.
  float gain = tower.Army()->CurrentResourceRate() * seconds - static_cast<float>(cost);
  if (gain <= 0) return 0;
  return cost < 1 || cap <= 0 ? 1 : std::min(gain / static_cast<float>(cap), 1.f);
}

float EvalTowerAbilityFactory(UnitInstance& tower) {
  return (EvalTowerAbilityResetCooldowns(tower) + EvalTowerAbilityResourceGain(tower)) / 2;
}

// Enemies at its door.
float EvalTowerAbilityProtectTower(UnitInstance& tower) {
  const UnitInstance* other = EnemyOf(tower).TowerUnit();
  // A quarter of the way to the other tower, but at least 10: towers 60 apart give 15, and towers
  // 30 apart give 10 instead of 7.5.
  float depth = std::max(other ? tower.DistanceTo(*other) / 4 : 0, 10.f);
  return Gain(EnemyOf(tower).FindUnits([&](const UnitInstance& unit) {
    // Positive on the side the tower faces, whichever army it belongs to. A unit without a view
    // gets -1 and so fails the next test.
    float before = unit.View() ? (unit.PositionX() - tower.PositionX()) * tower.Direction() : -1;
    return before >= 0 && before <= depth && TargetingUtils::IsUnitTargetable(unit);
  }),
              tower);
}

// Enemies who shoot from behind.
float EvalTowerAbilityDisruptBackline(UnitInstance& tower) {
  if (EnemyOf(tower).Units().size() < 2) return 0;
  const AttackRangePrototype* melee = AttackRanges.Find(AttackRange::extendedMelee);
  // Without the melee row, any range above 0 counts as shooting.
  float reach = melee ? melee->Range : 0;
  return CanAnybodyHit(EnemyOf(tower), *tower.Army(),
                       [reach](const UnitInstance& unit) { return unit.AttackRangeInBattle() > reach; });
}

float EvalTowerAbilityBoneTower(UnitInstance& tower) {
  return (EvalTowerAbilityProtectTower(tower) + EvalTowerAbilityDisruptBackline(tower)) / 2;
}

float EvalTowerAbilityProjectileAreaDamage(UnitInstance& tower) {
  AiUtils::Units area = AroundFrontMost(EnemyOf(tower));
  for (const UnitInstance* unit : area)
    if (IsTower(*unit) && unit->Life() <= tower.Damage()) return 1;
  return Gain(area, tower);
}

float EvalTowerAbilityProjectileAreaPrison(UnitInstance& tower) {
  constexpr float worthIt = 1000;
  float life = 0;
  for (const UnitInstance* unit : AroundFrontMost(EnemyOf(tower))) {
    if (unit->Prototype->UnitType == UnitType::Hero) return 1;
    // Life below 0 must not lessen the sum of the others. Lives of 300 and 450 give 0.75; towers
    // add nothing, and a hero near the front settles it at 1.
    if (!IsTower(*unit)) life += std::max(unit->Life(), 0.f);
  }
  return std::min(life / worthIt, 1.f);
}

float EvalTowerAbilityEvenAreaDamage(UnitInstance& tower) {
  AiUtils::Units enemies = EnemyOf(tower).FindUnits(Anybody);
  float centre = 0;
  // The middle is the mean of all enemies in view, so a straggler pulls it away from the crowd.
  // With enemies at 0, 4 and 26 it is 10, and only the one at 4 is nearer than ScreenClearRange.
  for (const UnitInstance* unit : enemies) centre += unit->PositionX() / static_cast<float>(enemies.size());
  std::erase_if(enemies,
                [centre](const UnitInstance* unit) { return unit->DistanceTo(centre) >= ScreenClearRange; });
  // A tower left alone is not worth it, but a tower together with somebody else is.
  if (enemies.size() == 1) return IsTower(*enemies.front()) ? 0 : 1;
  return enemies.empty() ? 0 : 1;
}

float EvalTowerAbilityBuffAlliesDefensive(UnitInstance& tower) {
  const ArmyInstance &own = *tower.Army(), &enemy = EnemyOf(tower);
  if (own.Units().size() < 2 || enemy.Units().size() < 2) return 0;
  float ownDamage = AiUtils::GetTotalDamageOfUnits(own.FindUnits(Anybody));
  float enemyDamage = AiUtils::GetTotalDamageOfUnits(enemy.FindUnits(Anybody));
  // Past this check the enemy's damage is above 0, which keeps the division below from being 0 /
  // 0. Damage of 90 against our 30 gives 0.75.
  if (enemyDamage <= 0 || !CanAnybodyHit(enemy, own, Anybody)) return 0;
  return enemyDamage / (ownDamage + enemyDamage);
}

using EvalTower = float (*)(UnitInstance& tower);
// The keys must match what GetUnitIdWithoutRarity returns. A tower whose id is not listed falls
// back to a random score without any notice.
const std::map<std::string, EvalTower> Rules = {
    {"Medieval_To_Castle", EvalTowerAbilityProjectileAreaDamage},
    {"Medieval_To_Cathedral", EvalTowerAbilityBuffAlliesDefensive},
    {"Undead_To_Crypt", EvalTowerAbilityProjectileAreaPrison},
    {"Undead_To_Bone", EvalTowerAbilityBoneTower},
    {"Robot_To_Factory", EvalTowerAbilityFactory},
    {"Robot_To_Transformer", EvalTowerAbilityEvenAreaDamage},
    {"Jade_To_Pagoda", EvalTowerAbilityEvenAreaDamage},
    {"Jade_To_Cherry_Temple", EvalTowerAbilityProjectileAreaDamage},
    {"lanternkeep", EvalTowerAbilityProtectTower},
    {"mossjaw", EvalTowerAbilityProtectTower},
    {"heronspire", EvalTowerAbilityProtectTower},
    {"chimneyhill", EvalTowerAbilityProtectTower},
};

// --- In the mind of an army ---

class ShouldFireTowerAbility : public AbstractArmyAction {
 public:
  Event YesEvent, NoEvent;
  Float RequiredUtility;  // at 0 it always should
  // Enough once it hasn't been used for so many seconds.
  Float LateUtility = 1, LateAfter = std::numeric_limits<float>::max();
  FIELDS(AbstractArmyAction, YesEvent, NoEvent, RequiredUtility, LateUtility, LateAfter)

  void OnEnter() override { Send(Should() ? YesEvent : NoEvent); }

 private:
  bool Should() {
    if (!GameConfig::Get().TowerAbilitiesEnabled) return false;
    if (RequiredUtility <= 0) return true;
    UnitInstance* tower = Army() ? Army()->TowerUnit() : nullptr;
    if (!tower) return false;
    // A negative LastAttack counts as time 0. With LateAfter at 30, a last attack at 20 makes it
    // late from 50 on, and LateUtility then replaces RequiredUtility; the default LateAfter is too
    // large to be reached.
    const bool isLate = engine::Battle::Time() - std::max(tower->LastAttack, 0.0) >= LateAfter;
    return TowerAbilityEval::ShouldFireTowerAbility(*tower) >= (isLate ? LateUtility : RequiredUtility);
  }
};
REGISTER(ShouldFireTowerAbility)

class FireTowerAbility : public ArmyMove {
 public:
  bool Forced = false;  // at once, at no cost
  FIELDS(ArmyMove, Forced)

  void OnUpdate() override {
    ArmyInstance* army = Army();
    if (!army || !Ai()) return Answer(false);
    // Forced skips the test and fires in the first update. Otherwise it tries again in each
    // update, and gives up when the time is over or the army denies that it can fire within the
    // time left.
    if (Forced || army->CanFireTowerAbility())
      return Answer(army->FireTowerAbility(Forced, AiUtils::GetTowerTargetX(*army)));
    if (TimeLeft() <= 0 || !army->CanFireTowerAbility(TimeLeft())) Answer(false);
  }
};
REGISTER(FireTowerAbility)

// Plays a whole army by itself: in each step one of the moves that would help, and more often the better
// ones.
class PerformCustomAI : public AbstractArmyAction {
 public:
  void OnUpdate() override {
    if (ArmyInstance* army = Army()) Move(*army);
  }

 private:
  static constexpr int Slots = 5;  // four soldiers and the hero
  // Moves 0 to 4 are the army's slots, so a drawn move can go straight to SpawnUnit. The others
  // follow them, and MoveCount sizes the weights.
  enum { Nothing = Slots, Tower, Mana, MoveCount };

  static void Move(ArmyInstance& army) {
    std::array<float, MoveCount> weights{};
    // Keeps the sum above 0, and makes waiting likely: against a single move of weight 1 it still
    // wins half of the draws.
    weights[Nothing] = 1;
    if (army.CanFireTowerAbility())
      weights[Tower] = TowerAbilityEval::ShouldFireTowerAbility(*army.TowerUnit());
    weights[Mana] = ManaScore(army);
    ScoreUnits(army, weights);
    switch (int move = Pick(weights)) {
      case Nothing:
        return;
      case Tower:
        army.FireTowerAbility(false, AiUtils::GetTowerTargetX(army));
        return;
      case Mana:
        army.UpgradeResourceTier();
        return;
      default:
        army.SpawnUnit(move);
    }
  }

  static float ManaScore(const ArmyInstance& army) {
    if (army.IsResourceFullyUpgraded() || !army.CanAffordResourceUpgrade()) return 0;
    auto cost = static_cast<float>(army.GetNextResourceIndexCost());
    // Measures how far the mana is above the price on the way to a full pot: at a cost of 100, a
    // cap of 300 and 200 in hand it is 100 / 200, so 0.5.
    float most = static_cast<float>(army.CurrentResourceCap()) - cost;
    return most > 0 ? (army.CurrentResources - cost) / most : 0;
  }

  // What the army lacks most: life, then blows. With a full pot the dearest.
  static void ScoreUnits(const ArmyInstance& army, std::array<float, MoveCount>& weights) {
    float (*strength)(const UnitPrototype&) = nullptr;
    AiUtils::Units own = army.FindUnits(Anybody), enemy = army.OppositeArmy()->FindUnits(Anybody);
    if (AiUtils::GetTotalHealthOfUnits(own, false) < AiUtils::GetTotalHealthOfUnits(enemy, false))
      strength = [](const UnitPrototype& unit) { return static_cast<float>(unit.BaseLife); };
    else if (AiUtils::GetTotalDamageOfUnits(own) < AiUtils::GetTotalDamageOfUnits(enemy))
      strength = [](const UnitPrototype& unit) { return static_cast<float>(unit.BaseDPS); };
    else if (army.IsResourceFullyUpgraded() && army.CurrentResourceFillRatio() >= 1)
      strength = [](const UnitPrototype& unit) { return static_cast<float>(unit.BaseSpawnCost); };
    // With no lack and no full pot the slots keep weight 0, and nobody is spawned in this step.
    if (!strength) return;
    float most = 0;
    // The greatest is sought among all slots, even those that cannot be spawned now. If a unit of
    // 200 life has to wait, one of 100 still gets 0.5 and not 1, which leaves more room for
    // waiting.
    for (int i = 0; i < Slots; ++i)
      if (const UnitPrototype* unit = army.UnitPrototype(i)) most = std::max(most, strength(*unit));
    for (int i = 0; i < Slots; ++i) {
      const UnitPrototype* unit = army.UnitPrototype(i);
      if (unit && most > 0 && army.CanSpawnUnit(unit))
        weights[static_cast<size_t>(i)] = strength(*unit) / most;
    }
  }

  // Walks along the weights until the drawn point is used up. With 0.5 for slot 0 and 1 for
  // Nothing, a point of 0.3 falls into slot 0 and one of 0.9 into Nothing. Negative weights count
  // as 0 in both loops, which must agree.
  static int Pick(const std::array<float, MoveCount>& weights) {
    float sum = 0;
    for (float weight : weights) sum += std::max(weight, 0.f);
    float point = engine::Battle::Random().Range(0, sum);
    for (int i = 0; i < MoveCount; ++i) {
      point -= std::max(weights[static_cast<size_t>(i)], 0.f);
      // Strictly below 0, so a move of weight 0 is not chosen even when the point is 0. A point at
      // the very end of the sum falls through to Nothing.
      if (point < 0) return i;
    }
    return Nothing;
  }
};
REGISTER(PerformCustomAI)

}  // namespace

float TowerAbilityEval::ShouldFireTowerAbility(UnitInstance& tower) {
  auto rule = Rules.find(AiUtils::GetUnitIdWithoutRarity(tower.Prototype->Id));
  return rule == Rules.end() ? EvalTowerAbilityRandom(tower) : rule->second(tower);
}

}  // namespace game
