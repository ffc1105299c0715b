#pragma once

#include <string>
#include <vector>

#include "engine/io/Json.h"

namespace game {

enum class ResourceType : int;
struct EscalatingCost;
struct UnitPrototype;

// A card as an army takes it. The older card screens also collect and upgrade them.
class UnitInventoryItem {
 public:
  explicit UnitInventoryItem(const UnitPrototype* unit, int level = 1, int64_t uuid = 0);

  int64_t Uuid;  // of the player's card; 0 for others
  int Level;
  int SkinID = 1;
  std::vector<int> SkinIDList;
  int WearEquipId = 0, WearEquipLevel = 0;
  int FinalCost;  // mana, with what the battle adds
  void ModifyUnitCost(int added) { FinalCost += added; }

  // A locked card shows its base row.
  const UnitPrototype* Prototype() const;
  int Rarity() const;
  static constexpr int MaxRarity = 5;
  int MaxLevel() const;

  // --- Collecting ---
  int CardCount = 0;
  int LastViewedCardCount = 0;
  bool StarLocked = false;  // can't be unlocked or evolved yet
  bool CardLocked = false;  // has yet to be unlocked
  float BuyRandomWeightK;   // from 0 to 1
  void AddCards(int quantity);
  int CumulativeCardCount() const;  // with those spent on its rarity
  int CalcPotentialRarity() const;  // if all its cards were spent

  // The price of a step, or -1 when there is none.
  int CalcUnlockCost() const;
  int CalcEvolveCost() const;
  int CalcUpgradeCost() const;
  ResourceType CalcEvolveResourceType() const;
  ResourceType CalcUpgradeResourceType() const;
  // With `showAlert` the player hears what is missing.
  bool CanUnlock(bool showAlert) const;
  bool CanEvolve(bool showAlert) const;
  bool CanUpgrade(bool showAlert) const;
  // The steps themselves, once they are paid.
  void ProcessUnlock();
  void ProcessEvolve();
  void ProcessLevelUp() { ++Level; }

  // --- Fatigue ---
  int64_t FatigueEnds = 0;  // by the server's clock, in ticks of 100 ns since the year 1
  int LastSquadIndex = 0;
  bool IsFatigued() const;
  void ResetFatigue();

  engine::Json ToJson() const;
  // None when there is no such unit.
  static std::shared_ptr<UnitInventoryItem> FromJson(const engine::Json& json);

 private:
  friend class UnitInventory;
  bool CanPay(int amount, bool showAlert) const;
  void OnRarityChanged();

  const UnitPrototype* m_Prototype;
};

// The player lacks cards of a unit for a step.
struct InsufficientUnitsEvent {
  std::string BaseUnitId;
  int Amount;
};

}  // namespace game
