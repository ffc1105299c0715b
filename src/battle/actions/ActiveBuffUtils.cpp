/*
 * Gives buffs to units, finds them by tag and ends them. ApplyBuff copies a template onto the
 * unit's view, lays the action's changes over the copy and enters it in the unit's
 * ActiveBuffTable, from which ActiveBuff removes itself at its end. That table decides whether a
 * tag is new or stacks.
 */
#include "battle/actions/ActiveBuffUtils.h"

#include "battle/actions/DotEffect.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/unit/AbilityUtils.h"
#include "battle/sim/unit/UnitReference.h"
#include "engine/core/Console.h"
#include "engine/core/Numbers.h"
#include "engine/io/Resources.h"
#include "engine/scene/Template.h"

namespace game {

const ActiveBuff* ActiveBuffUtils::FindTemplate(const std::string& name) {
  auto* found = engine::Resources::Find<engine::SceneObject>("battle/buffs/" + name);
  if (!found) engine::Console::Mistake("there is no buff '" + name + "'");
  return found ? found->Find<ActiveBuff>() : nullptr;
}

namespace {

// Changes the copy, never the template. Tenacity counts from 0 to 0.7: a debuff of 4 seconds lasts
// 3 at 0.25, and 1.2 at 0.7 or more.
void ApplyChanges(ActiveBuff& buff, const ActiveBuffPrototype& changes, const UnitInstance& target) {
  auto take = [](auto& field, const auto& change) { field = change.value_or(field); };
  take(buff.IsDisabler, changes.IsDisabler);
  take(buff.ResetDurationOnStack, changes.ResetDurationOnStack);
  take(buff.EffectDuration, changes.EffectDuration);
  take(buff.EffectTickDeltaTime, changes.EffectTickDeltaTime);
  take(buff.ResetAnimationOnDisable, changes.ResetAnimationOnDisable);
  take(buff.IsDeBuff, changes.IsDeBuff);
  // Empty means not set here, so a change can replace the effect but not take it away.
  if (!changes.AttachedVfx.empty()) buff.AttachedVfx = changes.AttachedVfx;
  if (auto* dot = dynamic_cast<DotEffect*>(&buff)) {
    take(dot->DamageType, changes.DamageType);
    take(dot->TotalDamage, changes.TotalDamage);
  }
  // Tenacity shortens debuffs whose duration an action has set, not those that last as long as their template
  // says.
  if (buff.IsDeBuff && (changes.EffectDuration || changes.IsDeBuff))
    buff.EffectDuration *= 1 - engine::Clamp(target.Tenacity(), 0, 0.7f);
}

}  // namespace

ActiveBuff* ActiveBuffUtils::ApplyBuff(UnitInstance* target, UnitInstance* caster, const ActiveBuff* original,
                                       const engine::fsm::VariableEntries& variables,
                                       const ActiveBuffPrototype& changes) {
  if (!target || !original || !target->IsAliveAndViewable()) return nullptr;
  const std::string& tag = changes.Tag.empty() ? original->Tag : changes.Tag;
  if (tag.empty()) return nullptr;
  // A buff already there keeps its own values: variables and changes are not applied to it.
  if (ActiveBuff* present = target->ActiveBuffTable.ValueOr(tag, nullptr)) {
    // Only two known casters of different armies count as enemies. If either is missing, the buff
    // stacks.
    bool isEnemys = caster && present->Caster() && caster->Army() != present->Caster()->Army();
    if (!isEnemys) present->ApplyRepeatedStack();
    return present;
  }

  ActiveBuff* buff = engine::Instantiate(original, target->View());
  auto* reference = buff->Host()->GetOrAdd<UnitReference>();
  // Set before anything is sent, since the buff finds its caster and its unit through this
  // reference.
  reference->ActingUnit = caster;
  reference->TargetUnit = target;
  buff->Tag = tag;
  // Must come before ApplyFirstStack, which works out the end and the first tick from these
  // fields.
  ApplyChanges(*buff, changes, *target);
  CopyVarsToFsm(buff->StateMachine(), variables);
  // Entered before the machine hears anything: if its actions give the same tag again, that stacks
  // instead of making a second buff.
  target->ActiveBuffTable.Set(tag, buff);
  buff->StateMachine()->Send("ActivateBuff");
  buff->ApplyFirstStack();
  // The machine may already have ended the buff during these calls; then the caller gets none.
  return buff->IsDestroyed() ? nullptr : buff;
}

bool ActiveBuffUtils::HasBuff(const UnitInstance& unit, const std::string& tag) {
  return unit.ActiveBuffTable.ValueOr(tag, nullptr) != nullptr;
}

void ActiveBuffUtils::ClearBuffsWithTag(UnitInstance* unit, const std::string& tag) {
  // The buff takes itself out of the table on its way out, so nothing is removed here.
  if (ActiveBuff* buff = unit->ActiveBuffTable.ValueOr(tag, nullptr)) buff->ProcessBuffExpire();
}

}  // namespace game
