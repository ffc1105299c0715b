#pragma once

#include <cstdint>

#include "engine/core/EnumTable.h"

namespace game {

class PlayerData;

// What keeps a card busy. The texts of the tips carry these numbers.
// Squads: Mian fights in the story, JingJiChang in the arena (Fangyu: defends there), ZhanXingTa on the
// Stairs, YouAnZhiMen on the Long Way Round, JiHanZhiDi against Somebody Large. Nothing has the other three.
ENUM(HeroOccupyType, None, OfferReward, AirShip, Lock, Formation_Mian, Formation_JingJiChang,
     Formation_MiMengHuanJing, Formation_ShangJinHeYue, Formation_ZhanXingTa, Formation_ShenYuanZhanChang,
     Formation_YouAnZhiMen, Formation_JiHanZhiDi, Formation_JingJiChangFangyu, Formation_GuildPvp);

// Whether something keeps a card busy. Each feature that does so says it in its own .cpp file:
//   const HeroOccupation bounty(HeroOccupyType::OfferReward, [](PlayerData& player, int64_t uuid) { … });
class HeroOccupation {
 public:
  using Test = bool (*)(PlayerData& player, int64_t uuid);
  HeroOccupation(HeroOccupyType type, Test isBusy);
  HeroOccupation(const HeroOccupation&) = delete;

  // False when no feature registered that kind.
  static bool IsBusy(HeroOccupyType type, PlayerData& player, int64_t uuid);
};

}  // namespace game
