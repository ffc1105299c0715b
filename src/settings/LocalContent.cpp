#include "settings/LocalContent.h"

#include "engine/io/Json.h"
#include "settings/SettingUtil.h"

namespace game {

std::string GetLocalContent(const std::string& text) {
  auto versions = engine::Json::ParseOrEmpty(text);
  if (!versions.IsList()) return text;
  std::string language = std::to_string(SettingUtil::GetPlayerLanguage());
  for (const engine::Json& version : versions) {
    if (!version.Has("id") || !version.Has("content")) return text;
    if (version.Text("id") == language) return version.Text("content");
  }
  return versions.Size() > 0 ? versions.At(0).Text("content") : "";
}

}  // namespace game
