/*
 * Listens for applied damage and turns it into floating numbers. OnDamage either shows a number at
 * once or adds the blow to a sum for its side and stretch of road; OnLateUpdate later shows each
 * sum and drops it. The order of the checks in OnDamage decides which treatment a blow gets.
 */
#include "battle/view/DamageNumbers.h"

#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/unit/DamageUtils.h"
#include "battle/sim/unit/UnitInstance.h"
#include "battle/view/FloatingTextManager.h"
#include "battle/view/Ranks.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "settings/SettingUtil.h"

namespace game {

namespace {

constexpr float Small = 0.9f, Middle = 1.15f, Large = 1.4f, Lucky = 1.7f;  // sizes

float SizeOf(float amount) {
  return amount < 60 ? Small : amount < 200 ? Middle : Large;
}

bool IsSoldier(const UnitInstance* unit) {
  // Damage without an attacker counts as a soldier's, so it can be summed.
  return !unit || unit->Prototype->UnitType == UnitType::Unit;
}

}  // namespace

engine::Vector3 DamageNumbers::AboveHead(const UnitInstance& unit) {
  constexpr float aboveBar = 0.5f;
  return Ranks::PlaceOf(unit) + engine::Vector3(0, std::min(unit.YRadius(), 3.f) + aboveBar, 0);
}

void DamageNumbers::OnEnable() {
  if (SettingUtil::GetShowDamageText())
    DamageUtils::OnApplied() += engine::Bind<&DamageNumbers::OnDamage>(this);
}

void DamageNumbers::OnDisable() {
  // Done whatever the setting says now, as it may have changed since OnEnable.
  DamageUtils::OnApplied() -= engine::Bind<&DamageNumbers::OnDamage>(this);
}

// The letters of the numbers are drawn before the first blow.
void DamageNumbers::OnStart() {
  constexpr engine::Vector3 unseen(1000, 0, 0);
  for (float size : {Small, Middle, Large, Lucky})
    for (TextType type : {TextType::Dealt, TextType::Suffered})
      FloatingTextManager::Float("-+,0123456789", unseen, type, size);
}

void DamageNumbers::OnDamage(const DamageInstance& damage, const DamageResult& result) {
  const UnitInstance* target = damage.Target;
  const bool isBlocked = result.Done == 0 && damage.Amount > 0;
  // A result of 0.3 rounds to zero and is dropped, not even summed, while a fully blocked blow
  // goes on and shows its zero.
  if (!target || !target->View() || (engine::RoundToInt(result.Done) == 0 && !isBlocked)) return;
  const engine::Vector3 place = AboveHead(*target);
  if (result.Done < 0) {
    if (!IsSoldier(target)) Show(-result.Done, TextType::Gained, place, Middle);
    return;
  }
  const TextType type = target->Army()->IsPlayer ? TextType::Suffered : TextType::Dealt;
  if (damage.IsCritical) {
    Show(result.Done, type, place, Lucky);
    return FloatingTextManager::Float("BattleUI/Crit", place, TextType::Text);
  }
  if (!IsSoldier(damage.Attacker)) return Show(result.Done, type, place, Large);
  if (!IsSoldier(target) || isBlocked) return Show(result.Done, type, place, SizeOf(result.Done));
  constexpr float stretch = 1.5f;
  // Positions from 3 to just under 4.5 share stretch 2. Rounding down keeps -0.5 in stretch -1,
  // apart from 0.5 in stretch 0.
  Sum& sum = m_Sums[{type, engine::FloorToInt(place.x / stretch)}];
  // Only positive results get here, so zero marks a new sum. Later blows do not move Since: the
  // number is due 0.4 s after the first blow, at the place of the last.
  if (sum.Amount == 0) sum.Since = engine::Clock::GameTime();
  sum.Amount += result.Done;
  sum.Place = place;
}

void DamageNumbers::OnLateUpdate() {
  std::erase_if(m_Sums, [](const auto& entry) {
    constexpr double pause = 0.4;
    const auto& [key, sum] = entry;
    if (engine::Clock::GameTime() - sum.Since < pause) return false;
    Show(sum.Amount, key.first, sum.Place, SizeOf(sum.Amount));
    return true;
  });
}

void DamageNumbers::Show(float amount, TextType type, engine::Vector3 place, float size) {
  const char* sign = type == TextType::Dealt ? "" : type == TextType::Suffered ? "-" : "+";
  FloatingTextManager::Float(sign + engine::Format("{0:n0}", engine::RoundToInt(amount)), place, type, size);
}

REGISTER(DamageNumbers)

}  // namespace game
