/*
 * Keeps the time that a card must wait before it can be summoned again. StartCooldown notes the
 * start, UpdateCooldownDurations lets a running wait follow the army's factors, and the getters
 * compute what is left from battle time. An entry without a Start is not waiting. Battles for
 * which HasCommonCooldown holds also make the other cards wait when one is played.
 */
#include "battle/sim/army/ArmyInstance.h"

#include "battle/actions/EnemyAiInstance.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Battle.h"
#include "model/UnitInventoryItem.h"

namespace game {

namespace {

// Against a guild's boss, all cards share one wait, in seconds.
constexpr float CommonCooldown = 5;

bool HasCommonCooldown(const BattleInstance* battle) {
  return battle && (battle->Id.Type == BattleType::GuildBoss || battle->Id.IsGuildVostrel());
}

}  // namespace

float ArmyInstance::GetCoolDown(Row unit) const {
  const Cooldown* cooldown = m_Cooldowns.Find(unit);
  // Modifier is in thousandths: -200 gives 0.8, so 10 seconds become 8. The floor of 0.1 keeps a
  // tenth of the wait, however large the reduction.
  float factor = cooldown ? std::max(static_cast<float>(cooldown->Modifier) / 1000 + 1, 0.1f) : 1;
  float seconds = factor * unit->BaseSpawnCooldown * (Ai ? Ai->CooldownK() : 1) * m_CooldownHackFactor;
  // The hero factor is a speed, hence the division: 2 halves the wait, 0.5 doubles it.
  return unit->UnitType == UnitType::Hero ? seconds / m_HeroCooldownBattleFactor : seconds;
}

float ArmyInstance::CalcCooldownDurationRaw(Row unit) const {
  const BattleInstance* battle = StageManager::FindBattle();
  if (!IsPlayer || !battle) return GetCoolDown(unit);
  if (battle->Id.IsGuildHerosWar()) return GetCoolDown(unit) * 0.5f;
  // In a GuildBoss battle the card summoned last is exempt and waits by its own row; in a
  // IsGuildVostrel battle no card is exempt. A COMMON_CD sum of 500 cuts the 5 seconds to 4.5.
  if (HasCommonCooldown(battle) && (battle->Id.IsGuildVostrel() || unit != m_LastSummoned))
    return CommonCooldown - GetTechBattleParamByType(GUILD_TECH_EFFECT_TYPE::COMMON_CD);
  return GetCoolDown(unit);
}

float ArmyInstance::GetCooldownDuration(Row unit) const {
  const Cooldown* cooldown = m_Cooldowns.Find(unit);
  // A ready unit gets the wait it would have now, a waiting one its stored Duration. The pointer
  // can't be null there, since IsUnitReady says yes to a unit without an entry.
  return (IsUnitReady(unit) ? CalcCooldownDurationRaw(unit) : cooldown->Duration) +
         (cooldown ? cooldown->Penalty : 0);
}

float ArmyInstance::GetCooldownRemaining(Row unit) const {
  const Cooldown* cooldown = m_Cooldowns.Find(unit);
  if (!cooldown || !cooldown->Start || IgnoresCooldowns) return 0;
  return std::max(static_cast<float>(*cooldown->Start + GetCooldownDuration(unit) - engine::Battle::Time()),
                  0.f);
}

bool ArmyInstance::IsUnitReady(Row unit) const {
  const Cooldown* cooldown = m_Cooldowns.Find(unit);
  return !cooldown || !cooldown->Start || IgnoresCooldowns ||
         engine::Battle::Time() > *cooldown->Start + GetCoolDown(unit);
}

void ArmyInstance::ResetUnitCooldown(Row unit) {
  // Clears just the start; Modifier and Penalty stay for the next wait.
  if (Cooldown* cooldown = m_Cooldowns.Find(unit)) cooldown->Start.reset();
}

void ArmyInstance::ResetAllUnitCooldowns() {
  for (const auto& [unit, cooldown] : m_Cooldowns) ResetUnitCooldown(unit);
}

void ArmyInstance::SubtractFromUnitCooldown(Row unit, float seconds) {
  // Moving the start back shortens the wait: a start at 20, less 3 seconds, counts as 17.
  if (Cooldown* cooldown = m_Cooldowns.Find(unit); cooldown && cooldown->Start) *cooldown->Start -= seconds;
}

void ArmyInstance::StartCooldown(Row unit) {
  double now = engine::Battle::Time();
  m_Cooldowns[unit].Start = now;
  if (!HasCommonCooldown(StageManager::FindBattle()) || unit->UnitType == UnitType::Tower) return;
  for (const Card& card : m_Cards) {
    Row other = card->Prototype();
    // Whoever still waits keeps that wait; the common one neither cuts nor extends it.
    if (other == unit || GetCooldownRemaining(other) > 0) continue;
    m_Cooldowns[other].Duration = CalcCooldownDurationRaw(other);
    m_Cooldowns[other].Start = now;
  }
  // It waits as long as its own row says.
  m_LastSummoned = unit;
  // Must come after m_LastSummoned is set, or a GuildBoss battle would give this unit the common
  // wait.
  m_Cooldowns[unit].Duration = CalcCooldownDurationRaw(unit);
}

// A wait that is under way follows a change of the army's factors little by little.
void ArmyInstance::UpdateCooldownDurations(float seconds) {
  const BattleInstance* battle = StageManager::FindBattle();
  if (battle && battle->Id.Type == BattleType::GuildBoss) return;
  float whole = GameConfig::Get().CooldownUnitCountLerpTime;
  // With a lerp time of 2 seconds, a step of 0.1 gives 0.05, so a Duration of 10 heading for 6
  // becomes 9.8. A lerp time of 0 jumps at once.
  float part = whole <= 0 ? 1 : engine::Clamp(seconds / whole, 0, 1);
  for (auto& [unit, cooldown] : m_Cooldowns) {
    if (IsUnitReady(unit)) continue;
    cooldown.Duration = glm::mix(cooldown.Duration, CalcCooldownDurationRaw(unit), part);
    // Start is set here, as units without one were skipped as ready. A rate of 1.5 moves it back
    // by half the step, so the wait runs 1.5 times as fast; rates below 1 don't slow it.
    if (Overclocked) *cooldown.Start -= std::max(m_OverclockCooldownRate - 1, 0.f) * seconds;
  }
}

}  // namespace game
