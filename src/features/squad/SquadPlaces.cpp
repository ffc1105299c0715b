#include "features/squad/SquadPlaces.h"

#include "model/HeroData.h"

namespace game {

std::vector<std::shared_ptr<HeroData>> InPlaces(const std::vector<std::shared_ptr<HeroData>>& cards,
                                                int places) {
  std::vector<std::shared_ptr<HeroData>> placed(places);
  size_t soldier = 2;
  for (const auto& card : cards) {
    size_t place = card->IsTower() ? 0 : card->IsHero() ? 1 : soldier++;
    if (place < placed.size()) placed[place] = card;
  }
  return placed;
}

}  // namespace game
