/*
 * Builds a unit from its prototype, level and army, and gives its current numbers. The constructor
 * settles the base values, with small random differences and the help for the difficulty; the
 * getters then put bonuses and buffs on them at each call, so a buff works as soon as it is in the
 * collection. Life and shields change through SetLife and SetShields, which cap them and note the
 * time that TimeSinceDamage reads. Much depends on the army and the running battle, and either may
 * be absent.
 */
#include "battle/sim/unit/UnitInstance.h"

#include "battle/sim/AttackRangePrototype.h"
#include "battle/sim/MoveSpeedPrototype.h"
#include "battle/sim/RougeGuildBossPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/BattleInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Battle.h"
#include "model/HeroData.h"
#include "model/UnitInventoryItem.h"

namespace game {

namespace {

// Two of a kind are never quite alike.
float DrawVariance(float variance) {
  // A variance of 0.2 gives a factor from 0.9 to 1.1. It draws from the battle's random numbers,
  // so one draw more or less shifts those that follow.
  return engine::Battle::Random().Range(1 - variance * 0.5f, 1 + variance * 0.5f);
}

float ActualRacialChance(const UnitPrototype& row) {
  // Without a battle, or with level 0 for the race, the chance is 0.
  const BattleInstance* battle = StageManager::FindBattle();
  int level = battle ? battle->RacialLevels.ValueOr(row.Race, 0) : 0;
  if (level == 0) return 0;
  if (row.RacialOdds == static_cast<float>(level)) return row.RacialOdds;
  const UnitPrototype* higher = FindUnitPrototype(&row, level);
  return higher ? higher->RacialOdds : 0;
}

// A setting with one value for the easiest battle, and one for the hardest.
float AtDifficulty(const std::vector<float>& range, float difficulty) {
  // A range of 1.5 and 1 gives 1.25 at difficulty 0.5, and 1 at 1 or above. With fewer than two
  // values the factor is 1 and changes nothing.
  return range.size() < 2 ? 1 : glm::mix(range[0], range[1], engine::Clamp(difficulty, 0, 1));
}

}  // namespace

// Points into the object itself, so writing through it changes the bonus. It is null for an
// attribute that has no field here.
float* UnitBonuses::Find(HeroDataKey attribute) {
  switch (attribute) {
    case HeroDataKey::Attack:
      return &Attack;
    case HeroDataKey::HP:
      return &HP;
    case HeroDataKey::AttackSpeed:
      return &AttackSpeed;
    case HeroDataKey::MoveSpeed:
      return &MoveSpeed;
    case HeroDataKey::CritRate:
      return &CritRate;
    case HeroDataKey::CriticalDamage:
      return &CriticalDamage;
    case HeroDataKey::Tenacity:
      return &Tenacity;
    case HeroDataKey::DamageAddition:
      return &DamageAddition;
    case HeroDataKey::DamageReduction:
      return &DamageReduction;
    default:
      return nullptr;
  }
}

UnitInstance::UnitInstance(const UnitPrototype& row, int level, ArmyInstance* army)
    : Prototype(&row),
      Level(level),
      InventoryItem(army ? army->GetUnitInventoryItemByProto(&row) : nullptr),
      Cost(row.BaseSpawnCost),
      UnitWeight(row.UnitWeightScalar),
      RacialChanceInGame(ActualRacialChance(row)),
      m_Army(army) {
  const GameConfig& config = GameConfig::Get();
  // One draw serves both the attack rate and the animation, so both shift by the same factor.
  float haste = DrawVariance(config.UnitAttackSpeedVariance);
  m_AttackRate = haste * row.BaseAttackRate;
  m_AttackAnimScale = haste * row.AttackAnimScale;
  const AttackRangePrototype* range = AttackRanges.Find(row.AttackRange);
  m_AttackRange = range ? range->Range : 0;
  const MoveSpeedPrototype* speed = MoveSpeeds.Find(row.MoveSpeed);
  m_MoveSpeed = DrawVariance(config.UnitMoveSpeedVariance) * (speed ? speed->Speed : 0);
  // Has to come before AdjustForDifficulty, which multiplies the values set here.
  ResetAllAttrs();
  // The listener is bound to this very object, so the unit must not change its address.
  Buffs.UpdateListeners += engine::Bind<&UnitInstance::OnBuffUpdate>(this);
  AdjustForDifficulty();
  // Filling up life in ResetAllAttrs may have noted a time; -1 says again that nothing has
  // happened to the unit yet.
  m_LastDamageStamp = -1;
  if (InventoryItem) SkinIdList = InventoryItem->SkinIDList;
  if (army) m_EquipData = army->GetEquipData(row);
  InitUnitBossType();
}

UnitInstance::~UnitInstance() = default;

// Changes the pointer alone. Inventory item, equipment and difficulty factors stay as the
// constructor took them from the former army.
void UnitInstance::SetArmy(ArmyInstance* army) {
  m_Army = army;
}

int64_t UnitInstance::Uuid() const {
  return m_Army ? m_Army->UnitUuid(Prototype) : 0;
}

// The side of the player gets a little help in easy battles.
void UnitInstance::AdjustForDifficulty() {
  const BattleInstance* battle = StageManager::FindBattle();
  // Towers and units without an army keep their plain values.
  if (!battle || !m_Army || Prototype->UnitType == UnitType::Tower) return;
  const GameConfig& config = GameConfig::Get();
  bool isFriend = !m_Army->Ai;
  float health = AtDifficulty(
      isFriend ? config.SmartDifficultyHealthFactorFriends : config.SmartDifficultyHealthFactorEnemies,
      battle->Difficulty);
  m_MaxLife *= health;
  m_Life = m_MaxLife;
  MaxShields *= health;
  m_Shields = MaxShields;
  m_CritOdds *= AtDifficulty(
      isFriend ? config.SmartDifficultyCritFactorFriends : config.SmartDifficultyCritFactorEnemies,
      battle->Difficulty);
}

void UnitInstance::InitUnitBossType() {
  const BattleInstance* battle = StageManager::FindBattle();
  if (!battle || !m_Army || m_Army->IsPlayer) return;
  const auto* boss = battle->GuildRogueLikeBoss;
  // Of the enemy's units, boss type 1 marks towers and boss type 2 heroes.
  IsGuildRoguelikeBoss = boss && ((boss->BossType == 1 && Prototype->UnitType == UnitType::Tower) ||
                                  (boss->BossType == 2 && Prototype->UnitType == UnitType::Hero));
}

// The factors are added, not multiplied: damage 100 with 1.5, 0.2 and 0.3 gives 200.
float UnitInstance::CritDamage() const {
  return m_Damage * (Prototype->CritDamageK + m_CriticalDamageK + Buffs.Sum(BuffType::CriticalDamage));
}

float UnitInstance::AttackRate() const {
  // A rate is the time between two attacks, so haste divides it: a rate of 2 with bonuses of 1
  // gives 1. The limits keep the divisor above zero; bonuses of -0.9 count as a haste of 0.2. The
  // product comes afterwards and isn't limited.
  float haste = engine::Clamp(1 + m_AttackSpeedBonus + Buffs.Sum(BuffType::AttackRateAdd), 0.2f, 5);
  return m_AttackRate / haste * Buffs.Product(BuffType::AttackRate);
}

float UnitInstance::AttackDelay() const {
  return Prototype->AttackDelay * Buffs.Product(BuffType::AttackRate);
}

// Reads other buff types than AttackRate(): a buff on AttackRate alone changes the pace of the
// blows, but not the animation.
float UnitInstance::AttackAnimScale() const {
  return (m_AttackAnimScale + m_AttackSpeedBonus + Buffs.Sum(BuffType::AttackSpeedAdd)) *
         Buffs.Product(BuffType::AttackSpeed);
}

// The added parts share one sum, and the product works on the whole: a speed of 2 with 0.5 added
// and a product of 0.5 gives 1.5.
float UnitInstance::MoveSpeed() const {
  return m_MoveSpeed *
         (m_MoveSpeedBonus + 1 + Buffs.Sum(BuffType::MoveSpeedAdd) +
          Buffs.Sum(BuffType::EnvironmentMoveSpeed)) *
         Buffs.Product(BuffType::MovementSpeed);
}

float UnitInstance::GetSpacialChanceByIndex(int index) const {
  // An override of 0 counts as well and switches the chance off; a negative one means there is
  // none. It holds for any index.
  if (m_Army && m_Army->SpceialChanceOverride >= 0) return m_Army->SpceialChanceOverride;
  switch (index) {
    case 0:
      return Prototype->SpecialOdds;
    case 1:
      return Prototype->Special1Odds;
    case 2:
      return Prototype->Special2Odds;
    default:
      return 0;
  }
}

int UnitInstance::CurrentAbilityCost() const {
  if (Army() && Army()->IgnoresCosts) return 0;
  const std::vector<int>& costs = Prototype->UnitAbilityCosts();
  if (costs.empty()) return 0;
  // An index outside the list takes the nearest end: with costs 10, 20 and 30, index 5 costs 30
  // and -1 costs 10. The lower limit comes before the cast, which would turn -1 into a huge
  // number.
  return costs[std::min(static_cast<size_t>(std::max(AbilityCostIndex, 0)), costs.size() - 1)];
}

// Capped above but not below, so life can fall under 0. Healing notes the time as well as damage;
// a change too small to matter is stored without it.
void UnitInstance::SetLife(float life) {
  life = std::min(MaxLife(), life);
  if (!engine::Approximately(life, m_Life)) m_LastDamageStamp = engine::Battle::Time();
  m_Life = life;
}

// A share from 0 to 1 in spite of its name: 50 of 200 gives 0.25. The check avoids dividing by
// zero.
float UnitInstance::LifeAsPercent() const {
  float max = MaxLife();
  return engine::Approximately(max, 0) ? 0 : Life() / max;
}

void UnitInstance::SetShields(float shields) {
  shields = std::min(MaxShields, shields);
  // A unit that has no shields must not note a time here.
  if (MaxShields > 0 && !engine::Approximately(shields, m_Shields))
    m_LastDamageStamp = engine::Battle::Time();
  m_Shields = shields;
}

float UnitInstance::ShieldsAsPercent() const {
  return engine::Approximately(MaxShields, 0) ? 0 : m_Shields / MaxShields;
}

float UnitInstance::TimeSinceDamage() const {
  // A negative stamp means no change so far, and the largest float then passes as endlessly long
  // ago.
  return m_LastDamageStamp < 0 ? std::numeric_limits<float>::max()
                               : static_cast<float>(engine::Battle::Time() - m_LastDamageStamp);
}

}  // namespace game
