#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct FirstRechargePrototype : engine::Row {
  int Id = Read("id");
  int Type = Read("type");
  std::vector<int> Param = Read("para");
  // {chapter, area, stage}; empty when there is none.
  std::vector<int> StageToWin() const {
    return Param.empty() ? Param : std::vector(Param.begin() + 1, Param.end());
  }
  std::vector<int> Reward = Read("reward");
  int Stage = Read("stage");  // dialog stage the goal belongs to (1 or 2)
  std::string Desc = Read("desc");
  std::string Model = Read("model");
  std::string StageDesc = Read("stageDesc");
  int ModelId = Read("skinSort");
};

extern Table<FirstRechargePrototype> FirstRechargePrototypeDatas;

std::vector<const FirstRechargePrototype*> GetFirstRechargeDataListByStage(int stage);

}  // namespace game
