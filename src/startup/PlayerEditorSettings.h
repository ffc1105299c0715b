#pragma once

#include "engine/io/Asset.h"
#include "engine/io/Json.h"

namespace game {

// How the package was made.
struct PlayerEditorSettings {
  bool IsObbEnabled = false;             // parts of the game come as expansion files
  std::string ConfigSet = "config.set";  // the list of configurations, see data/ConfigurationManager.h

  PlayerEditorSettings() = default;
  // The defaults without a file.
  explicit PlayerEditorSettings(const engine::TextAsset* file) {
    if (!file) return;
    engine::Json settings = engine::Json::ParseOrEmpty(file->Text());
    IsObbEnabled = settings.Bool("useObb");
    ConfigSet = settings.Text("configSet", ConfigSet);
  }
};

}  // namespace game
