#pragma once

#include "engine/core/EnumTable.h"

namespace game {

ENUM(Race, NAMED(None, "NULL"), human, orc, elf, evil, ice, medieval = 990, undead, robot, jade, invaders);
ENUM(UnitType, Hero = 1, Tower, Unit);
ENUM(UnitRole, DPS, Interceptor, Tank, Healer, Linebreaker, Error);
ENUM(UnitQualityLevels, Mascot, Common, Rare, Epic);
ENUM(AttackTarget, ground, sky, all, sky_and_tower);
ENUM(AttackRange, melee, extendedMelee, shortRanged, mediumRanged, longRanged, mapwideRanged);
ENUM(DamageType, physical, magic, heal);
ENUM(MoveType, ground, sky);
ENUM(MoveSpeed, fastest, faster, fast, medium, slow, slower, stationary);
ENUM(UnitAttackType, ATTACK, SUMMON, HEAL, SHIELD);
// How features choose units: with each goes a text, such as the name of the race.
ENUM(UnitSelectorType, AnyUnit = -1, AnyUnlockedUnit, Race = 10, CreatureOfRace, HeroOfRace, TowerOfRace,
     UnitByUnitType = 20, Creature, UnitByUnitRole, UnitByBaseId = 30, UnitById);

}  // namespace game
