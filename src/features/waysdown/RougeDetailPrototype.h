#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RougeDetailPrototype : engine::Row {
  int Id = Read("id");
  std::string Title = Read("title");
  std::string Desc = Read("desc");
  int ShowType = Read("showType");
  std::vector<int> BattleId = Read("battleId");
  std::vector<int> BuffId = Read("buffId");
  std::vector<int> RewardId = Read("rewardId");
  std::vector<int> ChangePosition = Read("changePosition");
  // How many times the event can be used; 0 without limit; an event whose count has reached it is used up.
  int ActLimit = Read("actLimit");
  // What becomes of a used-up npc: 1 takes it off the map, any other value leaves it standing.
  int AfterLimit = Read("afterLimit");
  std::string RecordKey = Read("recordKey");
  int ActType = Read("actType");  // how the player reaches the npc to trigger it; 3 within a distance
  // The map element whose icon the npc shows once used up; 0 none.
  int AfterElementId = Read("afterElementId");
  bool IsRecord = Read("isRecord", 0) == 1;  // its clearing is recorded
  int PushgiftId = Read("pushgiftId");
  std::vector<int> GuildRogueBossID = Read("guildBoss");
};

extern Table<RougeDetailPrototype> RougeDetailPrototypeDatas;

}  // namespace game
