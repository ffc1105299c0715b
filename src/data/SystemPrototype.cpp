/*
 * Checks both the row and the place, so callers cannot tell a missing number from a stored 0.
 */
#include "data/SystemPrototype.h"

namespace game {

int SystemPara(int rowId, int place) {
  const SystemPrototype* row = SystemDatas.Find(rowId);
  return row && place >= 0 && place < static_cast<int>(row->Para.size()) ? row->Para[place] : 0;
}

}  // namespace game
