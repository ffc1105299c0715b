#include "data/RowClass.h"
#include "features/battleprep/HintPool.h"

namespace game {

DESIGN_ROW(HintPool, Id)

}  // namespace game
