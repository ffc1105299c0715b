#pragma once

#include <string>

#include "engine/io/Json.h"

namespace game {

class PlayerData;

// What the server doesn't know of a player stays on this device, under a name of its own: a LoginStep reads
// it, and whoever changes the record writes it.
class KeptOnDevice {
 public:
  // An empty object when there is none yet.
  static engine::Json Read(const PlayerData& player, const std::string& name);
  static void Write(const std::string& name, const engine::Json& record);  // of the present player
};

}  // namespace game
