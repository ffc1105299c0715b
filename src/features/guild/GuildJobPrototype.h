#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

// By their rows: the lower, the more they may do.
struct GuildJob {
  enum { None = -1, Leader = 1, Deputy, Member };
};

// What a job allows.
enum class GUILD_PERMISSION_TYPE {
  NONE,
  Join,
  ChangeNotice,
  ChangeFlag,
  ChangeLanguage,
  RemoveMember,
  AdjustJob,
  ChangeDiplomacy,
  UpBuding,
  ChangeJoinLevel,
  OpenGuildBoss,
  UpTeach,
  DissolutionGuild,
  OpenAutoJoin
};

struct GuildJobPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> JurisdictionId = Read("jurisdictionId");
};

extern Table<GuildJobPrototype> GuildJobPrototypeDatas;

}  // namespace game
