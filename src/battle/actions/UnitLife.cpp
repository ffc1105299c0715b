#include "battle/actions/UnitAction.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/unit/AbilityUtils.h"
#include "battle/sim/unit/SkeletonUtils.h"
#include "engine/core/Class.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "foundation/EventManager.h"

// What a unit is told to play, and how it leaves the battle.
namespace game {
namespace {

// In a brain: asks the unit's animation machine.
class RequestAnimation : public AbstractUnitAction {
 public:
  AnimationType Animation = AnimationType::Attack;
  Bool EffectCaster = true;
  FIELDS(AbstractUnitAction, Animation, EffectCaster)

  void OnEnter() override {
    if (UnitInstance* unit = ActorOrTarget(EffectCaster)) unit->RequestUnitAnimation(Animation);
    Finish();
  }
};
REGISTER(RequestAnimation)

// In the animation machine: plays it.
class SetSkeletonAnimation : public AbstractUnitAction {
 public:
  AnimationType AnimType = AnimationType::Attack;
  FIELDS(AbstractUnitAction, AnimType)

  void OnEnter() override { OnUpdate(); }
  void OnUpdate() override {
    UnitInstance* actor = Actor();
    if (!actor || !actor->SkeletonAnim) return;
    SkeletonUtils::SetAnimByType(AnimType, actor);
    Finish();
  }
};
REGISTER(SetSkeletonAnimation)

// Goes on when the animation that plays has ended.
class WaitForAnimationEnd : public AbstractUnitAction {
 public:
  void OnUpdate() override {
    UnitInstance* actor = Actor();
    const auto* track = actor && actor->SkeletonAnim ? actor->SkeletonAnim->FindTrack(0) : nullptr;
    if (!track || track->Loop || track->HasEnded()) Finish();
  }
};
REGISTER(WaitForAnimationEnd)

class SendEventToLogicFsm : public AbstractUnitAction {
 public:
  Bool SendToActingUnit;
  Text EventToSend;
  FIELDS(AbstractUnitAction, SendToActingUnit, EventToSend)

  void OnEnter() override {
    std::string event(engine::Trim(EventToSend.Get()));
    UnitInstance* unit = ActorOrTarget(SendToActingUnit);
    if (unit && !event.empty()) unit->SendLogicEvent(event);
    Finish();
  }
};
REGISTER(SendEventToLogicFsm)

// Its death is over: a tower decides the battle by it.
class NotifyUnitDead : public AbstractUnitAction {
 public:
  void OnEnter() override {
    if (UnitInstance* actor = Actor()) EventManager::ForceEvent(UnitDestroyedEvent{actor});
    Finish();
  }
};
REGISTER(NotifyUnitDead)

class RequestUnitCleanup : public AbstractUnitAction {
 public:
  void OnEnter() override {
    if (UnitInstance* actor = Actor()) actor->RequestCleanup();
    Finish();
  }
};
REGISTER(RequestUnitCleanup)

// The end of each way through an ability. Values may go back to the unit's brain.
class NotifyAbilityComplete : public AbstractAbilityAction {
 public:
  VariableEntries ReturnVars;
  FIELDS(AbstractAbilityAction, ReturnVars)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    if (actor && !ReturnVars.empty()) CopyVarsToFsm(actor->LogicFSM, ReturnVars);
    Finish();
    if (AbilityLogic* logic = Logic()) logic->OnAbilityComplete();
  }
};
REGISTER(NotifyAbilityComplete)

}  // namespace
}  // namespace game
