#pragma once

#include <string>

#include "model/BaseData.h"

class EquipInfo;

namespace game {

enum class HeroDataKey : int;
enum class Race : int;
struct EquipPrototype;

// A piece of equipment. The player has one of each kind at most, and several cards may wear it.
struct EquipData : BaseData {
  // None, with an error in the log, when the message holds no equipment.
  static std::shared_ptr<EquipData> BuildAEquipData(const ::EquipInfo& equip);
  // Only to be shown, while `isUnLock` is not set.
  EquipData(int equipId, int level, bool isUnLock = false);

  int Level;
  bool IsUnLock;
  const EquipPrototype* const Proto;  // never none

  Race EquipUnitRace() const;
  std::string GetEquipIcon() const;
  // What it adds to an attribute, at its level or some levels on: 0.05 for 5 %.
  float GetEquipAttrRate(HeroDataKey attribute, int levelOffset = 0) const;
};

}  // namespace game
