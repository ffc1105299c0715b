#pragma once

#include "engine/core/EnumTable.h"

namespace game {

// What developers may switch on: that cards cost nothing, that neither they nor the tower need a rest, that
// all battles of the old maps are open …
ENUM(CheatFlag, IgnoreCosts, IgnoreUnitCooldown, UnlockAllBattles, ShowFPS, DisableVfx, UseEmptyStage,
     DisableStageAnimation, DisableEnemyAI, DisableBattleFSM, ForceStageElementsUseUniformScale);

class CheatsData {
 public:
  // Only in developer builds, as `./play --developer` is one.
  static bool IsCheatable();

  // Never where nobody may cheat.
  static bool IsOn(CheatFlag flag);
  static void Set(CheatFlag flag, bool isOn);
};

}  // namespace game
