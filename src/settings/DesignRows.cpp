/*
 * Applies DESIGN_ROW to LanguageKeyPrototype, naming Id as its field.
 */
#include "data/RowClass.h"
#include "settings/LanguageKeyPrototype.h"

namespace game {

DESIGN_ROW(LanguageKeyPrototype, Id)

}  // namespace game
