/*
 * Spreads the cards of a squad over a fixed number of places, with null where none belongs.
 */
#include "features/squad/SquadPlaces.h"

#include "model/HeroData.h"

namespace game {

std::vector<std::shared_ptr<HeroData>> InPlaces(const std::vector<std::shared_ptr<HeroData>>& cards,
                                                int places, bool isHeroInvited) {
  std::vector<std::shared_ptr<HeroData>> placed(places);
  size_t next = isHeroInvited ? 2 : 1;
  for (const auto& card : cards) {
    const bool isFirstHero = isHeroInvited && card->IsHero() && placed.size() > 1 && !placed[1];
    // A second hero takes the next place from 2 on, like a soldier. Cards beyond the last place
    // are left out.
    size_t place = card->IsTower() ? 0 : isFirstHero ? 1 : next++;
    if (place < placed.size()) placed[place] = card;
  }
  return placed;
}

}  // namespace game
