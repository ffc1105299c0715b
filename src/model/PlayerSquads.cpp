#include "model/PlayerSquads.h"

#include "data/GameConfig.h"
#include "foundation/EventManager.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"

namespace game {

int PlayerSquads::SquadCount() {
  return PlayerData::Get().Formation().Size();
}

std::shared_ptr<PlayerArmy> PlayerSquads::GetSquad(int index) {
  // The formations count from 1.
  auto formation = PlayerData::Get().Formation().ValueOr(index + 1, nullptr);
  return formation ? std::make_shared<PlayerArmy>(formation->PlayerArmy()) : nullptr;
}

std::shared_ptr<PlayerArmy> PlayerSquads::CurrentPlayerSquad() const {
  int last = std::min(SquadCount() + 1, GameConfig::Get().Squads.MaxSquads) - 1;
  return GetSquad(std::max(std::min(CurrentPlayerSquadIndex, last), 0));
}

int PlayerSquads::SwitchSquad(bool forward) {
  int last = std::min(SquadCount(), GameConfig::Get().Squads.MaxSquads);
  int index = std::clamp(CurrentPlayerSquadIndex + (forward ? 1 : -1), 0, last);
  if (std::exchange(CurrentPlayerSquadIndex, index) != index)
    EventManager::QueueEvent(CurrentArmySwitchedEvent{index});
  return index;
}

}  // namespace game
