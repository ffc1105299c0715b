/*
 * Builds relic suits that do not come from the player's own relics: 25 relics from a table row, or
 * an empty set.
 */
#include "features/relics/MonsterRelics.h"

#include "features/relics/MonsterRelicPrototype.h"
#include "model.pb.h"

namespace game {

std::shared_ptr<const RelicSuits> GetMonsterRelicInfo(int id) {
  const MonsterRelicPrototype* row = MonsterRelicDatas.Find(id);
  if (!row) return nullptr;
  constexpr int suits = 5, places = 5;
  auto numberOf = [](const std::vector<int>& list, int suit) {
    // Suits count from 1 and the list from 0; suits past its end get 0.
    return suit <= std::ssize(list) ? list[suit - 1] : 0;
  };
  Messages<::RelicInfo> relics;
  for (int suit = 1; suit <= suits; ++suit)
    for (int place = 1; place <= places; ++place) {
      ::RelicInfo& relic = *relics.Add();
      relic.set_suitid(suit);
      relic.set_sequence(place);
      // The suit's stars are shared evenly among its five relics: 15 stars give each quality 3.
      relic.set_quality(numberOf(row->TotalStar, suit) / places);
      relic.set_level(numberOf(row->AverageLevel, suit));
    }
  return std::make_shared<RelicSuits>(BuildRelicSuits(relics));
}

std::shared_ptr<const RelicSuits> NoRelics() {
  return std::make_shared<RelicSuits>(BuildRelicSuits({}));
}

}  // namespace game
