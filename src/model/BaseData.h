#pragma once

#include <algorithm>
#include <compare>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/EnumTable.h"

namespace game {

ENUM(BaseType, Player, Hero, Equip, Item, Resource, ServerData, RechargeInfo, RewardInfo, ShowRes, Level,
     Formation, Relic, PrivilegeData, CampChapter, CampLevel, ChooseBoxData, DrawCardData);

// Base of the records that the player's model is made of. They are ordered by kind, then by row.
struct BaseData {
  BaseData(BaseType type, int configId) : Type(type), ConfigId(configId) {}

  const BaseType Type;
  const int ConfigId;  // the row of its table; 0 for heroes, whose rows have names

  std::strong_ordering operator<=>(const BaseData& other) const {
    auto byType = Type <=> other.Type;
    return byType != 0 ? byType : ConfigId <=> other.ConfigId;
  }
};

// A record of which the player may have several with the same row.
struct UniqueData : BaseData {
  UniqueData(BaseType type, int configId, int64_t uuid) : BaseData(type, configId), Uuid(uuid) {}

  int64_t Uuid;  // given by the server; 0 for what is only shown and belongs to nobody
};

// The records of a map by row. Those of one row stay in the map's order.
template <class Map>
auto SortedRecords(const Map& records) {
  auto list = records.Values();
  std::stable_sort(list.begin(), list.end(), [](const auto& a, const auto& b) { return *a < *b; });
  return list;
}

// False when the list has the number already.
inline bool AddOnce(std::vector<int>& ids, int id) {
  if (std::ranges::count(ids, id) > 0) return false;
  ids.push_back(id);
  return true;
}

// The row of a record, or an empty one where the table lacks it, so that nobody has to ask.
template <class Row>
const Row* RowOrEmpty(const Row* row) {
  static const Row empty;
  return row ? row : &empty;
}

}  // namespace game
