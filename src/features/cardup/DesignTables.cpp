/*
 * Defines the tables for gear, relics, auras, skins, promotion and stars, together with lookups
 * that pick a row or a part of one. Out of range numbers are mostly answered with a default
 * instead of an error. Gear and wearer are linked both ways: WearerTerm goes from a piece to the
 * text key of its wearer, and GetEquipProtoByHeroBaseID from a hero to a piece. Both must read
 * ExclusivePara in the same way, as base unit ids for type 2 and as a unit type for type 1.
 */
#include "battle/sim/UnitPrototype.h"
#include "data/DesignTable.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "features/cardup/AuraPrototype.h"
#include "features/cardup/EquipGrowthPrototype.h"
#include "features/cardup/EquipPrototype.h"
#include "features/cardup/EquipSkillPrototype.h"
#include "features/cardup/MonsterRelicPrototype.h"
#include "features/cardup/PromotePrototype.h"
#include "features/cardup/ReductionPrototype.h"
#include "features/cardup/RelicAbilityPrototype.h"
#include "features/cardup/RelicLevelPrototype.h"
#include "features/cardup/RelicPrototype.h"
#include "features/cardup/RelicStarAblityPrototype.h"
#include "features/cardup/RelicSuitPrototype.h"
#include "features/cardup/UnitSkinPrototype.h"
#include "features/cardup/UpgradeStarPrototype.h"
#include "ui/UIUtils.h"

namespace game {

DESIGN_TABLE(AuraDatas, "td_aura_data", Id, Refuse)
DESIGN_TABLE(EquipDatas, "td_equip_data", Id, Replace)
DESIGN_TABLE(EquipGrowthDatas, "td_equip_growth_data", Id, Replace)
DESIGN_TABLE(EquipSkillDatas, "td_equip_skill_data", Id, Replace)
DESIGN_TABLE(MonsterRelicDatas, "td_monster_relic_data", ID, Refuse)
DESIGN_TABLE(PromoteDatas, "td_promote_data", Id, Refuse)
DESIGN_TABLE(ReductionDatas, "td_reduction_data", Id, Replace)
DESIGN_TABLE(RelicAbilityDatas, "td_relic_ability_data", Id, Replace)
DESIGN_TABLE(RelicDatas, "td_relic_data", Id, Replace)
DESIGN_TABLE(RelicLevelDatas, "td_relic_level_data", Id, Replace)
DESIGN_TABLE(RelicStarAblityDatas, "td_relic_stars_abliity_data", Id, Replace)
DESIGN_TABLE(RelicSuitDatas, "td_relic_suit_data", Id, Replace)
DESIGN_TABLE(UnitSkinDatas, "td_unit_skin_data", Id, Refuse)
DESIGN_TABLE(UpgradeStarDatas, "td_upgrade_data", Id, Refuse)

const EquipGrowthPrototype* GetEquipGrowthPrototype(int level) {
  // Levels beyond the ends use the nearest row: 0 reads row 1 and 31 reads row 30.
  return EquipGrowthDatas.Find(std::clamp(level, 1, 30));
}

const std::vector<RelicAttrParam>& RelicLevelPrototype::AttributesAt(int place) const {
  // Static because the method returns a reference, and a plain local would be gone before the
  // caller could read it.
  static const std::vector<RelicAttrParam> none;
  switch (place) {
    case 1:
      return Relic1AttrParam;
    case 2:
      return Relic2AttrParam;
    case 3:
      return Relic3AttrParam;
    case 4:
      return Relic4AttrParam;
    case 5:
      return Relic5AttrParam;
    default:
      return none;
  }
}

std::string SkinLook::BonusText() const {
  std::string text;
  // The lists are paired by index and the shorter one ends the loop: three attributes with two
  // percents give at most two entries.
  for (size_t i = 0; i < std::min(Attributes.size(), Percents.size()); ++i) {
    const std::string* name =
        engine::Language::FindText(UIUtils::GetAttrI2NameKey(static_cast<HeroDataKey>(Attributes[i])));
    // Entries without a text or with a percent of zero or less are skipped. The comma depends on
    // the text so far, not on i, so a skipped first entry leaves no comma in front.
    if (Percents[i] > 0 && name)
      text +=
          engine::Format("{0}{1} +{2}", text.empty() ? "" : ", ", *name, UIUtils::Percentage(Percents[i]));
  }
  return text;
}

SkinLook UnitSkinPrototype::Skin(int number) const {
  switch (number) {
    case 2:
      return {Skin2icon, Skin2Name, Skin2AttrTypeList, Skin2AttrPercentList};
    case 3:
      return {Skin3icon, Skin3Name, Skin3AttrTypeList, Skin3AttrPercentList};
    case 4:
      return {Skin4icon, Skin4Name, Skin4AttrTypeList, Skin4AttrPercentList};
    default:
      // Number 1 comes here, and so does every number without a case, such as 0 or 5.
      return {Skin1icon, Skin1Name, Skin1AttrTypeList, Skin1AttrPercentList};
  }
}

const UnitSkinPrototype* FindUnitSkinPrototype(int skinId) {
  // Zero gets no row, even if some SkinIdList contained it.
  if (skinId == 0) return nullptr;
  return UnitSkinDatas.FindFirst(
      [&](const UnitSkinPrototype& unit) { return std::ranges::count(unit.SkinIdList, skinId) > 0; });
}

std::string EquipPrototype::WearerTerm() const {
  // Just the first entry names the wearer; an empty list counts as 0 so that nothing is read past
  // its end.
  const int wearer = ExclusivePara.empty() ? 0 : ExclusivePara[0];
  constexpr int oneUnit = 2;
  if (ExclusiveType != oneUnit) return UIUtils::GetUnitTypeKey(static_cast<UnitType>(wearer));
  const UnitPrototype* unit = FindUnitPrototypeByIntBaseUnitId(wearer);
  return unit ? unit->LocKey : "";
}

const EquipPrototype* GetEquipProtoByHeroBaseID(int heroBaseId) {
  if (heroBaseId == 0) return nullptr;
  // Gear made for this very hero is looked for first, in the whole table, so that it wins over
  // gear for the hero's unit type wherever the two stand.
  const EquipPrototype* own = EquipDatas.FindFirst([&](const EquipPrototype& equip) {
    return equip.ExclusiveType == 2 && std::ranges::count(equip.ExclusivePara, heroBaseId) > 0;
  });
  const UnitPrototype* unit = FindUnitPrototypeByIntBaseUnitId(heroBaseId);
  // Without a unit there is no type to search by, so the result is then whatever the first search
  // gave, perhaps null.
  if (own || !unit) return own;
  return EquipDatas.FindFirst([&](const EquipPrototype& equip) {
    // The check for an empty list has to come before its first entry is read.
    return equip.ExclusiveType == 1 && !equip.ExclusivePara.empty() &&
           equip.ExclusivePara[0] == static_cast<int>(unit->UnitType);
  });
}

}  // namespace game
