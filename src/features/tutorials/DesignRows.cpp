#include "data/RowClass.h"
#include "features/tutorials/TutorialPrototype.h"

namespace game {

DESIGN_ROW(TutorialPrototype, Id)

}  // namespace game
