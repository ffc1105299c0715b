#pragma once

namespace game {

class MapTracking;

// Unfolds the next maps for the player.
class MapUtils {
 public:
  // When he has gone through his last gate, or had none yet: the maps of another one, and the gate behind
  // them. False when there is nothing to do.
  static bool CheckMaps();
  static bool GenerateMaps(MapTracking& tracking);
};

}  // namespace game
