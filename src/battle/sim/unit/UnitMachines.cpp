/*
 * Carries events to the machines of a unit, and parks, halts and finally gives back those
 * machines. A logic event reaches the active buffs first and the brain last, while animation
 * requests go straight to AnimFSM. Brains and targeting each have a stack: a push parks the
 * present one, a pop drops the newer one and wakes the parked one. Once life is at 0 or below, the
 * calls that disable and resume leave the brain alone, and Cleanup takes the whole unit apart.
 */
#include "battle/actions/AbilityLogic.h"
#include "battle/actions/ActiveBuff.h"
#include "battle/actions/TargetingLogic.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/factory/PoolHelper.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/scene/Battle.h"
#include "engine/skeleton/SkeletonAnimation.h"

namespace game {

namespace {

// What the animation machine of a unit hears.
constexpr const char* AnimationEvents[] = {
    "DoAttack",     "DoWalk",    "DoIdle",     "Die",         "DoKnockback",    "DoSpecial",
    "DoAttackAlt",  "DoWalkAlt", "DoIdleAlt",  "DieAlt",      "DoKnockbackAlt", "DoSpecialAlt",
    "DoAttackLoop", "DoSkill",   "DoSkillAlt", "DoSkillLoop", "DoSkillAltLoop"};

// Takes the member itself by reference, so that later checks such as the one for LogicFSM find
// none, not a part that is back in the pool.
template <class T>
void DespawnAndForget(engine::Ref<T>& copy) {
  PoolHelper::Despawn(copy);
  copy = nullptr;
}

}  // namespace

void UnitInstance::SendLogicEvent(const std::string& event) {
  // RequestDisable may have switched the brain's object off, and it must be on to hear of its
  // death.
  if (event == "DEAD" && LogicFSM) LogicFSM->Host()->SetActive(true);
  SendEventToBuffs(event);
  SendEvent(LogicFSM, event);
}

void UnitInstance::SendEventToBuffs(const std::string& event) {
  if (ActiveBuffTable.IsEmpty()) return;
  // Walks a snapshot, as a buff that reacts may change the table; one whose tag has gone meanwhile
  // is passed over.
  for (const auto& [tag, buff] : ActiveBuffTable.Snapshot())
    if (buff && ActiveBuffTable.Contains(tag)) SendEvent(buff->StateMachine(), event);
}

void UnitInstance::SendEvent(engine::fsm::Machine* machine, const std::string& event) const {
  if (!machine) return;
  // A machine without this variable counts as listening; only a false value shuts events out.
  const bool* isListening = machine->FindVariable<bool>("SYSTEM_GlobalTransitionsEnabled");
  if (!isListening || *isListening) machine->Send(event);
}

void UnitInstance::RequestUnitAnimation(AnimationType type) {
  auto index = static_cast<size_t>(type);
  if (AnimFSM && index < std::size(AnimationEvents)) AnimFSM->Send(AnimationEvents[index]);
}

void UnitInstance::OnBuffUpdate(std::span<const BuffType> types) {
  // If the maximum falls from 100 to 60, a life of 80 becomes 60, and stays 60 when the maximum
  // rises again.
  if (std::ranges::count(types, BuffType::MaxLife) > 0) m_Life = std::min(MaxLife(), m_Life);
  bool isPaceChanged = std::any_of(types.begin(), types.end(), [](BuffType type) {
    return type == BuffType::EnvironmentMoveSpeed || type == BuffType::MovementSpeed;
  });
  if (isPaceChanged && AnimFSM) AnimFSM->Send("REFRESH");
}

void UnitInstance::PushLogic(const engine::fsm::Machine* brain) {
  if (!m_View || !brain) return;
  if (LogicFSM) {
    // Otherwise the parked brain would start anew when PopLogic enables it.
    LogicFSM->RestartOnEnable = false;
    LogicFSM->SetEnabled(false);
    m_LogicStack.push_back(LogicFSM);
  }
  LogicFSM = engine::Instantiate(brain, m_View.Get());
}

bool UnitInstance::PopLogic() {
  // A brain pushed onto a unit that had none parks nothing, so it cannot be popped.
  if (m_LogicStack.empty()) return false;
  if (LogicFSM) Destroy(LogicFSM->Host());
  LogicFSM = m_LogicStack.back();
  m_LogicStack.pop_back();
  if (LogicFSM) LogicFSM->SetEnabled(true);
  return true;
}

void UnitInstance::PushTargeting(const game::TargetingLogic* targeting) {
  if (!m_View || !targeting) return;
  if (TargetingLogic) {
    TargetingLogic->TargetingFSM()->RestartOnEnable = false;
    TargetingLogic->SetEnabled(false);
    m_TargetingStack.push_back(TargetingLogic);
  }
  TargetingLogic = PoolHelper::Spawn(targeting, m_View);
}

bool UnitInstance::PopTargeting() {
  if (m_TargetingStack.empty()) return false;
  // Targeting was spawned from the pool and returns there, whereas PopLogic destroys its copy.
  PoolHelper::Despawn(TargetingLogic);
  TargetingLogic = m_TargetingStack.back();
  m_TargetingStack.pop_back();
  if (TargetingLogic) TargetingLogic->SetEnabled(true);
  return true;
}

void UnitInstance::RequestDisable() {
  if (Life() > 0 && LogicFSM) LogicFSM->Host()->SetActive(false);
}

void UnitInstance::RequestResumeLogicFsm() {
  if (Life() <= 0 || !LogicFSM) return;
  // A disabler that ends must have left the table before this call, or it still holds the unit.
  for (const auto& [tag, buff] : ActiveBuffTable)
    if (buff && buff->IsDisabler) return;
  LogicFSM->Host()->SetActive(true);
  SendEvent(LogicFSM, "STUNNED_RESUME");
}

void UnitInstance::SetAnimTimeScale(float timeScale) {
  if (!SkeletonAnim) return;
  // Only the first setting saves the speed: from 1.2 to 0 to 0.5, clearing brings back 1.2.
  if (m_AnimTimeScaleBefore < 0) m_AnimTimeScaleBefore = SkeletonAnim->TimeScale;
  SkeletonAnim->TimeScale = timeScale;
}

void UnitInstance::ClearAnimTimeScale() {
  if (!SkeletonAnim) return;
  if (m_AnimTimeScaleBefore >= 0)
    SkeletonAnim->TimeScale = std::exchange(m_AnimTimeScaleBefore, -1.f);
  else if (SkeletonAnim->TimeScale <= 0)
    SkeletonAnim->TimeScale = 1;
}

bool UnitInstance::IsAnimTimeScalePaused() const {
  return SkeletonAnim && SkeletonAnim->TimeScale == 0;
}

void UnitInstance::Cleanup() {
  // A direct call may come before a requested one; the later one then does nothing.
  if (IsDestroyed()) return;
  m_Life = -1;
  DespawnAndForget(SkeletonPoolRef);
  DespawnAndForget(AnimFSM);
  DespawnAndForget(LogicFSM);
  DespawnAndForget(TargetingLogic);
  for (Abilities* abilities : {&OnAttackAbilities, &OnHurtAbilities, &OnDeathAbilities}) {
    for (const auto& ability : *abilities) PoolHelper::Despawn(ability);
    abilities->clear();
  }
  SkeletonAnim = nullptr;
  SkeletonMotion = nullptr;
  Destroy(m_View);
  m_View = nullptr;
  Destroy(this);
}

void UnitInstance::RequestCleanup() {
  // Counts as dead at once, though the body stays until the command runs.
  m_Life = -1;
  engine::Battle::Current()->Command(engine::Bind<&UnitInstance::Cleanup>(this));
}

}  // namespace game
