/*
 * Sets up AuraDatas as a design table over td_aura_data.
 */
#include "data/DesignTable.h"
#include "features/auras/AuraPrototype.h"

namespace game {

DESIGN_TABLE(AuraDatas, "td_aura_data", Id, Refuse)

}  // namespace game
