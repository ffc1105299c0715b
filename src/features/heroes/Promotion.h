#pragma once

#include <vector>

namespace game {

struct Price;
struct PromotePrototype;
struct UnitPrototype;

// How a card becomes somebody stronger: who can, who helps, and what it costs. Units are named by their
// IntBaseUnitId.
class Promotion {
 public:
  explicit Promotion(const PromotePrototype& row) : m_Row(row) {}

  // Who the card becomes; an empty row when the tables don't have him.
  const UnitPrototype& Target() const;
  bool CanRise(int unit, int star) const;
  // Helpers have as many stars as the card that rises. They leave for good.
  bool CanHelp(int unit, int star, int starOfRising) const;
  int HelpersNeeded() const;
  // In items, for a card with so many stars.
  std::vector<Price> Prices(int star) const;
  // Whether the player has done all that must be done before.
  bool IsPromoteTaskComplete() const;
  static int ProgressOf(int taskId);

 private:
  const PromotePrototype& m_Row;
};

}  // namespace game
