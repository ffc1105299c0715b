/*
 * Keeps a table of features by name, which the constructors fill, and decides from it whether a
 * button leads anywhere. Enter runs a feature's way only if IsOpen agrees, and otherwise shows the
 * text from ConditionOf. Conditions are asked through Holds, where one that fails counts as false.
 */
#include "ui/FeatureDoor.h"

#include <map>

#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "model/UnLockManager.h"
#include "model/UnlockPrototype.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

// One feature that fails doesn't take the other buttons with it.
bool Holds(bool (*condition)()) {
  bool holds = false;
  engine::Guarded([&] { holds = condition(); });
  return holds;
}

struct Door {
  FeatureDoor::Way Way;
  DoorOptions Options;
  bool IsOnOffer() const { return !Options.IsOnOffer || Holds(Options.IsOnOffer); }
};

// Filled while the program starts.
std::map<std::string, Door>& Doors() {
  // Made at the first call, so doors defined as globals in other .cpp files can register in
  // whatever order those are initialized.
  static std::map<std::string, Door> doors;
  return doors;
}

}  // namespace

FeatureDoor::FeatureDoor(const char* feature, Way way, DoorOptions options) {
  Doors()[feature] = {way, options};
}

std::vector<std::string> FeatureDoor::All() {
  std::vector<std::string> features;
  for (const auto& [feature, door] : Doors()) features.push_back(feature);
  return features;
}

bool FeatureDoor::IsThere(const std::string& feature) {
  return Doors().contains(feature);
}

bool FeatureDoor::IsOpen(const std::string& feature) {
  // IsThere comes first because operator[] would add an empty door for an unknown name.
  return IsThere(feature) && UnLockManager::IsFunctionOpen(feature) && Doors()[feature].IsOnOffer();
}

std::string FeatureDoor::ConditionOf(const std::string& feature) {
  // A feature still to be won names its unlock condition, even if it isn't on offer either.
  if (!UnLockManager::IsFunctionOpen(feature)) return UnlockDatas[feature].UnlockDesKey;
  return IsThere(feature) ? Doors()[feature].Options.NotNow : DoorOptions().NotNow;
}

bool FeatureDoor::HasNews(const std::string& feature) {
  if (!IsOpen(feature)) return false;
  const DoorOptions& options = Doors()[feature].Options;
  return options.HasNews && Holds(options.HasNews);
}

void FeatureDoor::Enter(const std::string& feature) {
  if (!IsOpen(feature)) return TipDialog::Show(ConditionOf(feature));
  Entered()(feature);
  Doors()[feature].Way();
}

engine::Event<const std::string&>& FeatureDoor::Entered() {
  static engine::Static<engine::Event<const std::string&>> event;
  return *event;
}

}  // namespace game
