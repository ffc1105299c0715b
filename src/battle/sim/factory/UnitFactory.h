#pragma once

#include "engine/fsm/Parameter.h"

namespace game {

class ArmyInstance;
class UnitInstance;
class UnitViewData;
struct UnitPrototype;

// Makes units: their numbers, and their bodies with all machines.
class UnitFactory {
 public:
  // For a battle. None when there is no template for it. The variables go to what it does on its arrival.
  static UnitInstance* CreateUnit(const UnitPrototype& row, int level, ArmyInstance* army,
                                  const engine::fsm::VariableEntries* spawnVars = nullptr);
  // Only to be looked at: the model with its animations.
  static engine::SceneObject* CreateModel(const UnitPrototype& row, const std::string& skin = "");

  // None, with an error in the log, when there is none.
  static const UnitViewData* GetViewData(const UnitPrototype& row);
  // Its other model takes the place of the present one. False when there is none.
  static bool SwapModelForAltVersion(UnitInstance* unit);
  // So that its first one doesn't keep a battle waiting.
  static void Precache(const UnitPrototype& row);
  static void ApplyBuffTable(UnitInstance* unit, const std::string& tableId);
};

}  // namespace game
