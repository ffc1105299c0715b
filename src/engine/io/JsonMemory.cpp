/*
 * Hands out the memory of a JSON document in blocks, and keeps the tables that map member names to
 * places. Nothing is freed singly: an array that grows leaves its old copy behind until the whole
 * memory is deleted. PlaceMember builds on both, as it finds or adds a name for an object and
 * moves the object to a new table when the shared one does not fit. Handles are counted at the
 * root of the joined memories.
 */
#include "engine/io/JsonMemory.h"

namespace engine::detail {

namespace {

// Widens the word to 64 bits, so that Hash can shift it by up to 32 without losing bits.
template <class T>
uint64_t Load(const char* bytes) {
  T word;
  std::memcpy(&word, bytes, sizeof word);
  return word;
}

uint32_t Hash(std::string_view name) {
  constexpr uint64_t Factor = 0x9E3779B97F4A7C15;
  const char *bytes = name.data(), *end = bytes + name.size();
  uint64_t hash = name.size();
  if (name.size() >= 8) {
    for (; end - bytes > 8; bytes += 8) {
      hash = (hash ^ Load<uint64_t>(bytes)) * Factor;
      hash ^= hash >> 32;
    }
    // These eight bytes may overlap the ones before: of 11 bytes the loop takes 0 to 7, and this
    // takes 3 to 10.
    hash ^= Load<uint64_t>(end - 8);
  } else if (name.size() >= 4) {
    hash ^= Load<uint32_t>(bytes) | Load<uint32_t>(end - 4) << 32;
  } else if (!name.empty()) {
    hash ^= Load<uint8_t>(bytes) << 8 | Load<uint8_t>(bytes + name.size() / 2) << 16 |
            Load<uint8_t>(end - 1) << 24;
  }
  return static_cast<uint32_t>(hash * Factor >> 32);
}

// Names are short: a call of memcmp would take longer.
bool AreSame(std::string_view a, std::string_view b) {
  if (a.size() != b.size()) return false;
  const char *left = a.data(), *right = b.data(), *end = left + a.size();
  if (a.size() < 8) {
    for (; left < end; ++left, ++right)
      if (*left != *right) return false;
    return true;
  }
  for (; end - left > 8; left += 8, right += 8)
    if (Load<uint64_t>(left) != Load<uint64_t>(right)) return false;
  return Load<uint64_t>(end - 8) == Load<uint64_t>(b.data() + b.size() - 8);
}

}  // namespace

uint32_t JsonNames::Find(std::string_view name) const {
  if (Capacity == 0) return Unknown;
  uint32_t mask = Capacity * 2 - 1;
  // At least half of the slots are zero, so the search for an unknown name ends. The mask needs a
  // power of two, which 8 and its doublings are.
  for (uint32_t slot = Hash(name) & mask; Slots[slot]; slot = (slot + 1) & mask)
    if (AreSame(Names[Slots[slot] - 1], name)) return Slots[slot] - 1;
  return Unknown;
}

// The name must not be in the table yet. Its bytes must live as long as the table, which stores
// just the view.
void JsonNames::Append(JsonMemory& memory, std::string_view name) {
  if (Count == Capacity) {
    std::string_view* old = Names;
    Capacity = std::max(8u, Capacity * 2);
    Names = memory.New<std::string_view>(Capacity);
    std::copy_n(old, Count, Names);
    Slots = memory.New<uint32_t>(Capacity * 2);
    // A slot depends on the mask, so a larger table needs all names entered anew.
    for (uint32_t i = 0; i < Count; ++i) Insert(i);
  }
  Names[Count] = name;
  Insert(Count++);
}

void JsonNames::Insert(uint32_t index) {
  uint32_t mask = Capacity * 2 - 1;
  uint32_t slot = Hash(Names[index]) & mask;
  while (Slots[slot]) slot = (slot + 1) & mask;
  Slots[slot] = index + 1;
}

void JsonContainer::Resize(JsonMemory& memory, uint32_t count) {
  if (count > Capacity) {
    JsonValue* old = Values;
    Capacity = std::max({count, Capacity * 2, 4u});
    Values = memory.New<JsonValue>(Capacity);
    std::copy_n(old, Count, Values);
  }
  for (; Count < count; ++Count) Values[Count] = {};
}

void JsonMemory::Release() {
  JsonMemory* root = Root();
  if (root->m_Handles.fetch_sub(1, std::memory_order_acq_rel) == 1) delete root;
}

void JsonMemory::Join(JsonMemory* other) {
  JsonMemory *root = Root(), *joining = other->Root();
  if (root == joining) return;
  // Handles taken before the join are released at the new root from now on, so their count must
  // move there.
  root->m_Handles += joining->m_Handles;
  root->m_Joined.emplace_back(joining);
  joining->m_JoinedTo = root;
}

void* JsonMemory::Allocate(size_t bytes) {
  bytes = (bytes + 7) & ~size_t{7};
  if (static_cast<size_t>(m_End - m_Next) < bytes) {
    size_t size = std::max(bytes, m_BlockSize);
    m_Next = m_Blocks.emplace_back(new char[size]).get();
    m_End = m_Next + size;
  }
  return std::exchange(m_Next, m_Next + bytes);
}

std::string_view JsonMemory::Keep(std::string_view text) {
  char* copy = static_cast<char*>(Allocate(text.size()));
  std::copy(text.begin(), text.end(), copy);
  return {copy, text.size()};
}

uint32_t PlaceMember(JsonMemory& memory, JsonNames*& names, JsonValue* values, uint32_t& count,
                     std::string_view name) {
  auto isPresent = [&](uint32_t index) { return values[index].Is != JsonValue::Type::None; };
  uint32_t place = names->Find(name);
  if (place == JsonNames::Unknown && count == names->Count) {
    names->Append(memory, name);
    return count;
  }
  if (place != JsonNames::Unknown) name = names->Names[place];
  if (place < count && isPresent(place)) return place;
  // Objects that lack most members are better off with names of their own.
  if (place != JsonNames::Unknown && place >= count && place <= 2 * count + 8) return place;

  // The shared table stays as it is, because other objects may use it. With shared names a, b, c
  // and an object that has a and now takes d, the new table is a, d, b, c and the answer is 1.
  // Values close up over the gaps, and count drops to match.
  auto* own = memory.New<JsonNames>();
  uint32_t present = 0;
  for (uint32_t i = 0; i < count; ++i) {
    if (!isPresent(i)) continue;
    own->Append(memory, names->Names[i]);
    values[present++] = values[i];
  }
  own->Append(memory, name);
  // The objects that come next may have the members that this one seems to lack.
  if (place == JsonNames::Unknown && names->Count < 100)
    for (uint32_t i = count; i < names->Count; ++i) own->Append(memory, names->Names[i]);
  names = own;
  count = present;
  return present;
}

}  // namespace engine::detail
