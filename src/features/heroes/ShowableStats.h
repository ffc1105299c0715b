#pragma once

#include <string>

namespace game {

struct HeroData;
struct UnitPrototype;

// The numbers that a player sees of a unit. Settings may make them larger than those of the rules.
int GetShowableHealthStat(const UnitPrototype& unit, int level);
int GetShowableDamageStat(const UnitPrototype& unit, int level);

// What a card brings into battle, with all that its gear, relics and skins add; written as it is there.
std::string HealthInBattle(const HeroData& card);
std::string DamageInBattle(const HeroData& card);
float GetShowableAttackSpeedStat(const HeroData& card);  // seconds between two blows

}  // namespace game
