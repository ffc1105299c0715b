#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// What becomes of a second row with the same key.
enum class Repeated { Replace, Refuse, Append };

// A number or a text by which a row is found.
struct RowKey {
  int Number = 0;
  std::string_view Text;

  template <class Key>
  static RowKey Of(const Key& key) {
    if constexpr (std::is_convertible_v<const Key&, std::string_view>)
      return {0, key};
    else
      return {static_cast<int>(key), {}};
  }
  bool operator==(const RowKey&) const = default;
};

// The rows of a table, whatever their type.
struct TableRows {
  std::vector<const void*> Rows;  // in order
  std::vector<RowKey> Keys;
  std::vector<uint32_t> Slots;  // hash table of position + 1
  // Rows that were replaced stay, too: somebody may hold them.
  std::vector<std::shared_ptr<const void>> Owners;

  void Reserve(size_t count);
  // Throws DuplicateKey if such a row is refused.
  void Add(const RowKey& key, const void* row, Repeated rule);
  // Of several rows with one key the first.
  const void* Find(const RowKey& key) const;
};

// What tables of all types share.
class AnyTable {
 public:
  int Size() const { return static_cast<int>(Content->Rows.size()); }
  bool IsEmpty() const { return Size() == 0; }

  // Adds the rows of a document to those that are there. They never change: a reload makes others.
  void Take(const std::shared_ptr<const TableRows>& rows, Repeated rule);

 protected:
  std::shared_ptr<const TableRows> Content = std::make_shared<TableRows>();

 private:
  std::shared_ptr<const TableRows> m_Taken;  // last
};

// The rows of a design table, in the order of their document:
//   for (const ItemPrototype& item : tables.ItemDatas) …
//   const ItemPrototype* potion = tables.ItemDatas.Find(1001);
// A row stays where it is for the rest of the run, also when the table is read again.
template <class Row, class Key = int>
class Table : public AnyTable {
  using Wanted = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, Key>;

 public:
  // None when there is none.
  const Row* Find(Wanted key) const { return static_cast<const Row*>(Content->Find(RowKey::Of(key))); }
  bool Contains(Wanted key) const { return Find(key) != nullptr; }
  // By position, from 0.
  const Row& At(int position) const { return *static_cast<const Row*>(Content->Rows.at(position)); }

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
  Iterator begin() const { return Iterator(Content->Rows.data()); }
  Iterator end() const { return Iterator(Content->Rows.data() + Size()); }
};

}  // namespace game
