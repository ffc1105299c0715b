#pragma once

#include <map>

#include "features/oldmaps/BattleSave.h"
#include "features/oldmaps/MapId.h"

namespace game {

struct ChestPrototype;
struct GatePrototype;
struct MapPrototype;
class RewardPoolInfo;

// An old map that was unfolded for the player.
struct MapSave {
  MapSave(const MapId& id, int number, const MapPrototype& row);
  // Battles that the row doesn't have, or has elsewhere now, begin anew.
  explicit MapSave(const engine::Json& saved);
  engine::Json ToJson() const;

  MapId Id;
  int Number = 0;  // of all maps that he had
  const MapPrototype* Prototype;
  std::vector<BattleSave> Battles;
  std::map<std::string, int> SlotChoices;  // what stands in the places that differ from map to map
  int RewardIndex = 0;                     // of its chest, among those of the row
  bool RewardClaimed = false;

  bool AllBattlesWon() const;
  const ChestPrototype* RewardChest() const;  // none on some maps
  bool RewardClaimable() const;
};

// What a gate gives for a goal that was reached in all battles before it.
struct GatePrize {
  std::shared_ptr<RewardPoolInfo> Reward;  // cards of somebody; none where there is no prize
  bool IsClaimed = false;
};

// Some maps, and the gate behind them.
struct GateSave {
  GateSave(const MapId& id, int number, const GatePrototype& row, std::vector<MapId> maps);
  explicit GateSave(const engine::Json& saved);
  engine::Json ToJson() const;

  game::MapId MapId;  // its own
  int Number = 0;     // of all gates that he had
  const GatePrototype* Prototype;
  std::vector<game::MapId> GateMaps;
  bool IsActive = true;  // until he goes through
  std::array<GatePrize, 3> Prizes;
  GatePrize& PrizeFor(GateObjective objective) { return Prizes[static_cast<size_t>(objective)]; }
};

// The player's way through the maps of gates: PlayerData::Get().Record<MapTracking>(). It stays on his
// device.
class MapTracking {
 public:
  static MapTracking FromJson(const engine::Json& saved);
  engine::Json ToJson() const;
  void Save() const;

  int IdCounter = 0;                    // the last number that a map or a gate got
  int MapCounter = 0, GateCounter = 0;  // how many he had
  std::vector<MapSave> Maps;
  std::vector<GateSave> Gates;
  // Of the last maps, the latest at the end: the next ones shall be different.
  std::vector<std::string> GroupPickHistory, RacePickHistory;
  // For which goals the last battle owes him a card, if it gives any.
  struct {
    const PvEBattlePrototype* Battle = nullptr;
    GateGoals Reached{}, ReachedNow{};
  } Cards;
  // --- Not saved ---
  int LastEntry = -1;          // where he looked last: the maps are counted from 0, and then comes the gate
  bool HasJustWonMap = false;  // all of it, since he looked

  MapSave& AddMap(const MapPrototype& row);
  GateSave& AddGate(const GatePrototype& row, std::vector<MapId> maps);
  // The oldest one through which he has gone, with its maps.
  void ClearInactiveGate();

  // None where there is none.
  GateSave* CurrentGate() { return Gates.empty() ? nullptr : &Gates.back(); }
  MapSave* FindMap(const MapId& id);
  BattleSave* FindBattle(const BattleId& id);
  // Of the present gate, in their order.
  std::vector<BattleSave*> Battles();
  // The one that comes next; none when all of them are won.
  BattleSave* CurrentBattle();

  // Whoever has won a battle may fight the next one.
  void UnlockNextBattle();
  int CompletedCount(GateObjective objective);
  bool IsObjectiveDone(GateObjective objective);
  bool IsObjectiveClaimable(GateObjective objective);
  // How many are done: with none the gate is shut.
  int PortalLevel();
  bool IsPortalWideOpen() { return PortalLevel() == 3; }
};

}  // namespace game
