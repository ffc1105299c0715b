#pragma once

#include <string>

#include "engine/core/EnumTable.h"

namespace game {

// What the steps of the scripted lessons wait for.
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
  std::string Id{};  // of the widget, the step or the battle; "" where there is none to name
};

}  // namespace game
