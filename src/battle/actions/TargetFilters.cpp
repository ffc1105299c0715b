/*
 * Narrows or reorders the target list that an earlier targeting action has left in the unit's
 * TargetingLogic. A shared base takes the list out, drops null entries, lets the concrete filter
 * change it in place and hands the result to ResolveTargeting. Some filters judge each unit alone,
 * some sort by a key, some cut the list to a number. A second list, StoredTargets, survives
 * between passes: it is filled from the current targets, favours known units in the nearest and
 * farthest filters, and can be combined with the current list. Filters run one after another, so
 * their order in the machine decides the result.
 */
#include "battle/actions/ActiveBuffUtils.h"
#include "battle/actions/TargetingUtils.h"
#include "battle/actions/UnitAction.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "engine/core/Class.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Battle.h"

// The actions that leave fewer targets, or put them in another order. They send no events, so the machine
// goes on by its finished transitions.
namespace game {
namespace {

bool IsTower(const engine::Ref<UnitInstance>& unit) {
  return unit->Prototype->UnitType == UnitType::Tower;
}
// Least key first. The sort is stable, so units with equal keys keep the order that an earlier
// filter gave them.
void SortBy(TargetingLogic::Units& units, engine::FunctionRef<float(const UnitInstance&)> key) {
  std::stable_sort(units.begin(), units.end(),
                   [key](const auto& a, const auto& b) { return key(*a) < key(*b); });
}

class FilteringAction : public AbstractTargetingAction {
 public:
  void OnEnter() final {
    TargetingLogic* logic = Logic();
    // The list is moved out and an empty one left behind until ResolveTargeting gets the result.
    // Without a logic or a list the action still resolves, with no units.
    Units units = logic && logic->Targets ? std::exchange(*logic->Targets, {}) : Units();
    // Must come before Filter, since the filters dereference their entries without a test.
    std::erase_if(units, [](const auto& unit) { return !unit; });
    if (logic) Filter(units, Actor(), *logic);
    Resolve(std::move(units));
  }

 protected:
  virtual void Filter(Units& units, UnitInstance* actor, TargetingLogic& logic) = 0;
  virtual void Resolve(Units units) { ResolveTargeting(std::move(units), {}, {}); }
};

// --- One by one ---

class KeepingFilter : public FilteringAction {
  void Filter(Units& units, UnitInstance*, TargetingLogic&) final {
    // Keeps answers for one unit at a time and the order of the rest is unchanged, so subclasses
    // need no view of the list.
    std::erase_if(units, [this](const auto& unit) { return !Keeps(*unit); });
  }
  virtual bool Keeps(const UnitInstance& unit) = 0;
};

class FilterTargetsByActiveBuff : public KeepingFilter {
 public:
  Text ActiveBuffTag;
  Bool HasBuff;
  FIELDS(KeepingFilter, ActiveBuffTag, HasBuff)

 private:
  bool Keeps(const UnitInstance& unit) override {
    // The flag is the wanted answer, so the same filter can keep those with the buff or those
    // without it.
    return ActiveBuffUtils::HasBuff(unit, ActiveBuffTag) == HasBuff;
  }
};
REGISTER(FilterTargetsByActiveBuff)

class FilterTargetsByBuff : public KeepingFilter {
 public:
  BuffType Type = BuffType::AttackRange;
  Bool HasBuff;
  FIELDS(KeepingFilter, Type, HasBuff)

 private:
  bool Keeps(const UnitInstance& unit) override { return unit.Buffs.HasBuff(Type) == HasBuff; }
};
REGISTER(FilterTargetsByBuff)

class FilterTargetsByDamagedOrDebuff : public KeepingFilter {
  bool Keeps(const UnitInstance& unit) override {
    return unit.LifeAsPercent() < 1 || unit.HasDispellableDebuffs();
  }
};
REGISTER(FilterTargetsByDamagedOrDebuff)

class FilterTargetsByMoveType : public KeepingFilter {
 public:
  MoveType AllowType = MoveType::ground;
  FIELDS(KeepingFilter, AllowType)

 private:
  bool Keeps(const UnitInstance& unit) override { return unit.Prototype->MovementType == AllowType; }
};
REGISTER(FilterTargetsByMoveType)

ENUM(FilterMode, Discard, Keep);
class FilterTargetsByUnitID : public KeepingFilter {
 public:
  std::vector<std::string> Ids;
  FilterMode Mode = FilterMode::Discard;
  FIELDS(KeepingFilter, Ids, Mode)

 private:
  bool Keeps(const UnitInstance& unit) override {
    bool isListed = std::find(Ids.begin(), Ids.end(), unit.Prototype->Id) != Ids.end();
    // An empty list of ids therefore removes nothing in Discard mode and everything in Keep mode.
    return isListed == (Mode == FilterMode::Keep);
  }
};
REGISTER(FilterTargetsByUnitID)

class FilterTargetsByUnitType : public KeepingFilter {
 public:
  Bool AllowUnits = true, AllowHeroes = true, AllowTowers;
  FIELDS(KeepingFilter, AllowUnits, AllowHeroes, AllowTowers)

 private:
  bool Keeps(const UnitInstance& unit) override {
    switch (unit.Prototype->UnitType) {
      case UnitType::Hero:
        return AllowHeroes;
      case UnitType::Tower:
        return AllowTowers;
      // Whatever is neither hero nor tower counts as a plain unit.
      default:
        return AllowUnits;
    }
  }
};
REGISTER(FilterTargetsByUnitType)

class FilterTargetsInFront : public FilteringAction {
 public:
  Event TargetFoundEvent, TargetNotFoundEvent;
  TargetingMethod UseRangeMethod = TargetingMethod::InFrontOfUnit;
  FIELDS(FilteringAction, TargetFoundEvent, TargetNotFoundEvent, UseRangeMethod)

 private:
  void Filter(Units& units, UnitInstance* actor, TargetingLogic&) override {
    std::erase_if(units, [&](const auto& unit) {
      // Without an actor there is no front, and the list becomes empty. A method other than
      // InFrontOfUnit keeps the units that are not in front.
      return !actor || !unit->IsAliveAndViewable() ||
             unit->InFrontOf(*actor) != (UseRangeMethod == TargetingMethod::InFrontOfUnit);
    });
  }
  void Resolve(Units units) override {
    ResolveTargeting(std::move(units), TargetFoundEvent, TargetNotFoundEvent);
  }
};
REGISTER(FilterTargetsInFront)

// --- By order ---

ENUM(HealthSortType, LowestPercentageLife, HighestPercentageLife, ClosestToZeroLife);
class FilterTargetsByHealth : public FilteringAction {
 public:
  HealthSortType SortingMethod = HealthSortType::LowestPercentageLife;
  Bool OnlyDamagedUnits = true;
  FIELDS(FilteringAction, SortingMethod, OnlyDamagedUnits)

 private:
  void Filter(Units& units, UnitInstance*, TargetingLogic&) override {
    // With this on, a list of unhurt units ends up empty rather than merely sorted.
    if (OnlyDamagedUnits) std::erase_if(units, [](const auto& unit) { return unit->LifeAsPercent() >= 1; });
    // Percentage and absolute life can disagree: 40 of 50 and 100 of 1000 are 80 and 10 percent,
    // so ClosestToZeroLife puts the first in front and LowestPercentageLife the second. The minus
    // sign turns the order round for the highest.
    SortBy(units, [this](const UnitInstance& unit) {
      if (SortingMethod == HealthSortType::ClosestToZeroLife) return unit.Life();
      return SortingMethod == HealthSortType::LowestPercentageLife ? unit.LifeAsPercent()
                                                                   : -unit.LifeAsPercent();
    });
  }
};
REGISTER(FilterTargetsByHealth)

ENUM(PositionSortType, FurthestFromHome, ClosestToHome);
class SortTargetsByPosition : public FilteringAction {
 public:
  PositionSortType SortingMethod = PositionSortType::FurthestFromHome;
  FIELDS(FilteringAction, SortingMethod)

 private:
  void Filter(Units& units, UnitInstance*, TargetingLogic&) override {
    float sign = SortingMethod == PositionSortType::ClosestToHome ? 1.f : -1.f;
    // Multiplying by the direction makes the key grow as a unit advances, whichever way it faces.
    // For direction -1, x of 4 and -3 give -4 and 3, so ClosestToHome puts the unit at 4 first.
    SortBy(units, [sign](const UnitInstance& unit) { return unit.PositionX() * unit.Direction() * sign; });
  }
};
REGISTER(SortTargetsByPosition)

// Whose blows do most comes first.
class SortTargetsByDamage : public FilteringAction {
  void Filter(Units& units, UnitInstance*, TargetingLogic&) override {
    SortBy(units, [](const UnitInstance& unit) {
      const bool isHealer = unit.Prototype->UnitAttackType == UnitAttackType::HEAL;
      // AttackRate divides, so it acts as the time between blows: damage 50 at 2 gives -25, damage
      // 30 at 1 gives -30 and comes first. Healers get 0 and fall behind all who do damage; the
      // floor of 0.01 prevents division by zero.
      return isHealer ? 0 : -unit.Damage() / std::max(unit.AttackRate(), 0.01f);
    });
  }
};
REGISTER(SortTargetsByDamage)

// The nearest first, towers last. A target that was remembered before counts as so much nearer.
class FilterTargetsGetClosest : public FilteringAction {
 public:
  Int MaxResults = 1;
  DistanceMethod Method = DistanceMethod::EdgeDistance;
  Bool DeprioritizeTowers = true;
  Float PreviousTargetBonus = 0;
  FIELDS(FilteringAction, MaxResults, Method, DeprioritizeTowers, PreviousTargetBonus)

 protected:
  // Turns the distance round for the farthest. The tower penalty and the bonus are added after it,
  // so they work the same way in both classes.
  virtual float Sign() const { return 1; }

 private:
  void Filter(Units& units, UnitInstance* actor, TargetingLogic& logic) override {
    auto count = static_cast<size_t>(std::max(MaxResults.Get(), 0));
    // A list that is short enough keeps its old order, so callers can't count on sorted output. An
    // empty list also leaves here, before FindLeast needs a unit.
    if (!actor || count >= units.size()) return;
    auto distance = [&](const UnitInstance& unit) {
      constexpr float farAway = 1'000'000;
      float key = TargetingUtils::Distance(*actor, unit, Method) * Sign();
      if (DeprioritizeTowers && unit.Prototype->UnitType == UnitType::Tower) key += farAway;
      bool isKnown = std::any_of(logic.StoredTargets.begin(), logic.StoredTargets.end(),
                                 [&unit](const auto& stored) { return stored == &unit; });
      // With a bonus of 2, a known unit at distance 5 has key 3 and beats a new one at 4.
      return isKnown ? key - PreviousTargetBonus : key;
    };
    // For one result a single search does instead of a sort.
    if (count == 1) return void(units = {TargetingUtils::FindLeast(units, distance)});
    SortBy(units, distance);
    units.resize(count);
  }
};
REGISTER(FilterTargetsGetClosest)

class FilterTargetsGetFarthest : public FilterTargetsGetClosest {
  float Sign() const override { return -1; }
};
REGISTER(FilterTargetsGetFarthest)

// --- By number ---

ENUM(SelectionMode, FromHead, FromTail);
class FilterTargetsMaxCap : public FilteringAction {
 public:
  Int MaxResults = 1;
  SelectionMode Mode = SelectionMode::FromHead;
  Bool DeprioritizeTowers = true;
  FIELDS(FilteringAction, MaxResults, Mode, DeprioritizeTowers)

 private:
  void Filter(Units& units, UnitInstance*, TargetingLogic&) override {
    auto count = static_cast<size_t>(std::max(MaxResults.Get(), 0));
    // Towers are moved back only when something must be cut; a list that fits is left untouched.
    if (count >= units.size()) return;
    if (DeprioritizeTowers) std::stable_partition(units.begin(), units.end(), std::not_fn(IsTower));
    if (Mode == SelectionMode::FromTail) std::reverse(units.begin(), units.end());
    units.resize(count);
  }
};
REGISTER(FilterTargetsMaxCap)

// Leaves no targets if there are not more than so many.
class FilterTargetsMinCap : public FilteringAction {
 public:
  Int MinResults = 1;
  Event FalseEvent;
  FIELDS(FilteringAction, MinResults, FalseEvent)

 private:
  void Filter(Units& units, UnitInstance*, TargetingLogic&) override {
    // The limit itself is not enough: with MinResults 1, a single target is cleared and two are
    // kept.
    if (static_cast<int>(units.size()) <= MinResults) units.clear();
  }
  void Resolve(Units units) override { ResolveTargeting(std::move(units), {}, FalseEvent); }
};
REGISTER(FilterTargetsMinCap)

// One unit may be drawn several times.
class FilterTargetsPickRandom : public FilteringAction {
 public:
  Int MaxResults = 1;
  FIELDS(FilteringAction, MaxResults)

 private:
  void Filter(Units& units, UnitInstance*, TargetingLogic&) override {
    auto count = static_cast<size_t>(std::max(MaxResults.Get(), 0));
    // Also turns away an empty list, so Pick below has something to draw from.
    if (count >= units.size()) return;
    Units drawn;
    while (drawn.size() < count) drawn.push_back(engine::Battle::Random().Pick(units));
    units = std::move(drawn);
  }
};
REGISTER(FilterTargetsPickRandom)

// Takes out the first targets, until their lives or their number have used up the pool.
ENUM(PoolCountType, CurrentLife, Hit, MaxLife);
class FilterTargetsByPoolAllocation : public FilteringAction {
 public:
  Float PoolCount = 0;
  PoolCountType PoolAllocationMethod = PoolCountType::CurrentLife;
  FIELDS(FilteringAction, PoolCount, PoolAllocationMethod)

 private:
  void Filter(Units& units, UnitInstance*, TargetingLogic&) override {
    // A single target is kept whatever the pool holds.
    if (units.size() < 2) return;
    float pool = PoolCount;
    auto left = units.begin();
    // A target is taken while anything is left in the pool, even if its life exceeds the rest. A
    // pool of 100 against lives 60, 50 and 30 goes to 40, then -10, so the first two are removed
    // and the third stays. A pool of 0 removes none.
    for (; left != units.end() && pool > 0; ++left) pool -= Use(**left);
    units.erase(units.begin(), left);
  }
  float Use(const UnitInstance& unit) const {
    if (PoolAllocationMethod == PoolCountType::Hit) return 1;
    return PoolAllocationMethod == PoolCountType::MaxLife ? unit.MaxLife() : unit.Life();
  }
};
REGISTER(FilterTargetsByPoolAllocation)

// --- With those remembered from earlier passes ---

class RememberCurrentTargets : public AbstractTargetingAction {
 public:
  Bool ClearOldValues = true;
  FIELDS(AbstractTargetingAction, ClearOldValues)

  void OnEnter() override {
    TargetingLogic* logic = Logic();
    // Without a current list the stored one is left alone, even if ClearOldValues is set.
    if (logic && logic->Targets) {
      Units& stored = logic->StoredTargets;
      if (ClearOldValues) stored.clear();
      for (const auto& unit : *logic->Targets)
        if (std::find(stored.begin(), stored.end(), unit) == stored.end()) stored.push_back(unit);
    }
    Finish();
  }
};
REGISTER(RememberCurrentTargets)

class ClearStoredTargets : public AbstractTargetingAction {
 public:
  void OnEnter() override {
    if (TargetingLogic* logic = Logic()) logic->Targets.reset();
    Finish();
  }
};
REGISTER(ClearStoredTargets)

ENUM(OperationType, InEither, InBoth, NotInStored, NotInTargets);
class FilterTargetsCompareToStored : public FilteringAction {
 public:
  OperationType Operation = OperationType::InBoth;
  FIELDS(FilteringAction, Operation)

 private:
  void Filter(Units& units, UnitInstance*, TargetingLogic& logic) override {
    // The current list is moved aside, so that units can be filled anew while both sources are
    // still read.
    const Units current = std::exchange(units, {}), &stored = logic.StoredTargets;
    // Appends units that pass both optional lists, skipping null entries and those already added,
    // so the result has no duplicates.
    auto add = [&units](const Units& from, const Units* unlessIn, const Units* onlyIn = nullptr) {
      auto has = [](const Units& list, const auto& unit) {
        return std::find(list.begin(), list.end(), unit) != list.end();
      };
      for (const auto& unit : from)
        if (unit && !has(units, unit) && !(unlessIn && has(*unlessIn, unit)) &&
            (!onlyIn || has(*onlyIn, unit)))
          units.push_back(unit);
    };
    // With A and B stored and B and C current, the cases give A, B, C; then B; then C; then A. The
    // order is that of the list being added, with stored units first in InEither.
    switch (Operation) {
      case OperationType::InEither:
        add(stored, nullptr);
        add(current, nullptr);
        break;
      case OperationType::InBoth:
        add(stored, nullptr, &current);
        break;
      case OperationType::NotInStored:
        add(current, &stored);
        break;
      case OperationType::NotInTargets:
        add(stored, &current);
        break;
    }
  }
};
REGISTER(FilterTargetsCompareToStored)

}  // namespace
}  // namespace game
