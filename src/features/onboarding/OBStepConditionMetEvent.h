#pragma once

#include "engine/core/EnumTable.h"

namespace game {

// What the steps of the first guided hour wait for.
ENUM(OBConditionType, Any, LogicalOr, LogicalNot, WidgetAvailable, WidgetRemoved, WidgetInteraction,
     NoDialogShowing, OBStepComplete, OBStepInProgress, CheckOnline, CheckValidCohort, BattleComplete,
     BattleUnlockSeen, BattleNotComplete, HasUnitMatching, HasNumberOfUnits, CanUpgradeUnitMatching,
     HasUnitInArmyMatching, CanUpgradeUnitInArmyMatching, CanUnlockUnitMatching, CanEvolveUnitInArmyMatching,
     CanEvolveUnitMatching, CanRevealUnitMatching, BattlesSinceUpgraded, BattlesSinceUnlockedWithUnlockable,
     ViewingScreen, ViewingDialog, PlayerLevelAtLeast, PlayerLevelAtMost, StarLevelAtLeast,
     CurrentGemsAtLeast, CurrentGoldAtLeast, InBattle, EnemyTowerDamaged, PlayerUnitsSpawned,
     EnemyUnitsSpawned, GenericStateCondition, HasQuestTaskRewardToClaim, LostBattle, QuitBattle, WonBattle,
     AllMapChestsCollected);

// One of these conditions may hold now.
struct OBStepConditionMetEvent {
  OBConditionType Type;
  int Argument = 0;  // a level, or the id of a step or a battle
};

}  // namespace game
