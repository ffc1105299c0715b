/*
 * Runs the two timed modes of an army, frenzy and overclock, answers questions about its units and
 * cards, and heals or shields its units. Starting a mode stores its level and its end on the
 * battle's clock; SpawnUnit reads the flags for units that come meanwhile, and Update ends a mode
 * whose time has passed. Questions about units on the road go through m_Units, whose references
 * may be empty and are tested before use.
 */
#include "battle/actions/ActiveBuffUtils.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/BattleInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/DamageUtils.h"
#include "data/GameConfig.h"
#include "engine/scene/Battle.h"

namespace game {

namespace {

// Both modes ask this first, so without a running battle a start returns false and changes
// nothing.
bool IsBattleRunning() {
  const BattleInstance* battle = StageManager::FindBattle();
  return battle && battle->IsRunning;
}

// A buff of the mode's level: BUFF_Frenzy_1, BUFF_Overclock_1 …
void ApplyModeBuff(UnitInstance* unit, const char* name, int level) {
  // This one setting decides for both modes whether a tower may carry their buffs, although it is
  // named after frenzy.
  if (unit->Prototype->UnitType != UnitType::Tower || GameConfig::Get().FrenzyAppliedToTowers)
    ActiveBuffUtils::ApplyBuff(unit, nullptr, ActiveBuffUtils::FindTemplate(name + std::to_string(level)));
}

}  // namespace

// --- Frenzy: all its units, and those that come meanwhile, are quicker ---

bool ArmyInstance::StartFrenzyMode(float durationMultiplier, int level) {
  return StartFrenzyModeNew(GameConfig::Get().FrenzyDuration * durationMultiplier, level);
}

bool ArmyInstance::StartFrenzyModeNew(float seconds, int level, UnitInstance* only) {
  if (!IsBattleRunning()) return false;
  Frenzied = true;
  m_FrenzyLevel = level;
  // A second start replaces level and end instead of adding to them, so a short frenzy can cut a
  // longer one off.
  m_FrenzyEnd = engine::Battle::Time() + seconds;
  // Even with `only` the flag holds for the whole army, so units spawned until the end get the
  // buff too.
  if (only)
    ApplyFrenzyModeToUnit(only);
  else
    for (UnitInstance* unit : FindUnits([](const UnitInstance& unit) { return unit.IsAliveAndViewable(); }))
      ApplyFrenzyModeToUnit(unit);
  return true;
}

bool ArmyInstance::ReleaseFrenzyMode() {
  // Tells whether there was a frenzy to end. Only the flag is cleared; buffs already given are not
  // touched here.
  return std::exchange(Frenzied, false);
}

void ArmyInstance::ApplyFrenzyModeToUnit(UnitInstance* unit) {
  ApplyModeBuff(unit, "BUFF_Frenzy_", m_FrenzyLevel);
}

// --- Overclock: mana comes faster, waits are shorter ---

bool ArmyInstance::StartOverclock(float seconds, float manaRate, float cooldownRate, int level) {
  if (!IsBattleRunning()) return false;
  Overclocked = true;
  m_OverclockLevel = level;
  // Unlike frenzy, this gives no buff to the units already on the road. The mana rate works
  // through ResourceRateOf, and new units may get the buff in SpawnUnit.
  m_OverclockManaRate = manaRate;
  m_OverclockCooldownRate = cooldownRate;
  m_OverclockEnd = engine::Battle::Time() + seconds;
  return true;
}

bool ArmyInstance::EndOverclockMode() {
  // The rates are factors that apply whatever the flag says, so they must return to 1 together
  // with it.
  m_OverclockManaRate = m_OverclockCooldownRate = 1;
  return std::exchange(Overclocked, false);
}

void ArmyInstance::ApplyOverclockSpecialToUnit(UnitInstance* unit) {
  ApplyModeBuff(unit, "BUFF_Overclock_", m_OverclockLevel);
}

// --- Questions ---

std::vector<UnitInstance*> ArmyInstance::FindUnits(Test test) const {
  // The result is a list of its own, so a caller's loop stays valid when m_Units changes
  // meanwhile. The pointers in it don't keep the units alive.
  std::vector<UnitInstance*> found;
  for (const auto& unit : m_Units)
    if (unit && test(*unit)) found.push_back(unit);
  return found;
}

int ArmyInstance::CalcUnitCount(Test test) const {
  return static_cast<int>(std::count_if(m_Units.begin(), m_Units.end(),
                                        [test](const auto& unit) { return unit && test(*unit); }));
}

int ArmyInstance::CalcUnitCount(const std::string& id) const {
  return CalcUnitCount([&id](const UnitInstance& unit) { return unit.Prototype->Id == id; });
}

int ArmyInstance::GetAliveUnitsCount() const {
  return CalcUnitCount([](const UnitInstance& unit) { return unit.IsAliveAndViewable(); });
}

int ArmyInstance::CalcUnitPrototypeCount(engine::FunctionRef<bool(const game::UnitPrototype&)> test,
                                         bool includeHero, bool includeTower) const {
  auto count =
      std::count_if(m_SlotRows.begin(), m_SlotRows.end(), [test](Row row) { return row && test(*row); });
  if (includeHero && m_HeroRow && test(*m_HeroRow)) ++count;
  if (includeTower && m_TowerRow && test(*m_TowerRow)) ++count;
  return static_cast<int>(count);
}

float ArmyInstance::CalcUnitsTotalHealth(Test test) const {
  float health = 0;
  for (const auto& unit : m_Units)
    if (unit && test(*unit)) health += unit->Life();
  return health;
}

float ArmyInstance::CalcUnitsTotalHealth() const {
  return CalcUnitsTotalHealth(
      [](const UnitInstance& unit) { return unit.Prototype->UnitType != UnitType::Tower; });
}

float ArmyInstance::CalcUnitTotalHealth(const std::string& id) const {
  return CalcUnitsTotalHealth(
      [&id](const UnitInstance& unit) { return unit.Prototype->Id == id && unit.Life() > 0; });
}

std::vector<ArmyInstance::Row> ArmyInstance::GetAffordableUnits(float inSeconds) const {
  std::vector<Row> rows;
  // A missing hero or a free place needs no test here: CanAffordUnit returns false for null before
  // anything reads the row.
  if (CanSpawnUnit(m_HeroRow, inSeconds)) rows.push_back(m_HeroRow);
  for (Row row : m_SlotRows)
    if (CanSpawnUnit(row, inSeconds)) rows.push_back(row);
  return rows;
}

bool ArmyInstance::CanAffordAnyUnit(bool respectCooldown, float inSeconds) const {
  // The index SlotCount() belongs to the hero, hence `<=`: with four places, 0 to 3 are soldiers
  // and 4 is the hero.
  for (int index = 0; index <= SlotCount(); ++index) {
    Row row = UnitPrototype(index);
    if (respectCooldown ? CanSpawnUnit(row, inSeconds) : CanAffordUnit(row, inSeconds)) return true;
  }
  return false;
}

bool ArmyInstance::IsEnergyEmpty() const {
  return CurrentResources < m_MinUnitCost;
}

bool ArmyInstance::IsUnitAllDead() const {
  // A life of 1 or less counts as dead here, and so does an army that has no units but its tower.
  return CalcUnitCount([](const UnitInstance& unit) {
           return unit.Prototype->UnitType != UnitType::Tower && unit.Life() > 1;
         }) == 0;
}

void ArmyInstance::HealAllUnit(int thousandths, UnitInstance* only) {
  UnitInstance* tower = TowerUnit();
  if (!tower) return;
  // Without `only` the tower heals itself as well. 50 thousandths of a MaxLife of 2000 are 100.
  for (UnitInstance* unit : FindUnits([only](const UnitInstance& unit) { return !only || only == &unit; }))
    DamageUtils::ApplyUnitDamageExternal(
        tower, unit, unit->MaxLife() * static_cast<float>(thousandths) / 1000, DamageType::heal);
}

void ArmyInstance::ShieldAllUnit(int thousandths, UnitInstance* only) {
  if (!TowerUnit()) return;
  for (UnitInstance* unit : FindUnits([only](const UnitInstance& unit) { return !only || only == &unit; })) {
    float shield = unit->MaxLife() * static_cast<float>(thousandths) / 1000;
    // The maximum grows first, so it already includes the new share when SetShields runs. Repeated
    // calls add up.
    unit->MaxShields += shield;
    unit->SetShields(unit->Shields() + shield);
  }
}

}  // namespace game
