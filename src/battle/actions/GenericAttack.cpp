/*
 * Moves a unit until it is blocked and times its attacks by the marks and the end of its skeleton
 * animation. The classes under AbstractPerformGenericAttack run a whole attack: they wait until
 * the unit is ready, start the animation, use the abilities at each mark and finish when track 0
 * completes. Those under AnimationWait only wait and then send an event, leaving the blows to the
 * machine. All of them hang callbacks on the unit, which outlives the state, so each must take
 * them off again when it is left.
 */
#include "battle/actions/UnitAction.h"
#include "battle/sim/AttackRangePrototype.h"
#include "battle/sim/SkeletonRootMotion.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/AbilityUtils.h"
#include "battle/sim/unit/SkeletonUtils.h"
#include "data/GameConfig.h"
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
  bool IsShixianggui = false;  // another machine hears in each step that it walks
  engine::Ref<engine::fsm::Machine> StateMachine;
  FIELDS(AbstractAbilityAction, OnBlockEvent, AllowUnitPassing, WalkAlt, IdleAlt, OverrideWalkAnim,
         OverrideWalkAltAnim, OverrideIdleAltAnim, IsShixianggui, MAYBE(StateMachine))

  void OnEnter() override {
    UnitInstance* actor = Actor();
    if (!actor || !actor->SkeletonMotion) return Finish();
    actor->SkeletonMotion->IsPassingAllowed = AllowUnitPassing;
    // A unit that is blocked from the start never begins to walk: it goes straight to the blocked
    // handling, before any callback is attached.
    if (!AllowUnitPassing && StageManager::Instance()->CheckUnitBlocked(actor)) return OnBlocked();
    actor->RequestUnitAnimation(WalkAlt ? Or(OverrideWalkAltAnim, AnimationType::Walk_Alt)
                                        : Or(OverrideWalkAnim, AnimationType::Walk));
    actor->SkeletonMotion->OnBlockedCallback += engine::Bind<&PerformGenericWalkingLoop::OnBlocked>(this);
  }
  // Set anew in each step, as SkeletonRootMotion resets it.
  void OnUpdate() override {
    UnitInstance* actor = Actor();
    if (actor && actor->SkeletonMotion) actor->SkeletonMotion->IsPassingAllowed = AllowUnitPassing;
    if (IsShixianggui && StateMachine) StateMachine->Send("Shixianggui_xingzou");
  }
  void OnExit() override { StopListening(); }

 private:
  // None stands for no override, so the usual animation is taken.
  static AnimationType Or(AnimationType chosen, AnimationType usual) {
    return chosen == AnimationType::None ? usual : chosen;
  }
  void StopListening() {
    UnitInstance* actor = Actor();
    if (actor && actor->SkeletonMotion)
      actor->SkeletonMotion->OnBlockedCallback -= engine::Bind<&PerformGenericWalkingLoop::OnBlocked>(this);
  }
  void OnBlocked() {
    // Comes first, so that another block cannot run this a second time.
    StopListening();
    UnitInstance* actor = Actor();
    if (!actor || !actor->TargetingLogic) return;
    actor->RequestUnitAnimation(IdleAlt ? Or(OverrideIdleAltAnim, AnimationType::Idle_Alt)
                                        : AnimationType::Idle);
    // Targets and attack delay are set before the event goes out, because the state it leads to
    // may attack at once and relies on both.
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
  // RangeOverride is used only while this is set, and only for the search in FindTargets.
  bool IsOverridingAttackRange = false;
  AttackRange RangeOverride = AttackRange::melee;
  Bool ExitOnNoTargetsFound = true;
  Event TargetNotFoundEvent;
  // Starts with the next update instead of waiting for IsAttackReady.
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
    // At least 1, so an animation without marks still has a blow to deliver when it ends.
    m_HitsOfAnimation =
        std::max(SkeletonUtils::CountEvents(AttackAnimType, *m_Unit, AbilityTriggerrerEvent), 1);
    // An attack that keeps to the attack time waits for OnUpdate to find the unit ready; the
    // others start right here.
    if (!SetsAttackTime()) Start();
  }
  void OnUpdate() override {
    if (m_Unit && (IgnoreAttackTime || m_Unit->IsAttackReady())) Start();
  }
  void OnExit() override { StopListening(); }
  void OnReturnToPool() override {
    StopListening();
    AbstractAbilityAction::OnReturnToPool();
  }

 protected:
  // True makes the attack wait for the unit's readiness and stamp LastAttack. False starts it at
  // once and leaves the stamp alone.
  virtual bool SetsAttackTime() const { return true; }
  virtual int HitsOfAttack() const { return m_HitsOfAnimation; }
  virtual void OnAnimationComplete() = 0;

  virtual void ApplyAbilities() {
    // Marks beyond the expected number of hits do nothing.
    if (m_Hits >= HitsOfAttack()) return;
    // A blow without a living target is not counted yet. The search calls back into
    // OnTargetsFound, which comes here again only if it found somebody.
    if (!HasTarget() && ValidateUnitRef) return FindTargets();
    ++m_Hits;
    ApplyAbilitiesToTargets(m_Unit, m_Unit->OnAttackAbilities, CopyVars, ValidateUnitRef);
  }
  void ApplyAbilitiesToHitCount() {
    if (!m_Unit || !m_Unit->IsAliveAndViewable()) return;
    // The number is fixed before the loop, so it ends even if no call counts a hit. With 3 hits
    // expected and 1 mark heard, it makes 2 calls.
    for (int missing = HitsOfAttack() - m_Hits; missing > 0; --missing) ApplyAbilities();
  }
  void FinishAttack() {
    if (!HasTarget() && ExitOnNoTargetsFound) Send(TargetNotFoundEvent);
    Finish();
  }

  bool HasTarget() const { return m_Unit && m_Unit->TargetingLogic && m_Unit->TargetingLogic->AnyAlive(); }
  // Looks for targets first, with the reach that the action may change.
  void FindTargets() {
    const AttackRangePrototype* range = IsOverridingAttackRange ? AttackRanges.Find(RangeOverride) : nullptr;
    // -1 stands for no override, and also serves when the range has no row. It has to be set
    // before ApplyLogic, which does the search.
    m_Unit->AttackRangeOveride = range ? range->Range : -1;
    m_Unit->TargetingLogic->ApplyLogic(engine::Bind<&AbstractPerformGenericAttack::OnTargetsFound>(this));
  }

  // Held from OnEnter on, so the callbacks come off the same unit they were put on.
  engine::Ref<UnitInstance> m_Unit;
  int m_Hits = 0;

 private:
  void Start() {
    // The wait for readiness is over; further updates would start the attack again.
    StopUpdates();
    if (!HasTarget() && ExitOnNoTargetsFound) {
      Send(TargetNotFoundEvent);
      return Finish();
    }
    // Stamped when the attack starts, not when it lands, so the time to the next one includes the
    // animation.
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
    // Only the main track counts; animations on other tracks may end without ending the attack.
    if (track == 0) OnAnimationComplete();
  }
  void OnTargetsFound() {
    if (HasTarget()) ApplyAbilities();
    // Reset after the blow and also when nobody was found, so the changed reach does not leak into
    // later searches.
    if (m_Unit) m_Unit->AttackRangeOveride = -1;
  }

  int m_HitsOfAnimation = 1;
};

// Plays the animation once; blows whose marks were not heard are made up at its end, before the
// attack finishes.
class PerformGenericAttackLoop : public AbstractPerformGenericAttack {
  void OnAnimationComplete() override {
    ApplyAbilitiesToHitCount();
    FinishAttack();
  }
};
REGISTER(PerformGenericAttackLoop)

// The animation repeats while the blows fall. The abilities know which one it is by their variables
// "HitCount" and "LoopCount".
class PerformGenericChannelLoop : public AbstractPerformGenericAttack {
 public:
  Bool AutoRetarget;
  AnimationType StartUpAnim = AnimationType::Attack;  // its marks "AttackLoop" tell how often it repeats
  FIELDS(AbstractPerformGenericAttack, AutoRetarget, StartUpAnim)

  void OnEnter() override {
    // Both loop counters must be ready before the base OnEnter, which starts the attack
    // immediately because SetsAttackTime is false here.
    m_Loops = 0;
    UnitInstance* actor = Actor();
    m_LoopsOfAttack = actor ? std::max(SkeletonUtils::CountEvents(StartUpAnim, *actor, "AttackLoop"), 1) : 1;
    AbstractPerformGenericAttack::OnEnter();
  }

 protected:
  bool SetsAttackTime() const override { return false; }
  // An animation with 2 marks that plays 3 times makes 6 hits.
  int HitsOfAttack() const override { return AbstractPerformGenericAttack::HitsOfAttack() * m_LoopsOfAttack; }

  void ApplyAbilities() override {
    // Both limits must be reached before a mark is ignored, so marks still count while loops are
    // left.
    if (m_Loops >= m_LoopsOfAttack && m_Hits >= HitsOfAttack()) return;
    bool hasTarget = HasTarget();
    ++m_Hits;
    for (const auto& ability : m_Unit->OnAttackAbilities) {
      if (!ability) continue;
      // HitCount starts at 1, as the hit is already counted, while LoopCount holds the loops
      // completed so far and starts at 0. Abilities without these variables are passed over.
      if (int* hits = ability->AbilityFSM()->FindVariable<int>("HitCount")) *hits = m_Hits;
      if (int* loops = ability->AbilityFSM()->FindVariable<int>("LoopCount")) *loops = m_Loops;
    }
    // With no target left, the blow still falls if none of the three switches objects. Otherwise
    // AutoRetarget looks for somebody new, and ExitOnNoTargetsFound marks the loops as used up, so
    // the attack ends with the current animation.
    if (hasTarget || (!AutoRetarget && !ExitOnNoTargetsFound && !ValidateUnitRef))
      ApplyAbilitiesToTargets(m_Unit, m_Unit->OnAttackAbilities, CopyVars, ValidateUnitRef);
    else if (AutoRetarget)
      FindTargets();
    else if (ExitOnNoTargetsFound)
      m_Loops = m_LoopsOfAttack;
  }

  void OnAnimationComplete() override {
    // With 3 loops the first two completions return here and the third ends the attack.
    if (++m_Loops < m_LoopsOfAttack) return;
    // When the attack is meant to stop for lack of targets, missed blows are not made up.
    if (!ExitOnNoTargetsFound) ApplyAbilitiesToHitCount();
    FinishAttack();
  }

 private:
  int m_Loops = 0, m_LoopsOfAttack = 1;
};
REGISTER(PerformGenericChannelLoop)

// What ends a channelled attack: one more blow, whether somebody is left or not.
class PerformGenericChannelRecovery : public AbstractPerformGenericAttack {
 public:
  void OnEnter() override {
    // Set on each entry, whatever the data says, so neither the start nor the end reports missing
    // targets.
    ExitOnNoTargetsFound = false;
    AbstractPerformGenericAttack::OnEnter();
  }

 protected:
  bool SetsAttackTime() const override { return false; }
  void OnAnimationComplete() override {
    // Makes up one blow at most, not all that are missing as PerformGenericAttackLoop does.
    if (m_Hits < HitsOfAttack()) ApplyAbilities();
    FinishAttack();
  }
};
REGISTER(PerformGenericChannelRecovery)

// --- For machines that do the parts of an attack themselves ---

// Waits for a mark of the animation, for its end, or for some time.
class AnimationWait : public AbstractAbilityAction {
 public:
  void OnUpdate() override {
    // Running out of time ends the wait the same way as a mark does, including whatever OnReady
    // sends.
    if (m_End && engine::Battle::Time() >= *m_End) Complete();
  }
  void OnExit() override { StopListening(); }
  void OnReturnToPool() override {
    StopListening();
    AbstractAbilityAction::OnReturnToPool();
  }

 protected:
  // Below 0 seconds without a limit.
  void Wait(UnitInstance* unit, float atMost) {
    // The unit must have a SkeletonAnim, which the callers check beforehand.
    m_Unit = unit;
    m_End.reset();
    if (atMost >= 0) m_End = engine::Battle::Time() + atMost;
    unit->SkeletonAnim->OnEvent += engine::Bind<&AnimationWait::OnMark>(this);
    unit->SkeletonAnim->OnComplete += engine::Bind<&AnimationWait::OnTrackComplete>(this);
  }
  // Stops listening before OnReady, so an animation callback set off by the event cannot complete
  // the wait twice.
  void Complete() {
    StopListening();
    OnReady();
    Finish();
  }
  // By default no mark ends the wait, the end of the animation does, and nothing is sent.
  virtual bool EndsAt(const std::string&) const { return false; }
  virtual bool EndsWithAnimation() const { return true; }
  virtual void OnReady() {}

 private:
  void OnMark(const engine::SkeletonEvent& mark) {
    if (EndsAt(mark.Name)) Complete();
  }
  void OnTrackComplete(int track) {
    if (track == 0 && EndsWithAnimation()) Complete();
  }
  void StopListening() {
    // Cleared ahead of the check below, so the time limit is gone even when no unit was being
    // listened to.
    m_End.reset();
    if (!m_Unit || !m_Unit->SkeletonAnim) return;
    m_Unit->SkeletonAnim->OnEvent -= engine::Bind<&AnimationWait::OnMark>(this);
    m_Unit->SkeletonAnim->OnComplete -= engine::Bind<&AnimationWait::OnTrackComplete>(this);
    // Makes repeated calls harmless: after Complete, OnExit comes here again and finds nothing to
    // remove.
    m_Unit = nullptr;
  }

  engine::Ref<UnitInstance> m_Unit;
  std::optional<double> m_End;
};

// Waits for a named mark or the end of the animation, and each of the two can be switched off.
// With both off only the time limit is left, which sends ContinueEvent too.
class AnimationMarkWait : public AnimationWait {
 public:
  Text WaitForSkeletonEventNamed = "AttackContinue";
  Event ContinueEvent;
  Bool IgnoreSkeletonEvent, IgnoreAnimComplete;
  FIELDS(AnimationWait, WaitForSkeletonEventNamed, ContinueEvent, IgnoreSkeletonEvent, IgnoreAnimComplete)

 protected:
  bool EndsAt(const std::string& mark) const override {
    return !IgnoreSkeletonEvent && WaitForSkeletonEventNamed == mark;
  }
  bool EndsWithAnimation() const override { return !IgnoreAnimComplete; }
  void OnReady() override { Send(ContinueEvent); }
};

class StartAttackAnimation : public AnimationMarkWait {
 public:
  // Only a value above 0 replaces the configured timeout; 0 does not mean unlimited here.
  Float TimeoutOverride = -1;
  Event AllDeadEvent;
  Bool UseAltAttack, UseAttackLoop;
  bool allowUnitPassing = false;
  FIELDS(AnimationMarkWait, TimeoutOverride, AllDeadEvent, UseAltAttack, UseAttackLoop, allowUnitPassing)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    if (!actor || !actor->SkeletonAnim) return Finish();
    if (actor->SkeletonMotion) actor->SkeletonMotion->IsPassingAllowed = allowUnitPassing;
    // Stamped without asking IsAttackReady, so the machine has to choose the moment itself.
    actor->LastAttack = engine::Battle::Time();
    // UseAltAttack wins when both switches are set.
    actor->RequestUnitAnimation(UseAltAttack    ? AnimationType::Attack_Alt
                                : UseAttackLoop ? AnimationType::Attack_Loop
                                                : AnimationType::Attack);
    Wait(actor, TimeoutOverride > 0 ? TimeoutOverride.Get() : GameConfig::Get().AbilityTimeoutSecs);
  }

 protected:
  void OnReady() override {
    UnitInstance* actor = Actor();
    bool areAllDead = actor && actor->TargetingLogic && !actor->TargetingLogic->AnyAlive();
    // AllDeadEvent goes out only if it is set and the targeting knows nobody alive; in every other
    // case the machine simply continues.
    Send(AllDeadEvent && areAllDead ? AllDeadEvent : ContinueEvent);
  }
};
REGISTER(StartAttackAnimation)

class WaitForAnimationEvent : public AnimationMarkWait {
 public:
  Float WaitTimeout = 2;  // below 0 it has no limit
  AnimationType ExpectedAnimType = AnimationType::Attack;
  Event WrongAnimEvent;
  FIELDS(AnimationMarkWait, WaitTimeout, ExpectedAnimType, WrongAnimEvent)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    if (!actor) return Finish();
    // Without an animation there is nothing to wait for, so ContinueEvent is sent at once. A
    // missing actor finishes without it.
    if (!actor->SkeletonAnim) return Complete();
    if (WrongAnimEvent && !SkeletonUtils::IsCurrentAnimation(ExpectedAnimType, *actor)) Send(WrongAnimEvent);
    Wait(actor, WaitTimeout);
  }
};
REGISTER(WaitForAnimationEvent)

// Until the blow that is under way is done.
class WaitForAttackDone : public AnimationWait {
 public:
  void OnEnter() override {
    UnitInstance* actor = Actor();
    const auto* track = actor && actor->SkeletonAnim ? actor->SkeletonAnim->FindTrack(0) : nullptr;
    // With nothing playing, or a track that has already ended, no completion would come, so the
    // wait ends here.
    if (!track || track->HasEnded()) return Finish();
    const std::string& playing = actor->SkeletonAnim->AnimationName();
    // Attacks are told by how the animation's name begins, so a walking or idle unit does not hold
    // the machine up.
    if (!playing.starts_with("Attack") && !playing.starts_with("Skill")) return Finish();
    Wait(actor, GameConfig::Get().AbilityTimeoutSecs);
  }
};
REGISTER(WaitForAttackDone)

}  // namespace
}  // namespace game
