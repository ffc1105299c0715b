/*
 * Describes one chapter row of the story table, where each field reads itself from the column it
 * names while the row is built, and declares the table that holds these rows.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct MainStoryPrototype : engine::Row {
  int Id = Read("id");
  int AreaNum = Read("areaNum", 1);
  int StageNum = Read("stageNum");
  int UnlockStarsNum = Read("unlockStarsNum");
  std::vector<std::string> AreaIndex = Read("areaIndex");
  std::vector<int> StarsNum = Read("starsNum");
  std::vector<int> StarsRewards = Read("starsRewards");
  std::string ChapterName = Read("chapterName");
  int UnlockLevel = Read("unlockLevel");
};

extern Table<MainStoryPrototype> StoryDatas;

}  // namespace game
