#pragma once

#include "battle/sim/AbstractBattlePrototype.h"
#include "data/Table.h"

namespace game {

struct ArenaPvPBattlePrototype : AbstractBattlePrototype {
  std::string Title = Read("title");
  std::string Unit01 = Read("unit01");
  std::string Unit02 = Read("unit02");
  std::string Unit03 = Read("unit03");
  std::string Unit04 = Read("unit04");
  std::string Hero05 = Read("hero05");
  std::string Tower = Read("tower");
  std::vector<std::string> Formation = Read("Formation");
  std::string Difficulty = Read("difficulty");
  int EnergyCost = Read("energyCost");

  float TowerFallsAfter() const override;
};

extern Table<ArenaPvPBattlePrototype, std::string> ArenaPvPBattleDatas;

}  // namespace game
