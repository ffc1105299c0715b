/*
 * Describes a rogue-like map: its refresh, background, lives and recovery cost.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RougeIndexPrototype : engine::Row {
  // RougeLikeDataManager::Row searches by this; the table's key is MapId.
  int Id = Read("id");
  int MapId = Read("mapId");
  int RefreshType = Read("refreshType");
  std::vector<int> RefreshPara = Read("refreshPara");
  int BgIcon = Read("bgIcon");
  // No life can be bought once the player has this many.
  int Life = Read("life");
  std::vector<int> RecoveryCost = Read("recoveryCost");
};

extern Table<RougeIndexPrototype> RougeIndexPrototypeDatas;

}  // namespace game
