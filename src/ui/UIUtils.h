#pragma once

#include <string>

#include "engine/core/Math.h"

namespace game {

enum class AttackRange : int;
enum class AttackTarget : int;
enum class HeroDataKey : int;
enum class MoveSpeed : int;
enum class Race : int;
enum class UnitType : int;

// How the player sees what the tables have as numbers. Terms and drawings of unknown values are "".
class UIUtils {
 public:
  static std::string GetRaceIconBayRce(Race race);  // of the older peoples that of the humans
  static std::string GetTermByRace(Race race);
  // Rarities count from 1 to 4.
  static std::string GetRarityKey(int rarity);
  static engine::Color GetOutLineColorByRarity(int rarity);
  static std::string GetUnitTypeKey(UnitType type);
  static std::string GetAttackRangeKey(AttackRange attackRange);
  static std::string GetAttackTargetKey(AttackTarget target);
  static std::string GetMoveSpeedKey(MoveSpeed moveSpeed);
  static std::string GetAttrI2NameKey(HeroDataKey attribute);
  static std::string GetAttrSpName(HeroDataKey attribute);  // its drawing
  static std::string Percentage(float rate);                // 0.075 is "7.5 %"
};

}  // namespace game
