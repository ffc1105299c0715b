#pragma once

#include <memory>
#include <string>
#include <vector>

namespace game {

class UnitInventoryItem;
struct ArmyPrototype;
struct UnitPrototype;

// A formation as a battle takes it. It is made anew each time: changing it does not change the formation.
class PlayerArmy {
  using Card = std::shared_ptr<UnitInventoryItem>;

 public:
  // `maxCount` soldiers; above 4 every card fights as a soldier.
  explicit PlayerArmy(int index = 0, int maxCount = 4);

  int Index;                             // of its formation
  std::vector<std::string> BaseUnitIds;  // of the soldiers; "" for a free place
  std::string HeroBaseUnitId, TowerBaseUnitId;
  std::vector<Card> Soldiers;
  Card Hero, Tower;
  bool SeenUnlock = false;

  // Whether it found a place. With `forceAdd`, soldiers need none.
  bool TryAddToArmy(const Card& card, bool forceAdd = false);
  bool ContainsUnit(const UnitPrototype& unit) const;
  bool RemoveUnitFromArmy(const UnitPrototype& unit);
  // A tower, and a hero or a soldier.
  bool HasValidArmy() const;
  void InitFromPrototype(const ArmyPrototype& army);
};

// A formation has changed.
struct PlayerArmyUpdatedEvent {
  std::shared_ptr<const PlayerArmy> Army;  // may be none
};

}  // namespace game
