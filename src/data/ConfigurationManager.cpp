#include "data/ConfigurationManager.h"

#include "data/GameConfig.h"
#include "data/PatchUtils.h"
#include "engine/core/Class.h"
#include "engine/core/Console.h"
#include "engine/core/Text.h"
#include "foundation/FileUtils.h"
#include "foundation/StringUtils.h"
#include "startup/PlayerEditorSettings.h"

namespace game {

void ConfigurationManager::OnCreate() {
  ConfigurationManager* earlier = Instance();
  if (earlier != this) engine::DestroyNow(earlier);
  Singleton::OnCreate();
  engine::World::KeepAcrossScenes(Host());

  GameConfig::Reset();
  for (const std::string& name : ReadConfigSet()) {
    std::string text = FileUtils::ReadTextFromResource("Config" + name);
    if (!text.empty()) engine::Guarded([&] { PatchUtils::PatchGameConfig(engine::Json::Parse(text)); });
  }
}

std::vector<std::string> ConfigurationManager::ReadConfigSet() const {
  PlayerEditorSettings settings(EditorSettingsFile);
  auto lines = StringUtils::ContentLines(FileUtils::ReadTextFromResource(settings.ConfigSet));
  return lines.empty() ? lines : engine::Split(lines[0], ",");
}

REGISTER(ConfigurationManager)

}  // namespace game
