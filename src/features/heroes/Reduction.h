#pragma once

#include <vector>

namespace game {

struct UnitPrototype;

// A card with many stars can be sent home for good.
struct Reduction {
  static constexpr int LowestStar = 7;
  static constexpr int GoldWatch = 2002;  // the item that it takes

  // The gold that a card has learned with.
  static int GoldIn(const UnitPrototype& unit, int level);
  // What it leaves, as rewards have it: things by its kind and its stars, and its gold.
  static std::vector<std::vector<int>> WhatStays(const UnitPrototype& unit, int star, int level);
};

}  // namespace game
