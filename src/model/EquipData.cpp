/*
 * Describes one piece of equipment by its row and level: whose it is, how it looks and what it
 * adds to an attribute. The values are worked out on each call, so a change of Level shows at
 * once.
 */
#include "model/EquipData.h"

#include "battle/sim/UnitPrototype.h"
#include "data/LevelCurve.h"
#include "engine/core/Numbers.h"
#include "foundation/LoggerHelper.h"
#include "model.pb.h"
#include "model/EquipPrototype.h"

namespace game {

std::shared_ptr<EquipData> EquipData::BuildAEquipData(const ::EquipInfo& equip) {
  if (equip.configid() > 0) return std::make_shared<EquipData>(equip.configid(), equip.level(), true);
  LoggerHelper::Error("Try Build EquipData but Proto Data Invalid. configId <= 0");
  return nullptr;
}

EquipData::EquipData(int equipId, int level, bool isUnLock)
    : BaseData(BaseType::Equip, equipId), Level(level), IsUnLock(isUnLock), Proto(&EquipDatas[equipId]) {
  // An unknown id leaves Proto at an empty row with Id 0; the record can still be used and has no
  // icon or attributes.
  if (Proto->Id == 0) LoggerHelper::Error("there is no equipment " + std::to_string(equipId));
}

Race EquipData::EquipUnitRace() const {
  const UnitPrototype* unit = FindUnitPrototypeByIntBaseUnitId(ConfigId);
  return unit ? unit->Race : Race::None;
}

std::string EquipData::GetEquipIcon() const {
  constexpr int improvedLook = 20;
  if (Proto->IconList.size() < 2) return "";
  // Levels up to 19 show the first icon, 20 and above the second.
  return Proto->IconList[Level < improvedLook ? 0 : 1];
}

float EquipData::GetEquipAttrRate(HeroDataKey attribute, int levelOffset) const {
  for (size_t i = 0; i < Proto->AttrList.size(); ++i) {
    if (Proto->AttrList[i].AttrId != static_cast<int>(attribute)) continue;
    const float rate = static_cast<float>(Proto->AttrList[i].AttrNum) / 1000;
    // AttrGrowth runs parallel to AttrList and may be shorter; without a curve, or at level 0, the
    // base rate stands.
    const LevelCurve* growth =
        i < Proto->AttrGrowth.size() ? LevelCurves.Find(Proto->AttrGrowth[i]) : nullptr;
    const int level = Level + levelOffset;
    if (!growth || level == 0) return rate;
    const float grown = rate * growth->Eval(level);
    const bool isBeyondCurve = level > std::ssize(growth->Values);
    // AttrNum 50 is a rate of 0.05; a growth of 1.2346 makes it 0.06173, rounded to 0.0617. Beyond
    // the curve's last value it stays unrounded.
    return isBeyondCurve ? grown : static_cast<float>(engine::Round(grown, 4));
  }
  return 0;
}

}  // namespace game
