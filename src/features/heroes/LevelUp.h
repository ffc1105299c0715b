#pragma once

#include <cstdint>
#include <vector>

namespace game {

struct HeroData;
struct UnitPrototype;

// The next levels of a card: how far it can rise for now, and what that costs.
class LevelUp {
 public:
  explicit LevelUp(const HeroData& card);

  // The highest level for now. It rises with the player's level from a minimum on, and further for a people
  // of which he has a card with eleven stars.
  int Cap() const { return m_Cap; }
  bool IsAtCap() const { return m_Level >= m_Cap; }

  // The part of it that comes from the player's level.
  static int CapAt(int playerLevel);

  // How many levels a tap buys: one, or up to ten.
  int Steps(bool isTen) const;
  // Of the next so many levels, in gold.
  int64_t Price(int steps) const;
  // How many of the steps the player can pay.
  int Affordable(int steps) const;

  // A card of the formations can rise, since the player himself has risen. He has not looked at it yet.
  static bool IsNews(const HeroData& card);
  static void MarkAsSeen(const HeroData& card);

  // For each level from the first on, by the kind of card.
  static const std::vector<int>& PricesOf(const UnitPrototype& unit);

  struct Pupil {
    const std::vector<int>& Prices;
    int Level, Cap;
  };
  // Spends the gold on whoever has the lowest level, as long as it pays for his next one. Answers how many
  // levels that were.
  static int TrainEvenly(std::vector<Pupil>& squad, int64_t& gold);

 private:
  int m_Level, m_Cap;
  const std::vector<int>& m_Prices;
};

}  // namespace game
