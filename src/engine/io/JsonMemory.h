// What the parts of Json share. Only they include this.
#pragma once

#include <atomic>
#include <cstddef>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/io/Json.h"

namespace engine::detail {

// Names of members in their order. The objects of a table share one: an object has a value for each of the
// first names, which is none where it lacks that member.
struct JsonNames {
  uint32_t Count = 0;
  uint32_t Capacity = 0;
  std::string_view* Names = nullptr;
  uint32_t* Slots = nullptr;  // hash table of index + 1, twice the capacity

  static constexpr uint32_t Unknown = UINT32_MAX;
  uint32_t Find(std::string_view name) const;
  void Append(JsonMemory& memory, std::string_view name);

 private:
  void Insert(uint32_t index);
};

struct JsonContainer {
  uint32_t Count = 0;
  uint32_t Capacity = 0;
  JsonValue* Values = nullptr;
  JsonNames* Names = nullptr;  // of an object

  void Resize(JsonMemory& memory, uint32_t count);
};

// Everything of one document: its text, its values and what changes add. It goes as a whole with the last
// handle. When a value is put into another document, the two live on as one.
class JsonMemory {
 public:
  explicit JsonMemory(size_t firstBlock) : m_BlockSize(firstBlock) {}
  JsonMemory(const JsonMemory&) = delete;

  void Retain() { Root()->m_Handles.fetch_add(1, std::memory_order_relaxed); }
  void Release();
  void Join(JsonMemory* other);

  void* Allocate(size_t bytes);
  template <class T>
  T* New(size_t count = 1) {
    static_assert(std::is_trivially_destructible_v<T>);
    T* first = static_cast<T*>(Allocate(count * sizeof(T)));
    std::uninitialized_value_construct_n(first, count);
    return first;
  }
  std::string_view Keep(std::string_view text);

 private:
  JsonMemory* Root() {
    JsonMemory* root = this;
    while (root->m_JoinedTo) root = root->m_JoinedTo;
    return root;
  }

  std::atomic<int> m_Handles = 0;
  JsonMemory* m_JoinedTo = nullptr;
  std::vector<std::unique_ptr<JsonMemory>> m_Joined;
  std::vector<std::unique_ptr<char[]>> m_Blocks;
  size_t m_BlockSize;
  char* m_Next = nullptr;
  char* m_End = nullptr;
};

// The value at which an object with these names and values takes a member. It may lie behind the last value;
// then those between are none. Where the order of the names does not fit, the object gets names of its own.
// A name that is new must lie in this memory.
uint32_t PlaceMember(JsonMemory& memory, JsonNames*& names, JsonValue* values, uint32_t& count,
                     std::string_view name);

// Throws JsonError for bad text.
JsonValue ReadJson(JsonMemory& memory, std::string_view text);

void WriteJson(std::string& out, const JsonValue& value, bool indented);

}  // namespace engine::detail
