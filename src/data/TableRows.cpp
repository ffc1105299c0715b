/*
 * Keeps rows of any type behind untyped pointers. Read first makes all rows of a list in one block
 * of raw memory, then adds them one by one under the rule for repeated keys. Blocks are shared, so
 * a row outlives its replacement and can stand in several TableRows at once. Keys lead to rows
 * through a hash table with open addressing: a slot holds position + 1, 0 means free, and a search
 * ends at the first free slot.
 */
#include "data/TableRows.h"

#include "data/DesignTable.h"
#include "engine/core/Exceptions.h"
#include "engine/io/Row.h"

namespace game {

namespace {

// Rows of one type, side by side.
class RowBlock {
 public:
  // Once this constructor is done the object counts as made, so the destructor runs even when the
  // constructor below, which calls this one first, throws.
  explicit RowBlock(const RowClass& rowClass) : m_Class(rowClass) {}
  // When a row can't be read, those before it end with the block.
  RowBlock(const RowClass& rowClass, const engine::Json& list, int& faultyRow,
           std::vector<std::string>& columns)
      : RowBlock(rowClass) {
    engine::RowReading reading(list);
    m_Memory = std::make_unique<std::byte[]>(reading.Size() * rowClass.Size);
    try {
      while (reading.Next()) {
        rowClass.Make(At(m_Count));
        // Counted only after Make has come back, as the destructor must not end a row that was
        // never finished.
        ++m_Count;
      }
    } catch (...) {
      faultyRow = reading.RowNumber();
      throw;
    }
    columns = reading.Names();
    rowClass.Complete(m_Memory.get(), m_Count);
  }
  ~RowBlock() {
    for (size_t i = 0; i < m_Count; ++i) m_Class.End(At(i));
  }
  RowBlock(const RowBlock&) = delete;

  size_t Count() const { return m_Count; }
  void* At(size_t index) const { return m_Memory.get() + index * m_Class.Size; }

 private:
  const RowClass& m_Class;
  std::unique_ptr<std::byte[]> m_Memory;
  size_t m_Count = 0;
};

}  // namespace

void TableRows::Read(const engine::Json& list, const RowClass& rowClass, Repeated rule) {
  auto block = std::make_shared<RowBlock>(rowClass, list, m_FaultyRow, m_Columns);
  m_Owners.push_back(block);
  Reserve(m_Rows.size() + block->Count());
  std::vector<std::pair<RowKey, const void*>> rows;
  rows.reserve(block->Count());
  for (size_t i = 0; i < block->Count(); ++i) rows.emplace_back(rowClass.KeyOf(block->At(i)), block->At(i));
  // Sorts the rows of this list only; those with equal numbers keep their order in the document.
  if (rule == Repeated::Sort)
    std::stable_sort(rows.begin(), rows.end(),
                     [](const auto& a, const auto& b) { return a.first.Number < b.first.Number; });
  m_FaultyRow = 0;
  for (const auto& [key, row] : rows) {
    ++m_FaultyRow;  // if this throws
    Add(key, row, rule);
  }
}

void TableRows::Add(const TableRows& others, Repeated rule) {
  m_Owners.insert(m_Owners.end(), others.m_Owners.begin(), others.m_Owners.end());
  for (size_t i = 0; i < others.m_Rows.size(); ++i) Add(others.m_Keys[i], others.m_Rows[i], rule);
}

void TableRows::Add(const RowKey& key, const void* row, Repeated rule) {
  // Grows while at least half of the slots are free. With 4 keys in 8 slots it reserves for 16,
  // which gives 64 slots.
  if (m_Slots.size() <= m_Keys.size() * 2) Reserve(m_Keys.size() * 2 + 8);
  size_t slot = FirstSlot(key);
  for (; m_Slots[slot]; slot = (slot + 1) & (m_Slots.size() - 1)) {
    uint32_t position = m_Slots[slot] - 1;
    // Rows that are kept as well go behind older ones with the same key, so Find meets the first
    // one first.
    if (rule == Repeated::Append || rule == Repeated::Sort || m_Keys[position] != key) continue;
    if (rule == Repeated::Refuse)
      throw engine::DuplicateKey("two rows have the key " +
                                 (key.Text.data() ? std::string(key.Text) : std::to_string(key.Number)));
    m_Rows[position] = row;
    m_Keys[position] = key;  // its text belongs to the row
    return;
  }
  m_Rows.push_back(row);
  m_Keys.push_back(key);
  m_Slots[slot] = static_cast<uint32_t>(m_Rows.size());
}

const void* TableRows::Find(const RowKey& key) const {
  if (m_Slots.empty()) return nullptr;
  for (size_t slot = FirstSlot(key); m_Slots[slot]; slot = (slot + 1) & (m_Slots.size() - 1))
    if (m_Keys[m_Slots[slot] - 1] == key) return m_Rows[m_Slots[slot] - 1];
  return nullptr;
}

void TableRows::Reserve(size_t count) {
  m_Rows.reserve(count);
  m_Keys.reserve(count);
  m_Slots.assign(std::bit_ceil(count * 2 + 1), 0);
  // In the order of positions, so that the first of equal keys stays the first to be found.
  for (size_t i = 0; i < m_Keys.size(); ++i) {
    size_t slot = FirstSlot(m_Keys[i]);
    while (m_Slots[slot]) slot = (slot + 1) & (m_Slots.size() - 1);
    m_Slots[slot] = static_cast<uint32_t>(i + 1);
  }
}

size_t TableRows::FirstSlot(const RowKey& key) const {
  size_t hash = key.Text.data() ? std::hash<std::string_view>()(key.Text)
                                : static_cast<uint32_t>(key.Number) * 0x9E3779B97F4A7C15u;
  // The mask keeps the low bits only, so the high half is mixed into them. It needs a power of two
  // as the number of slots.
  return (hash ^ hash >> 32) & (m_Slots.size() - 1);
}

}  // namespace game
