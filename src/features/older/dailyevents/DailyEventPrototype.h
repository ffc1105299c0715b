#pragma once

#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/ResourceRatePrototype.h"
#include "battle/sim/UnitEnums.h"
#include "battle/sim/driver/PickupType.h"
#include "data/Table.h"
#include "features/campaign/StoryStages.h"
#include "features/older/chests/ChestPrototype.h"
#include "model/Price.h"

namespace game {

struct EventBattlePrototype : PvEBattlePrototype {
  // These have other names here.
  EventBattlePrototype() {
    RewardGold = Read("go");
    RewardExperiencePoint = Read("xp");
  }

  int RewardGems = Read("ge");
  float BattleTime = Read("bt");  // seconds; 0 is no limit
  float TowerFallsAfter() const override { return BattleTime; }
};

// How much higher the enemies are than the player's level, or than their own rows' rarity.
struct EnemyOffsets : engine::Row {
  std::vector<int> Units = {Read("u1", 0), Read("u2", 0), Read("u3", 0), Read("u4", 0)};
  int Tower = Read("to");
  int Hero = Read("he");
};

// A battle of the day, for which not everybody may come along.
struct DailyEventPrototype : engine::Row {
  std::string Id = Read("_id");
  std::string Title = Read("tt");
  std::string description = Read("ds");
  std::string Hint = Read("hn");
  std::string icon = Read("ic");
  std::string dialogueBG = Read("bg");     // the paper on which it is written
  std::string eventImg = Read("im");       // a picture on it
  std::string displayUnitId = Read("ui");  // who stands before it
  int slots = Read("sl");                  // for soldiers
  bool allowHero = Read("ah");
  int lives = Read("lv");
  int gemCost = Read("gc");  // once they are spent
  std::shared_ptr<ChestPrototype> eventRewardChest = Read("rc");
  std::shared_ptr<EventBattlePrototype> eventBattle = Read("da");
  std::shared_ptr<ResourceRatePrototype> evtResourceRate = Read("rr");  // the player's pots there
  // The player may take one of them along.
  std::vector<PickupType> allowedPickups = Read("ap");
  std::vector<std::string> pickupCosts = Read("pc");  // of each, such as "gem$25"
  // Who was there must rest for so many minutes; for 0 until the event is over.
  bool cooldownEnabled = Read("ce");
  int unitCooldown = Read("uc");
  std::shared_ptr<EnemyOffsets> unitLevelOffsets = Read("lo");
  std::shared_ptr<EnemyOffsets> unitEvoOffsets = Read("eo");
  // Of the peoples, all but those in the first list; of the others, only those in the second. Without peoples
  // the second list counts, if there is one, or else the first.
  std::vector<std::string> restrictedUnits = Read("ru");
  std::vector<std::string> allowedUnits = Read("au");
  std::vector<Race> allowedRaces = Read("ar");

  bool IsThisUnitAllowed(const UnitPrototype& unit) const;
  // As strong as the player, give or take what the event says.
  std::vector<StoryEnemy> Enemies(int playerLevel) const;
  // 5000 gold, where it says nothing else.
  Price PickupCost(PickupType type) const;
};

extern Table<DailyEventPrototype, std::string> DailyEvents;

}  // namespace game
