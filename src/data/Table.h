#pragma once

#include <string>

#include "data/TableRows.h"

namespace game {

// What tables of all types have in common.
class AnyTable {
 public:
  int Size() const { return static_cast<int>(m_Rows->Rows().size()); }
  bool IsEmpty() const { return Size() == 0; }

  // Adds what was read from a document.
  void Take(const std::shared_ptr<const TableRows>& rows, Repeated rule);

 protected:
  const TableRows& Content() const { return *m_Rows; }

 private:
  std::shared_ptr<const TableRows> m_Rows = std::make_shared<TableRows>();
  std::shared_ptr<const TableRows> m_LastTaken;
};

// The rows of a design table, in the order of their document:
//   for (const ItemPrototype& item : tables.ItemDatas) …
//   const ItemPrototype* potion = tables.ItemDatas.Find(1001);
// A row never changes and stays where it is for the rest of the run, also when the table is read again.
template <class Row, class Key = int>
class Table : public AnyTable {
  using Wanted = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, Key>;

 public:
  // None when there is none.
  const Row* Find(Wanted key) const { return static_cast<const Row*>(Content().Find(RowKey::Of(key))); }
  bool Contains(Wanted key) const { return Find(key) != nullptr; }
  // By position, from 0.
  const Row& At(int position) const { return *static_cast<const Row*>(Content().Rows().at(position)); }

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
  Iterator begin() const { return Iterator(Content().Rows().data()); }
  Iterator end() const { return Iterator(Content().Rows().data() + Size()); }
};

}  // namespace game
