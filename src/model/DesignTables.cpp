/*
 * Defines the global design tables that the model looks its rows up in, each bound to the name of
 * its data and to the Id field. Also picks a relic level's attributes by place.
 */
#include "data/DesignTable.h"
#include "model/EquipPrototype.h"
#include "model/MainStoryPrototype.h"
#include "model/PrivilegePrototype.h"
#include "model/RelicLevelPrototype.h"
#include "model/RelicPrototype.h"
#include "model/RelicSuitPrototype.h"
#include "model/TailorUnitPrototype.h"
#include "model/UnitCardPrototype.h"
#include "model/UnitSkinPrototype.h"
#include "model/UnlockPrototype.h"
#include "model/UpgradeStarPrototype.h"

namespace game {

// The variable has to match the extern declaration in the header of its prototype, as EquipDatas
// does in EquipPrototype.h.
DESIGN_TABLE(EquipDatas, "td_equip_data", Id, Replace)
DESIGN_TABLE(PrivilegeDatas, "td_privilege_data", Id, Refuse)
DESIGN_TABLE(RelicDatas, "td_relic_data", Id, Replace)
DESIGN_TABLE(RelicLevelDatas, "td_relic_level_data", Id, Replace)
DESIGN_TABLE(RelicSuitDatas, "td_relic_suit_data", Id, Replace)
DESIGN_TABLE(StoryDatas, "td_mainstory_data", Id, Replace)
DESIGN_TABLE(TailorUnitDatas, "td_tailor_unit_data", Id, Refuse)
DESIGN_TABLE(UnitCardDatas, "td_unit_card_data", Id, Replace)
DESIGN_TABLE(UnitSkinDatas, "td_unit_skin_data", Id, Refuse)
DESIGN_TABLE(UnlockDatas, "td_unlock_data", Id, Refuse)
DESIGN_TABLE(UpgradeStarDatas, "td_upgrade_data", Id, Refuse)

const std::vector<RelicAttrParam>& RelicLevelPrototype::AttributesAt(int place) const {
  // Shared by all calls, so that the returned reference stays valid for a place outside 1 to 5.
  static const std::vector<RelicAttrParam> none;
  // Places count from 1, so 0 gives the empty list.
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

}  // namespace game
