#pragma once

#include "model/BaseData.h"

namespace game {

struct ResourcePrototype;

// So much of a currency. Its row has the number of the currency's PlayerDataKey.
struct ResourceData : BaseData {
  explicit ResourceData(int resourceId, int64_t count = 0);

  int64_t Count;
  // When the last point of stamina came, by the server's clock in milliseconds. Other currencies have none.
  int64_t LastRefreshTime = 0;
  const ResourcePrototype* const Proto;  // never none
};

}  // namespace game
