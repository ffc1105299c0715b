#include "server/Visit.h"

#include "engine/core/Console.h"
#include "init.pb.h"

namespace server {

static std::vector<Visit::Steps>& All() {
  static std::vector<Visit::Steps> all;
  return all;
}

Visit::Visit(Steps steps) {
  All().push_back(steps);
}

void Visit::TakeAll(Player& player) {
  const int64_t lastSeen = player.Kept<::Init>().onlineinfo().time();
  for (Steps steps : All()) engine::Guarded([&] { steps(player, lastSeen); });
}

}  // namespace server
