/*
 * Shows an amount over the player's stamina limit, with a countdown while the stamina is below
 * that limit. Every update with player data renews the countdown and calls ShowAtOnce if the limit
 * differs from the one last seen.
 */
#include "ui/EnergyHudWidget.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "foundation/TimeUtils.h"
#include "model/DataManager.h"
#include "model/PhysicalManager.h"
#include "model/PlayerData.h"
#include "model/ResourceData.h"

namespace game {

std::string EnergyHudWidget::TextOf(int64_t amount) const {
  return engine::Format("{0}/{1}", amount, PlayerData::Get().MaxPhysical());
}

void EnergyHudWidget::OnUpdate() {
  ResTopItem::OnUpdate();
  const PlayerData* player = DataManager::NativePlayerData();
  if (!player) return;
  ShowCountDown();
  const int limit = player->MaxPhysical();  // privileges come and go
  if (std::exchange(m_Limit, limit) != limit) ShowAtOnce();
}

void EnergyHudWidget::ShowCountDown() {
  PlayerData& player = PlayerData::Get();
  const ResourceData& stamina = player.Resource(PlayerDataKey::Physical);
  CountDownNode->SetActive(stamina.Count < player.MaxPhysical());
  // Refreshed at 100000 ms with 60000 ms for one, the next is due at 160000; at 130500 the label
  // gets 29500 / 1000 = 29 seconds.
  int64_t next = stamina.LastRefreshTime + PhysicalManager::MillisecondsForOne();
  int64_t left = next - TimeUtils::GetServerTimeMS();
  if (left >= 0) CountDownLb->SetText(TimeUtils::FormatShotTime(static_cast<int>(left / 1000)));
}

REGISTER(EnergyHudWidget)

}  // namespace game
