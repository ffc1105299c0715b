#pragma once

#include <algorithm>

namespace game {

// Drops the records that the server's list has no more. The others stay the same objects, as screens keep
// them.
//   DropMissing(m_HeroDic, state.hero(), &::Hero::uuid);
template <class Map, class List, class KeyOf>
void DropMissing(Map& records, const List& list, KeyOf keyOf) {
  for (const auto& key : records.Keys())
    if (std::ranges::find(list, key, keyOf) == list.end()) records.Remove(key);
}

}  // namespace game
