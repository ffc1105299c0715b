#pragma once

#include <string>
#include <vector>

#include "engine/io/Json.h"
#include "model/Price.h"

namespace game {

struct ChestPrototype;

// A chest in the store. It gets dearer with each purchase.
struct ChestEntry {
  explicit ChestEntry(const ChestPrototype* chest) : Chest(chest) {}
  explicit ChestEntry(const engine::Json& saved);
  engine::Json ToJson() const;

  const ChestPrototype* Chest;  // none when the table doesn't have it any more
  int CostIndex = 0;
  game::Price Price() const;
};

// The few chests that the store has now: PlayerData::Get().Record<GachaTracking>().
class GachaTracking {
 public:
  std::vector<ChestEntry> Chests;

  // Since the player last came. Somebody who has just bought there would like to know that there are others.
  bool HasUnseen = false, HadBoughtRecently = false;
  void OnVisited();

  // Makes sure that there are some.
  void Validate();
  // Other ones. Where a people's chest stood, there is another one, too.
  void ResetChests();
  // Resets them on each new day.
  void OnPeriodicRefresh();
  int64_t LastRefresh = 0;  // by the server's clock

  engine::Json ToJson() const;
  static GachaTracking FromJson(const engine::Json& saved);
};

class RewardChestUtils {
 public:
  // One of them, as often as their weights say. None when there is none of them.
  static const ChestPrototype* PickChest(const std::vector<std::string>& chestIds);
  // Chests for the store, each with tags of its own.
  static std::vector<const ChestPrototype*> PickGachaChests(
      const std::vector<const ChestPrototype*>& chestsToIgnore);
};

}  // namespace game
