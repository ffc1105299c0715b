#include "battle/sim/UnitPrototype.h"
#include "data/DesignTable.h"
#include "features/relics/MonsterRelicPrototype.h"
#include "features/relics/RelicAbilityPrototype.h"
#include "features/relics/RelicLevelPrototype.h"
#include "features/relics/RelicPrototype.h"
#include "features/relics/RelicStarAblityPrototype.h"
#include "features/relics/RelicSuitPrototype.h"
#include "ui/UIUtils.h"

namespace game {

DESIGN_TABLE(MonsterRelicDatas, "td_monster_relic_data", ID, Refuse)
DESIGN_TABLE(RelicAbilityDatas, "td_relic_ability_data", Id, Replace)
DESIGN_TABLE(RelicDatas, "td_relic_data", Id, Replace)
DESIGN_TABLE(RelicLevelDatas, "td_relic_level_data", Id, Replace)
DESIGN_TABLE(RelicStarAblityDatas, "td_relic_stars_abliity_data", Id, Replace)
DESIGN_TABLE(RelicSuitDatas, "td_relic_suit_data", Id, Replace)

const std::vector<RelicAttrParam>& RelicLevelPrototype::AttributesAt(int place) const {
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

}  // namespace game
