#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class Json;
}

namespace game {

// The settings of the game, which data/GameSettings.inc lists:
//   if (maps < GameConfig::Get().Maps.MaxFree) …
//   GameConfig::Change().ResourceRateID = "default";
// Changes last until the game reloads.
struct GameConfig {
  using Text = std::string;
  using Ints = std::vector<int>;
  using Floats = std::vector<float>;
  using Texts = std::vector<std::string>;
  using TextLists = std::vector<Texts>;

#define SETTING(type, name, ...) type name = {__VA_ARGS__};
#define GROUP(name) struct {
#define END_GROUP(name) \
  }                     \
  name;
#include "data/GameSettings.inc"

  GameConfig();

  static const GameConfig& Get();
  static GameConfig& Change();
  static void Reset();

  // For names that come from data: sets "Maps.MaxFree" to the member "value" of an entry. False when there is
  // no such setting; a value of another kind throws.
  static bool Set(const std::string& name, const engine::Json& entry);
};

}  // namespace game
