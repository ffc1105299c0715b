#pragma once

#include "engine/core/EnumTable.h"

namespace game {

// What tasks count. The numbers stand in the task table.
ENUM(ETaskType, BattleStory = 1, BattleDaily, WatchAd, GetRelics, UpgradeLevel, ShopBuy, BattleStorySuccess,
     UpgradeLevelToLevel, UpgradeStarToStar, ActivateGroupRelics, GetHero, ActivateSingerRelics,
     BattleCampSuccess, BattleBoss, BattleTowerSuccess = 17, ArenaBattle, FinishedBountyTask, UnitKillCount,
     UnitBattleCount, UnitMvpCount, UnitPveWinCount, UnitStarTowerWinCount, PlayerDrawCard,
     PlayerDiamondConsume, RelicStar, RelicRaceTotalStar, RelicRaceTotalLevel, SkipMainStory, BuyGold = 32,
     Login, RechargeWeek, RechargeWarToken, PlayerDrawCard2, RechargeCount, KillUnitCount,
     Activity_CollectUnits);

// Progress towards the tasks of one kind. What the parameters mean depends on the kind: most have none,
// others the chapter, area and stage, or the unit's base id.
struct TaskProgress {
  ETaskType Type;
  int Count = 1;
  int Param1 = -1, Param2 = -1, Param3 = -1;
};

}  // namespace game
