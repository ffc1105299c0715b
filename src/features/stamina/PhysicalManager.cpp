/*
 * Lets stamina grow on the client between two answers of the server. About once a second OnUpdate
 * passes the player's count and time stamp to Rest, which changes both in place, and listeners
 * hear of it only if the count changed.
 */
#include "features/stamina/PhysicalManager.h"

#include "data/SystemPrototype.h"
#include "engine/core/Clock.h"
#include "features/profile/PlayerCommands.h"
#include "foundation/Managers.h"
#include "foundation/TimeUtils.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "model/PrivilegeData.h"
#include "model/PrivilegePrototype.h"
#include "model/ResourceData.h"

namespace game {

void PhysicalManager::OnUpdate() {
  m_SecondsSinceCheck += engine::Clock::RealFrameTime();
  if (m_SecondsSinceCheck < 1) return;
  // Time beyond the second may be dropped, as Rest counts from time stamps and not from checks.
  m_SecondsSinceCheck = 0;
  PlayerData* player = DataManager::NativePlayerData();
  if (!player || MillisecondsForOne() == 0) return;
  ResourceData& stamina = player->Resource(PlayerDataKey::Physical);
  const int64_t before = stamina.Count;
  const auto guestCard = player->GetPrivilegeData(PrivilegeData::MoreStamina);
  Rest(stamina.Count, stamina.LastRefreshTime, guestCard ? guestCard->EndTime : 0,
       TimeUtils::GetServerTimeMS());
  if (stamina.Count != before) player->InvokeOnPlayerDataChanged(PlayerDataKey::Physical);
}

void PhysicalManager::Rest(int64_t& stamina, int64_t& lastCameAt, int64_t guestCardEnd, int64_t now) {
  const int64_t millisecondsForOne = MillisecondsForOne();
  if (millisecondsForOne == 0) return;
  auto restUntil = [&](int64_t end, int limit) {
    const int64_t missing = std::max<int64_t>(limit - stamina, 0);
    const int64_t points = (end - lastCameAt) / millisecondsForOne;
    stamina += std::clamp<int64_t>(points, 0, missing);
    // With 60,000 ms for a point, 150,000 ms give 2 points and move the stamp by 120,000; the
    // other 30,000 count towards the next. Once full, the stamp jumps to the end, so no time is
    // saved up.
    lastCameAt = points >= missing ? end : lastCameAt + points * millisecondsForOne;
  };
  const int usual = PlayerData::UsualStamina();
  // A card that ended in between splits the time: the higher limit holds until its end, the usual
  // one afterwards.
  if (guestCardEnd > lastCameAt)
    restUntil(std::min(guestCardEnd, now), usual + PrivilegeDatas[PrivilegeData::MoreStamina].Parama.at(0));
  if (guestCardEnd <= now) restUntil(now, usual);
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
