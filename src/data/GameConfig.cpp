/*
 * Holds the one GameConfig object and lets data change its members by name. Set walks all settings
 * through ForEachSetting, which expands the same list that declares the members, and the setting's
 * own type picks the Read overload. A setting added to the list can thus be set by name at once,
 * provided its type has an overload here.
 */
#include "data/GameConfig.h"

#include "engine/core/Static.h"
#include "engine/io/Json.h"

namespace game {

using engine::Json;

namespace {

engine::Static<GameConfig> config;

// Calls visit("Maps.", "MaxFree", setting) for each one. A group becomes a function that is called at once,
// whose parameters hide those of the group around it.
template <class Visitor>
void ForEachSetting(Visitor visit) {
  // Settings outside a group have an empty prefix, so their bare name is the full one.
  const char* prefix = "";
  GameConfig& group = *config;
#define SETTING(type, name, ...) visit(prefix, #name, group.name);
#define GROUP(name) [&visit](const std::string& prefix, auto& group) {
#define END_GROUP(name) \
  }                     \
  (std::string(prefix) + #name ".", group.name);
#include "data/GameSettings.inc"
}

void Read(const Json& entry, bool& setting) {
  setting = entry.Bool("value");
}
void Read(const Json& entry, int& setting) {
  setting = entry.Int("value");
}
void Read(const Json& entry, int64_t& setting) {
  setting = entry.Long("value");
}
void Read(const Json& entry, float& setting) {
  setting = entry.Float("value");
}
void Read(const Json& entry, double& setting) {
  setting = entry.Double("value");
}
void Read(const Json& entry, std::string& setting) {
  setting = entry.Text("value");
}
void Read(const Json& entry, GameConfig::Ints& setting) {
  setting = entry.Ints("value");
}
void Read(const Json& entry, GameConfig::Floats& setting) {
  setting = entry.Floats("value");
}
void Read(const Json& entry, GameConfig::Texts& setting) {
  setting = entry.Texts("value");
}
void Read(const Json& entry, GameConfig::TextLists& setting) {
  // The lists are appended below, so without this a second Set would add to the earlier value.
  setting.clear();
  for (const Json& list : entry["value"]) {
    GameConfig::Texts texts;
    for (const Json& text : list) texts.push_back(text.AsText());
    setting.push_back(std::move(texts));
  }
}

}  // namespace

GameConfig::GameConfig() = default;

const GameConfig& GameConfig::Get() {
  return *config;
}

GameConfig& GameConfig::Change() {
  return *config;
}

// Assigns in place, so references from Get() stay valid and see the defaults again.
void GameConfig::Reset() {
  *config = {};
}

bool GameConfig::Set(const std::string& name, const Json& entry) {
  bool isFound = false;
  ForEachSetting([&](std::string_view group, std::string_view member, auto& setting) {
    // "Maps.MaxFree" matches the group "Maps." and leaves "MaxFree" for the member. The empty
    // prefix fits every name, so there the whole name must equal the member.
    if (!name.starts_with(group) || name.substr(group.size()) != member) return;
    Read(entry, setting);
    isFound = true;
  });
  return isFound;
}

}  // namespace game
