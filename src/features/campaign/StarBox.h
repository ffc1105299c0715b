#pragma once

#include <vector>

#include "engine/core/EnumTable.h"

namespace game {

ENUM(StarBoxState, Lock, UnLock, Received);

// What a chapter gives for a number of stars.
struct StarBox {
  int Chapter = 0, Index = 0;

  static std::vector<StarBox> Of(int chapter);
  int NeededStars() const;
  int RewardId() const;
  StarBoxState State() const;
  // Takes what is in it. Without room for its cards, the player is told.
  void Open() const;
};

}  // namespace game
