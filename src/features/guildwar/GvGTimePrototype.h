#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GvGTimePrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> Time = Read("time");
  int Type = Read("type");  // 1 for the group-stage phases listed in the schedule's score stage
  // 0 for a group-stage phase; 16, 8, 4 or 2 for the knock-out phase of that many guilds.
  int GuildCount = Read("GuildCount");
  // Hours after the previous phase's last day during which guesses on this phase are taken.
  int PrepareTime = Read("PrepareTime");
  // The price of one guess as a reward triple (type, id, count).
  std::vector<int> PlayerPay = Read("playerPay");
  // The amount that the system adds to the prize pool per guess, as a triple whose count is used.
  std::vector<int> SystemPay = Read("systemPay");
};

extern Table<GvGTimePrototype> GvGTimeDatas;

// The knock-out phase of so many guilds; an empty row when there is none.
const GvGTimePrototype& GvGTimeProtoByCount(int guildCount);

}  // namespace game
