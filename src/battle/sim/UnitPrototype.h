#pragma once

#include <span>

#include "battle/sim/UnitEnums.h"
#include "data/Table.h"
#include "engine/core/Math.h"
#include "engine/core/Text.h"
#include "engine/io/Row.h"

namespace game {

struct EscalatingCost;

// How cards of one quality are decorated.
struct UnitQualityLook {
  engine::Color32 FontEffectColor, QualityFontColor;
  const char *BigBackGround = "", *LeftLine = "", *RightLine = "", *BaoShi = "";  // sprites
  bool IsShowSkeleton = false;
};

// A tower, a hero or a soldier. A unit has a base row, and a row for each higher rarity that names it in
// BaseUnit.
struct UnitPrototype : engine::Row {
  UnitPrototype();

  std::string Id = Read("id");
  std::string BaseUnit = Read("baseUnit");
  int IntBaseUnitId = Read("baseUnitID");
  std::string LocKey = Read("locKey");
  std::string UnitDescription = Read("unitDescription");
  std::string SpecialAttackDescriptionLockey = Read("attackDescription");
  std::vector<std::string> AttackDescription = Read("attackDescription");
  std::string HeadIcon = Read("icon");

  game::UnitType UnitType = Read("unitType", game::UnitType::Unit);
  game::UnitRole UnitRole = RoleOf(Read("unitRole", ""));
  game::Race Race = Read("race");
  int Rarity = Read("rarity", 1);
  UnitQualityLevels QualityLevel = Read("qualityLevel", UnitQualityLevels::Common);
  int Quality = static_cast<int>(QualityLevel) + 1;
  int MaxLevel = Read("maxLevel");
  int StarUnlock = Read("starUnlock");
  int PvpUnlock = Read("pvpUnlock");
  std::vector<int> UnlockStage = Read("unlockStage");
  bool IsCollectable = Read("collectable");
  int CanEvolve = Read("canEvolve");
  int SummonLevel = Read("summonLevel");
  int IndexShowType = Read("indexShowType");
  int Sort = Read("sort", 1);
  float RandomBuyWeight = Read("randomBuyWeight");
  float PvpFakeArmyWeight = Read("pvpFakeArmyWeight");

  // At level 1. The curves tell the factors of the higher levels, and settings change all units alike.
  int BaseLife = Read("baseLife");
  int BaseShields = Read("baseShields");
  float BaseDPS = Read("baseDps");  // damage in a second
  std::string LifeLevelCurve = Read("lifeLevelCurve");
  std::string ShieldLevelCurve = Read("shieldLevelCurve");
  std::string DPSLevelCurve = Read("dpsLevelCurve");

  float BaseAttackRate = Read("baseAttackRate");  // seconds between two attacks
  float AttackDelay = Read("attackDelay");        // seconds
  game::AttackTarget AttackTarget = Read("attackTarget", game::AttackTarget::ground);
  game::AttackRange AttackRange = Read("attackRange", game::AttackRange::melee);
  game::DamageType DamageType = Read("damageType", game::DamageType::physical);
  game::UnitAttackType UnitAttackType = Read("unitAttackType", game::UnitAttackType::ATTACK);
  float CritOdds = Read("critChance");
  float CritDamageK = Read("critMultiplier");
  float RacialOdds = Read("racialChance");
  float SpecialOdds = Read("special");
  float Special1Odds = Read("Special1");
  float Special2Odds = Read("Special2");
  std::string AbilityId = Read("ability");
  std::string BuffTable = Read("buffTable");

  MoveType MovementType = Read("movementType", MoveType::ground);
  game::MoveSpeed MoveSpeed = Read("moveSpeed", game::MoveSpeed::medium);
  int BaseSpawnCost = Read("baseSpawnCost");                 // mana
  float BaseSpawnCooldown = Read("baseSpawnCooldown", 1.f);  // seconds
  float UnitWeightScalar = Read("unitWeight");

  // What the army AI thinks of it.
  float BaseAggro = Read("baseAggro");
  float AiLifeK = Read("aiLifeK");
  float AiDamageK = Read("aiDamageK");
  float AiHealK = Read("aiHealK");
  std::vector<std::string> AiHints = engine::Split(Read("aiHints", ""), ",");

  // What it may drop when it dies.
  float ManaRewardChance = Read("manaPickupChanceScalar");
  float FrenzyRewardChance = Read("frenzyPickupChanceScalar");
  float CharmRewardChance = Read("charmPickupChanceScalar");
  float RepulseRewardChance = Read("repulsePickupChanceScalar");
  float FreezeRewardChance = Read("freezePickupChanceScalar");
  float GoldRewardChance = Read("goldPickupChanceScalar");
  float UnitRewardChance = Read("unitPickupChanceScalar");
  float TimeRewardChance = Read("timePickupChanceScalar");

  std::string OverrideTemplateId;  // of the row whose model it uses; "" is its own
  float VisualScale = Read("visualScale", 1.f);
  float AttackAnimScale = Read("attackAnimScale", 1.f);
  int SortOverride = Read("sortOverride");
  std::vector<int> Offset = Read("offset");
  float UIScale = Read("UIScale");

  const std::string& BaseUnitId() const { return BaseUnit.empty() ? Id : BaseUnit; }
  // The row itself if it has no other base. None if there is no such row.
  const UnitPrototype* BaseUnitPrototype() const;
  // Of its ability: one after another, the last one again and again.
  const std::vector<int>& UnitAbilityCosts() const;

  // --- Its card: names of sprites ---
  std::string ClassIcon() const;
  std::string RaceIcon() const;
  const UnitQualityLook& QualityLook() const;

  // While the settings exchange rarities, a row takes over everything but its name from another one of its
  // unit.
  static void Complete(std::span<UnitPrototype> rows);

  float DPS(int level) const;
  float AttackDamage(int level) const;  // of one blow
  float Life(int level) const;
  float Shields(int level) const;

  // Whether a selector chooses it. Of base ids and ids there may be several: "oda_01, quill_01".
  bool Matches(UnitSelectorType selector, const std::string& selectorId) const;

  // Whom the player can have. Others only stand against him.
  bool IsInGallery() const { return IndexShowType == 1; }

  // Whose task it is to stand in front. Heroes and towers are hit, too, but are there for other things.
  bool IsGuard() const { return UnitType == game::UnitType::Unit && UnitRole == game::UnitRole::Tank; }

  // For the older cards: the prices of a higher rarity and of a higher level, or none; and whether the player
  // has enough stars to be shown this unit.
  const EscalatingCost* EvolveCost() const;
  const EscalatingCost* UpgradeCost() const;
  bool CanBeRevealAt(int playerStarsCount) const {
    return IsCollectable && StarUnlock > 1 && StarUnlock <= playerStarsCount;
  }

 private:
  static game::UnitRole RoleOf(const std::string& name);
};

extern Table<UnitPrototype, std::string> Units;

// The same unit at another rarity; at its own when that is negative.
const UnitPrototype* FindUnitPrototype(const UnitPrototype* unit, int rarity);
const UnitPrototype* FindUnitPrototypeByIntBaseUnitId(int id);
// The higher rarities of a unit, without its base row.
std::vector<const UnitPrototype*> FindAllUnitPrototype(const UnitPrototype* unit);

}  // namespace game
