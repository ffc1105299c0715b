#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct CampChallengePrototype : engine::Row {
  int Id = Read("id");
  std::string Icon = Read("icon");
  std::vector<int> OpenDays = Read("opendays");
  int DailyMaxFloor = Read("dailymaxfloor");
};

extern Table<CampChallengePrototype> CampChallengeDatas;

}  // namespace game
