#pragma once

namespace game {

enum class GateObjective : int;
struct GateSave;
struct MapSave;

// What there is to win on the old maps: cards for the album.
class GateRewards {
 public:
  // Draws the prizes that a gate lacks. They are of different people.
  static void Prepare(GateSave& gate);

  // Both give a reward once, and do nothing before it was earned.
  static void ClaimPrize(GateObjective objective);
  static void OpenChest(MapSave& map);
  // Gives all rewards that are left, before the player goes through the gate.
  static void ClaimRest();

  // Whether the player has anything to claim.
  static bool IsAnyLeft();
};

}  // namespace game
