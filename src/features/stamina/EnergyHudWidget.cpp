/*
 * Shows stamina with its limit, and a countdown while there is room for more. It looks at the
 * player's data on each update, but sets the text or the countdown's end from here only when the
 * limit or that end has changed.
 */
#include "features/stamina/EnergyHudWidget.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/stamina/PhysicalManager.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "model/ResourceData.h"
#include "ui/Countdown.h"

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
  // Stores the new limit and compares the old one in a single step, so a change is shown once.
  if (std::exchange(m_Limit, limit) != limit) ShowAtOnce();
}

void EnergyHudWidget::ShowCountDown() {
  PlayerData& player = PlayerData::Get();
  const ResourceData& stamina = player.Resource(PlayerDataKey::Physical);
  CountDownNode->SetActive(stamina.Count < player.MaxPhysical());
  const int64_t next = stamina.LastRefreshTime + PhysicalManager::MillisecondsForOne();
  if (std::exchange(m_NextPoint, next) != next) CountDownLb->ShowUntil(next);
}

REGISTER(EnergyHudWidget)

}  // namespace game
