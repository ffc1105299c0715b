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

float GetShowableAttackSpeedStat(const UnitPrototype& unit) {
  return std::round(unit.BaseAttackRate * GameConfig::Get().ShowAttackSpeedFactor * 100) / 100;
}

static std::string WithAdditions(int value, const HeroData& card, HeroDataKey attribute) {
  return ShowBallteNum(
      engine::RoundToInt(static_cast<float>(value) * (1 + card.GetTotalAttrAddPercent(attribute))));
}

std::string HealthInBattle(const HeroData& card) {
  return WithAdditions(GetShowableHealthStat(*card.UnitProto, card.Level), card, HeroDataKey::HP);
}

std::string DamageInBattle(const HeroData& card) {
  return WithAdditions(GetShowableDamageStat(*card.UnitProto, card.Level), card, HeroDataKey::Attack);
}

}  // namespace game
