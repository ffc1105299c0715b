#pragma once

#include "platform/PlatformManager.h"

namespace game {

// A build that no store has: it sells nothing.
class PlatformTest final : public PlatformBase {
 public:
  std::string PlatformName() const override { return "Test"; }
  PlatformChannelType ChannelType() const override { return PlatformChannelType::Test; }
};

}  // namespace game
