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
  m_SecondsSinceCheck += engine::Clock::FrameTime();
  if (m_SecondsSinceCheck < 1) return;
  m_SecondsSinceCheck = 0;
  PlayerData* player = DataManager::NativePlayerData();
  if (!player || player->GetAmount(PlayerDataKey::Physical) >= player->MaxPhysical()) return;

  const int64_t millisecondsForOne = MillisecondsForOne();
  const ResourceData& stamina = player->Resource(PlayerDataKey::Physical);
  if (millisecondsForOne > 0 && stamina.LastRefreshTime + millisecondsForOne < TimeUtils::GetServerTimeMS())
    player->SetPlayerDataByKey(PlayerDataKey::Physical, stamina.Count + 1);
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
