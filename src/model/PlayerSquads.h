#pragma once

#include "engine/io/Json.h"
#include "model/PlayerArmy.h"

namespace game {

// The main formations as armies, of which one is current: PlayerData::Get().Record<PlayerSquads>().
class PlayerSquads {
 public:
  int CurrentPlayerSquadIndex = 0;  // counted from 0
  std::vector<int> SeenUnlocks;     // of those whose place the player has opened; only this is saved
  static int SquadCount();
  // None when there is no such one.
  static std::shared_ptr<PlayerArmy> GetSquad(int index);
  std::shared_ptr<PlayerArmy> CurrentPlayerSquad() const;
  // Answers the index that is current then.
  int SwitchSquad(bool forward);

  engine::Json ToJson() const;
  static PlayerSquads FromJson(const engine::Json& saved);
};

struct CurrentArmySwitchedEvent {
  int ArmyIndex;
};

}  // namespace game
