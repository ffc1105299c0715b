#include "data/DesignTable.h"
#include "features/tutorials/TutorialPrototype.h"

namespace game {

DESIGN_TABLE(TutorialDatas, "td_tutorials_data", Id, Refuse)

}  // namespace game
