/*
 * Collects the tests that features register through the constructor and asks those of one kind
 * about a card.
 */
#include "model/HeroOccupyType.h"

#include <algorithm>
#include <vector>

namespace game {

namespace {

struct Occupation {
  HeroOccupyType Type;
  HeroOccupation::Test IsBusy;
};

std::vector<Occupation>& Occupations() {
  // Created at first use, so features can register from other files during static initialisation,
  // in whatever order.
  static std::vector<Occupation> occupations;
  return occupations;
}

}  // namespace

HeroOccupation::HeroOccupation(HeroOccupyType type, Test isBusy) {
  Occupations().push_back({type, isBusy});
}

bool HeroOccupation::IsBusy(HeroOccupyType type, PlayerData& player, int64_t uuid) {
  // One kind may have several tests; a single yes is enough.
  return std::ranges::any_of(Occupations(), [&](const Occupation& occupation) {
    return occupation.Type == type && occupation.IsBusy(player, uuid);
  });
}

}  // namespace game
