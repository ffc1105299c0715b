#pragma once

#include <memory>
#include <vector>

#include "features/campaign/StoryStages.h"

namespace game {

// Who waits in a battle of a challenge, as cards with all that they wear.
struct MonsterCards {
  std::vector<StoryEnemy> Enemies;
  std::vector<int> EquipIds;  // by place
  int EquipLevel = 0, RelicId = 0;

  std::vector<std::shared_ptr<HeroData>> Make() const;
};

// Who waits in a battle, in the order of its Formation, when all are equally strong.
std::vector<StoryEnemy> EqualEnemies(const std::string& battle, int level, int star);

// HelpAfter is for the story. Here each defeat counts twice, as there are few battles a day.
int ChallengeHelpAfter(int defeats);

}  // namespace game
