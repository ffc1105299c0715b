#pragma once

#include <string>

#include "data/TableRows.h"
#include "engine/core/Static.h"

namespace game {

// What tables of all types have in common.
class AnyTable {
 public:
  // The list in the document holds the rows.
  AnyTable(const char* document, const char* list, const RowClass& rowClass, Repeated rule);
  ~AnyTable();

  int Size() const { return static_cast<int>(Rows().size()); }
  bool IsEmpty() const { return Rows().empty(); }

  const char* const Document;
  const char* const List;

  // What its rows have read of their document.
  const std::vector<std::string>& Columns() const;

  // Every table of the game, by the names of their documents.
  static const std::vector<AnyTable*>& All();

  // Reads the text of its document, on any thread. Answers what is wrong with it, and shows the rows that are
  // right. Rows that are not in the text any more may stay.
  enum class Absent { Go, Stay };
  const std::string& Read(std::string_view text, Absent rows);

 protected:
  const std::vector<const void*>& Rows() const;
  const void* FindRow(const RowKey& key) const;

 private:
  const RowClass& m_Class;
  const Repeated m_Rule;
  struct Content;
  mutable engine::Static<Content> m_Content;
};

// The rows of a design table, in the order of their document. The header of a row declares its table:
//   for (const ItemPrototype& item : ItemDatas) …
//   const ItemPrototype* potion = ItemDatas.Find(1001);
//   NameText->SetTerm(ItemDatas[item.id()].NameKey);
// A row never changes and stays where it is for the rest of the run, also when the table is read again.
template <class Row, class Key = int>
class Table : public AnyTable {
  using Wanted = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, Key>;

 public:
  using AnyTable::AnyTable;
  using RowType = Row;

  // None when there is none. The number 0 and the text "" stand for none.
  const Row* Find(Wanted key) const {
    if constexpr (!std::is_enum_v<Key>)
      if (key == Wanted()) return nullptr;
    return static_cast<const Row*>(FindRow(RowKey::Of(key)));
  }
  bool Contains(Wanted key) const { return Find(key) != nullptr; }
  // An empty row when there is none: what a server, a save or another table names may be missing.
  const Row& operator[](Wanted key) const {
    static const Row none;
    const Row* row = Find(key);
    return row ? *row : none;
  }
  // By position, from 0.
  const Row& At(int position) const { return *static_cast<const Row*>(Rows().at(position)); }

  // The first row of which the condition is true, or none.
  template <class Condition>
  const Row* FindFirst(Condition condition) const {
    for (const Row& row : *this)
      if (condition(row)) return &row;
    return nullptr;
  }
  template <class Condition>
  std::vector<const Row*> FindAll(Condition condition) const {
    std::vector<const Row*> rows;
    for (const Row& row : *this)
      if (condition(row)) rows.push_back(&row);
    return rows;
  }

  class Iterator {
   public:
    explicit Iterator(const void* const* row) : m_Row(row) {}
    const Row& operator*() const { return *static_cast<const Row*>(*m_Row); }
    const Row* operator->() const { return &**this; }
    Iterator& operator++() {
      ++m_Row;
      return *this;
    }
    bool operator==(const Iterator&) const = default;

   private:
    const void* const* m_Row;
  };
  Iterator begin() const { return Iterator(Rows().data()); }
  Iterator end() const { return Iterator(Rows().data() + Size()); }
};

}  // namespace game
