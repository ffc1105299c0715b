/*
 * Describes one main task as a table row. Members read their columns in the order in which they
 * are declared.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct MainTaskPrototype : engine::Row {
  int Id = Read("id");
  int Chapter = Read("chapter");
  int Series = Read("series");
  int Sort = Read("sort");
  int TaskId = Read("taskId");
  std::string ChapterNameKey = Read("chapterNameKey");
  int ShowWidght = Read("showWidght");
};

extern Table<MainTaskPrototype> MainTaskDatas;

}  // namespace game
