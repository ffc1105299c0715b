/*
 * Chooses between a level's own experience and the settings' overwrite list.
 */
#include "data/PlayerLevelPrototype.h"

#include "data/GameConfig.h"

namespace game {

int PlayerLevelPrototype::XpToLevelUp() const {
  const std::vector<int>& others = GameConfig::Get().PlayerLevelXpOverwrite;
  if (others.empty()) return m_Xp;
  // With overwrites 100, 0, level 1 needs 100; level 2 and all above read the 0 and keep their
  // row's value.
  int other = others[std::clamp(Level - 1, 0, static_cast<int>(others.size()) - 1)];
  return other > 0 ? other : m_Xp;
}

}  // namespace game
