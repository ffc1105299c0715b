/*
 * Measures how far units are from towers or targets, and works out stretches and places on the
 * road for scripts. The actions do their work on entering and finish there; only the check for
 * nearness can stay and repeat its answer. Results go into variables of the script. Where a unit,
 * a tower or a sensible input is missing, those variables keep their former values, so a script
 * that reads them may see old ones.
 */
#include "battle/actions/TargetingUtils.h"
#include "battle/actions/UnitAction.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/scene/Battle.h"
#include "foundation/LoggerHelper.h"

// How far it is, and places on the road.
namespace game {
namespace {

// Of one's own army, or of the other.
UnitInstance* TowerOf(const UnitInstance& unit, bool isFriendly) {
  // The result may be null, and the callers check for it. The unit itself must belong to an army.
  return (isFriendly ? unit.Army() : unit.Army()->OppositeArmy())->TowerUnit();
}

DistanceMethod MethodFor(bool isFromCenter) {
  return isFromCenter ? DistanceMethod::CenterDistance : DistanceMethod::EdgeDistance;
}

class GetDistanceToTower : public AbstractUnitAction {
 public:
  Bool FriendlyTower, CenterDistance;
  Store<float> DistanceToTower;
  Bool Caster;
  FIELDS(AbstractUnitAction, FriendlyTower, CenterDistance, DistanceToTower, Caster)

  void OnEnter() override {
    if (UnitInstance* unit = ActorOrTarget(Caster))
      if (UnitInstance* tower = TowerOf(*unit, FriendlyTower))
        DistanceToTower = TargetingUtils::Distance(*unit, *tower, MethodFor(CenterDistance));
    Finish();
  }
};
REGISTER(GetDistanceToTower)

class GetDistanceToTargetUnit : public AbstractUnitAction {
 public:
  // The member has the same name as the template and hides it in this class, so the type is
  // written out in full.
  engine::fsm::Store<float> Store;
  DistanceMethod UseDistanceMethod = DistanceMethod::CenterDistance;
  FIELDS(AbstractUnitAction, Store, UseDistanceMethod)

  void OnEnter() override {
    if (UnitInstance* actor = Actor()) {
      const TargetingLogic* logic = actor->TargetingLogic;
      UnitInstance* target = Target();
      // Without a target of its own the action takes the first unit that the actor's targeting has
      // found. HasTargets is asked first, because there may be no list to take it from.
      if (!target && logic && logic->HasTargets()) target = logic->Targets->front();
      if (target) Store = TargetingUtils::Distance(*actor, *target, UseDistanceMethod);
    }
    Finish();
  }
};
REGISTER(GetDistanceToTargetUnit)

class IsUnitNearTower : public AbstractUnitAction {
 public:
  Event WithinRange, OutOfRange;
  Float AdditionalPadding = 0;
  Bool OverrideAttackRange;
  Float RangeOverride = 0;
  Bool FriendlyTower;
  Store<float> ReturnedRange;
  Bool CenterDistance, TargetCaster = true;
  bool EveryFrame = false;
  FIELDS(AbstractUnitAction, WithinRange, OutOfRange, AdditionalPadding, OverrideAttackRange, RangeOverride,
         FriendlyTower, ReturnedRange, CenterDistance, TargetCaster, EveryFrame)

  void OnEnter() override {
    // With EveryFrame the answer is sent here and again in each update, and the action doesn't
    // finish by itself; the script has to leave it through one of the events.
    Send(IsNear() ? WithinRange : OutOfRange);
    if (!EveryFrame) Finish();
  }
  void OnUpdate() override { Send(IsNear() ? WithinRange : OutOfRange); }

 private:
  // Without a unit or a tower the answer is "out of range", and ReturnedRange isn't written.
  bool IsNear() {
    UnitInstance* unit = ActorOrTarget(TargetCaster);
    UnitInstance* tower = unit ? TowerOf(*unit, FriendlyTower) : nullptr;
    if (!tower) return false;
    float reach = OverrideAttackRange ? RangeOverride.Get() : unit->AttackRange();
    float distance = std::max(TargetingUtils::Distance(*unit, *tower, MethodFor(CenterDistance)), 0.f);
    ReturnedRange = distance;
    // The sign of the reach doesn't matter: -3 with a padding of 0.5 reaches as far as 3.5.
    return distance <= std::abs(reach) + AdditionalPadding;
  }
};
REGISTER(IsUnitNearTower)

// --- Places for effects ---

// Moves or cuts a stretch of the road so that it lies between the two towers.
ENUM(LockOptions, ChopRemainder, ShiftArea);
class LockAreaToPlayableArea : public AbstractUnitAction {
 public:
  Float Left = 0, Right = 0;
  LockOptions LockOption = LockOptions::ChopRemainder;
  FIELDS(AbstractUnitAction, Left, Right, LockOption)

  void OnEnter() override {
    // A stretch whose ends are the wrong way round is left as it is.
    if (Left <= Right) Lock();
    Finish();
  }

 private:
  void Lock() {
    const StageManager& stage = *StageManager::Instance();
    const UnitInstance *first = stage.PlayerArmy->TowerUnit(), *last = stage.EnemyArmy->TowerUnit();
    float min = first ? first->PositionX() : 0;
    // If only the player's tower stands, the road is taken to be symmetric around 0: a tower at
    // -12 gives an end at 12.
    float max = first && last ? last->PositionX() : -min;
    if (LockOption == LockOptions::ChopRemainder) {
      // Each end is cut on its own, so the stretch may get shorter: on a road from -12 to 12, -15
      // to -5 becomes -12 to -5.
      Left = std::max(Left.Get(), min);
      Right = std::min(Right.Get(), max);
    } else if (Right - Left > max - min) {
      // No shift could make it fit, so it becomes the whole road.
      LoggerHelper::Warning("Input area was larger than playable area...");
      Left = min;
      Right = max;
    } else {
      // Both ends move by the same way, which keeps the width: on a road from -12 to 12, -15 to -5
      // moves by 3 to -12 to -2. The stretch is no wider than the road here, so it can't stick out
      // on both sides.
      float way = std::max(min - Left, 0.f) - std::max(Right - max, 0.f);
      Left = Left + way;
      Right = Right + way;
    }
  }
};
REGISTER(LockAreaToPlayableArea)

ENUM(BehaviorType, Standard, CenterBiased, EvenlySpaced, EvenlySpacedSmallVariance);
class GetRandomPositions : public AbstractUnitAction {
 public:
  Store<engine::fsm::Array> ArrayStore;
  Float MinX, MaxX;
  Int NumPositions;
  BehaviorType Behavior = BehaviorType::Standard;
  FIELDS(AbstractUnitAction, ArrayStore, MinX, MaxX, NumPositions, Behavior)

  void OnEnter() override {
    // At least one position is required, also because Place divides by their number.
    if (MinX <= MaxX && NumPositions >= 1) {
      engine::fsm::Array places;
      for (int i = 0; i < NumPositions; ++i)
        places.push_back(new engine::fsm::VariableOf<float>("", Place(i)));
      ArrayStore = std::move(places);
    }
    Finish();
  }

 private:
  // The road is cut into equal steps, and middle is the centre of the step with this index. From 0
  // to 10 with 5 positions a step is 2 and the middles are 1, 3, 5, 7 and 9.
  float Place(int index) const {
    engine::Random& random = engine::Battle::Random();
    float width = MaxX - MinX, step = width / static_cast<float>(NumPositions);
    float middle = MinX + step * (static_cast<float>(index) + 0.5f);
    switch (Behavior) {
      case BehaviorType::CenterBiased:  // crowds at the left end
        // A product of two draws between 0 and 1 is never larger than either of them, which pulls
        // the places towards MinX.
        return MinX + width * random.Range(0, 1) * random.Range(0, 1);
      case BehaviorType::EvenlySpaced:
        return middle;
      case BehaviorType::EvenlySpacedSmallVariance:
        // Each place stays within its own step, so neighbours may come close but don't change
        // their order.
        return middle + random.Range(-step / 2, step / 2);
      default:
        return random.Range(MinX, MaxX);
    }
  }
};
REGISTER(GetRandomPositions)

// As much of the road as a screen shows, around the place that the tower's ability was aimed at. The battle
// itself doesn't know where the player looks.
class GetScreenBounds : public AbstractUnitAction {
 public:
  Store<float> ScreenLeftX, ScreenRightX, ScreenCenterX;
  FIELDS(AbstractUnitAction, ScreenLeftX, ScreenRightX, ScreenCenterX)

  void OnEnter() override {
    constexpr float halfScreen = 9.6f;
    UnitInstance* actor = Actor();
    UnitInstance* tower = actor ? actor->Army()->TowerUnit() : nullptr;
    // The variable is looked up by its name in the tower's machine. If it is renamed there,
    // nothing is found and the three bounds silently keep their values.
    if (const float* aim =
            tower && tower->LogicFSM ? tower->LogicFSM->FindVariable<float>("TargetPosX") : nullptr) {
      // Aimed at 5, the bounds are -4.6 and 14.6.
      ScreenLeftX = *aim - halfScreen;
      ScreenRightX = *aim + halfScreen;
      ScreenCenterX = *aim;
    }
    Finish();
  }
};
REGISTER(GetScreenBounds)

}  // namespace
}  // namespace game
