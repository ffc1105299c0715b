/*
 * Turns an army into JSON under the keys its row is read from, leaving out empty unit places and
 * an absent hero.
 */
#include "battle/sim/ArmyPrototype.h"

#include "engine/core/Format.h"

namespace game {

engine::Json ArmyPrototype::ToJson() const {
  engine::Json json = engine::Json::NewObject({{"id", Id}});
  constexpr size_t places = 4;
  for (size_t i = 0; i < std::min(Units.size(), places); ++i) {
    if (Units[i].empty()) continue;
    // Index 0 gives unit01 and level01; a skipped place keeps its number, so later units don't
    // move up.
    json.Set(engine::Format("unit{0:D2}", i + 1), Units[i]);
    json.Set(engine::Format("level{0:D2}", i + 1), UnitLevels[i]);
  }
  if (!HeroUnit.empty()) {
    json.Set("hero", HeroUnit);
    json.Set("levelHero", HeroLevel);
  }
  json.Set("tower", TowerUnit);
  json.Set("levelTower", TowerLevel);
  return json;
}

}  // namespace game
