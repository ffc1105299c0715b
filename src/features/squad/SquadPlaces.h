#pragma once

#include <memory>
#include <vector>

namespace game {

struct HeroData;

// The cards of a squad by place: the tower, the hero, then the others. None in a free place. Where no hero
// may come along, no place is kept for him.
std::vector<std::shared_ptr<HeroData>> InPlaces(const std::vector<std::shared_ptr<HeroData>>& cards,
                                                int places, bool isHeroInvited = true);

}  // namespace game
