/*
 * Turns the values of units and cards into the numbers that players see, with factors from
 * GameConfig. For cards, what their attributes add comes on top.
 */
#include "features/heroes/ShowableStats.h"

#include "battle/sim/UnitPrototype.h"
#include "data/GameConfig.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "foundation/NumberTexts.h"
#include "model/HeroData.h"

namespace game {

int GetShowableHealthStat(const UnitPrototype& unit, int level) {
  return engine::RoundToInt(unit.Life(level) * GameConfig::Get().ShowHealthFactor);
}

int GetShowableDamageStat(const UnitPrototype& unit, int level) {
  return engine::RoundToInt(unit.AttackDamage(level) * GameConfig::Get().ShowDamageFactor);
}

static std::string WithAdditions(int value, const HeroData& card, HeroDataKey attribute) {
  // The addition is a fraction: 0.25 makes 250 of 200. The value that comes in has already been
  // rounded once.
  return ShowBallteNum(
      engine::RoundToInt(static_cast<float>(value) * (1 + card.GetTotalAttrAddPercent(attribute))));
}

std::string HealthInBattle(const HeroData& card) {
  return WithAdditions(GetShowableHealthStat(*card.UnitProto, card.Level), card, HeroDataKey::HP);
}

std::string DamageInBattle(const HeroData& card) {
  return WithAdditions(GetShowableDamageStat(*card.UnitProto, card.Level), card, HeroDataKey::Attack);
}

float GetShowableAttackSpeedStat(const HeroData& card) {
  // Additions divide the time instead of multiplying it: 1.5 seconds with 0.5 added become 1
  // second.
  const float seconds =
      card.UnitProto->BaseAttackRate / (1 + card.GetTotalAttrAddPercent(HeroDataKey::AttackSpeed));
  // Keeps two decimals: with a factor of 1, 0.876 becomes 87.6, then 88, then 0.88.
  return std::round(seconds * GameConfig::Get().ShowAttackSpeedFactor * 100) / 100;
}

}  // namespace game
