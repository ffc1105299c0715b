#include "battle/sim/UnitPrototype.h"
#include "data/DesignTable.h"
#include "features/auras/AuraPrototype.h"
#include "ui/UIUtils.h"

namespace game {

DESIGN_TABLE(AuraDatas, "td_aura_data", Id, Refuse)

}  // namespace game
