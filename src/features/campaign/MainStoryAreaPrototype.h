/*
 * Describes the design rows of story areas: battles and rewards lie in five numbered columns each,
 * while levels and stars come as lists of nested objects.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

// An element of the battleLevel list. It is a Row itself, so its six numbers are read from the
// keys of the nested object and not from those of the area.
struct MainStoryBattleLevel : engine::Row {
  int Level01 = Read("level01");
  int Level02 = Read("level02");
  int Level03 = Read("level03");
  int Level04 = Read("level04");
  int Level05 = Read("level05");
  int Level06 = Read("level06");
};

// Built in the same way for the battleStar list.
struct MainStoryBattleStar : engine::Row {
  int Star01 = Read("star01");
  int Star02 = Read("star02");
  int Star03 = Read("star03");
  int Star04 = Read("star04");
  int Star05 = Read("star05");
  int Star06 = Read("star06");
};

struct MainStoryAreaPrototype : engine::Row {
  std::string Id = Read("id");
  std::string Battle01 = Read("battle01");
  std::string Battle02 = Read("battle02");
  std::string Battle03 = Read("battle03");
  std::string Battle04 = Read("battle04");
  std::string Battle05 = Read("battle05");
  // One object per stage: entry n - 1 belongs to stage n.
  std::vector<MainStoryBattleLevel> BattleLevelList = Read("battleLevel");
  // One object per stage: entry n - 1 belongs to stage n.
  std::vector<MainStoryBattleStar> BattleStarList = Read("battleStar");
  std::vector<int> Reward01 = Read("reward01");
  std::vector<int> Reward02 = Read("reward02");
  std::vector<int> Reward03 = Read("reward03");
  std::vector<int> Reward04 = Read("reward04");
  std::vector<int> Reward05 = Read("reward05");
};

// Id is text here, so the key type has to be named.
extern Table<MainStoryAreaPrototype, std::string> StoryAreaDatas;

}  // namespace game
