#pragma once

namespace game {

struct HeroData;

// What waits to be done with gear. Its red points go by it, too.
class EquipManager {
 public:
  // The gift for a piece that the player has found.
  static bool IsEquipCanReceive(int equipId);
  // A card that is in use wears nothing, and something is there for it.
  static bool UnitCanActiveEquip(const HeroData& card);
};

}  // namespace game
