#include "data/SystemPrototype.h"

#include "data/DataTableManager.h"
#include "startup/GameManager.h"

namespace game {

int SystemPara(int rowId, int place) {
  const SystemPrototype* row = GameManager::DataTableManager()->FindSystemPrototype(rowId);
  return row && place >= 0 && place < static_cast<int>(row->Para.size()) ? row->Para[place] : 0;
}

}  // namespace game
