#pragma once

#include "engine/core/EnumTable.h"

namespace game {

// What a reward or a price is made of. Messages and tables have the same numbers.
ENUM(ERewardType, Invalid, ResourceType, ItemType, AdType, HeroType, BattlePassExp, PlayerExp, Relic,
     AuraType, Skin, Icon, TailorUnit, HeroBox, AvatarFrame, Equip, GuildExp, GuildResource, GuildIcon,
     GuildIconBg);

}  // namespace game
