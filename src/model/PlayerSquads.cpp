/*
 * Shows the player's formations as armies and remembers which one is current. The armies are built
 * anew from PlayerData on each call; only the index and SeenUnlocks are kept here. Indexes count
 * from 0, the formations from 1.
 */
#include "model/PlayerSquads.h"

#include "data/GameConfig.h"
#include "foundation/EventManager.h"
#include "model/FormationData.h"
#include "model/KeptOnDevice.h"
#include "model/PlayerData.h"

namespace game {

static const KeptRecord<PlayerSquads> kept("Squads");

int PlayerSquads::SquadCount() {
  return PlayerData::Get().Formation().Size();
}

std::shared_ptr<PlayerArmy> PlayerSquads::GetSquad(int index) {
  // The formations count from 1.
  auto formation = PlayerData::Get().Formation().ValueOr(index + 1, nullptr);
  if (!formation) return nullptr;
  auto squad = std::make_shared<PlayerArmy>(formation->PlayerArmy());
  squad->SeenUnlock = std::ranges::count(PlayerData::Get().Record<PlayerSquads>().SeenUnlocks, index) > 0;
  return squad;
}

// The index may point one past the last formation, at a place still to be filled: with 3
// formations and a limit of 5, index 3 is allowed and the answer is null.
std::shared_ptr<PlayerArmy> PlayerSquads::CurrentPlayerSquad() const {
  int last = std::min(SquadCount() + 1, GameConfig::Get().Squads.MaxSquads) - 1;
  return GetSquad(std::max(std::min(CurrentPlayerSquadIndex, last), 0));
}

int PlayerSquads::SwitchSquad(bool forward) {
  int last = std::min(SquadCount(), GameConfig::Get().Squads.MaxSquads);
  int index = std::clamp(CurrentPlayerSquadIndex + (forward ? 1 : -1), 0, last);
  // The event is queued only when the index really changed, not when a switch stops at either end.
  if (std::exchange(CurrentPlayerSquadIndex, index) != index)
    EventManager::QueueEvent(CurrentArmySwitchedEvent{index});
  return index;
}

engine::Json PlayerSquads::ToJson() const {
  return engine::Json::NewObject({{"seenUnlocks", SeenUnlocks}});
}

PlayerSquads PlayerSquads::FromJson(const engine::Json& saved) {
  PlayerSquads squads;
  squads.SeenUnlocks = saved.Ints("seenUnlocks");
  return squads;
}

}  // namespace game
