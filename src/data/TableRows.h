#pragma once

#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {
class Json;
}

namespace game {

struct RowClass;

// What becomes of a second row with the same key.
enum class Repeated {
  Replace,
  Refuse,
  Append,
  Sort  // kept as well, and the table is in the order of its keys
};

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

// The rows of a table, whatever their type is.
class TableRows {
 public:
  // Adds the objects of a list. When one of them can't be read, none is added and this throws. So does a
  // refused key, but then the rows before it are there.
  void Read(const engine::Json& list, const RowClass& rowClass, Repeated rule);
  void Add(const TableRows& others, Repeated rule);
  // The object of the list for which Read has thrown, from 1 on.
  int FaultyRow() const { return m_FaultyRow; }

  // The members of an object that a row knows.
  const std::vector<std::string>& Columns() const { return m_Columns; }

  // In order.
  const std::vector<const void*>& Rows() const { return m_Rows; }
  // Of several rows with one key the first.
  const void* Find(const RowKey& key) const;

 private:
  void Reserve(size_t count);
  void Add(const RowKey& key, const void* row, Repeated rule);
  size_t FirstSlot(const RowKey& key) const;

  std::vector<const void*> m_Rows;
  std::vector<RowKey> m_Keys;
  std::vector<uint32_t> m_Slots;  // hash table of position + 1
  int m_FaultyRow = 0;
  std::vector<std::string> m_Columns;
  // Of replaced rows, too: somebody may hold them.
  std::vector<std::shared_ptr<const void>> m_Owners;
};

}  // namespace game
