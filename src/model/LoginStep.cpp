/*
 * Gathers steps as LoginStep objects are constructed, and runs those of one time when a login asks
 * for them.
 */
#include "model/LoginStep.h"

#include "engine/core/Console.h"

namespace game {

namespace {

std::vector<LoginStep::Steps>& StepsOf(LoginStep::When when) {
  // Made on first use, because steps in other .cpp files may register before this file's own
  // globals would be ready.
  static std::vector<LoginStep::Steps> steps[3];
  return steps[when];
}

}  // namespace

LoginStep::LoginStep(When when, Steps steps) {
  StepsOf(when).push_back(steps);
}

void LoginStep::TakeAll(When when, PlayerData& player, const ::Init& state) {
  for (Steps steps : StepsOf(when)) engine::Guarded([&] { steps(player, state); });
}

}  // namespace game
