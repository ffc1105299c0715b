#include "battle/sim/UnitPrototype.h"
#include "data/DesignTable.h"
#include "features/upgrades/PromotePrototype.h"
#include "features/upgrades/ReductionPrototype.h"
#include "features/upgrades/UpgradeStarPrototype.h"
#include "ui/UIUtils.h"

namespace game {

DESIGN_TABLE(PromoteDatas, "td_promote_data", Id, Refuse)
DESIGN_TABLE(ReductionDatas, "td_reduction_data", Id, Replace)
DESIGN_TABLE(UpgradeStarDatas, "td_upgrade_data", Id, Refuse)

}  // namespace game
