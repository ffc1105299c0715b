#pragma once

#include <string>
#include <vector>

#include "battle/actions/TargetingUtils.h"

// What nobody asks of these classes any more, under the name of each.
namespace game {

class ArmyInstance;
struct UnitPrototype;
enum class ResourceType : int;

class OlderAiUtils {
 public:
  using Units = std::vector<UnitInstance*>;

  static bool HasAiHint(const UnitPrototype& row, const std::string& hint);
  static bool ContainsMapwideDamageUnits(const Units& units);
  static float GetTotalManaCostOfUnits(const Units& units);
  static float GetTotalManaCostFromRemainingHealthOfUnits(const Units& units);
  // Its front line is broken, or it has none.
  static bool IsTowerInDanger(const ArmyInstance& army);
  static bool IsArmyControlledByAI(const ArmyInstance& army);
};

class OlderTargetingUtils {
 public:
  using Units = TargetingUtils::Units;

  // 0 without any.
  static float GetAverageUnitPosition(const Units& units);
};

// Names of sprites for the card of a unit.
class OlderUnitPrototype {
  using Row = const UnitPrototype&;

 public:
  static std::string QualityFrame(Row row);
  static std::string QualityFrame_InArmy(Row row) { return QualityFrame(row); }
  static std::string QualityFrame_InBag(Row row);
  static std::string QualityFrame_InInfo(Row row);
  static std::string FrameBgGrey_InArmy(Row row);
  static std::string FrameBgGrey_InBag(Row row);
  static std::string HeadBg(Row row);
  static std::string BgGrey(Row row) { return HeadBg(row); }
};

class OlderStageManager {
 public:
  static bool IsGuildRogueLike();          // with soldiers that take turns
  static bool IsGuildRoguLike_HeroWars();  // with heroes only
  // What the next revival costs.
  static int GetReviveCost(bool isPvP);
  static ResourceType GetReviveCostCurrency(bool isPvP);
};

}  // namespace game
