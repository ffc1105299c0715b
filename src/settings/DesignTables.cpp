/*
 * Defines LanguageKeyDatas, the table of languages, which is searched by Id.
 */
#include "data/DesignTable.h"
#include "settings/LanguageKeyPrototype.h"

namespace game {

DESIGN_TABLE(LanguageKeyDatas, "td_languagekey_data", Id, Refuse)

}  // namespace game
