#include "features/stamina/PhysicalManager.h"

#include "data/SystemPrototype.h"
#include "engine/core/Clock.h"
#include "features/profile/PlayerCommands.h"
#include "foundation/Managers.h"
#include "foundation/TimeUtils.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "model/ResourceData.h"

namespace game {

void PhysicalManager::OnUpdate() {
  m_SecondsSinceCheck += engine::Clock::RealFrameTime();
  if (m_SecondsSinceCheck < 1) return;
  m_SecondsSinceCheck = 0;
  PlayerData* player = DataManager::NativePlayerData();
  if (!player || MillisecondsForOne() == 0) return;
  ResourceData& stamina = player->Resource(PlayerDataKey::Physical);
  const int64_t before = stamina.Count;
  Rest(stamina.Count, stamina.LastRefreshTime, player->MaxPhysical(), TimeUtils::GetServerTimeMS());
  if (stamina.Count != before) player->InvokeOnPlayerDataChanged(PlayerDataKey::Physical);
}

void PhysicalManager::Rest(int64_t& stamina, int64_t& lastCameAt, int limit, int64_t now) {
  const int64_t millisecondsForOne = MillisecondsForOne();
  if (millisecondsForOne == 0) return;
  const int64_t missing = std::max<int64_t>(limit - stamina, 0);
  const int64_t points = (now - lastCameAt) / millisecondsForOne;
  stamina += std::clamp<int64_t>(points, 0, missing);
  lastCameAt = points >= missing ? now : lastCameAt + points * millisecondsForOne;
}

int64_t PhysicalManager::MillisecondsForOne() {
  constexpr int staminaRow = 3;
  return SystemPara(staminaRow, 1) * int64_t{1000};
}

void PhysicalManager::SyncPhysical() {
  UpdatePlayerResCommand.Send();
}

MANAGER(PhysicalManager)

}  // namespace game
