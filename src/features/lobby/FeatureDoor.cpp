/*
 * Opens features by name: constructing a FeatureDoor stores its function in one shared map, and
 * Enter runs that function once the unlock check has passed.
 */
#include "features/lobby/FeatureDoor.h"

#include <map>

#include "model/UnLockManager.h"
#include "ui/TipDialog.h"

namespace game {

// Built on first use, because doors that are globals in other source files may be constructed in
// any order before main.
static std::map<std::string, FeatureDoor::Way>& Doors() {
  static std::map<std::string, FeatureDoor::Way> doors;
  return doors;
}

FeatureDoor::FeatureDoor(const char* feature, Way way) {
  Doors()[feature] = way;
}

void FeatureDoor::Enter(const std::string& feature) {
  if (!UnLockManager::IsFunctionOpen(feature, true)) return;
  auto door = Doors().find(feature);
  if (door == Doors().end()) return TipDialog::Show("UI_ERROR_FEATURE_UNAVAILABLE");
  door->second();
}

}  // namespace game
