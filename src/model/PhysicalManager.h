#pragma once

#include "foundation/Singleton.h"

namespace game {

enum class PlayerDataKey : int;

// Stamina comes back by the minute. The server knows the true number; this one shows it in the meantime.
class PhysicalManager final : public Singleton<PhysicalManager> {
 public:
  // After the first login.
  void Init();
  // Asks the server.
  void SyncPhysical();

  void OnUpdate() override;

 private:
  void OnEnergyUpdate(PlayerDataKey);

  int m_SecondsForOne = 0;
  bool m_IsMissingSome = false;
  float m_SecondsSinceCheck = 0;
};

}  // namespace game
