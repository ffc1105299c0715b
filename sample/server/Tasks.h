#pragma once

#include "model/TaskProgress.h"
#include "server/Player.h"

namespace game {
struct TaskPrototype;
}

namespace server {

// The player has done what some of his tasks ask for:
//   CountForTasks(player, {game::ETaskType::BattleStory});
void CountForTasks(Player& player, const game::TaskProgress& progress);

// How many of his cards are as high as a task wants them, also when they rose before it.
int CardsRisenFor(Player& player, const game::TaskPrototype& work);

// Who keeps tasks of his own hears it, too, in any .cpp file of the server:
//   const TaskCounter week([](Player& player, const game::TaskProgress& progress) { … });
class TaskCounter {
 public:
  using Steps = void (*)(Player& player, const game::TaskProgress& progress);
  explicit TaskCounter(Steps steps);
  TaskCounter(const TaskCounter&) = delete;
};

}  // namespace server
