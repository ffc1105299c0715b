/*
 * Works out a unit's battle numbers in two steps. ResetAllAttrs takes the plain values of the
 * prototype for the level, then InitAllBattleAttr puts on what skins, relics, equipment, guild and
 * buffs bring. The second step multiplies and adds onto what is there, so running it twice without
 * the first would count the bonuses twice; ReCalculateBattleAttr keeps that order. The two boss
 * methods raise the level and go through the same path, which also fills the boss's life again.
 */
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/BattleInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "foundation/EventManager.h"
#include "model/EquipData.h"
#include "model/HeroData.h"
#include "model/RelicSuitData.h"
#include "model/UnitSkinPrototype.h"

namespace game {

float UnitInstance::GetEquipAttrRate(HeroDataKey attribute) const {
  return m_EquipData ? m_EquipData->GetEquipAttrRate(attribute) : 0;
}

// The suit for the unit's race gives its rate in thousandths: 250 becomes 0.25. Without an army or
// a suit it is 0.
float UnitInstance::GetRelicLevelAddRate(HeroDataKey attribute) const {
  if (!m_Army) return 0;
  auto suit = m_Army->Support().Relics.ValueOr(static_cast<int>(Prototype->Race), nullptr);
  return suit ? static_cast<float>(suit->GetTotalAttack(attribute)) / 1000 : 0;
}

// A summoned unit takes the skin data of the one that summoned it, if that id is set. The rates of
// all skins in SkinIdList add up.
float UnitInstance::GetSkinAttrRate(HeroDataKey attribute) const {
  const UnitSkinPrototype* skins =
      UnitSkinDatas.Find(SummonParentProtoID.empty() ? Prototype->BaseUnitId() : SummonParentProtoID);
  float rate = 0;
  if (skins)
    for (int skin : SkinIdList) rate += HeroData::GetSkinAttrRateByType(skins, attribute, skin);
  return rate;
}

void UnitInstance::ResetAllAttrs() {
  m_Damage = Prototype->AttackDamage(Level);
  // The maximum has to be set before SetLife, which caps life at MaxLife(); the same goes for
  // MaxShields and SetShields.
  m_MaxLife = Prototype->Life(Level);
  MaxShields = Prototype->Shields(Level);
  SetLife(m_MaxLife);
  SetShields(MaxShields);
  m_CritOdds = Prototype->CritOdds;
  // Zeroed because InitAllBattleAttr adds to them. The bonuses for attack and move speed are
  // missing here since they are assigned there, not added to.
  m_CriticalDamageK = m_DamageAddition = m_DamageReduction = m_Tenacity = 0;
}

// What the recipes of its guild bring a unit: some help against bosses, others against players.
static UnitBonuses GuildTechIn(const BattleInstance& battle, const ArmyInstance& army) {
  using Tech = GUILD_TECH_EFFECT_TYPE;
  auto tech = [&army](Tech type) { return army.GetTechBattleParamByType(type); };
  // Guild bosses are asked about first, so their recipes win over those for PvP; other battles get
  // an empty set.
  if (battle.Id.Type == BattleType::GuildBoss || battle.Id.IsGuildRogulike())
    return {.CritRate = tech(Tech::BOSS_BATTLE_CRITICAL_RATE),
            .CriticalDamage = tech(Tech::BOSS_BATTLE_CRITICAL_DAMAGE),
            .Tenacity = tech(Tech::BOSS_BATTLE_TENACITY),
            .DamageAddition = tech(Tech::BOSS_BATTLE_EXTRA_DAMAGE),
            .DamageReduction = tech(Tech::BOSS_BATTLE_REDUCE_DAMAGE)};
  if (battle.IsPvP())
    return {.CritRate = tech(Tech::PVP_BATTLE_CRITICAL_RATE),
            .CriticalDamage = tech(Tech::PVP_BATTLE_CRITICAL_DAMAGE),
            .Tenacity = tech(Tech::PVP_BATTLE_TENACITY),
            .DamageAddition = tech(Tech::PVP_BATTLE_EXTRA_DAMAGE),
            .DamageReduction = tech(Tech::PVP_BATTLE_REDUCE_DAMAGE)};
  return {};
}

void UnitInstance::InitAllBattleAttr() {
  const BattleInstance* battle = StageManager::FindBattle();
  if (battle && m_Army) GuildTech = GuildTechIn(*battle, *m_Army);

  using Key = HeroDataKey;
  // All sources go into one sum before multiplying: an attack of 100 with 0.2 from skins and 0.3
  // from equipment becomes 150, not 156. The results of Find are read without a check, so use this
  // only for keys that UnitBonuses::Find knows.
  auto rate = [this](Key key) {
    return GetSkinAttrRate(key) + 1 + GetRelicLevelAddRate(key) + *Relics.Find(key) + GetEquipAttrRate(key) +
           *BattleBuffs.Find(key) + *GvGBuffs.Find(key);
  };
  m_Damage *= rate(Key::Attack);
  float health = rate(Key::HP);
  // Read before the maximum changes. Both are scaled by the same rate, so the share of life stays:
  // 800 of 1000 at a rate of 1.5 becomes 1200 of 1500.
  float life = Life();
  m_MaxLife = MaxLife() * health;
  SetLife(life * health);
  m_AttackSpeedBonus = GetEquipAttrRate(Key::AttackSpeed) + Relics.AttackSpeed + BattleBuffs.AttackSpeed +
                       GvGBuffs.AttackSpeed;
  m_MoveSpeedBonus = GetEquipAttrRate(Key::MoveSpeed) + BattleBuffs.MoveSpeed + GvGBuffs.MoveSpeed;
  m_CriticalDamageK += GetEquipAttrRate(Key::CriticalDamage) + BattleBuffs.CriticalDamage +
                       GuildTech.CriticalDamage + GvGBuffs.CriticalDamage;

  // The passive buffs that it has by now go into the number once for each source. The balance rests on it.
  auto raise = [this](float& number, BuffType buffs, int sources, float bonus) {
    // With buffs adding up to 0.02, 5 sources and a bonus of 0.1, the number rises by 0.2.
    number += static_cast<float>(sources) * Buffs.Sum(buffs) + bonus;
  };
  raise(m_CritOdds, BuffType::CritChance, 5,
        GetEquipAttrRate(Key::CritRate) + BattleBuffs.CritRate + GuildTech.CritRate + GvGBuffs.CritRate);
  raise(m_Tenacity, BuffType::Tenacity, 5,
        GetEquipAttrRate(Key::Tenacity) + BattleBuffs.Tenacity + GuildTech.Tenacity + GvGBuffs.Tenacity);
  raise(m_DamageAddition, BuffType::DamageAddPercent, 4,
        GetEquipAttrRate(Key::DamageAddition) + BattleBuffs.DamageAddition + Relics.DamageAddition +
            GvGBuffs.DamageAddition);
  raise(m_DamageReduction, BuffType::DamageReducePercent, 4,
        GetEquipAttrRate(Key::DamageReduction) + BattleBuffs.DamageReduction + Relics.DamageReduction +
            GvGBuffs.DamageReduction);
}

void UnitInstance::ReCalculateBattleAttr() {
  ResetAllAttrs();
  InitAllBattleAttr();
}

// Needs a running battle. The level goes up first, because ResetAllAttrs reads the prototype's
// values for it.
void UnitInstance::UpdateGuildBossLevel() {
  ++Level;
  ++StageManager::FindBattle()->GuildBossLv;
  ReCalculateBattleAttr();
  EventManager::QueueEvent(GuildBossReviewEvent{Level});
}

void UnitInstance::UpdateGuildRoguelikeBossLevel() {
  ++Level;
  BattleInstance& battle = *StageManager::FindBattle();
  ++battle.GuildRogueLikeBossSoul;
  // Compared with the level just raised: with 3 left, going from 2 to 3 carries on, while going
  // from 3 to 4 ends the game. In that case neither GuildRogueLikeBossLv nor the attributes
  // change, and no event is queued.
  if (battle.GuildRogueLikeBossReaminHp < Level) {
    SendLogicEvent("DEAD");
    StageManager::Instance()->EndGame(m_Army.Get());
    return;
  }
  ++battle.GuildRogueLikeBossLv;
  ReCalculateBattleAttr();
  EventManager::QueueEvent(GuildBossReviewEvent{Level});
}

}  // namespace game
