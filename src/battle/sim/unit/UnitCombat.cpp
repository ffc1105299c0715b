/*
 * Answers the questions a fight asks of a unit: whether it lives, when it may strike again,
 * whether an effect takes hold, and whether it leaves a pickup. Times are points on the battle
 * clock, and cooldowns are worked out from LastAttack when asked, so nothing counts down. Rolls
 * that matter to the fight draw from the battle's random numbers, while pickups draw from the
 * shared ones.
 */
#include "battle/actions/ActiveBuff.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/BattleInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "data/GameConfig.h"
#include "engine/core/Numbers.h"
#include "engine/core/Static.h"
#include "engine/scene/Battle.h"
#include "foundation/EventManager.h"

namespace game {

// Half a point of life or less counts as dead, so a tiny remainder doesn't keep a unit going.
bool UnitInstance::IsAliveAndViewable() const {
  return m_View && Life() > 0.5f;
}

// Last attack at 10 and a rate of 2 leave 0.5 at time 11.5, and 0 from 12 on.
float UnitInstance::GetAttackCooldownRemaining() const {
  return std::max(static_cast<float>(LastAttack + AttackRate() - engine::Battle::Time()), 0.f);
}

void UnitInstance::ApplyAttackDelay() {
  // Moves LastAttack so that just the delay is left: at time 20, with a rate of 2 and a delay of
  // 0.5, it becomes 18.5 and the unit is ready at 20.5. A cooldown still running is left alone.
  if (IsAttackReady()) LastAttack = engine::Battle::Time() - (AttackRate() - AttackDelay());
}

double UnitInstance::GetLastSpecialAbilityProcTimeByIndex(int index) const {
  auto time = m_SpecialTimes.find(index);
  return time == m_SpecialTimes.end() ? LongAgo : time->second;
}

// True means that the roll came out above the chance, so a higher chance makes true rarer. A
// default of 0.1 and one buff of 0.2 with Multiply give 0.3. The number is drawn whatever the
// chance is, which keeps the battle's sequence of draws the same.
bool UnitInstance::ResistanceRoll(float defaultResistChance, BuffType type, BuffStackType stackType) const {
  float chance = defaultResistChance;
  if (Buffs.HasBuff(type)) chance = engine::Clamp(Buffs.ApplyBuff(type, 1, stackType) + chance, 0, 1);
  return engine::Battle::Random().NextDouble() > chance;
}

bool UnitInstance::HasDispellableDebuffs() const {
  for (const auto& [tag, buff] : ActiveBuffTable)
    if (buff && DispellableBuffs::isActiveBuffDispellable(tag)) return true;
  return Buffs.HasBuff(BuffType::PointShield) || Buffs.HasBuff(BuffType::DamageReflection);
}

// One event shared by all units. RollForPickups drops nothing when it answers false.
engine::Event<bool(UnitInstance*)>& UnitInstance::OnPickupPreroll() {
  static engine::Static<engine::Event<bool(UnitInstance*)>> event;
  return *event;
}

// In the story, each enemy card drops its splinter at most once in a battle, and none when it dies with its
// tower.
void UnitInstance::RollForPickups() {
  if (!GameConfig::Get().PickupsEnabled) return;
  if (OnPickupPreroll() && !OnPickupPreroll()(this)) return;
  BattleInstance* battle = StageManager::FindBattle();
  if (!battle || m_HasRolled || battle->Id.Type != BattleType::Story) return;
  // Set before the remaining checks and the roll, so a unit that fails one of them gets no second
  // try.
  m_HasRolled = true;
  int64_t uuid = Uuid();
  if (!m_View || m_Army->Dead || battle->GetRecordCount(uuid) > 0 || battle->GetUnitFragmentDrop(uuid))
    return;
  if (!RollForPickup(PickupType::UnitFragment)) return;
  battle->Odds.ResetTimer(PickupType::UnitFragment);
  // Noted under the card's uuid, which is what the check above asks for when another unit of the
  // same card dies.
  battle->UnitFragmentDrop(uuid, true);
  EventManager::QueueEvent(SpawnPickupEvent{uuid, Prototype, m_View->Position(), PickupType::UnitFragment,
                                            battle->GetPickupItem(uuid, PickupType::UnitFragment).id});
}

// What lies on the road doesn't change the fight, so it has no part in the battle's chance: a recording,
// which knows of no splinters, comes out the same.
bool UnitInstance::RollForPickup(PickupType type) {
  const BattleInstance& battle = *StageManager::FindBattle();
  // The shared random number is drawn only if the flag and the limit allow a pickup.
  return !battle.HasFlag(FlagForNoPickup(type)) &&
         battle.GetTotalCardsPickedUp() < GameConfig::Get().UnitPickupLimit &&
         engine::Random::Shared().NextFloat() < battle.GetPickupItem(Uuid(), type).Probability;
}

}  // namespace game
