#pragma once

#include "data/TableRows.h"

namespace game {

// How rows of one type are made, found and ended: the tables treat all types alike.
struct RowClass {
  size_t Size;
  void (*Make)(void* at);
  void (*End)(void* row);
  RowKey (*KeyOf)(const void* row);
};

// Names a type of row and its key. It stands in the file DesignRows.cpp of the folder that has the row. Rows
// of different tables are made at the same time, on several threads.
#define DESIGN_ROW(Row, Key)                                                                            \
  const RowClass& RowClassOf(const Row*) {                                                              \
    static constexpr RowClass rowClass{                                                                 \
        sizeof(Row), [](void* at) { new (at) Row; }, [](void* row) { static_cast<Row*>(row)->~Row(); }, \
        [](const void* row) { return RowKey::Of(static_cast<const Row*>(row)->Key); }};                 \
    return rowClass;                                                                                    \
  }

}  // namespace game
