#include "data/Table.h"

#include "engine/core/Exceptions.h"

namespace game {

namespace {

size_t HashOf(const RowKey& key) {
  size_t hash = key.Text.data() ? std::hash<std::string_view>()(key.Text) : key.Number * 0x9E3779B97F4A7C15u;
  return hash ^ hash >> 32;
}

}  // namespace

void TableRows::Reserve(size_t count) {
  Rows.reserve(count);
  Keys.reserve(count);
  Slots.assign(std::bit_ceil(count * 2 + 1), 0);
  for (uint32_t i = 0; i < Keys.size(); ++i) {
    size_t slot = HashOf(Keys[i]) & (Slots.size() - 1);
    while (Slots[slot]) slot = (slot + 1) & (Slots.size() - 1);
    Slots[slot] = i + 1;
  }
}

void TableRows::Add(const RowKey& key, const void* row, Repeated rule) {
  if (Slots.size() <= Keys.size() * 2) Reserve(Keys.size() * 2 + 8);
  size_t slot = HashOf(key) & (Slots.size() - 1);
  for (; Slots[slot]; slot = (slot + 1) & (Slots.size() - 1)) {
    uint32_t position = Slots[slot] - 1;
    if (rule == Repeated::Append || Keys[position] != key) continue;
    if (rule == Repeated::Refuse)
      throw engine::DuplicateKey("two rows have the key " +
                                 (key.Text.data() ? std::string(key.Text) : std::to_string(key.Number)));
    Rows[position] = row;
    Keys[position] = key;
    return;
  }
  Rows.push_back(row);
  Keys.push_back(key);
  Slots[slot] = static_cast<uint32_t>(Rows.size());
}

const void* TableRows::Find(const RowKey& key) const {
  if (Slots.empty()) return nullptr;
  for (size_t slot = HashOf(key) & (Slots.size() - 1); Slots[slot]; slot = (slot + 1) & (Slots.size() - 1))
    if (Keys[Slots[slot] - 1] == key) return Rows[Slots[slot] - 1];
  return nullptr;
}

void AnyTable::Take(const std::shared_ptr<const TableRows>& rows, Repeated rule) {
  if (rows == m_Taken) return;
  m_Taken = rows;
  if (IsEmpty()) {
    Content = rows;
    return;
  }
  auto merged = std::make_shared<TableRows>(*Content);
  merged->Owners.insert(merged->Owners.end(), rows->Owners.begin(), rows->Owners.end());
  for (size_t i = 0; i < rows->Rows.size(); ++i) merged->Add(rows->Keys[i], rows->Rows[i], rule);
  Content = merged;
}

}  // namespace game
