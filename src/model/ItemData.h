#pragma once

#include "model/BaseData.h"

class Item;

namespace game {

struct ItemPrototype;

// A stack of items. The player may have several stacks of one item.
struct ItemData : UniqueData {
  // None, with an error in the log, when the message holds no item.
  static std::shared_ptr<ItemData> BuildAItemData(const ::Item& item);
  ItemData(int itemId, int64_t count, int64_t uuid = 0);

  int64_t Count;
  const ItemPrototype* const Proto;  // never none
};

}  // namespace game
