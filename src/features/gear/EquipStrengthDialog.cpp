#include "features/gear/EquipStrengthDialog.h"

#include "battle/sim/EquipSkillPrototype.h"
#include "battle/sim/UnitEnums.h"
#include "engine/core/Class.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "equip.pb.h"
#include "features/gear/EquipCommands.h"
#include "features/gear/EquipGrowthPrototype.h"
#include "features/heroes/AttributeLine.h"
#include "model/EquipData.h"
#include "model/EquipPrototype.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "ui/AbstractTopHud.h"
#include "ui/BaseItemCell.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

// What an attribute is now, and what it will be.
class EquipAttrPreviewCell final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> AttributeName;
  engine::Ref<engine::ui::Label> OldValue, NewValue;
  FIELDS(Component, AttributeName, OldValue, NewValue)
};

REGISTER(EquipAttrPreviewCell)

}  // namespace

std::vector<CommonParam> EquipStrengthDialog::PriceOf(int nextLevel, UnitType wearer) {
  const EquipGrowthPrototype* row = GetEquipGrowthPrototype(nextLevel);
  if (!row) return {};
  switch (wearer) {
    case UnitType::Hero:
      return row->CostItemHero;
    case UnitType::Tower:
      return row->CostItemTower;
    default:
      return row->CostItemUnit;
  }
}

void EquipStrengthDialog::SetData(const std::shared_ptr<EquipData>& equip, UnitType wearer) {
  m_Equip = equip;
  m_Wearer = wearer;
  Piece->SetData(*equip);
  Level->SetParameter("A1", std::to_string(equip->Level));

  auto now = AttributeLine::LinesOf(*equip), next = AttributeLine::LinesOf(*equip, nullptr, 1);
  size_t place = 0;
  Attributes->Show(now, AttributeTemplate, [&](EquipAttrPreviewCell& cell, const AttributeLine::Data& line) {
    cell.AttributeName->SetTerm(line.NameTerm);
    cell.OldValue->SetText(line.Value);
    cell.NewValue->SetText(next[place++].Value);
  });

  const auto& skills = equip->Proto->SkillList;
  auto skill = std::ranges::find_if(skills, [&](const auto& each) { return each.EquipLevel > equip->Level; });
  NextSkill->Host()->SetActive(skill != skills.end());
  if (skill != skills.end()) {
    NextSkill->SetParameter("A1", std::to_string(skill->EquipLevel));
    NextSkill->SetParameter("A2", std::to_string(skill - skills.begin() + 1));
    NextSkill->SetParameter("Skill", engine::Language::Text(EquipSkillDatas[skill->UnlockSkillId].SkillDesc));
  }
  Costs->Show(PriceOf(equip->Level + 1, wearer), CostTemplate,
              [](CostCell& cell, const CommonParam& cost) { cell.SetData(cost.GetList()); });

  constexpr int whetstone = 6101, chalk = 6102, starSplinter = 6103, shopGroup = 1;
  if (auto* bar = dynamic_cast<CommonTopHudNew*>(TopHud()))
    bar->SetResItem({whetstone, chalk, starSplinter}, shopGroup);
}

Refusal EquipStrengthDialog::WhyNoNextLevel(const EquipData& equip) {
  return equip.Level < equip.Proto->MaxLevel ? "" : "UI/Equip/EquipMaxLevel";
}

void EquipStrengthDialog::OnStrength() {
  if (WhyNoNextLevel(*m_Equip).Tell()) return;
  for (const CommonParam& cost : PriceOf(m_Equip->Level + 1, m_Wearer))
    if (Price(cost.GetList()).WhyNotPay().Tell()) return;
  UpgradeEquipLevelRequest request;
  request.set_configid(m_Equip->ConfigId);
  request.set_count(1);
  UpgradeEquipLevelCommand.Send(request, engine::Bind<&EquipStrengthDialog::UpDateEquip>(this));
}

void EquipStrengthDialog::UpDateEquip(const ::UpgradeEquipLevelResponse&) {
  SetData(m_Equip, m_Wearer);
  DialogManager::NewDialog<TipDialog>()->ShowEquipStrengthSuccess(*m_Equip);
  if (WhyNoNextLevel(*m_Equip)) CloseDialog();
}

REGISTER(EquipStrengthDialog)

}  // namespace game
