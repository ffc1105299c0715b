#pragma once

#include <initializer_list>

#include "model/BaseData.h"

namespace game {

struct PrivilegePrototype;

// A perk of the player: more stamina, a larger bag, faster battles … Some last for a time, others for a
// number of battles.
struct PrivilegeData : BaseData {
  PrivilegeData(int id, int64_t endTime, int64_t count = 0);

  bool IsPrivilegeActive() const;
  // Of the local player, one of several that do the same.
  static bool IsAnyActive(std::initializer_list<int> ids);
  // Battles can be left to themselves: for good by this one, for a time by another.
  static constexpr int AutoPlay = 12;
  static bool MayPlayByItself();
  // Raises the limit of stamina.
  static constexpr int MoreStamina = 6;

  int64_t EndTime;                        // by the server's clock, in milliseconds
  int64_t Count;                          // how many battles are left
  const PrivilegePrototype* const Proto;  // never none
};

}  // namespace game
