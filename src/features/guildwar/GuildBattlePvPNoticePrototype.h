#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GuildBattlePvPNoticePrototype : engine::Row {
  int Id = Read("id");
  std::string Desc = Read("desc");
  int ShowType = Read("showType");  // 0: the record is not written to the guild chat; any other value: it is
};

extern Table<GuildBattlePvPNoticePrototype> GuildBattlePvPNoticePrototypeDatas;

}  // namespace game
