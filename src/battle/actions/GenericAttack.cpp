#include "battle/actions/UnitAction.h"
#include "battle/sim/AttackRangePrototype.h"
#include "battle/sim/SkeletonRootMotion.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/AbilityUtils.h"
#include "battle/sim/unit/SkeletonUtils.h"
#include "engine/core/Class.h"
#include "engine/scene/Battle.h"
#include "engine/skeleton/SkeletonAnimation.h"

// How a unit walks until somebody stands in its way, and strikes when its picture does.
namespace game {
namespace {

class PerformGenericWalkingLoop : public AbstractAbilityAction {
 public:
  Event OnBlockEvent;
  Bool AllowUnitPassing, WalkAlt, IdleAlt;
  AnimationType OverrideWalkAnim = AnimationType::None, OverrideWalkAltAnim = AnimationType::None;
  AnimationType OverrideIdleAltAnim = AnimationType::None;
  FIELDS(AbstractAbilityAction, OnBlockEvent, AllowUnitPassing, WalkAlt, IdleAlt, OverrideWalkAnim,
         OverrideWalkAltAnim, OverrideIdleAltAnim)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    if (!actor || !actor->SkeletonMotion) return Finish();
    actor->SkeletonMotion->IsPassingAllowed = AllowUnitPassing;
    if (!AllowUnitPassing && StageManager::Instance()->CheckUnitBlocked(actor)) return OnBlocked();
    actor->RequestUnitAnimation(WalkAlt ? Or(OverrideWalkAltAnim, AnimationType::Walk_Alt)
                                        : Or(OverrideWalkAnim, AnimationType::Walk));
    actor->SkeletonMotion->OnBlockedCallback += engine::Bind<&PerformGenericWalkingLoop::OnBlocked>(this);
  }
  // It lasts for one step only.
  void OnUpdate() override {
    UnitInstance* actor = Actor();
    if (actor && actor->SkeletonMotion) actor->SkeletonMotion->IsPassingAllowed = AllowUnitPassing;
  }
  void OnExit() override { StopListening(); }

 private:
  static AnimationType Or(AnimationType chosen, AnimationType usual) {
    return chosen == AnimationType::None ? usual : chosen;
  }
  void StopListening() {
    UnitInstance* actor = Actor();
    if (actor && actor->SkeletonMotion)
      actor->SkeletonMotion->OnBlockedCallback -= engine::Bind<&PerformGenericWalkingLoop::OnBlocked>(this);
  }
  void OnBlocked() {
    StopListening();
    UnitInstance* actor = Actor();
    if (!actor || !actor->TargetingLogic) return;
    actor->RequestUnitAnimation(IdleAlt ? Or(OverrideIdleAltAnim, AnimationType::Idle_Alt)
                                        : AnimationType::Idle);
    actor->TargetingLogic->ApplyLogic();
    actor->ApplyAttackDelay();
    Send(OnBlockEvent);
    Finish();
  }
};
REGISTER(PerformGenericWalkingLoop)

// Plays an attack, and uses the unit's abilities on its targets at each mark of the animation. Marks that
// were skipped count when it ends.
class AbstractPerformGenericAttack : public AbstractAbilityAction {
 public:
  AnimationType AttackAnimType = AnimationType::Attack;
  bool IsOverridingAttackRange = false;
  AttackRange RangeOverride = AttackRange::melee;
  Bool ExitOnNoTargetsFound = true;
  Event TargetNotFoundEvent;
  Bool IgnoreAttackTime;
  VariableEntries CopyVars;
  Bool ValidateUnitRef = true;
  std::string AbilityTriggerrerEvent = "AttackContinue";
  FIELDS(AbstractAbilityAction, AttackAnimType, IsOverridingAttackRange, RangeOverride, ExitOnNoTargetsFound,
         TargetNotFoundEvent, IgnoreAttackTime, CopyVars, ValidateUnitRef, AbilityTriggerrerEvent)

  void OnEnter() override {
    m_Unit = Actor();
    if (!m_Unit || !m_Unit->SkeletonAnim || !m_Unit->TargetingLogic) return Finish();
    m_Hits = 0;
    m_HitsOfAnimation =
        std::max(SkeletonUtils::CountEvents(AttackAnimType, *m_Unit, AbilityTriggerrerEvent), 1);
    m_IsWaiting = true;
    if (!SetsAttackTime()) Start();
  }
  void OnUpdate() override {
    if (m_IsWaiting && m_Unit && (IgnoreAttackTime || m_Unit->IsAttackReady())) Start();
  }
  void OnExit() override { StopListening(); }
  void OnReturnToPool() override {
    StopListening();
    AbstractAbilityAction::OnReturnToPool();
  }

 protected:
  virtual bool SetsAttackTime() const { return true; }
  virtual int HitsOfAttack() const { return m_HitsOfAnimation; }
  virtual void OnAnimationComplete() = 0;

  virtual void ApplyAbilities() {
    if (m_Hits >= HitsOfAttack()) return;
    if (!HasTarget() && ValidateUnitRef) return FindTargets();
    ++m_Hits;
    ApplyAbilitiesToTargets(m_Unit, m_Unit->OnAttackAbilities, CopyVars, ValidateUnitRef);
  }
  void ApplyAbilitiesToHitCount() {
    if (!m_Unit || !m_Unit->IsAliveAndViewable()) return;
    for (int missing = HitsOfAttack() - m_Hits; missing > 0; --missing) ApplyAbilities();
  }
  void FinishAttack() {
    if (!HasTarget() && ExitOnNoTargetsFound) Send(TargetNotFoundEvent);
    Finish();
  }

  bool HasTarget() const { return m_Unit && m_Unit->TargetingLogic && m_Unit->TargetingLogic->AnyAlive(); }
  // The blow goes to whom it finds.
  void FindTargets() {
    const AttackRangePrototype* range = IsOverridingAttackRange ? AttackRanges.Find(RangeOverride) : nullptr;
    m_Unit->AttackRangeOveride = range ? range->Range : -1;
    m_Unit->TargetingLogic->ApplyLogic(engine::Bind<&AbstractPerformGenericAttack::OnTargetsFound>(this));
  }

  engine::Ref<UnitInstance> m_Unit;
  int m_Hits = 0;

 private:
  void Start() {
    m_IsWaiting = false;
    if (!HasTarget() && ExitOnNoTargetsFound) {
      Send(TargetNotFoundEvent);
      return Finish();
    }
    if (SetsAttackTime()) m_Unit->LastAttack = engine::Battle::Time();
    m_Unit->RequestUnitAnimation(AttackAnimType);
    m_Unit->SkeletonAnim->OnEvent += engine::Bind<&AbstractPerformGenericAttack::OnMark>(this);
    m_Unit->SkeletonAnim->OnComplete += engine::Bind<&AbstractPerformGenericAttack::OnTrackComplete>(this);
  }
  void StopListening() {
    if (!m_Unit || !m_Unit->SkeletonAnim) return;
    m_Unit->SkeletonAnim->OnEvent -= engine::Bind<&AbstractPerformGenericAttack::OnMark>(this);
    m_Unit->SkeletonAnim->OnComplete -= engine::Bind<&AbstractPerformGenericAttack::OnTrackComplete>(this);
  }
  void OnMark(const engine::SkeletonEvent& mark) {
    if (mark.Name == AbilityTriggerrerEvent) ApplyAbilities();
  }
  void OnTrackComplete(int track) {
    if (track == 0) OnAnimationComplete();
  }
  void OnTargetsFound() {
    if (HasTarget()) ApplyAbilities();
    if (m_Unit) m_Unit->AttackRangeOveride = -1;
  }

  int m_HitsOfAnimation = 1;
  bool m_IsWaiting = false;
};

class PerformGenericAttackLoop : public AbstractPerformGenericAttack {
  void OnAnimationComplete() override {
    ApplyAbilitiesToHitCount();
    FinishAttack();
  }
};
REGISTER(PerformGenericAttackLoop)

}  // namespace
}  // namespace game
