/*
 * Picks the player's version from a JSON list, comparing ids as text. Whatever is not a list comes
 * back unchanged, even valid JSON such as 5, and an empty list gives "".
 */
#include "settings/LocalContent.h"

#include "engine/io/Json.h"
#include "settings/SettingUtil.h"

namespace game {

// None for an ordinary text.
static engine::Json ReadVersions(const std::string& text) {
  try {
    return engine::Json::Parse(text);
  } catch (const engine::JsonError&) {
    return {};
  }
}

std::string GetLocalContent(const std::string& text) {
  engine::Json versions = ReadVersions(text);
  if (!versions.IsList()) return text;
  std::string language = std::to_string(SettingUtil::GetPlayerLanguage());
  for (const engine::Json& version : versions) {
    // An entry without these fields means that the list is ordinary text after all.
    if (!version.Has("id") || !version.Has("content")) return text;
    if (version.Text("id") == language) return version.Text("content");
  }
  return versions.Size() > 0 ? versions.At(0).Text("content") : "";
}

}  // namespace game
