#pragma once

#include "engine/io/Asset.h"
#include "foundation/Singleton.h"

namespace game {

// Sets the settings at each start, before the other managers: first to what data/GameSettings.inc says, then
// to what the configurations of the package say, which "config.set" names in one line: "Sample,Events". Each
// is a patch for the settings: "ConfigSample". The addresses and keys of a deployment stand there.
class ConfigurationManager final : public Singleton<ConfigurationManager> {
 public:
  // May name another file than "config.set"; see startup/PlayerEditorSettings.h.
  engine::Ref<engine::TextAsset> EditorSettingsFile;
  FIELDS(Singleton, EditorSettingsFile)

  void OnCreate() override;

 private:
  std::vector<std::string> ReadConfigSet() const;
};

}  // namespace game
