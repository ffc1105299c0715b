/*
 * Makes item stacks from server messages, refusing those without a valid uuid or item number, and
 * links each stack to its table row.
 */
#include "model/ItemData.h"

#include "data/ItemPrototype.h"
#include "foundation/LoggerHelper.h"
#include "model.pb.h"

namespace game {

std::shared_ptr<ItemData> ItemData::BuildAItemData(const ::Item& item) {
  const char* fault = item.uuid() <= 0       ? "itemData.Uuid <= 0"
                      : item.configid() <= 0 ? "itemData.configId <= 0"
                                             : nullptr;
  if (!fault) return std::make_shared<ItemData>(item.configid(), item.count(), item.uuid());
  LoggerHelper::Error(std::string("Try Build ItemData but Proto Data Invalid. ") + fault);
  return nullptr;
}

// An unknown item is logged but still built, with Proto at a row whose Id is 0. The uuid isn't
// checked here, so stacks without one are possible.
ItemData::ItemData(int itemId, int64_t count, int64_t uuid)
    : UniqueData(BaseType::Item, itemId, uuid), Count(count), Proto(&ItemDatas[itemId]) {
  if (Proto->Id == 0)
    LoggerHelper::Error("无法找到configId为--" + std::to_string(itemId) + "的物品: there is no such item");
}

}  // namespace game
