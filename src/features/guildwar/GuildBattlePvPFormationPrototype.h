#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GuildBattlePvPFormationPrototype : engine::Row {
  int Id = Read("id");  // war team id, 1 to 4
  int Restraint = Read("restraint");
  std::vector<int> HaloIds = Read("haloIds");
  int ActionPoints = Read("actionPoints");
  std::string Name = Read("name");
  std::string Desc = Read("desc");
  std::string TitleIcon = Read("titleIcon");
  std::string BgIcon = Read("bgIcon");
  std::string BgIcon1 = Read("bgIcon1");
  // Red, green and blue, 0 to 255, of the title's outline colour.
  std::vector<int> EffectColor = Read("effectColor");
  std::string ArmyIconBg = Read("armyIconBg");
  std::string FormationIcon = Read("formationIcon");
  std::string LittleName = Read("littleName");
};

extern Table<GuildBattlePvPFormationPrototype> GuildBattlePvPFormationPrototypeDatas;

}  // namespace game
