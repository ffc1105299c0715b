/*
 * Answers a question about a unit, its army or the battle, either by sending one of two events or
 * by filling a store. The answer is given on entering, except that CheckUnitLife can go on asking.
 * Special abilities take two steps: a roll stores whether it succeeded, and CanUseSpecial turns
 * such a value into an event. The time of the last success is kept on the unit, so a rest outlasts
 * the action that began it.
 */
#include "battle/actions/UnitAction.h"
#include "battle/report/BattleStatisticManager.h"
#include "battle/sim/SkeletonRootMotion.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/scene/Battle.h"

// Questions that lead a machine one way or the other, and the rolls for special abilities.
namespace game {
namespace {

class CheckUnitLife : public AbstractUnitAction {
 public:
  Event OnDeadEvent, OnAliveEvent;
  Bool EveryFrame = true;  // until it answers
  Bool CheckCaster = true;
  FIELDS(AbstractUnitAction, OnDeadEvent, OnAliveEvent, EveryFrame, CheckCaster)

  void OnEnter() override {
    // While there is a unit, the first answer is left to OnUpdate. Without one, waiting is
    // pointless and OnDeadEvent goes out at once.
    if (EveryFrame && ActorOrTarget(CheckCaster)) return;
    OnUpdate();
    Finish();
  }
  void OnUpdate() override {
    UnitInstance* unit = ActorOrTarget(CheckCaster);
    // A unit that can't be found counts as dead. Nothing finishes here, so with EveryFrame the
    // question is put again on each update while the action runs.
    Send(unit && unit->IsAliveAndViewable() ? OnAliveEvent : OnDeadEvent);
  }
};
REGISTER(CheckUnitLife)

// --- Of what kind it is ---

template <class T, auto Attribute>
class CheckKind : public AbstractUnitAction {
 public:
  Event MatchesType, DoesntMatchType;
  Bool CheckCaster;
  FIELDS(AbstractUnitAction, MatchesType, DoesntMatchType, CheckCaster)

  void OnEnter() override {
    UnitInstance* unit = ActorOrTarget(CheckCaster);
    // Attribute points to a member of the prototype, so a subclass names the member as a template
    // argument and supplies the wanted value. A missing unit counts as no match.
    Send(unit && unit->Prototype->*Attribute == Wanted() ? MatchesType : DoesntMatchType);
    Finish();
  }

 protected:
  virtual T Wanted() const = 0;
};

class CheckUnitType : public CheckKind<UnitType, &UnitPrototype::UnitType> {
 public:
  UnitType CheckType = UnitType::Tower;
  FIELDS(CheckKind, CheckType)
  UnitType Wanted() const override { return CheckType; }
};
REGISTER(CheckUnitType)

class CheckUnitRace : public CheckKind<Race, &UnitPrototype::Race> {
 public:
  Race CheckRace = Race::human;
  FIELDS(CheckKind, CheckRace)
  Race Wanted() const override { return CheckRace; }
};
REGISTER(CheckUnitRace)

class CheckUnitMovementType : public CheckKind<MoveType, &UnitPrototype::MovementType> {
 public:
  MoveType CheckType = MoveType::ground;
  FIELDS(CheckKind, CheckType)
  MoveType Wanted() const override { return CheckType; }
};
REGISTER(CheckUnitMovementType)

class CheckUnitBaseID : public AbstractUnitAction {
 public:
  Event MatchesBaseID, DoesntMatchBaseID;
  Bool CheckCaster;
  Text BaseID;
  FIELDS(AbstractUnitAction, MatchesBaseID, DoesntMatchBaseID, CheckCaster, BaseID)

  void OnEnter() override {
    // Unlike the checks of kind above, a missing unit sends neither event; the action only
    // finishes.
    if (UnitInstance* unit = ActorOrTarget(CheckCaster))
      Send(BaseID == unit->Prototype->BaseUnitId() ? MatchesBaseID : DoesntMatchBaseID);
    Finish();
  }
};
REGISTER(CheckUnitBaseID)

class TestUnitArmy : public AbstractUnitAction {
 public:
  Store<bool> BoolStore;
  Bool CheckCaster = true, IsPlayer = true;
  FIELDS(AbstractUnitAction, BoolStore, CheckCaster, IsPlayer)

  void OnEnter() override {
    // True when the army's side is the one asked for: with IsPlayer false, a unit of the enemy
    // gives true. Without a unit the store keeps its former value.
    if (UnitInstance* unit = ActorOrTarget(CheckCaster)) BoolStore = unit->Army()->IsPlayer == IsPlayer;
    Finish();
  }
};
REGISTER(TestUnitArmy)

// --- What it can do now ---

class CheckAbilityReady : public AbstractUnitAction {
 public:
  Event AbilityReadyEvent, NotReadyEvent;
  FIELDS(AbstractUnitAction, AbilityReadyEvent, NotReadyEvent)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    Send(actor && actor->IsAttackReady() ? AbilityReadyEvent : NotReadyEvent);
    Finish();
  }
};
REGISTER(CheckAbilityReady)

class CheckMoveReady : public AbstractUnitAction {
 public:
  Event MoveReadyEvent, NotReadyEvent;
  FIELDS(AbstractUnitAction, MoveReadyEvent, NotReadyEvent)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    // Asking has a side effect: passing is forbidden to the unit's root motion whether or not the
    // unit turns out to be blocked.
    if (actor && actor->SkeletonMotion) actor->SkeletonMotion->IsPassingAllowed = false;
    Send(actor && !StageManager::Instance()->CheckUnitBlocked(actor) ? MoveReadyEvent : NotReadyEvent);
    Finish();
  }
};
REGISTER(CheckMoveReady)

class CheckFrenzyActive : public AbstractAbilityAction {
 public:
  Event ActiveEvent, InactiveEvent;
  FIELDS(AbstractAbilityAction, ActiveEvent, InactiveEvent)

  void OnEnter() override {
    UnitInstance* target = Target();
    // Frenzy is a state of the target's whole army, not of the target alone.
    Send(target && target->Army()->Frenzied ? ActiveEvent : InactiveEvent);
    Finish();
  }
};
REGISTER(CheckFrenzyActive)

class IsGameRun : public AbstractUnitAction {
 public:
  Event StillRunEvent, EndEvent;
  FIELDS(AbstractUnitAction, StillRunEvent, EndEvent)

  void OnEnter() override {
    const BattleInstance* battle = StageManager::FindBattle();
    if (!battle || !battle->IsRunning) return Send(EndEvent);
    Send(StillRunEvent);
    Finish();
  }
};
REGISTER(IsGameRun)

// --- By chance ---

bool HasLuck(float chance) {
  // Each call draws a new number from the battle's generator, so asking twice can give two
  // answers. The comparison is strict: with a chance of 0.25, a draw of 0.2 succeeds and one of
  // exactly 0.25 fails.
  return engine::Battle::Random().NextDouble() < chance;
}

class CheckUnitRacialActive : public AbstractUnitAction {
 public:
  Event ActiveEvent, InactiveEvent;
  Bool FromCaster = true;
  FIELDS(AbstractUnitAction, ActiveEvent, InactiveEvent, FromCaster)

  void OnEnter() override {
    UnitInstance* unit = ActorOrTarget(FromCaster);
    // When racial abilities are switched off, InactiveEvent is sent without a roll and even
    // without a unit. When they are on, a missing unit sends no event.
    if (!GameConfig::Get().RacialAbilityEnabled)
      Send(InactiveEvent);
    else if (unit)
      Send(HasLuck(unit->RacialChanceInGame) ? ActiveEvent : InactiveEvent);
    Finish();
  }
};
REGISTER(CheckUnitRacialActive)

// Rolls for a special ability, which then rests for a while.
class AbstractSpecialRoll : public AbstractUnitAction {
 public:
  Int SpecialIndex = 0;
  Store<bool> SuccessStore;
  Float CoolDownTime = 0;
  FIELDS(AbstractUnitAction, SpecialIndex, SuccessStore, CoolDownTime)

  void OnEnter() override {
    // Without an actor the store isn't written, so a result of an earlier roll stays in it.
    if (UnitInstance* actor = Actor()) SuccessStore = Roll(*actor);
    Finish();
  }

 protected:
  virtual float Chance(const UnitInstance& unit) const = 0;
  virtual int RestKey() const { return SpecialIndex; }

 private:
  bool Roll(UnitInstance& unit) {
    double now = engine::Battle::Time(), last = unit.GetLastSpecialAbilityProcTimeByIndex(RestKey());
    // With a CoolDownTime of 5 and a success at 12, the unit rests at 15 and may roll again from
    // 17 on. A time of 0 or less means no rest.
    bool isResting = CoolDownTime > 0 && now < last + CoolDownTime;
    // A resting unit doesn't draw a random number. A failed roll returns before the time is set,
    // so only a success begins a rest.
    if (isResting || !HasLuck(Chance(unit))) return false;
    unit.SetLastSpecialAbilityProcTimeByIndex(RestKey(), now);
    BattleStatisticManager::Instance()->ReportSpecialActivation(unit);
    return true;
  }
};

class GetSpecialRollResult : public AbstractSpecialRoll {
  // The chance belongs to the unit here; GetRollResultCoolDown takes it from its own Rate instead.
  float Chance(const UnitInstance& unit) const override { return unit.GetSpacialChanceByIndex(SpecialIndex); }
};
REGISTER(GetSpecialRollResult)

class GetRollResultCoolDown : public AbstractSpecialRoll {
 public:
  Float Rate = 0;
  FIELDS(AbstractSpecialRoll, Rate)

 protected:
  float Chance(const UnitInstance&) const override { return Rate; }
  // The offset keeps these rests apart from those of GetSpecialRollResult on the same unit: index
  // 2 rests under key 102, not 2.
  int RestKey() const override { return SpecialIndex + 100; }
};
REGISTER(GetRollResultCoolDown)

class CanUseSpecial : public AbstractUnitAction {
 public:
  Event YesEvent, NoEvent;
  Bool RollSuccess, RequireActorAlive = true;
  FIELDS(AbstractUnitAction, YesEvent, NoEvent, RollSuccess, RequireActorAlive)

  void OnEnter() override {
    // The actor counts as present when Actor() finds it, which asks for a view and not for its
    // remaining life.
    bool isPossible = RollSuccess && (Actor() || !RequireActorAlive);
    Send(isPossible ? YesEvent : NoEvent);
    Finish();
  }
};
REGISTER(CanUseSpecial)

// Whether the unit still has the ability that it can use once in its life.
class GetSpecailTrigger : public AbstractAbilityAction {
 public:
  Event AbilityReadyEvent, NotReadyEvent;
  FIELDS(AbstractAbilityAction, AbilityReadyEvent, NotReadyEvent)

  void OnEnter() override {
    // The flag is true once the ability has been used. This action only reads it; the machine has
    // to run SetSpecialTrigger to mark the use.
    if (UnitInstance* actor = Actor()) Send(actor->SpecialTrigger ? NotReadyEvent : AbilityReadyEvent);
    Finish();
  }
};
REGISTER(GetSpecailTrigger)

class SetSpecialTrigger : public AbstractAbilityAction {
 public:
  void OnEnter() override {
    if (UnitInstance* actor = Actor()) actor->SpecialTrigger = true;
    Finish();
  }
};
REGISTER(SetSpecialTrigger)

}  // namespace
}  // namespace game
