#pragma once

#include <span>

#include "data/Table.h"

namespace game {

// How rows of one type are made, found and ended: the tables treat all types alike.
struct RowClass {
  size_t Size;
  void (*Make)(void* at);
  void (*End)(void* row);
  RowKey (*KeyOf)(const void* row);
  // For rows that change each other: `static void Complete(std::span<Row> rows)` sees all of a document.
  void (*Complete)(void* rows, size_t count);
};

template <class Row, auto Key>
constexpr RowClass RowClassOf{sizeof(Row), [](void* at) { new (at) Row; },
                              [](void* row) { static_cast<Row*>(row)->~Row(); },
                              [](const void* row) { return RowKey::Of(static_cast<const Row*>(row)->*Key); },
                              [](void* rows, size_t count) {
                                if constexpr (requires { Row::Complete(std::span<Row>()); })
                                  Row::Complete({static_cast<Row*>(rows), count});
                              }};

// Defines a table that the header of its rows declares, with the key of its rows, and what becomes of a
// second row with the same key. Its document has a list of the document's name:
//   DESIGN_TABLE(ItemDatas, "td_item_data", Id, Refuse)
// Older documents name their list apart. Rows of different tables are made at the same time, on several
// threads.
#define DESIGN_TABLE(table, document, Key, rule) OLD_DESIGN_TABLE(table, document, document, Key, rule)
#define OLD_DESIGN_TABLE(table, document, list, Key, rule) \
  decltype(table) table(                                   \
      document, list, RowClassOf<decltype(table)::RowType, &decltype(table)::RowType::Key>, Repeated::rule);

}  // namespace game
