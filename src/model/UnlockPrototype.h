#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct UnlockPrototype : engine::Row {
  std::string Id = Read("id", "null");
  std::vector<int> UnLockStage = Read("unlockStage");  // the unlocking story stage as [chapter, area, stage]
  std::string UnlockDesKey = Read("unlockDesKey", "null");
  std::vector<std::string> Icon = Read("Icon");
};

extern Table<UnlockPrototype, std::string> UnlockDatas;

}  // namespace game
