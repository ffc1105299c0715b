#include "features/gear/EquipSheet.h"

#include "battle/sim/EquipSkillPrototype.h"
#include "engine/core/Class.h"
#include "engine/scene/Style.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/heroes/AttributeLine.h"
#include "model/EquipData.h"
#include "model/EquipPrototype.h"
#include "ui/BaseItemCell.h"

namespace game {

namespace {

// A skill, and the level from which the piece has it.
class EquipSkillDesCell final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> SkillLevel;
  engine::Ref<engine::Localizer> Text;
  FIELDS(Component, SkillLevel, Text)

  void SetData(const EquipData& equip, const SkillParam& skill) {
    SkillLevel->SetText(std::to_string(skill.EquipLevel));
    Text->SetTerm(EquipSkillDatas[skill.UnlockSkillId].SkillDesc);
    bool isAwake = equip.IsUnLock && equip.Level >= skill.EquipLevel;
    Text->Get<engine::ui::Label>()->SetColor(*engine::Style::FindColor(isAwake ? "OnPaper" : "OnPaperQuiet"));
  }
};

REGISTER(EquipSkillDesCell)

}  // namespace

void EquipSheet::SetData(const EquipData& equip, const HeroData* wearer) {
  const EquipPrototype& row = *equip.Proto;
  Piece->SetData(equip);
  PieceName->SetTerm(row.NameKey);
  Level->SetParameter("A1", std::to_string(equip.Level));
  MadeFor->SetParameter("A1", engine::Language::Text(row.WearerTerm()));
  Description->SetTerm(row.DesKey);
  Attributes->Show(AttributeLine::LinesOf(equip, wearer), AttributeTemplate,
                   [](AttributeLine& cell, const AttributeLine::Data& line) { cell.SetData(line); });
  Skills->Show(row.SkillList, SkillTemplate,
               [&](EquipSkillDesCell& cell, const SkillParam& skill) { cell.SetData(equip, skill); });
}

REGISTER(EquipSheet)

}  // namespace game
