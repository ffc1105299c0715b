#pragma once

#include <string>

#include "model/BaseData.h"
#include "model/RelicSuitData.h"

class BattleHero;
class Hero;

namespace game {

class UnitInventoryItem;
enum class HeroOccupyType : int;
struct EquipData;
struct UnitPrototype;
struct UnitSkinPrototype;

// The attributes that skins, relics and equipment raise. Their tables have the same numbers.
ENUM(HeroDataKey, Attack = 1, HP, AttackSpeed, MoveSpeed, AttackRange, CritRate, CriticalDamage, Tenacity,
     DamageAddition, DamageReduction, SummonLevel, AttackTarget, Cost);

// A card that nobody here owns: of an enemy, of another player, or a preview.
struct LocalHero {
  std::string HeroId;
  int Level = 1, Star = 1, WearSkin = 1;
  int EquipId = 0, EquipLevel = 0;
  std::vector<int> SkinIds;                  // which its owner has
  std::shared_ptr<const RelicSuits> Relics;  // of its owner; none for the player's own
};

// A hero, a tower or a soldier.
struct HeroData : UniqueData {
  // None, with an error in the log, when the message holds no card.
  static std::shared_ptr<HeroData> BuildAHeroData(const ::Hero& card);
  explicit HeroData(const ::Hero& card);
  void Update(const ::Hero& card);

  // Its Uuid is 0.
  static std::shared_ptr<HeroData> CreateALocalHeroDataByConfigId(LocalHero hero);
  static std::shared_ptr<HeroData> CreateALocalHeroDataByConfigId(const ::BattleHero& hero,
                                                                  std::shared_ptr<const RelicSuits> relics);

  std::string HeroId;  // of its row
  int Level, Star;
  bool IsLock = false;
  int WearSkin = 1;           // counted from 1
  int WearEquipConfigId = 0;  // 0 for none

  const UnitPrototype* UnitProto;  // at its star; never none
  bool IsTemp() const { return Uuid == 0; }
  bool IsHero() const;
  bool IsTower() const;
  bool IsSolider() const;
  int MaxLevel() const;
  static int MaxStar();

  // At its level, without what it wears.
  int Attack() const;  // of one blow
  int HP() const;
  int SummonLevel() const;
  // In mana, with what the relics of its owner take off.
  int SpawnCost() const;

  // None when there is no such row.
  const game::UnitSkinPrototype* UnitSkinPrototype() const;
  std::string NowWearSkinName() const;
  std::string HeroIcon() const;

  // Its row numbers of equipment, as the table has them.
  std::vector<int> CanWearEquipList() const;
  // What it wears, or else could wear; none when nothing suits it.
  std::shared_ptr<game::EquipData> EquipData() const;

  // What is added to an attribute: 0.05 for 5 %.
  float GetSkinAttrAddPercent(HeroDataKey attribute) const;
  float GetRelicAttrAddPercent(HeroDataKey attribute) const;
  float GetEquipAttrAddPercent(HeroDataKey attribute) const;
  float GetTotalAttrAddPercent(HeroDataKey attribute) const;
  static float GetSkinAttrRateByType(const game::UnitSkinPrototype* skins, HeroDataKey attribute,
                                     int skinIndex);

  // What keeps it from being used up, and what keeps it from changing its equipment.
  HeroOccupyType GetHeroOccupyType() const;
  HeroOccupyType GetHeroAllOccupyType() const;

  // As an army takes it; none when the tables don't know the unit.
  std::shared_ptr<UnitInventoryItem> Unit() const;

 private:
  HeroData(int64_t uuid, std::string heroId, int level, int star);

  // The relics that help it; none when there is no such suit.
  std::shared_ptr<RelicSuitData> RelicSuit() const;

  // The skin if the unit has it, otherwise the first one.
  int SkinOrFirst(int skin) const;

  // Of a card with Uuid 0.
  int m_EquipLevel = 0;
  std::vector<int> m_SkinIds;
  std::shared_ptr<const RelicSuits> m_Relics;
};

}  // namespace game
