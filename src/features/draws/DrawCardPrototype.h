#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct DrawCardPrototype : engine::Row {
  int Id = Read("id");  // pool id (1 normal pool, 2 wish pool)
  int AdId = Read("adId");
  int IsAdSkip = Read("isAdSkip");
  std::vector<int> OneCost = Read("oneCost");
  std::vector<int> TenCost = Read("tenCost");
  std::string NameKey = Read("nameKey");
  int Sort = Read("sort");
  // 0: the pool has no free ten-draw; otherwise the length of the free ten-draw cycle.
  int FreeRequiredNum = Read("freeRequiredNum");
  std::vector<int> WishTargetList = Read("wishTargetList");
  int wishTargetNeedTimes = Read("wishTargetNeedTimes");
  // [chapter, area, stage] of the campaign stage that opens the pool.
  std::vector<int> Unlock = Read("unlock");
  std::string UnlockDesc = Read("unlockDesc");
};

extern Table<DrawCardPrototype> DrawCardDatas;

}  // namespace game
