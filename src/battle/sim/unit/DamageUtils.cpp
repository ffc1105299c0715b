#include "battle/sim/unit/DamageUtils.h"

#include "battle/actions/AbilityLogic.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/BattleInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/AbilityUtils.h"
#include "data/GameConfig.h"
#include "engine/core/Numbers.h"
#include "engine/core/Static.h"
#include "engine/scene/Battle.h"
#include "foundation/EventManager.h"

namespace game {

namespace {

bool CanCrit() {
  const BattleInstance* battle = StageManager::FindBattle();
  return GameConfig::Get().CritsEnabled && !(battle && battle->HasFlag(BattleFlag::NoCritical));
}

// A unit that has a certain hit in store uses it up.
bool IsCritical(UnitInstance& unit, const AttackOptions& attack) {
  if (!CanCrit()) return false;
  if (unit.Buffs.TakeCharge(BuffType::PointCrit) || attack.ForceCritical) return true;
  return engine::Battle::Random().NextDouble() < unit.CritOdds() * attack.CriticalMultiplier;
}

bool IsGuildBoss(const UnitInstance& unit) {
  const BattleInstance* battle = StageManager::FindBattle();
  return battle && battle->Id.Type == BattleType::GuildBoss && !unit.Army()->IsPlayer &&
         unit.Prototype->UnitType == UnitType::Tower;
}

// What attacker and target bring along. Rates are kept in thousandths.
void ApplyRates(DamageInstance& damage) {
  const UnitInstance &attacker = *damage.Attacker, &target = *damage.Target;
  int rate = attacker.Army()->GetRelicDamageAdd(damage) +
             engine::TruncateToInt(attacker.DamageAddition() * 1000) -
             engine::TruncateToInt(target.DamageReduction() * 1000);
  damage.Amount *= engine::Clamp(1 + static_cast<float>(rate) / 1000, 0.1f, 10);
  damage.Amount *=
      engine::Clamp(1 + attacker.GuildDamageAddition() - target.GuildDamageReduction(), 0.1f, 10);
}

// Resistances are 1 + their share. An amplification counts beside one only.
float ApplyResistance(const PassiveBuffCollection& buffs, float amount, DamageType type) {
  BuffType resistance = type == DamageType::magic ? BuffType::ResistMagic : BuffType::ResistPhysical;
  if (!buffs.HasBuff(resistance)) return amount;
  return std::max(1 - buffs.Product(resistance) + buffs.Product(BuffType::AmpDamage), 0.f) * amount;
}

float ApplyLevelDifference(float amount, int levelsBelow) {
  const std::vector<float>& factors = GameConfig::Get().DamageLevelDiffK;
  if (levelsBelow <= 0 || factors.empty()) return amount;
  return amount * factors[std::min(static_cast<size_t>(levelsBelow), factors.size()) - 1];
}

bool CanBeReflected(const DamageInstance& damage, float amount) {
  return amount > 0 && !damage.IsReflected && damage.Type != DamageType::heal && damage.Attacker &&
         damage.Attacker->Prototype->UnitType != UnitType::Tower;
}

void TakeLife(UnitInstance& target, const DamageInstance& damage, float done) {
  float absorbed = damage.BypassesShields || done <= 0 ? 0 : std::max(0.f, std::min(target.Shields(), done));
  if (absorbed > 0) target.SetShields(target.Shields() - absorbed);
  target.SetLife(target.Life() - (done - absorbed));
}

void SendHitEvents(const DamageInstance& damage) {
  bool isHeal = damage.Type == DamageType::heal;
  if (isHeal) {
    damage.Target->SendEventToBuffs("HEALED");
  } else {
    damage.Target->SendLogicEvent("DAMAGED");
    ApplyAbilitiesToTargets(damage.Target, damage.Target->OnHurtAbilities);
  }
  if (damage.Attacker && damage.IsCritical) damage.Attacker->SendEventToBuffs(isHeal ? "CRIT_HEAL" : "CRIT");
}

void CountGuildDamage(const UnitInstance& target, float done) {
  if (IsGuildBoss(target))
    StageManager::FindBattle()->GuildBossDamage += engine::TruncateToLong(done);
  else if (target.IsGuildRoguelikeBoss)
    StageManager::FindBattle()->GuildRogueLikeBossDamage += engine::TruncateToLong(done);
}

void Fall(UnitInstance& target) {
  if (IsGuildBoss(target)) return target.UpdateGuildBossLevel();
  if (target.IsGuildRoguelikeBoss) return target.UpdateGuildRoguelikeBossLevel();
  target.SetLife(0);  // with a rest of half a point it would go on between life and death
  target.SendLogicEvent("DEAD");
  EventManager::ForceEvent(UnitDeadEvent{&target});
}

}  // namespace

engine::Event<const DamageInstance&, const DamageResult&>& DamageUtils::OnApplied() {
  static engine::Static<engine::Event<const DamageInstance&, const DamageResult&>> event;
  return *event;
}

DamageResult DamageUtils::ApplyUnitDamage(UnitInstance* unit, UnitInstance* target,
                                          const AttackOptions& attack) {
  if (!unit || !target || !target->IsAliveAndViewable()) return {};
  bool isCritical = IsCritical(*unit, attack);
  return ApplyDamage({.Amount = (isCritical ? unit->CritDamage() : unit->Damage()) * attack.Multiplier,
                      .Type = attack.Type.value_or(unit->Prototype->DamageType),
                      .Attacker = unit,
                      .Target = target,
                      .IsCritical = isCritical});
}

DamageResult DamageUtils::ApplyUnitDamageExternal(UnitInstance* unit, UnitInstance* target, float amount,
                                                  std::optional<DamageType> type) {
  if (!unit || !target || !target->IsAliveAndViewable()) return {};
  return ApplyDamage({.Amount = amount,
                      .Type = type.value_or(unit->Prototype->DamageType),
                      .Attacker = unit,
                      .Target = target});
}

DamageResult DamageUtils::ApplyDamage(DamageInstance damage) {
  UnitInstance* target = damage.Target;
  if (!target || !target->IsAliveAndViewable()) return {};
  if (damage.Type != DamageType::heal) {
    if (damage.Attacker && damage.Attacker->IsAliveAndViewable()) ApplyRates(damage);
    if (target->Buffs.HasBuff(BuffType::BossDamageReduction))
      damage.Amount = std::min(
          damage.Amount,
          target->MaxLife() * target->Buffs.ApplyBuff(BuffType::BossDamageReduction, 0, BuffStackType::Max));
  }
  DamageResult result = GetAppliedDamage(damage);
  const float lost = std::max(result.Done, std::min(-target->DamageTaken(), 0.f));
  TakeLife(*target, damage, result.Done);
  if (result.Reflected > 0)
    ApplyDamage({.Amount = result.Reflected,
                 .Type = damage.Type,
                 .Attacker = target,
                 .Target = damage.Attacker,
                 .IsCritical = damage.IsCritical,
                 .IsReflected = true});
  if (result.IsStoppedByPointShield) target->Buffs.TakeChargeOfEach(BuffType::PointShield);
  target->LastHitBy = damage.Attacker;
  target->LastHitDamage = result.Done;
  SendHitEvents(damage);

  if (!target->IsAliveAndViewable() && target->Buffs.HasBuff(BuffType::LastStand)) {
    target->SetLife(1);
    target->Buffs.Clear(BuffType::LastStand);
    target->SendLogicEvent("LAST_STAND");
  }
  CountGuildDamage(*target, result.Done);
  if (!target->IsAliveAndViewable()) Fall(*target);
  OnApplied()(damage, result);
  if (lost != 0) EventManager::QueueEvent(DamageStatisticEvent{damage, lost});
  return result;
}

DamageResult DamageUtils::GetAppliedDamage(const DamageInstance& damage) {
  const UnitInstance* target = damage.Target;
  if (!target || !target->IsAliveAndViewable() || engine::Approximately(damage.Amount, 0)) return {};
  DamageResult result{.IsCritical = damage.IsCritical};
  float amount = -damage.Amount;
  if (damage.Type != DamageType::heal) {
    const PassiveBuffCollection& buffs = target->Buffs;
    if (buffs.HasBuff(BuffType::Invulnerable)) return {};
    if (buffs.HasBuff(BuffType::PointShield)) return {.IsStoppedByPointShield = true};
    float scaled = damage.Amount * buffs.Product(BuffType::IncomingDamageScalar);
    amount = ApplyResistance(buffs, scaled, damage.Type);
    result.Mitigated = scaled - amount;
    if (damage.Attacker) amount = ApplyLevelDifference(amount, target->Level - damage.Attacker->Level);
    if (CanBeReflected(damage, amount)) {
      result.Reflected = amount * buffs.ApplyBuff(BuffType::DamageReflection, 0, BuffStackType::Max);
      amount -= result.Reflected;
    }
  }
  result.Done = std::min(amount, target->Life() + (damage.BypassesShields ? 0 : target->Shields()));
  return result;
}

}  // namespace game
