/*
 * Links equipment to its wearers in both directions: from a piece to the term that names them, and
 * from a hero to the piece made for it.
 */
#include "model/EquipPrototype.h"

#include "battle/sim/UnitPrototype.h"
#include "ui/UIUtils.h"

namespace game {

std::string EquipPrototype::WearerTerm() const {
  // Without an entry the wearer is 0, which no unit type listed in the header has.
  const int wearer = ExclusivePara.empty() ? 0 : ExclusivePara[0];
  constexpr int oneUnit = 2;
  if (ExclusiveType != oneUnit) return UIUtils::GetUnitTypeKey(static_cast<UnitType>(wearer));
  const UnitPrototype* unit = FindUnitPrototypeByIntBaseUnitId(wearer);
  return unit ? unit->LocKey : "";
}

const EquipPrototype* GetEquipProtoByHeroBaseID(int heroBaseId) {
  if (heroBaseId == 0) return nullptr;
  const EquipPrototype* own = EquipDatas.FindFirst([&](const EquipPrototype& equip) {
    return equip.ExclusiveType == 2 && std::ranges::count(equip.ExclusivePara, heroBaseId) > 0;
  });
  const UnitPrototype* unit = FindUnitPrototypeByIntBaseUnitId(heroBaseId);
  // A piece for this very hero wins. Otherwise the unit's type decides: a tower, type 2, gets the
  // first piece of ExclusiveType 1 whose first entry is 2.
  if (own || !unit) return own;
  return EquipDatas.FindFirst([&](const EquipPrototype& equip) {
    return equip.ExclusiveType == 1 && !equip.ExclusivePara.empty() &&
           equip.ExclusivePara[0] == static_cast<int>(unit->UnitType);
  });
}

}  // namespace game
