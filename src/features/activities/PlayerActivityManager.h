#pragma once

#include "foundation/Singleton.h"

namespace game {

// The activities that run at present.
class PlayerActivityManager final : public Singleton<PlayerActivityManager> {
 public:
  // Asks the server for them until it answers.
  void OnInitActivity(engine::Callback<> loaded);
};

}  // namespace game
