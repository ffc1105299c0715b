/*
 * Shows stamina coming back between the server's messages. A listener on the stamina key keeps a
 * flag that tells whether points are missing, and the frame update does nothing while it is off.
 * Otherwise it compares server time with the last refresh about once a second and adds a point
 * through PlayerData, which announces the change and so brings the flag up to date.
 */
#include "model/PhysicalManager.h"

#include "data/SystemPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/ResourceData.h"
#include "net/PlayerCommands.h"

namespace game {

void PhysicalManager::Init() {
  constexpr int staminaRow = 3;
  const std::vector<int>& para = RowOrEmpty(SystemDatas.Find(staminaRow))->Para;
  // A missing row or a short parameter list gives 0, which keeps the flag off, so no points are
  // added here.
  m_SecondsForOne = para.size() > 1 ? para[1] : 0;
  PlayerData::Get().OnPlayerDataChanged(PlayerDataKey::Physical) +=
      engine::Bind<&PhysicalManager::OnEnergyUpdate>(this);
  // The listener hears only later changes, so the flag must be set once from the present amount.
  OnEnergyUpdate(PlayerDataKey::Physical);
}

void PhysicalManager::OnEnergyUpdate(PlayerDataKey) {
  const PlayerData& player = PlayerData::Get();
  m_IsMissingSome = m_SecondsForOne > 0 && player.GetAmount(PlayerDataKey::Physical) < player.MaxPhysical();
}

void PhysicalManager::OnUpdate() {
  if (!m_IsMissingSome) return;
  m_SecondsSinceCheck += engine::Clock::FrameTime();
  if (m_SecondsSinceCheck < 1) return;
  // Dropping the rest of the second costs no stamina: this sum only spaces the checks, while the
  // points go by server time.
  m_SecondsSinceCheck = 0;
  PlayerData& player = PlayerData::Get();
  const ResourceData& stamina = player.Resource(PlayerDataKey::Physical);
  // With 300 seconds for a point and a last refresh at 1,000,000 ms, the point comes once server
  // time is past 1,300,000. The setter then moves the refresh time to now, which starts the wait
  // for the next one.
  if (stamina.LastRefreshTime + m_SecondsForOne * 1000 < TimeUtils::GetServerTimeMS())
    player.SetPlayerDataByKey(PlayerDataKey::Physical, stamina.Count + 1);
}

void PhysicalManager::SyncPhysical() {
  UpdatePlayerResCommand.Send();
}

REGISTER(PhysicalManager)

}  // namespace game
