#include "model/PlayerNews.h"

#include "engine/core/Console.h"
#include "engine/core/Static.h"

namespace game {

static int64_t count = 0;

engine::Event<const std::string&>& PlayerNews::Applied() {
  static engine::Static<engine::Event<const std::string&>> event;
  return *event;
}

// A listener that fails neither stops the others nor the command.
void PlayerNews::TellApplied(const std::string& name) {
  Tell();
  for (const auto& listener : Applied().Handlers()) engine::Guarded([&] { listener(name); });
}

void PlayerNews::Tell() {
  ++count;
}

int64_t PlayerNews::Count() {
  return count;
}

}  // namespace game
