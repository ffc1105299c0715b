#pragma once

#include "engine/scene/Component.h"

namespace game {

// Keeps the session in use: a ping every 10 seconds of game time, once there is a player.
class PingpangManager final : public engine::Component {
 public:
  float Timer = 0.5f;  // since the last one
  FIELDS(Component, Timer)

  void OnUpdate() override;
};

}  // namespace game
