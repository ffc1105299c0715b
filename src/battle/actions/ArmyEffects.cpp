/*
 * Lets an ability reach beyond single units, to the army's resources, cooldowns, overclock and the
 * abilities kept for newcomers. Each action takes its army from the actor or the target, does its
 * work in OnEnter and finishes at once, also when that unit is missing. Adding and removing an
 * ability for newcomers belong together: the first stores the object that the second needs to find
 * it again.
 */
#include "battle/actions/UnitAction.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/factory/PoolHelper.h"
#include "battle/sim/unit/AbilityUtils.h"
#include "engine/core/Class.h"

// In abilities: what is done to a whole army, through one of its units.
namespace game {
namespace {

// Each unit that comes from now on is treated with the ability.
class AddOnSpawnAbilityToArmy : public AbstractAbilityAction {
 public:
  engine::Ref<AbilityLogic> AbilityTemplate;
  VariableEntries CopyVars;
  Bool ApplyToCasterArmy;
  // Receives the host object of the new ability, to be handed to RemoveOnSpawnAbilityFromArmy
  // later. It is not written when nothing was made.
  Store<engine::Ref<engine::SceneObject>> AbilityStore;
  FIELDS(AbstractAbilityAction, AbilityTemplate, CopyVars, ApplyToCasterArmy, AbilityStore)

  void OnEnter() override {
    UnitInstance* unit = ActorOrTarget(ApplyToCasterArmy);
    if (unit && AbilityTemplate) {
      AbilityLogic* ability = PoolHelper::Spawn(AbilityTemplate.Get(), unit->Army()->UnitParent);
      // The acting unit and the variables are set before the army lists the ability, so it is
      // complete when the first newcomer meets it.
      ability->Host()->GetOrAdd<UnitReference>()->ActingUnit = unit;
      CopyVarsToFsm(ability->AbilityFSM(), CopyVars);
      unit->Army()->OnSpawnAbilities.emplace_back(ability);
      AbilityStore = ability->Host();
    }
    Finish();
  }
};
REGISTER(AddOnSpawnAbilityToArmy)

class RemoveOnSpawnAbilityFromArmy : public AbstractAbilityAction {
 public:
  // Must lead to the army that the ability was added to: only that unit's army is searched, but
  // the ability is despawned in any case.
  Bool RemoveFromCasterArmy;
  SceneObjectParameter ExistingAbility;
  FIELDS(AbstractAbilityAction, RemoveFromCasterArmy, ExistingAbility)

  void OnEnter() override {
    UnitInstance* unit = ActorOrTarget(RemoveFromCasterArmy);
    engine::SceneObject* object = ExistingAbility.Get();
    if (auto* ability = unit && object ? object->Find<AbilityLogic>() : nullptr) {
      // Taken off the list before it goes back to the pool, or the army would go on using an
      // object that may soon serve something else.
      std::erase_if(unit->Army()->OnSpawnAbilities,
                    [ability](const auto& other) { return other == ability; });
      PoolHelper::Despawn(ability);
    }
    Finish();
  }
};
REGISTER(RemoveOnSpawnAbilityFromArmy)

class AddPower : public AbstractAbilityAction {
 public:
  Bool Caster;
  Int Value = 0;
  FIELDS(AbstractAbilityAction, Caster, Value)

  void OnEnter() override {
    if (UnitInstance* unit = ActorOrTarget(Caster))
      unit->Army()->IncrementResources(static_cast<float>(Value));
    Finish();
  }
};
REGISTER(AddPower)

class OverclockUnits : public AbstractAbilityAction {
 public:
  Float OverclockDuration = 0, OverclockManaK = 1, OverclockCooldownK = 1;
  FIELDS(AbstractAbilityAction, OverclockDuration, OverclockManaK, OverclockCooldownK)

  void OnEnter() override {
    if (UnitInstance* actor = Actor())
      actor->Army()->StartOverclock(OverclockDuration, OverclockManaK, OverclockCooldownK, 1);
    Finish();
  }
};
REGISTER(OverclockUnits)

class ResetTowerAbility : public AbstractAbilityAction {
 public:
  Bool UseCaster;
  FIELDS(AbstractAbilityAction, UseCaster)

  void OnEnter() override {
    // Moves the last attack far into the past, so that a wait counted from it is over. The unit is
    // not asked whether it is a tower.
    if (UnitInstance* unit = ActorOrTarget(UseCaster)) unit->LastAttack = UnitInstance::LongAgo;
    Finish();
  }
};
REGISTER(ResetTowerAbility)

class ResetUnitCooldown : public AbstractAbilityAction {
 public:
  Text MinionId;
  Bool UseCaster;
  FIELDS(AbstractAbilityAction, MinionId, UseCaster)

  void OnEnter() override {
    if (UnitInstance* actor = Actor())
      if (const UnitPrototype* unit = UseCaster ? actor->Prototype : Units.Find(MinionId.Get()))
        actor->Army()->ResetUnitCooldown(unit);
    Finish();
  }
};
REGISTER(ResetUnitCooldown)

class IncrementAbilityCost : public AbstractAbilityAction {
 public:
  void OnEnter() override {
    if (UnitInstance* actor = Actor()) actor->IncrementAbilityCost();
    Finish();
  }
};
REGISTER(IncrementAbilityCost)

}  // namespace
}  // namespace game
