/*
 * Swaps the machines that steer a unit, its animation, its targeting, a stage area or the battle.
 * Pushing sets a new one on top and popping returns to an earlier one, while replacing sends the
 * old one back to the pool. An action may be running inside the very machine that it swaps, so
 * those that change a brain or the battle's machine fetch what they need, finish, and only then
 * make the change.
 */
#include "battle/actions/UnitAction.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/factory/PoolHelper.h"
#include "battle/sim/factory/UnitFactory.h"
#include "battle/sim/factory/UnitViewData.h"
#include "battle/sim/unit/AbilityUtils.h"
#include "engine/core/Class.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/Template.h"

// Other minds for units: for a while, on a stack, or for good.
namespace game {
namespace {

// The variables are copied before the event is sent, so that the states it leads to already find
// them.
void Wake(engine::fsm::Machine* machine, const engine::fsm::VariableEntries& variables,
          const engine::fsm::EventName& event) {
  CopyVarsToFsm(machine, variables);
  if (machine && event) machine->Send(event.Name);
}

class PushNewUnitBrain : public AbstractUnitAction {
 public:
  engine::Ref<engine::fsm::Machine> NewBrainTemplate;
  Event SendEvent;
  VariableEntries CopyVars;
  FIELDS(AbstractUnitAction, NewBrainTemplate, SendEvent, CopyVars)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    // Finished before the push, since this action may belong to the brain that is now set aside.
    // The actor is looked up before that.
    Finish();
    if (!actor || !NewBrainTemplate) return;
    actor->PushLogic(NewBrainTemplate);
    // After the push LogicFSM is the new brain, so the variables and the event go to that one.
    Wake(actor->LogicFSM, CopyVars, SendEvent);
  }
};
REGISTER(PushNewUnitBrain)

class PopUnitBrain : public AbstractUnitAction {
 public:
  Event SendEvent;
  VariableEntries CopyVars;
  FIELDS(AbstractUnitAction, SendEvent, CopyVars)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    Finish();
    // PopLogic tells whether it took a brain away. If not, the running one gets neither variables
    // nor event.
    if (actor && actor->PopLogic()) Wake(actor->LogicFSM, CopyVars, SendEvent);
  }
};
REGISTER(PopUnitBrain)

class PushNewTargetingLogic : public AbstractUnitAction {
 public:
  engine::Ref<TargetingLogic> NewTargetingTemplate;
  VariableEntries CopyVars;
  Bool TargetCaster = true;
  FIELDS(AbstractUnitAction, NewTargetingTemplate, CopyVars, TargetCaster)

  void OnEnter() override {
    UnitInstance* unit = ActorOrTarget(TargetCaster);
    if (unit && NewTargetingTemplate) {
      unit->PushTargeting(NewTargetingTemplate);
      // The variables go to the targeting that has just been pushed; the one beneath keeps its
      // own.
      CopyVarsToFsm(unit->TargetingLogic->TargetingFSM(), CopyVars);
    }
    Finish();
  }
};
REGISTER(PushNewTargetingLogic)

class PopTargetingLogic : public AbstractUnitAction {
 public:
  VariableEntries CopyVars;
  Bool TargetCaster = true;
  FIELDS(AbstractUnitAction, CopyVars, TargetCaster)

  void OnEnter() override {
    UnitInstance* unit = ActorOrTarget(TargetCaster);
    // A pop may leave the unit without any targeting, so this is tested again before variables are
    // copied.
    if (unit && unit->PopTargeting() && unit->TargetingLogic)
      CopyVarsToFsm(unit->TargetingLogic->TargetingFSM(), CopyVars);
    Finish();
  }
};
REGISTER(PopTargetingLogic)

// The old one is put away, also when this runs in it. What waits on the stack stays there.
class AbstractReplaceMachine : public AbstractUnitAction {
 protected:
  // The place is a pointer to a member, so one routine serves both the brain and the animation
  // machine. Without an actor or a template it only finishes, and the old machine stays.
  void Replace(engine::Ref<engine::fsm::Machine> UnitInstance::*place, const engine::fsm::Machine* original) {
    UnitInstance* actor = Actor();
    Finish();
    if (!actor || !original) return;
    // Held here until the new machine is in place; only then is the old one despawned, so the unit
    // never points to a machine that is back in the pool.
    engine::Ref<engine::fsm::Machine> old = actor->*place;
    actor->*place = PoolHelper::Spawn(original, actor->View());
    PoolHelper::Despawn(old);
  }
};

class ReplaceUnitBrain : public AbstractReplaceMachine {
 public:
  engine::Ref<engine::fsm::Machine> NewBrainTemplate;
  // Names AbstractUnitAction as its base, because AbstractReplaceMachine adds no fields.
  FIELDS(AbstractUnitAction, NewBrainTemplate)

  void OnEnter() override { Replace(&UnitInstance::LogicFSM, NewBrainTemplate); }
};
REGISTER(ReplaceUnitBrain)

class ReplaceAnimBrain : public AbstractReplaceMachine {
 public:
  engine::Ref<engine::fsm::Machine> NewBrainTemplate;
  FIELDS(AbstractUnitAction, NewBrainTemplate)

  void OnEnter() override { Replace(&UnitInstance::AnimFSM, NewBrainTemplate); }
};
REGISTER(ReplaceAnimBrain)

// The one that it came with.
class ReSetUnitBrain : public AbstractReplaceMachine {
 public:
  void OnEnter() override {
    UnitInstance* actor = Actor();
    const UnitViewData* view = actor ? UnitFactory::GetViewData(*actor->Prototype) : nullptr;
    // Called even without a template, because Replace is also what finishes the action.
    Replace(&UnitInstance::LogicFSM, view ? view->LogicFSMTemplate.Get() : nullptr);
  }
};
REGISTER(ReSetUnitBrain)

class ReplaceUnitTargeting : public AbstractUnitAction {
 public:
  engine::Ref<TargetingLogic> NewTargetingTemplate;
  FIELDS(AbstractUnitAction, NewTargetingTemplate)

  void OnEnter() override {
    if (UnitInstance* actor = Actor(); actor && NewTargetingTemplate) {
      // Unlike a push, this does not keep the old targeting, so a later pop cannot bring it back.
      PoolHelper::Despawn(actor->TargetingLogic);
      actor->TargetingLogic = PoolHelper::Spawn(NewTargetingTemplate.Get(), actor->View());
    }
    Finish();
  }
};
REGISTER(ReplaceUnitTargeting)

// Runs a machine in one of the stage's areas, which content names.
class InjectAreaFSM : public engine::fsm::Action {
 public:
  Text AreaId;
  engine::Ref<engine::fsm::Machine> FsmTemplateToInject;
  VariableEntries CopyVars;
  FIELDS(Action, AreaId, FsmTemplateToInject, CopyVars)

  void OnEnter() override {
    const Stage* stage = StageManager::Instance()->CurrentStage.get();
    const ActiveArea* area = stage ? stage->FindAreaById(AreaId) : nullptr;
    // The machine is put on the object that carries the area's collider, so an area without one is
    // skipped. Each run adds another machine; those already there are not removed.
    if (area && area->Collider() && FsmTemplateToInject)
      CopyVarsToFsm(engine::Instantiate(FsmTemplateToInject.Get(), area->Collider()->Host()), CopyVars);
    Finish();
  }
};
REGISTER(InjectAreaFSM)

class ReplaceBattleFSM : public AbstractBattleAction {
 public:
  SceneObjectParameter NewFSMTemplate;
  FIELDS(AbstractBattleAction, NewFSMTemplate)

  void OnEnter() override {
    // Finished first, since this may run in the battle's own machine, which is about to be
    // replaced.
    Finish();
    if (BattleInstance* battle = Battle()) battle->ReplaceFSM(NewFSMTemplate.Get());
  }
};
REGISTER(ReplaceBattleFSM)

}  // namespace
}  // namespace game
