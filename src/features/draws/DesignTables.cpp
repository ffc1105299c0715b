#include "data/DesignTable.h"
#include "features/draws/CardRewardPrototype.h"
#include "features/draws/DrawCardPrototype.h"
#include "features/draws/TurntableLevelPrototype.h"
#include "features/draws/TurntablePrototype.h"
#include "features/draws/TurntableRewardPrototype.h"

namespace game {

DESIGN_TABLE(CardRewardDatas, "td_card_reward_data", Id, Refuse)
DESIGN_TABLE(DrawCardDatas, "td_drawcard_data", Id, Refuse)
DESIGN_TABLE(TurntableLevelPrototypeDatas, "td_turntable_level_data", Id, Refuse)
DESIGN_TABLE(TurntablePrototypeDatas, "td_turntable_data", Id, Refuse)
DESIGN_TABLE(TurntableRewardPrototypeDatas, "td_turntable_reward_data", Id, Refuse)

const TurntableLevelPrototype* GetTurntableLevelPrototypeByTypeAndLevel(int type, int level) {
  return TurntableLevelPrototypeDatas.FindFirst(
      [&](const TurntableLevelPrototype& row) { return row.TowerId == type && row.Level == level; });
}

}  // namespace game
