#include "model/PlayerData.h"

#include "foundation/LoggerHelper.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "resource.pb.h"
#include "settings/SettingUtil.h"

namespace game {

std::unique_ptr<PlayerData> PlayerData::BuildAPlayerData(const ::Init& state) {
  if (state.uid() <= 0) {
    LoggerHelper::Error("Try Build PlayerData but Proto Data Invalid. nativeConnectorData.Uid <= 0");
    return nullptr;
  }
  auto player = std::make_unique<PlayerData>();
  player->Uuid = state.uid();
  player->Aid = state.aid();
  player->PlayerLevel = state.playerlevel();
  player->PlayerExp = state.playerexp();
  SettingUtil::UsePlayer(player->Uuid);
  player->RefreshPlayerData(state);
  return player;
}

void PlayerData::RefreshPlayerData(const ::Init& state) {
  Nickname = state.name();
  for (const ::Resource& resource : state.resource()) {
    auto key = static_cast<PlayerDataKey>(resource.configid());
    if (IsCurrency(key)) m_Amounts[key] = static_cast<double>(resource.count());
  }
  TimeUtils::SetServerTimeMS(state.servertime());
}

double PlayerData::GetAmount(PlayerDataKey key) const {
  auto found = m_Amounts.find(key);
  return found == m_Amounts.end() ? 0 : found->second;
}

void PlayerData::SetPlayerDataByKey(PlayerDataKey key, const ::Resource& resource) {
  if (!IsCurrency(key)) return;
  m_Amounts[key] = static_cast<double>(resource.count());
  OnPlayerDataChanged(key);
}

bool PlayerData::IsCurrency(PlayerDataKey key) {
  int id = static_cast<int>(key);
  return (id >= 1 && id <= 6) || id == 15 || (id >= 1005 && id <= 1007) || (id >= 1011 && id <= 1016) ||
         id == 16001;
}

}  // namespace game
