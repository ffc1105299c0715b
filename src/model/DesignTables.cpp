#include "data/DesignTable.h"
#include "model/UnlockPrototype.h"

namespace game {

DESIGN_TABLE(UnlockDatas, "td_unlock_data", Id, Refuse)

}  // namespace game
