#pragma once

#include "platform/PlatformManager.h"

namespace game {

// A build that no store has: it sells nothing.
class PlatformTest final : public PlatformBase {
 public:
  std::string PlatformName() const override { return "Test"; }
  std::string ServerListUrl() const override;
  std::string LoginDotUrl() const override;
};

}  // namespace game
