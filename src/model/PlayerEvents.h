#pragma once

namespace game {

enum class ResourceType : int;
struct UnitPrototype;

struct PlayerResourceUpdatedEvent {
  ResourceType Type;
};
struct PlayerResourceRequiredEvent {
  ResourceType Type;
  int Amount;  // that is missing
};
struct PlayerLevelUpEvent {};
// The player has got a card.
struct PlayerGainedUnitCardsEvent {
  const UnitPrototype* Unit;
};

}  // namespace game
