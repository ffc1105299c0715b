#pragma once

#include <memory>

#include "model/RelicSuitData.h"

namespace game {

// The relics of an army of monsters, by a row of its table; none without one. Cards of that army take them:
//   HeroData::CreateALocalHeroDataByConfigId({.HeroId = id, .Relics = GetMonsterRelicInfo(row)})
std::shared_ptr<const RelicSuits> GetMonsterRelicInfo(int id);
// For others who have none: a card that is given nothing shows what the player's own relics add.
std::shared_ptr<const RelicSuits> NoRelics();

}  // namespace game
