#pragma once

namespace game {

struct HeroData;
struct UpgradeStarPrototype;

// Whom a card needs to get its next star: up to three helpers, who leave for good. The first is another one
// of its own kind, the others are of its people.
class StarUp {
 public:
  explicit StarUp(const HeroData& raised);
  static constexpr int Places = 3;

  // The star that the helper at a place must have; 0 when nobody is needed there.
  int StarAt(int place) const;
  bool Fits(const HeroData& helper, int place) const;

  // Whether there is a next star for it, and the player is far enough for that.
  static bool CanRise(const HeroData& card);
  // Whether the card is needed elsewhere and so can't be a helper. The second and third squad don't count.
  static bool IsBusy(const HeroData& card);

 private:
  const HeroData& m_Raised;
  const UpgradeStarPrototype& m_Row;
};

}  // namespace game
