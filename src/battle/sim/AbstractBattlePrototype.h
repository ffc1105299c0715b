#pragma once

#include "battle/sim/ArmyPrototype.h"

namespace game {

// What the battles of all modes have in common.
struct AbstractBattlePrototype : engine::Row {
  virtual ~AbstractBattlePrototype() = default;
  // In seconds: by then the player must have won. 0 has no such limit.
  virtual float TowerFallsAfter() const { return 0; }

  std::string Id = Read("id");
  std::string Stage = Read("stage");  // "Stages/" and this name the description of the stage
  std::string FSM = Read("fsm");
  std::string EnemyAi = Read("enemyAi");  // the mind of the enemy
  std::string AudioProfile = Read("audioProfile");
  std::string HintPool = Read("hintPool");
  std::vector<std::string> Flags = Read("flag");
  std::shared_ptr<ArmyPrototype> EnemyArmyPrototype = Read("EnemyArmyPrototype");
};

}  // namespace game
