#include "data/DesignTable.h"
#include "features/thankyou/FirstRechargePrototype.h"

namespace game {

DESIGN_TABLE(FirstRechargePrototypeDatas, "td_first_recharge_data", Id, Refuse)

std::vector<const FirstRechargePrototype*> GetFirstRechargeDataListByStage(int stage) {
  return FirstRechargePrototypeDatas.FindAll(
      [&](const FirstRechargePrototype& goal) { return goal.Stage == stage; });
}

}  // namespace game
