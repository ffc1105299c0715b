/*
 * Each row describes a chapter movie with its chapter, a name key and a cover sprite.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ChapterVideoPrototype : engine::Row {
  int Id = Read("id");
  int Chapter = Read("chapter");
  std::string ChapterName = Read("nameKey");
  std::string CoverSprite = Read("CoverSprite");
};

extern Table<ChapterVideoPrototype> ChapterVideoDatas;

}  // namespace game
