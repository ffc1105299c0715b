/*
 * Builds a new target list from the units of the armies. The shared base collects units through
 * Gather and hands the list to ResolveTargeting with a found and a not-found event; if an actor is
 * needed but absent, the list stays empty. One family of actions looks from the actor at friends
 * and enemies, another takes the player's and the enemy's army from the stage and selects by
 * ground and sky. The swept ones test the stretch covered since their last run, so they depend on
 * being run repeatedly and on a remembered position. The last ones yield a single unit, the last
 * attacker or the taunter.
 */
#include "battle/actions/SweepAcrossStage.h"
#include "battle/actions/TargetingUtils.h"
#include "battle/actions/UnitAction.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/core/Numbers.h"
#include "engine/scene/BoxCollider.h"

// The actions that answer "GetTargets": each begins a new list.
namespace game {
namespace {

using Test = engine::FunctionRef<bool(const UnitInstance&)>;

// A missing army adds nothing. The test is asked only of units that are alive and viewable, so
// callers needn't check this again.
void AddUnits(const ArmyInstance* army, TargetingLogic::Units& found, Test test) {
  if (!army) return;
  for (const auto& unit : army->Units())
    if (unit && unit->IsAliveAndViewable() && test(*unit)) found.push_back(unit);
}

void RemoveNontargetable(TargetingLogic::Units& units) {
  std::erase_if(units, [](const auto& unit) { return !TargetingUtils::IsUnitTargetable(*unit); });
}

class GatheringAction : public AbstractTargetingAction {
 public:
  Event TargetFoundEvent, TargetNotFoundEvent;
  FIELDS(AbstractTargetingAction, TargetFoundEvent, TargetNotFoundEvent)

  void OnEnter() final {
    Units found;
    UnitInstance* actor = Actor();
    if (actor || !NeedsActor()) Gather(actor, found);
    ResolveTargeting(std::move(found), TargetFoundEvent, TargetNotFoundEvent);
  }

 protected:
  // Subclasses that return false must cope with a null actor in Gather.
  virtual bool NeedsActor() const { return true; }
  virtual void Gather(UnitInstance* actor, Units& found) = 0;
};

// --- Around the unit itself ---

class GetTargetsSelf : public GatheringAction {
  void Gather(UnitInstance* actor, Units& found) override { found.emplace_back(actor); }
};
REGISTER(GetTargetsSelf)

// Friends come first, in the order of their army.
class RelativeGathering : public GatheringAction {
 public:
  Bool IncludeEnemy = true, IncludeFriendly, IncludeSelf, IncludeNontargetable;
  FIELDS(GatheringAction, IncludeEnemy, IncludeFriendly, IncludeSelf, IncludeNontargetable)

 protected:
  // With friends included, the actor is found through its army and must pass the test like the
  // others. With IncludeSelf alone it is added directly, without the test.
  void GatherAround(UnitInstance* actor, Units& found, Test test) {
    if (IncludeFriendly)
      AddUnits(actor->Army(), found,
               [&](const UnitInstance& unit) { return (&unit != actor || IncludeSelf) && test(unit); });
    else if (IncludeSelf)
      found.emplace_back(actor);
    if (IncludeEnemy) AddUnits(actor->Army()->OppositeArmy(), found, test);
  }
};

class GetTargetsInAttackRange : public RelativeGathering {
 public:
  Float MinimumDistance = -100;
  TargetingMethod DirectionMethod = TargetingMethod::InFrontOfUnit;
  FIELDS(RelativeGathering, MinimumDistance, DirectionMethod)

 protected:
  void Gather(UnitInstance* actor, Units& found) override {
    // A quick test first: in a crowd, most units are out of reach.
    float x = actor->PositionX(), radius = actor->Radius(), range = actor->AttackRangeInBattle();
    GatherAround(actor, found, [&](const UnitInstance& unit) {
      // Measures the gap between the edges: centres 10 apart with radii 1 and 2 leave 7, which
      // passes for a range of 7. It must never be stricter than CanHit, or units that could be hit
      // would be lost here.
      return std::abs(x - unit.PositionX()) - radius - unit.Radius() <= range &&
             actor->CanHit(unit, IncludeNontargetable, MinimumDistance, DirectionMethod);
    });
  }
};
REGISTER(GetTargetsInAttackRange)

// Those who are charmed fight for the other side for a while; they can be told apart.
class GetTargetsInAttackRangeExtended : public RelativeGathering {
 public:
  Float MinimumDistance = -100;
  Bool IncludeCharmedAllies = true, IncludeCharmedEnemies;
  TargetingMethod DirectionMethod = TargetingMethod::InFrontOfUnit;
  FIELDS(RelativeGathering, MinimumDistance, IncludeCharmedAllies, IncludeCharmedEnemies, DirectionMethod)

 protected:
  void Gather(UnitInstance* actor, Units& found) override {
    auto add = [&](const ArmyInstance* army, bool includeUsual, bool includeCharmed) {
      AddUnits(army, found, [&](const UnitInstance& unit) {
        // One flag or the other applies, so a charmed unit isn't taken in by the flag for usual
        // ones.
        bool isWanted = unit.ActiveBuffTable.Contains("DEBUFF_Charm") ? includeCharmed : includeUsual;
        return isWanted && (&unit != actor || IncludeSelf) &&
               actor->CanHit(unit, IncludeNontargetable, MinimumDistance, DirectionMethod);
      });
    };
    if (IncludeFriendly || IncludeCharmedEnemies)
      add(actor->Army(), IncludeFriendly, IncludeCharmedEnemies);
    else if (IncludeSelf)
      found.emplace_back(actor);
    add(actor->Army()->OppositeArmy(), IncludeEnemy, IncludeCharmedAllies);
  }
};
REGISTER(GetTargetsInAttackRangeExtended)

class GetTargetsWithinRange : public RelativeGathering {
 public:
  Float Range;
  TargetingMethod UseRangeMethod = TargetingMethod::EitherSideOfUnit;
  DistanceMethod UseDistanceMethod = DistanceMethod::CenterDistance;
  Bool IgnoreUnitRange, IgnoreTower;
  std::vector<std::string> FilterUnitIds;  // those that are left out
  FIELDS(RelativeGathering, Range, UseRangeMethod, UseDistanceMethod, IgnoreUnitRange, IgnoreTower,
         FilterUnitIds)

 protected:
  void Gather(UnitInstance* actor, Units& found) override {
    GatherAround(actor, found, [&](const UnitInstance& unit) {
      // The limit itself is still within range.
      return TargetingUtils::Distance(*actor, unit, UseDistanceMethod) <= Range;
    });
    // This second pass also covers an actor that was added through IncludeSelf alone, which the
    // distance test doesn't see.
    std::erase_if(found, [&](const auto& unit) {
      // IgnoreUnitRange switches off the test for the side; the distance still counts.
      return (!IgnoreUnitRange && !TargetingUtils::IsUnitOnSide(*actor, *unit, UseRangeMethod)) ||
             (IgnoreTower && unit->Prototype->UnitType == UnitType::Tower) ||
             std::ranges::count(FilterUnitIds, unit->Prototype->Id) > 0 ||
             (!IncludeNontargetable && !TargetingUtils::IsUnitTargetable(*unit));
    });
  }
};
REGISTER(GetTargetsWithinRange)

// The target of a unit that can choose: among those about as near as the nearest, the one with the highest
// aggro for its kind, then the most wounded, then the nearest.
class GetTargetsAggro : public RelativeGathering {
 public:
  Float MinimumDistance = -100, SearchBehindDistance = 0.5f;
  DistanceMethod Method = DistanceMethod::EdgeDistance;
  Bool DeprioritizeTowers = true;
  Float PreviousTargetBonus = 0;
  Float AggroFactor = 10000, LifeFactor = 100, DistanceFactor = 1, DistanceDivider = 10;
  FIELDS(RelativeGathering, MinimumDistance, SearchBehindDistance, Method, DeprioritizeTowers,
         PreviousTargetBonus, AggroFactor, LifeFactor, DistanceFactor, DistanceDivider)

 protected:
  void Gather(UnitInstance* actor, Units& found) override {
    // This first list serves only to find the nearest unit; the choice is made from a second one.
    GatherAround(actor, found, [&](const UnitInstance& unit) {
      return actor->CanHit(unit, IncludeNontargetable, MinimumDistance, TargetingMethod::InFrontOfUnit);
    });
    if (found.empty()) return;
    auto distance = [&](const UnitInstance& unit) { return AggroDistance(*actor, unit); };
    UnitInstance* closest = TargetingUtils::FindLeast(found, distance);
    float least = distance(*closest);
    // The window reaches behind the nearest unit but not past the attack range. For a range of 5
    // and a nearest at 3 it ends at 3.5; for a nearest at 4.8 it ends at 5. If the nearest is a
    // tower with its penalty, the window is empty and no other unit joins it.
    float most = least + std::min(actor->AttackRange() - least, SearchBehindDistance.Get());
    found.clear();
    AddUnits(actor->Army()->OppositeArmy(), found,
             [&](const UnitInstance& unit) { return distance(unit) >= least && distance(unit) <= most; });
    // Added in any case, because the search above covers only the opposite army. An enemy may then
    // stand in the list twice, which doesn't matter as one unit is chosen.
    found.emplace_back(closest);  // who may be a friend
    if (!IncludeNontargetable) RemoveNontargetable(found);
    UnitInstance* best = Choose(found, distance);
    // Choose may decline, or the list may have become empty; the nearest unit is then the target.
    found = {best ? best : closest};
  }

  virtual UnitInstance* Choose(const Units& units, engine::FunctionRef<float(const UnitInstance&)> distance) {
    auto score = [&](const UnitInstance& unit) {
      // The default weights keep the criteria apart: a whole step of BaseAggro adds 10000, lost
      // life at most 100, nearness at most 1. At equal aggro 1, a unit at half life and distance 2
      // scores 10050.8 and beats an unhurt one at distance 0 with 10001.
      return AggroFactor * unit.Prototype->BaseAggro + LifeFactor * (1 - unit.LifeAsPercent()) +
             DistanceFactor *
                 engine::Clamp(1 - distance(unit) / std::max(DistanceDivider.Get(), 0.01f), 0, 1);
    };
    UnitInstance* best =
        TargetingUtils::FindLeast(units, [&](const UnitInstance& unit) { return -score(unit); });
    // A score of 0 says nothing in favour of a unit, so the decision goes back to Gather.
    return best && score(*best) > 0 ? best : nullptr;
  }

 private:
  float AggroDistance(const UnitInstance& actor, const UnitInstance& unit) {
    constexpr float FarAway = 1'000'000;
    float distance = TargetingUtils::Distance(actor, unit, Method);
    if (DeprioritizeTowers && unit.Prototype->UnitType == UnitType::Tower) distance += FarAway;
    const TargetingLogic* logic = Logic();
    // The stored targets are searched only if there is a bonus to give.
    bool isKnown = PreviousTargetBonus > 0 && logic &&
                   std::any_of(logic->StoredTargets.begin(), logic->StoredTargets.end(),
                               [&unit](const auto& stored) { return stored == &unit; });
    return isKnown ? distance - PreviousTargetBonus : distance;
  }
};
REGISTER(GetTargetsAggro)

class GetTargetsNoSheepdog : public GetTargetsAggro {
  UnitInstance* Choose(const Units& units, engine::FunctionRef<float(const UnitInstance&)>) override {
    UnitInstance* weakest =
        TargetingUtils::FindLeast(units, [](const UnitInstance& unit) { return unit.LifeAsPercent(); });
    return weakest && weakest->LifeAsPercent() < 1 ? weakest : nullptr;
  }
};
REGISTER(GetTargetsNoSheepdog)

// --- Of both armies ---

// By where they move.
class SkyAndGroundGathering : public GatheringAction {
 public:
  Bool IncludePlayer, IncludeEnemy = true, IncludeNontargetable, IncludeGround = true, IncludeSky = true;
  FIELDS(GatheringAction, IncludePlayer, IncludeEnemy, IncludeNontargetable, IncludeGround, IncludeSky)

 protected:
  // These take sides from the stage, not from the actor, and so work for objects without one.
  bool NeedsActor() const override { return false; }
  bool IsWanted(const UnitInstance& unit) const {
    // Any movement type other than ground counts as sky.
    bool isGround = unit.Prototype->MovementType == MoveType::ground;
    return (isGround ? IncludeGround : IncludeSky) &&
           (IncludeNontargetable || TargetingUtils::IsUnitTargetable(unit));
  }
  void GatherOfArmies(Units& found, Test test) {
    const StageManager& stage = *StageManager::Instance();
    auto isFitting = [&](const UnitInstance& unit) { return IsWanted(unit) && test(unit); };
    if (IncludePlayer) AddUnits(stage.PlayerArmy.Get(), found, isFitting);
    if (IncludeEnemy) AddUnits(stage.EnemyArmy.Get(), found, isFitting);
  }
};

class GetArmyUnits : public SkyAndGroundGathering {
 public:
  Bool IncludeSelf, AllowUnits = true, AllowHeroes = true, AllowTowers;
  FIELDS(SkyAndGroundGathering, IncludeSelf, AllowUnits, AllowHeroes, AllowTowers)

 protected:
  void Gather(UnitInstance* actor, Units& found) override {
    GatherOfArmies(found, [&](const UnitInstance& unit) {
      // The actor is left out only if it belongs to the player's army. A null actor matches no
      // unit.
      if (&unit == actor && !IncludeSelf && unit.Army()->IsPlayer) return false;
      switch (unit.Prototype->UnitType) {
        case UnitType::Hero:
          return AllowHeroes.Get();
        case UnitType::Tower:
          return AllowTowers.Get();
        default:
          return AllowUnits.Get();
      }
    });
  }
};
REGISTER(GetArmyUnits)

// In the box of the object that carries the machine, or in an area that content names.
class GetTargetsWithinBounds : public SkyAndGroundGathering {
 public:
  DistanceMethod UseDistanceMethod = DistanceMethod::CenterDistance;
  Bool SpecifyInBoundCheck;
  Float SpecifiedBoundRadius = 0, SpecifiedBoundOrigin = 0;
  FIELDS(SkyAndGroundGathering, UseDistanceMethod, SpecifyInBoundCheck, SpecifiedBoundRadius,
         SpecifiedBoundOrigin)

  GetTargetsWithinBounds() {
    // Other defaults than in the base: enemies and the sky are off, and units that can't be
    // targeted are included.
    IncludeEnemy = IncludeSky = false;
    IncludeNontargetable = true;
  }

 protected:
  void Gather(UnitInstance*, Units& found) override {
    float x = SpecifiedBoundOrigin, radius = SpecifiedBoundRadius;
    if (!SpecifyInBoundCheck) {
      auto* box = Owner()->FindInParents<engine::BoxCollider2D>();
      // Without a box nothing is gathered, and the action resolves with an empty list.
      if (!box) return;
      x = box->Host()->Position().x;
      // Half of the width, measured from the position of the box's object: a box 4 wide at 10
      // reaches from 8 to 12.
      radius = box->WorldSize().x / 2;
    }
    GatherOfArmies(found, [&](const UnitInstance& unit) {
      return TargetingUtils::IsUnitInRange(unit, x, radius, UseDistanceMethod);
    });
  }
};
REGISTER(GetTargetsWithinBounds)

class GetTargetsWithinRangeOfAbility : public SkyAndGroundGathering {
 public:
  Float Range;
  DistanceMethod UseDistanceMethod = DistanceMethod::CenterDistance;
  FIELDS(SkyAndGroundGathering, Range, UseDistanceMethod)

 protected:
  void Gather(UnitInstance*, Units& found) override {
    float x = Owner()->Position().x;
    GatherOfArmies(found, [&](const UnitInstance& unit) {
      return TargetingUtils::IsUnitInRange(unit, x, Range, UseDistanceMethod);
    });
  }
};
REGISTER(GetTargetsWithinRangeOfAbility)

// Gathers targets as seen from the unit that has thrown the object.
class GetTargetsWithinRangeOfObject : public GetTargetsWithinRangeOfAbility {
 public:
  Bool IncludeFriend;
  FIELDS(GetTargetsWithinRangeOfAbility, IncludeFriend)

 protected:
  bool NeedsActor() const override { return true; }
  void Gather(UnitInstance* actor, Units& found) override {
    float x = Owner()->Position().x;
    auto isNear = [&](const UnitInstance& unit) {
      return IsWanted(unit) && TargetingUtils::IsUnitInRange(unit, x, Range, UseDistanceMethod);
    };
    // Sides are taken from the actor here, so IncludePlayer has no part; IncludeFriend and
    // IncludeEnemy decide.
    if (IncludeFriend) AddUnits(actor->Army(), found, isNear);
    if (IncludeEnemy) AddUnits(actor->Army()->OppositeArmy(), found, isNear);
  }
};
REGISTER(GetTargetsWithinRangeOfObject)

// --- Along the way that something has come since the last time ---

// The first time it only remembers the place.
class SweptGathering : public SkyAndGroundGathering {
 public:
  Float BufferSize = 1;
  FIELDS(SkyAndGroundGathering, BufferSize)

  SweptGathering() { IncludeSky = false; }
  void OnReturnToPool() override {
    // Without this, a reused action would sweep from where its previous use ended.
    m_LastTestPosition.reset();
    SkyAndGroundGathering::OnReturnToPool();
  }

 protected:
  struct Stretch {
    float Low, High;
    bool HasCentreOf(const UnitInstance& unit) const {
      // A centre exactly on either end is not inside.
      return unit.PositionX() > Low && unit.PositionX() < High;
    }
    bool Touches(const UnitInstance& unit) const {
      // Tests the unit's edge against the middle and half the length of the stretch, so a large
      // unit counts even if its centre is outside.
      return unit.EdgeDistanceTo((Low + High) / 2, (High - Low) / 2) <= 0;
    }
  };
  // The stretch since the last time, longer by the buffer on the side towards which it moves.
  Stretch Covered(float last, float now) const {
    // From 2 to 5 with a buffer of 1 this gives 2 to 6; from 5 back to 2 it gives 1 to 5. The
    // buffer overlaps the next stretch, so a unit there can be found in two passes running.
    return now >= last ? Stretch{last, now + BufferSize} : Stretch{now - BufferSize, last};
  }

  std::optional<float> m_LastTestPosition;
};

// What crosses the whole stage remembers its place itself.
class GetTargetsSwept : public SweptGathering {
  void Gather(UnitInstance*, Units& found) override {
    auto* sweep = Owner()->FindInParents<SweepAcrossStage>();
    if (!sweep) return;
    // The remembered place belongs to the sweeping object, where Init has set it, so the first run
    // already has a stretch to test. Actions under the same object share it.
    Stretch covered = Covered(sweep->LastTestPosition(), sweep->Host()->Position().x);
    GatherOfArmies(found, [&](const UnitInstance& unit) { return covered.HasCentreOf(unit); });
    // Must follow Covered, which needs the old place.
    sweep->UpdateLastTestPosition();
  }
};
REGISTER(GetTargetsSwept)

class GetTargetsSweptAbility : public SweptGathering {
  void Gather(UnitInstance*, Units& found) override {
    float now = Owner()->Position().x;
    if (m_LastTestPosition) {
      // The buffer is added on both sides here: from 2 to 5 with a buffer of 1 gives 1 to 6,
      // whichever way it moved.
      Stretch covered{std::min(*m_LastTestPosition, now) - BufferSize,
                      std::max(*m_LastTestPosition, now) + BufferSize};
      GatherOfArmies(found, [&](const UnitInstance& unit) { return covered.Touches(unit); });
    }
    // Stored on the first run as well, which gathers nothing but gives the second its start.
    m_LastTestPosition = now;
  }
};
REGISTER(GetTargetsSweptAbility)

class GetTargetsSweptUnit : public SweptGathering {
 public:
  Bool IncludeFriendly;
  FIELDS(SweptGathering, IncludeFriendly)

 protected:
  bool NeedsActor() const override { return true; }
  void Gather(UnitInstance* actor, Units& found) override {
    if (m_LastTestPosition) {
      Stretch covered = Covered(*m_LastTestPosition, actor->PositionX());
      // Combines ground, sky and targetable with the stretch, since AddUnits itself only checks
      // that units are alive and viewable.
      auto isWanted = [&](const UnitInstance& unit) { return IsWanted(unit) && covered.HasCentreOf(unit); };
      if (IncludeFriendly) AddUnits(actor->Army(), found, isWanted);
      if (IncludeEnemy) AddUnits(actor->Army()->OppositeArmy(), found, isWanted);
    }
    m_LastTestPosition = actor->PositionX();
  }
};
REGISTER(GetTargetsSweptUnit)

// --- Single ones ---

class GetLastHitByAttacker : public SkyAndGroundGathering {
 public:
  GetLastHitByAttacker() { IncludeEnemy = IncludeSky = false; }

 protected:
  bool NeedsActor() const override { return true; }
  void Gather(UnitInstance* actor, Units& found) override {
    UnitInstance* attacker = actor->LastHitBy;
    if (!attacker || !IsWanted(*attacker)) return;
    // IncludePlayer stands for the actor's friends here, whichever army that is, and IncludeEnemy
    // for everyone else.
    if (actor->IsFriendTo(*attacker) ? IncludePlayer : IncludeEnemy) found.emplace_back(attacker);
  }
};
REGISTER(GetLastHitByAttacker)

// The unit that has taunted this one, as long as it lives and can be reached.
class GetTauntTarget : public GatheringAction {
 public:
  TargetingMethod UseRangeMethod = TargetingMethod::EitherSideOfUnit;
  FIELDS(GatheringAction, UseRangeMethod)

 protected:
  void Gather(UnitInstance* actor, Units& found) override {
    TargetingLogic* logic = Logic();
    // IsSet is asked apart from the pointer, so an override whose unit is gone still reaches the
    // clearing below.
    if (!logic || !logic->TargetOverride.IsSet()) return;
    UnitInstance* taunter = logic->TargetOverride;
    if (!taunter || !taunter->IsAliveAndViewable()) {
      // Override and buff are cleared together, so that the unit doesn't stay taunted by nobody.
      logic->TargetOverride = nullptr;
      actor->Buffs.Clear(BuffType::Taunted);
    } else if (actor->CanHit(*taunter, false, 0, UseRangeMethod)) {
      found.emplace_back(taunter);
    }
  }
};
REGISTER(GetTauntTarget)

}  // namespace
}  // namespace game
