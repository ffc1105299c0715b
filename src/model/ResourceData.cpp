/*
 * Ties an amount of a currency to its table row and logs an error when that row is missing.
 */
#include "model/ResourceData.h"

#include "data/ResourcePrototype.h"
#include "foundation/LoggerHelper.h"

namespace game {

ResourceData::ResourceData(int resourceId, int64_t count)
    : BaseData(BaseType::Resource, resourceId), Count(count), Proto(&ResourceDatas[resourceId]) {
  // Proto points at whatever the table answers, so a missing row shows by an Id of 0 and not by
  // null.
  if (Proto->Id == 0)
    LoggerHelper::Error("ResourcePrototype is null ---- configId == " + std::to_string(resourceId));
}

}  // namespace game
