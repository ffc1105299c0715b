/*
 * Builds the cards of the enemies in a challenge battle from their units, equipment and relics.
 * EqualEnemies can supply the list from a battle's Formation, and Make turns it into cards in the
 * same order.
 */
#include "features/challenges/MonsterCards.h"

#include "battle/sim/PvEBattlePrototype.h"
#include "features/relics/MonsterRelics.h"
#include "model/HeroData.h"
#include "model/UnitSkinPrototype.h"

namespace game {

std::vector<std::shared_ptr<HeroData>> MonsterCards::Make() const {
  auto relics = GetMonsterRelicInfo(RelicId);
  // Each card gets the same relics, or NoRelics when RelicId leads to none.
  if (!relics) relics = NoRelics();
  std::vector<std::shared_ptr<HeroData>> cards;
  for (const StoryEnemy& enemy : Enemies) {
    // Taken before the push, so it is the index of this enemy. With two EquipIds, the third enemy
    // has place 2 and gets 0.
    const size_t place = cards.size();
    cards.push_back(
        HeroData::CreateALocalHeroDataByConfigId({.HeroId = enemy.Unit,
                                                  .Level = enemy.Level,
                                                  .Star = enemy.Star,
                                                  .EquipId = place < EquipIds.size() ? EquipIds[place] : 0,
                                                  .EquipLevel = EquipLevel,
                                                  .SkinIds = GetSkinIDList(enemy.Star),
                                                  .Relics = relics}));
  }
  return cards;
}

// An unknown battle gives an empty list.
std::vector<StoryEnemy> EqualEnemies(const std::string& battle, int level, int star) {
  std::vector<StoryEnemy> enemies;
  if (const PvEBattlePrototype* row = PvEBattles.Find(battle))
    for (const std::string& unit : row->Formation) enemies.push_back({unit, level, star});
  return enemies;
}

int ChallengeHelpAfter(int defeats) {
  // Doubles the help, not the number of defeats handed to HelpAfter.
  return 2 * HelpAfter(defeats);
}

}  // namespace game
