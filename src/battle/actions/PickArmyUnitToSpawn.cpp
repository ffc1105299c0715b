/*
 * Decides which card an enemy army's mind calls next. Both pickers go through the army's
 * affordable cards, drop those the mind may not spawn, and put the one they settle on into
 * UnitsToSpawn. They do this on entering, answer with YesEvent or NoEvent and finish; the calling
 * itself is left to whoever reads that list. One rates cards by their worth to the army as a
 * whole, the other looks for a cheap answer to foes close to the tower.
 */
#include "battle/actions/EnemyAiInstance.h"
#include "battle/actions/UnitAction.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/core/Class.h"
#include "engine/scene/Battle.h"

namespace game {
namespace {

// A tower doesn't count as melee whatever its range, or it would pass for a front line in
// IsFrontMissing.
constexpr auto IsMelee = [](const UnitPrototype& unit) {
  return unit.UnitType != UnitType::Tower && unit.AttackRange == AttackRange::melee;
};
constexpr auto IsTank = [](const UnitPrototype& unit) {
  return IsMelee(unit) && unit.UnitRole == UnitRole::Tank;
};

// Chooses whom the army calls next: who lasts, strikes and heals most, can come soon, and isn't there in
// numbers already. Shooters wait for somebody to stand before them.
class PickArmyUnitToSpawn : public AbstractArmyAction {
 public:
  Event YesEvent, NoEvent;
  Float LookAheadOverwrite = 10;
  // Every score is multiplied by the same first value, so it doesn't change the ranking, but at 0
  // or below no card is chosen. An empty list also means no choice.
  std::vector<float> DepthScoreK = std::vector<float>(10, 1);  // the first one weighs the scores
  FIELDS(AbstractArmyAction, YesEvent, NoEvent, LookAheadOverwrite, DepthScoreK)

  void OnEnter() override {
    EnemyAiInstance* mind = Ai();
    if (mind) Pick(*mind);
    // Pick clears the list before anything else, so a card found here was chosen in this very
    // call.
    Send(mind && !mind->UnitsToSpawn.empty() ? YesEvent : NoEvent);
    Finish();
  }

 private:
  void Pick(EnemyAiInstance& mind) {
    mind.UnitsToSpawn.clear();
    ArmyInstance& army = *mind.Army;
    if (army.Dead || DepthScoreK.empty()) return;
    // A card has to beat 0, so those that Score rules out with 0 are never taken. Among equals the
    // first one stays.
    float best = 0;
    for (const UnitPrototype* unit : army.GetAffordableUnits(LookAheadOverwrite)) {
      if (!mind.CanSpawnUnit(unit)) continue;
      float score = Score(mind, *unit) * DepthScoreK[0];
      if (score <= best) continue;
      best = score;
      mind.UnitsToSpawn = {unit};
    }
  }

  // If the army has tanks among its cards, only a living tank counts as a front; other melee units
  // won't do. Without tanks any living melee unit is enough. An army with neither is never said to
  // lack a front, or its shooters would wait forever.
  static bool IsFrontMissing(const ArmyInstance& army) {
    auto isAbsent = [&army](auto test) {
      return army.CalcUnitsTotalHealth([test](const UnitInstance& unit) { return test(*unit.Prototype); }) <=
             0;
    };
    if (army.CalcUnitPrototypeCount(IsTank, false, false) > 0) return isAbsent(IsTank);
    return army.CalcUnitPrototypeCount(IsMelee, false, false) > 0 && isAbsent(IsMelee);
  }

  // Strength divided by crowd and delay. With a BaseLife of 100 and an army health of 600, team is
  // 600 / 3 / 100 = 2. Two such units with 100 health between them make a crowd of (2 + 1) / 2 =
  // 1.5, and a delay of 2 gives a divisor of 4.5.
  static float Score(EnemyAiInstance& mind, const UnitPrototype& unit) {
    ArmyInstance& army = *mind.Army;
    constexpr size_t teamOfHealer = 3;
    if (unit.UnitRole == UnitRole::Healer && army.Units().size() < teamOfHealer) return 0;
    if (unit.AttackRange != AttackRange::melee && IsFrontMissing(army)) return 0;
    // At least 1, because it is divided by below.
    auto life = static_cast<float>(std::max(unit.BaseLife, 1));
    float team = army.CalcUnitsTotalHealth() / 3 / life;
    float strength = 2.5f * mind.CalcUnitRangeLife(unit, team, 1) + mind.CalcUnitRangeDPS(unit, team, team) +
                     mind.CalcUnitRangeHPS(unit, team, team);
    float crowd =
        (static_cast<float>(army.CalcUnitCount(unit.Id)) + army.CalcUnitTotalHealth(unit.Id) / life) / 2;
    // Only the longer wait counts, each on its own scale: 30 for the cost and 10 of cooldown both
    // give 2.
    float delay = std::max(army.CalcTimeForResource(static_cast<float>(unit.BaseSpawnCost)) / 15,
                           army.GetCooldownRemaining(&unit) / 5);
    // The draw lets close rivals change places, but a card worth less than 0.8 of another can't
    // overtake it.
    return strength * engine::Battle::Random().Range(0.8f, 1) / (crowd + 1 + delay);
  }
};
REGISTER(PickArmyUnitToSpawn)

// Enemies who have come past everybody, on foot or on wings, stand before the tower: chooses the cheapest
// card that can hit the first of them.
class PickHomeGuard : public AbstractArmyAction {
 public:
  Event YesEvent, NoEvent;
  Float Distance = 5;
  FIELDS(AbstractArmyAction, YesEvent, NoEvent, Distance)

  void OnEnter() override {
    EnemyAiInstance* mind = Ai();
    const UnitPrototype* guard = mind ? Find(*mind) : nullptr;
    // Without a guard the list stays as it was; only NoEvent tells that nothing was found.
    if (guard) mind->UnitsToSpawn = {guard};
    Send(guard ? YesEvent : NoEvent);
    Finish();
  }

 private:
  const UnitPrototype* Find(const EnemyAiInstance& mind) const {
    ArmyInstance& army = *mind.Army;
    const UnitInstance* tower = army.TowerUnit();
    if (!tower) return nullptr;
    // A foe whom two guards can already hit is left out, so the next one becomes the first in the
    // list and gets the answer.
    std::vector<UnitInstance*> foes = army.OppositeArmy()->FindUnits([&](const UnitInstance& foe) {
      return foe.IsAliveAndViewable() && foe.DistanceTo(*tower) <= Distance && !HasTwoGuards(army, foe);
    });
    const UnitPrototype* cheapest = nullptr;
    for (const UnitPrototype* card : army.GetAffordableUnits(0))
      if (!foes.empty() && mind.CanSpawnUnit(card) && CanHit(*card, *foes.front()->Prototype) &&
          (!cheapest || card->BaseSpawnCost < cheapest->BaseSpawnCost))
        cheapest = card;
    return cheapest;
  }
  static bool HasTwoGuards(const ArmyInstance& army, const UnitInstance& foe) {
    int guards = army.CalcUnitCount([&foe](const UnitInstance& unit) {
      return unit.Prototype->UnitType != UnitType::Tower && unit.Prototype->DamageType != DamageType::heal &&
             unit.CanHit(foe, false, -100, TargetingMethod::InFrontOfUnit);
    });
    return guards >= 2;
  }
  // A card that aims at ground alone fails against a foe in the sky. Against any other foe the
  // card must aim at ground or at all.
  static bool CanHit(const UnitPrototype& card, const UnitPrototype& foe) {
    if (card.DamageType == DamageType::heal) return false;
    bool isFlying = foe.MovementType == MoveType::sky;
    return card.AttackTarget == AttackTarget::all ||
           (isFlying ? card.AttackTarget != AttackTarget::ground : card.AttackTarget == AttackTarget::ground);
  }
};
REGISTER(PickHomeGuard)

class PickArmyUnitToSpawn2 : public PickArmyUnitToSpawn {};
REGISTER(PickArmyUnitToSpawn2)

}  // namespace
}  // namespace game
