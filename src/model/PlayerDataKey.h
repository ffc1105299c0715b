#pragma once

#include "engine/core/EnumTable.h"

namespace game {

// What can change about the player. A currency has the number of its row in the resource table.
ENUM(PlayerDataKey, RelicExp = 1, Gold, Diamond, Physical, DivineEssence, Prosperity, ChooseBox = 12,
     AvatarIcon, GuildExp = 15, ConnectorId = 100, Item, Name, Level, HeroVitality, BronzeBox, BigDiamonds,
     Task, AdAttack, SkipBattleReward, PlayerLevel, PlayerExp, Relic, AuraInFromation, Hero,
     ArenaTicket = 1005, ArenaGold, RogueLikeCoin, Equip, GuildBadge = 1011, GuildPvpBadgeGold,
     GuildAirShipFuel, GuildAirShipDingZi, GuildAirShipJinShu, GuildAirShipMuCai, GuildCoin = 16001);

bool IsCurrency(PlayerDataKey key);

}  // namespace game
