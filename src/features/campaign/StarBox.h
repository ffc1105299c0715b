#pragma once

#include <vector>

#include "engine/core/EnumTable.h"

namespace game {

ENUM(StarBoxState, Lock, UnLock, Received);

// What a chapter gives for a number of stars.
struct StarBox {
  int Chapter = 0, Index = 0;

  static std::vector<StarBox> Of(int chapter);
  // How many of them so many stars open, and how much of the way to the next one is done: 1.5.
  static float Reached(int chapter, int stars);
  int NeededStars() const;
  int RewardId() const;
  StarBoxState State() const;
  // Takes what is in it, and in the others of its chapter that are due. Without room for their cards, the
  // player is told.
  void Open() const;
};

}  // namespace game
