#pragma once

namespace game {

// What an old map tells for quests.
// A battle was won; and which goals, each for the first time.
struct BattleVictoryEvent {
  bool NewVictory, NewUnharmed, NewTimeLimit;
};
// The player went through a gate, with these goals reached before it.
struct GateTransitionCompletedEvent {
  bool Victory, Unharmed, TimeLimit;
};
// A squad has begun to train.
struct TrainingSlotUpdatedEvent {};

}  // namespace game
