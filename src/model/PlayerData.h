#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/core/EnumTable.h"
#include "engine/core/Event.h"
#include "protocol/MessageNames.h"

namespace game {

ENUM(PlayerDataKey, RelicExp = 1, Gold, Diamond, Physical, DivineEssence, Prosperity, ChooseBox = 12,
     AvatarIcon, GuildExp = 15, ConnectorId = 100, Item, Name, Level, HeroVitality, BronzeBox, BigDiamonds,
     Task, AdAttack, SkipBattleReward, PlayerLevel, PlayerExp, Relic, AuraInFromation, ArenaTicket = 1005,
     ArenaGold, RogueLikeCoin, Equip, GuildBadge = 1011, GuildPvpBadgeGold, GuildAirShipFuel,
     GuildAirShipDingZi, GuildAirShipJinShu, GuildAirShipMuCai, GuildCoin = 16001);

// The player who is logged in.
class PlayerData {
 public:
  // None, with an error in the log, when the message holds no player.
  static std::unique_ptr<PlayerData> BuildAPlayerData(const ::Init& state);
  // From a later login. What the message does not name stays.
  void RefreshPlayerData(const ::Init& state);

  int64_t Uuid = 0;
  int64_t Aid = 0;
  std::string Nickname;
  int PlayerLevel = 0;
  int64_t PlayerExp = 0;

  // How much the player has of a currency.
  double GetAmount(PlayerDataKey key) const;
  // The server's present amount of a currency. Other keys change nothing.
  void SetPlayerDataByKey(PlayerDataKey key, const ::Resource& resource);
  engine::Event<PlayerDataKey> OnPlayerDataChanged;

 private:
  static bool IsCurrency(PlayerDataKey key);

  std::map<PlayerDataKey, double> m_Amounts;
};

}  // namespace game
