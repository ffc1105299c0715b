/*
 * Fills one row of attribute name, icon and value, and works out such rows for a piece of gear.
 * LinesOf turns each entry of the gear's attribute list into a Data, and SetData puts one Data on
 * the widgets. The two share no state, so other code can build a Data of its own and show it in
 * the same way.
 */
#include "features/heroes/AttributeLine.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/EquipData.h"
#include "model/EquipPrototype.h"
#include "model/HeroData.h"
#include "ui/UIUtils.h"

namespace game {

void AttributeLine::SetData(const Data& line) {
  AttributeName->SetTerm(line.NameTerm);
  Icon->SetSpriteName(line.Icon);
  Value->SetText(line.Value);
  Value->Get<engine::Localizer>()->SetTerm(line.ValueTerm);
  constexpr float gap = 10;
  // The dots end 10 units before the value: one printed 60 wide gives an offset of -70. This has
  // to follow the setting of text and term, since it measures what they print.
  Dots->RightEdge.Offset = -Value->PrintedSize().x - gap;
  Dots->FollowEdges();
}

std::vector<AttributeLine::Data> AttributeLine::LinesOf(const EquipData& equip, const HeroData* wearer,
                                                        int levelOffset) {
  std::vector<Data> lines;
  for (const AttrParam& attribute : equip.Proto->AttrList) {
    auto key = static_cast<HeroDataKey>(attribute.AttrId);
    float rate = equip.GetEquipAttrRate(key, levelOffset);
    std::string value = "+" + UIUtils::Percentage(rate);
    // Only these two have a base in the unit to multiply: a base of 250 and a rate of 0.1 add "
    // (+25)".
    if (wearer && (key == HeroDataKey::HP || key == HeroDataKey::Attack)) {
      const UnitPrototype& unit = *wearer->UnitProto;
      float base = key == HeroDataKey::HP ? unit.Life(wearer->Level) : unit.AttackDamage(wearer->Level);
      value += engine::Format(" (+{0:n0})", engine::RoundToInt(base * rate));
    }
    lines.push_back(
        {.NameTerm = UIUtils::GetAttrI2NameKey(key), .Value = value, .Icon = UIUtils::GetAttrSpName(key)});
  }
  return lines;
}

REGISTER(AttributeLine)

}  // namespace game
