#pragma once

#include <string>

namespace game {

enum class GateObjective : int;
enum class ResourceType : int;
struct BattleSave;
struct MapId;
struct TrainSlotData;
struct UnitPrototype;

// A change of what the older game keeps of the player on his device. It happens, or it is refused and nothing
// has changed.
//   if (SpendUnitCardChange.CanExecute(unit, 5)) …
//   if (!SpendUnitCardChange.Execute(unit, 5)) …
template <class... Args>
struct PlayerChange {
  bool (*CanExecute)(Args... args);
  void (*Change)(Args... args) = nullptr;  // none for what is always refused

  bool Execute(Args... args) const {
    if (!CanExecute(args...)) return false;
    Change(args...);
    return true;
  }
};

// --- Gold and gems, in the purses of PlayerResourceHandler ---
extern const PlayerChange<ResourceType, int> GrantFreeResourceChange, GrantPaidResourceChange,
    SpendResourceChange;

// --- Cards, lives, and how tired the cards are ---
extern const PlayerChange<const UnitPrototype&, int> GrantUnitCardsToPlayerChange, SpendUnitCardChange;
extern const PlayerChange<int> ModifyLivesChange;
extern const PlayerChange<int> GrantEnergyChange;  // only -1, for all that there is

// --- Squads, counted from 0, and benches ---
extern const PlayerChange<int> AddSquadSlotChange;
extern const PlayerChange<TrainSlotData&> AddTrainingSlotChange, ForceTrainingCompleteChange;
extern const PlayerChange<TrainSlotData&, int> AssignTrainingChange;  // to a squad

// --- Old maps: with the mark comes what it stands for ---
extern const PlayerChange<const MapId&, GateObjective> MarkGateObjectiveClaimedChange;
extern const PlayerChange<const MapId&> MarkMapRewardClaimedChange;
extern const PlayerChange<BattleSave&> PvEBattleWonChange;

// --- League, lessons, history ---
extern const PlayerChange<int> UpdateLeagueScoreChange;
extern const PlayerChange<> ResetLeagueScoreChange;
extern const PlayerChange<const std::string&> MarkOBStepCompleteChange;
extern const PlayerChange<> MarkDailyRewardClaimedChange;
extern const PlayerChange<> PlayerLevelUpChange;  // tells everybody of a level that he has just reached

// --- Always refused: the server alone changes experience and stamina, and nobody keeps the others ---
extern const PlayerChange<int> ModifyXPChange, SpendEnergyChange, ModifyBattleXPChange, ModifySPChange,
    ResetBattleLevel;

}  // namespace game
