#pragma once

#include "foundation/Singleton.h"

namespace game {

// Stamina comes back by the minute. The server knows the true number; this one shows it in the meantime.
class PhysicalManager final : public Singleton<PhysicalManager> {
 public:
  // How long it takes; 0 when the tables don't tell.
  static int64_t MillisecondsForOne();
  // Adds a point for each such time that has passed, as long as there is room: more of it until the guest
  // card ends. The server counts so, too.
  static void Rest(int64_t& stamina, int64_t& lastCameAt, int64_t guestCardEnd, int64_t now);
  // Asks the server.
  void SyncPhysical();

  void OnUpdate() override;

 private:
  float m_SecondsSinceCheck = 0;
};

}  // namespace game
