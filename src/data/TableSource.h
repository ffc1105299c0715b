#pragma once

#include "data/Table.h"
#include "engine/io/Json.h"

namespace game {

// Where the rows of a table come from.
struct TableSource {
  std::string Document;
  std::string List;  // in the document
  AnyTable* Table;
  Repeated Rule;
  void (*Read)(TableRows& rows, const engine::Json& list, Repeated rule);
};

}  // namespace game
