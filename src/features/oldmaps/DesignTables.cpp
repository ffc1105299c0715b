/*
 * Defines the tables of the old maps and the searches in them that their own keys don't serve.
 */
#include "data/DesignTable.h"
#include "data/GameConfig.h"
#include "engine/core/Format.h"
#include "features/oldmaps/GatePrototype.h"
#include "features/oldmaps/MapPrototype.h"
#include "features/oldmaps/SquadSlotPrototype.h"
#include "features/oldmaps/TrainingSlotPrototype.h"

namespace game {

OLD_DESIGN_TABLE(Gates, "qm_gate_data", "Gates", Id, Append)
OLD_DESIGN_TABLE(Maps, "qm_map_data", "Maps", Id, Append)
OLD_DESIGN_TABLE(SquadSlots, "qm_squad_slot_data", "SquadSlots", LevelUnlock, Sort)
OLD_DESIGN_TABLE(TrainingSlots, "qm_training_slot_data", "TrainingSlots", LevelUnlock, Sort)

const SquadSlotPrototype* FindSquadSlot(std::string_view id) {
  // The table goes by the level that unlocks a slot, so finding one by Id means going through the
  // rows.
  return SquadSlots.FindFirst([&](const SquadSlotPrototype& slot) { return slot.Id == id; });
}

const TrainingSlotPrototype* FindTrainingSlot(std::string_view id) {
  return TrainingSlots.FindFirst([&](const TrainingSlotPrototype& slot) { return slot.Id == id; });
}

std::vector<std::string> MapPrototype::ReadBattles() {
  constexpr int most = 99;
  // Column names from "battle01" to "battle99", built once and shared by the rows of all maps.
  static const auto names = [] {
    std::vector<std::string> names;
    for (int number = 1; number <= most; ++number) names.push_back(engine::Format("battle{0:D2}", number));
    return names;
  }();
  std::vector<std::string> battles;
  // A setting of 120 reads 99 columns, and one below 0 reads none.
  for (int i = 0; i < std::clamp(GameConfig::Get().BattlePerMap, 0, most); ++i)
    battles.push_back(Read(names[i].c_str()));
  return battles;
}

const MapPrototype* FindMapForBattle(const std::string& battleId) {
  return Maps.FindFirst(
      [&](const MapPrototype& map) { return std::ranges::count(map.Battles, battleId) > 0; });
}

// Compares addresses, so it needs the table's own row and not a copy. The last map, like null, has
// no next one.
const MapPrototype* FindNextMap(const MapPrototype* map) {
  for (int i = 1; i < Maps.Size(); ++i)
    if (&Maps.At(i - 1) == map) return &Maps.At(i);
  return nullptr;
}

}  // namespace game
