/*
 * Lets an army use skills that reach a whole side. UseEquipSkill takes what the tower's equipment
 * offers, and UseSkill either starts a frenzy at home or makes the opponent run SufferSkill, which
 * builds a temporary object from a template and destroys it when its ability is done. The flag
 * m_IsEquipSkillUsed allows this once, until StartOver clears it.
 */
#include "battle/actions/AbilityLogic.h"
#include "battle/actions/SweepAcrossStage.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/PickupType.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitReference.h"
#include "engine/io/Resources.h"
#include "engine/scene/Battle.h"
#include "engine/scene/Template.h"
#include "foundation/LoggerHelper.h"
#include "model/EquipData.h"

namespace game {

std::optional<PickupType> ArmyInstance::EquipSkill() const {
  auto equip = m_TowerRow && !m_IsEquipSkillUsed ? GetEquipData(*m_TowerRow) : nullptr;
  switch (equip ? equip->ConfigId : 0) {
    case 1:
      return PickupType::Freeze;
    case 2:
      return PickupType::Charm;
    case 3:
      return PickupType::Repulse;
    case 4:
      return PickupType::Frenzy;
    default:
      return {};
  }
}

void ArmyInstance::UseEquipSkill() {
  std::optional<PickupType> skill = EquipSkill();
  // EquipSkill returns nothing once this is set, so it has to be asked before.
  m_IsEquipSkillUsed = true;
  if (skill) UseSkill(*skill);
}

void ArmyInstance::UseSkill(PickupType skill) {
  if (skill == PickupType::Frenzy)
    StartFrenzyMode(1, 1);
  else
    OppositeArmy()->SufferSkill(engine::NameOf(skill));
}

void ArmyInstance::DefendTower() {
  const UnitInstance* tower = m_IsEquipSkillUsed ? nullptr : TowerUnit();
  if (tower && tower->DamageTaken() > 0) UseEquipSkill();
}

void ArmyInstance::SufferSkill(const std::string& name, float seconds) {
  auto* original = engine::Resources::Find<engine::SceneObject>("battle/skills/" + name);
  if (!original) return LoggerHelper::Error("there is no skill " + name);
  engine::SceneObject* skill = engine::Instantiate(original, engine::Battle::Current()->Host());
  skill->GetOrAdd<UnitReference>();
  auto* ability = skill->Get<AbilityLogic>();
  auto set = [ability](const char* variable, auto value) {
    // The type of `value` selects the type of the variable, and a variable that the machine
    // doesn't have is skipped.
    if (auto* found = ability->AbilityFSM()->FindVariable<decltype(value)>(variable)) *found = value;
  };
  set("IncludePlayer", IsPlayer);
  set("IncludeEnemy", !IsPlayer);
  // Without a positive time the template's own value stands.
  if (seconds > 0) set("FreezeTime", seconds);
  if (auto* sweep = skill->Find<SweepAcrossStage>())
    sweep->Init(*StageManager::Instance()->CurrentStage, Flip);
  ability->ApplyLogic(
      engine::Make<CountDownLatch>(1, engine::Callback<>{skill, [skill] { Destroy(skill); }}));
}

}  // namespace game
