#include "model/ResourceData.h"

#include "data/DataTableManager.h"
#include "data/ResourcePrototype.h"
#include "foundation/LoggerHelper.h"
#include "startup/GameManager.h"

namespace game {

ResourceData::ResourceData(int resourceId, int64_t count)
    : BaseData(BaseType::Resource, resourceId),
      Count(count),
      Proto(RowOrEmpty(GameManager::DataTableManager()->FindResourcePrototype(resourceId))) {
  if (Proto->Id == 0)
    LoggerHelper::Error("ResourcePrototype is null ---- configId == " + std::to_string(resourceId));
}

}  // namespace game
