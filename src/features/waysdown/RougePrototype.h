#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RougeNpcRandLimitParam : engine::Row {
  int NpcGroup = Read("npcGroup");
  int NpcNum = Read("npcNum");
};

struct RougePrototype : engine::Row {
  int Id = Read("id");
  int MapId = Read("mapId");
  int FloorId = Read("floorId");
  std::vector<int> StartPosition = Read("startPosition");
  std::vector<RougeNpcRandLimitParam> RougeNpcRandLimitParamList = Read("npcRandLimit");
  int TotalScore = Read("totalScore");
  std::vector<int> RestartPosition = Read("restartPosition");
  std::vector<int> TopPosition = Read("topPosition");
  std::vector<int> ButtomPosition = Read("buttomPosition");
  std::vector<int> LeftPosition = Read("leftPosition");
  std::vector<int> RightPosition = Read("rightPosition");
};

extern Table<RougePrototype> RougePrototypeDatas;

}  // namespace game
