#pragma once

#include <charconv>

#include "engine/core/EnumTable.h"
#include "engine/core/OrderedMap.h"
#include "engine/io/Json.h"

namespace game {

// Counters by the members of an enum, all 0 at first.
template <engine::NamedEnum Key>
class HistoryTracking {
 public:
  HistoryTracking() {
    for (Key key : engine::ValuesOf<Key>()) m_Counts.Set(key, 0);
  }

  // -1 for one that a stored history lacks.
  int GetTrackedInfo(Key key) const { return m_Counts.ValueOr(key, -1); }
  // They answer the new count.
  int SetTrackedInfo(Key key, int count) {
    m_Counts.Set(key, count);
    return count;
  }
  int ModifyTrackedInfo(Key key, int delta) { return SetTrackedInfo(key, GetTrackedInfo(key) + delta); }
  int IncrementTrackedInfo(Key key) { return ModifyTrackedInfo(key, 1); }
  int ResetTrackedInfo(Key key) { return SetTrackedInfo(key, 0); }

  // {"16": 3}: the members go by their numbers.
  engine::Json CountsToJson() const {
    engine::Json json = engine::Json::NewObject();
    for (const auto& [key, count] : m_Counts) json.Set(std::to_string(static_cast<int>(key)), count);
    return json;
  }
  // False when it meets a name that is no member: what follows is not read.
  bool ReadCounts(const engine::Json& json) {
    for (const auto& [name, count] : json.Members()) {
      int number = 0;
      auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
      Key key = static_cast<Key>(number);
      if (error != std::errc() || end != name.data() + name.size() || !engine::IsDefined(key)) return false;
      SetTrackedInfo(key, count.AsInt());
    }
    return true;
  }

 private:
  engine::OrderedMap<Key, int> m_Counts;
};

}  // namespace game
