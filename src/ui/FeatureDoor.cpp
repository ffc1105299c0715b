#include "ui/FeatureDoor.h"

#include <map>

#include "model/UnLockManager.h"
#include "ui/TipDialog.h"

namespace game {

static std::map<std::string, FeatureDoor::Way>& Doors() {
  static std::map<std::string, FeatureDoor::Way> doors;
  return doors;
}

FeatureDoor::FeatureDoor(const char* feature, Way way) {
  Doors()[feature] = way;
}

bool FeatureDoor::IsThere(const std::string& feature) {
  return Doors().contains(feature);
}

bool FeatureDoor::IsOpen(const std::string& feature) {
  return IsThere(feature) && UnLockManager::IsFunctionOpen(feature);
}

void FeatureDoor::Enter(const std::string& feature) {
  if (!IsThere(feature)) return TipDialog::Show("UI_ERROR_FEATURE_UNAVAILABLE");
  if (UnLockManager::IsFunctionOpen(feature, true)) Doors()[feature]();
}

}  // namespace game
