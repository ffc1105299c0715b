/*
 * Starts a targeting pass from a unit's brain and reads its result. ApplyTargetingLogic hands the
 * unit's TargetingLogic its variables and a callback, then waits in its updates for the answer or
 * a time limit. The targeting machine reports its end through OnTargetingComplete, and the other
 * actions then read the Targets list.
 */
#include "battle/actions/UnitAction.h"
#include "battle/sim/AttackRangePrototype.h"
#include "battle/sim/unit/AbilityUtils.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/scene/Battle.h"

// How a pass of targeting is asked for, and how it ends.
namespace game {
namespace {

class NotifyTargetingComplete : public AbstractTargetingAction {
 public:
  void OnEnter() override {
    if (TargetingLogic* logic = Logic()) logic->OnTargetingComplete();
    Finish();
  }
};
REGISTER(NotifyTargetingComplete)

// In a unit's brain: looks for targets, and goes on in the next step. What it found stands in the unit's
// TargetingLogic.
class ApplyTargetingLogic : public AbstractUnitAction {
 public:
  Event ContinueEvent;
  bool OverrideAttackRange = false;
  AttackRange RangeOverride = AttackRange::melee;
  VariableEntries CopyVars;
  FIELDS(AbstractUnitAction, ContinueEvent, OverrideAttackRange, RangeOverride, CopyVars)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    if (!actor || !actor->TargetingLogic) return Finish();
    // The limit keeps the brain from waiting forever for a machine that doesn't answer.
    m_GiveUp = engine::Battle::Time() + GameConfig::Get().AbilityTimeoutSecs;
    // Reset before ApplyLogic, so that an answer given during that call isn't lost.
    m_IsFound = false;
    const AttackRangePrototype* range = OverrideAttackRange ? AttackRanges.Find(RangeOverride) : nullptr;
    // -1 stands for no override. It has to be set before the pass starts and is put back when the
    // wait ends.
    actor->AttackRangeOveride = range ? range->Range : -1;
    CopyVarsToFsm(actor->TargetingLogic->TargetingFSM(), CopyVars);
    actor->TargetingLogic->ApplyLogic(engine::Bind<&ApplyTargetingLogic::OnFound>(this));
  }
  void OnUpdate() override {
    if (!m_IsFound && engine::Battle::Time() < m_GiveUp) return;
    if (UnitInstance* actor = Actor()) actor->AttackRangeOveride = -1;
    // Sent after a time-out too, so the event alone doesn't mean that a target was found.
    Send(ContinueEvent);
    Finish();
  }

 private:
  void OnFound() { m_IsFound = true; }

  double m_GiveUp = 0;
  bool m_IsFound = false;
};
REGISTER(ApplyTargetingLogic)

// Whether the last pass has found a target.
class CheckTargetLogicHasTarget : public AbstractUnitAction {
 public:
  Event HasTargetEvent, NoTargetEvent;
  Store<float> TargetXStore, TargetYStore;
  FIELDS(AbstractUnitAction, HasTargetEvent, NoTargetEvent, TargetXStore, TargetYStore)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    if (!actor) return Finish();
    if (actor->TargetingLogic && actor->TargetingLogic->Targets)
      for (const auto& target : *actor->TargetingLogic->Targets)
        if (target && target->IsAliveAndViewable()) {
          TargetXStore = target->PositionX();
          TargetYStore = target->PositionY();
          // The first living target in list order gives the position. The machine leaves through
          // the event here, without Finish.
          return Send(HasTargetEvent);
        }
    Send(NoTargetEvent);
  }
};
REGISTER(CheckTargetLogicHasTarget)

class GetTargetsNum : public AbstractUnitAction {
 public:
  Store<int> NumStore;
  FIELDS(AbstractUnitAction, NumStore)

  void OnEnter() override {
    // Counts entries as they stand, without asking whether they are alive.
    if (UnitInstance* actor = Actor())
      NumStore = actor->TargetingLogic && actor->TargetingLogic->Targets
                     ? static_cast<int>(actor->TargetingLogic->Targets->size())
                     : 0;
    Finish();
  }
};
REGISTER(GetTargetsNum)

}  // namespace
}  // namespace game
