#include "ui/EnergyHudWidget.h"

#include "data/SystemPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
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
  if (DataManager::NativePlayerData()) ShowCountDown();
}

void EnergyHudWidget::ShowCountDown() {
  constexpr int staminaRow = 3;
  PlayerData& player = PlayerData::Get();
  const ResourceData& stamina = player.Resource(PlayerDataKey::Physical);
  CountDownNode->SetActive(stamina.Count < player.MaxPhysical());
  const int64_t next = stamina.LastRefreshTime + SystemPara(staminaRow, 1) * 1000;
  if (std::exchange(m_NextPoint, next) != next) CountDownLb->ShowUntil(next);
}

REGISTER(EnergyHudWidget)

}  // namespace game
