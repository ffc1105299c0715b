/*
 * Defines the tables for the toll's heroes, rewards and ships, and finds the row for a hero at a
 * given star.
 */
#include "data/DesignTable.h"
#include "features/toll/OfflineHeroPrototype.h"
#include "features/toll/OfflineRewardPrototype.h"
#include "features/toll/OfflineShipPrototype.h"

namespace game {

DESIGN_TABLE(OfflineHeroDatas, "td_offline_hero_data", Id, Refuse)
DESIGN_TABLE(OfflineRewardDatas, "td_offline_reward_data", Id, Refuse)
DESIGN_TABLE(OfflineShipDatas, "td_offline_ship_data", Id, Refuse)

const OfflineHeroPrototype* FindOfflineHeroPrototype(int heroId, int star) {
  // An id or star of 0 gives nullptr without a search, so callers have to test the result.
  if (heroId == 0 || star == 0) return nullptr;
  return OfflineHeroDatas.FindFirst(
      [&](const OfflineHeroPrototype& hero) { return hero.HeroId == heroId && hero.HeroStar == star; });
}

}  // namespace game
