/*
 * Answers what equipment, bonuses and guild techs add to an army's units. Equipment is found
 * through the unit's card, while bonuses are asked one after another in the order in which the
 * army's constructor added them. Rates are whole thousandths that add up, and turn into fractions
 * at the end.
 */
#include "battle/sim/EquipSkillPrototype.h"
#include "battle/sim/GuildTechLevelPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyBonus.h"
#include "battle/sim/army/ArmyInstance.h"
#include "model/EquipData.h"
#include "model/EquipPrototype.h"
#include "model/UnitInventoryItem.h"

namespace game {

// Cards are compared by IntBaseUnitId, not by row, so a unit at another rarity finds the same
// equipment. The first card that fits decides; if it wears nothing, the result is null.
std::shared_ptr<EquipData> ArmyInstance::GetEquipData(const game::UnitPrototype& unit) const {
  for (const Card& card : m_Cards)
    if (card->Prototype()->IntBaseUnitId == unit.IntBaseUnitId)
      return m_Equips.ValueOr(card->WearEquipId, nullptr);
  return nullptr;
}

// Of two that do the same, the first one counts. A buff may teach it one more.
std::vector<const EquipSkillPrototype*> ArmyInstance::GetUnitAllEquipSkills(
    const game::UnitPrototype& unit) const {
  std::vector<const EquipSkillPrototype*> skills;
  if (auto equip = GetEquipData(unit))
    for (const SkillParam& entry : equip->Proto->SkillList) {
      const EquipSkillPrototype* skill = EquipSkillDatas.Find(entry.UnlockSkillId);
      if (!skill || equip->Level < entry.EquipLevel) continue;
      // The order of SkillList matters: if two unlocked entries share a SkillPrefab, the later one
      // is dropped, even if its row is stronger.
      bool isKnown = std::any_of(skills.begin(), skills.end(), [skill](const auto* other) {
        return other->SkillPrefab == skill->SkillPrefab;
      });
      if (!isKnown) skills.push_back(skill);
    }
  for (const auto& bonus : m_Bonuses)
    if (const EquipSkillPrototype* skill = bonus->SkillOf(unit)) {
      skills.push_back(skill);
      // One bonus at most teaches a skill, and it is not compared with those of the equipment.
      break;
    }
  return skills;
}

// Two bonuses of 100 and 50 thousandths make 150, which is 15 percent more.
int ArmyInstance::GetRelicDamageAdd(const DamageInstance& damage) const {
  int sum = 0;
  for (const auto& bonus : m_Bonuses) sum += bonus->GetDamageAddRate(damage);
  return sum;
}

int ArmyInstance::GetAllTechParamByType(GUILD_TECH_EFFECT_TYPE type) const {
  int sum = 0;
  for (const ArmySupport::Help& tech : m_Support.GuildTechs) {
    const GuildTechLevelPrototype* row = GetGuildTechLevelProto(tech.Id, tech.Number);
    // Just the first parameter counts; techs without a row or parameters add nothing.
    if (row && row->Type == static_cast<int>(type) && !row->Param.empty()) sum += row->Param[0];
  }
  return sum;
}

float ArmyInstance::GetTechBattleParamByType(GUILD_TECH_EFFECT_TYPE type) const {
  auto sum = static_cast<float>(GetAllTechParamByType(type));
  // START_ENERGY is a plain amount: 150 stays 150. For other types 150 becomes 0.15.
  return type == GUILD_TECH_EFFECT_TYPE::START_ENERGY ? sum : sum * 0.001f;
}

}  // namespace game
