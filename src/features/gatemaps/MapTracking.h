#pragma once

namespace game {

// The player's way through the maps of gates: PlayerData::Get().Record<MapTracking>().
struct MapTracking {
  int MapCounter = 0;  // how many he has gone through in this run
};

}  // namespace game
