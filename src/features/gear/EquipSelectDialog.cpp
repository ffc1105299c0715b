/*
 * Lets the player choose what a card wears. SetData lists every piece that the card can wear as a
 * GearChoice, owned or not, and a click goes to TryChangeEquip, which sends the request for an
 * owned piece. The dialog closes when the reply comes, not at the click.
 */
#include "features/gear/EquipSelectDialog.h"

#include "battle/sim/EquipSkillPrototype.h"
#include "engine/core/Class.h"
#include "engine/io/Resources.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/gear/EquipCommands.h"
#include "features/heroes/AttributeLine.h"
#include "hero.pb.h"
#include "model/EquipData.h"
#include "model/EquipPrototype.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "ui/BaseItemCell.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

// A piece that the card may wear, and what it does for him.
class GearChoice final : public engine::Component {
 public:
  engine::Ref<BaseItemCell> Piece;
  engine::Ref<engine::Localizer> Name, Skill;
  engine::Ref<engine::ui::Label> Gain;
  FIELDS(Component, Piece, Name, Skill, Gain)

  void SetData(const EquipData& equip, const HeroData& wearer) {
    Piece->SetData(equip);
    Name->SetTerm(equip.Proto->NameKey);
    std::string gains;
    // The lines depend on the wearer too, so one piece can show different gains for different
    // cards. They are joined into one text: two lines become "A 5 · B 3", with no separator before
    // the first.
    for (const AttributeLine::Data& line : AttributeLine::LinesOf(equip, &wearer))
      gains += (gains.empty() ? "" : " · ") + engine::Language::Text(line.NameTerm) + " " + line.Value;
    Gain->SetText(gains);
    if (equip.Proto->SkillList.empty()) return;
    // Only the first skill of the list is shown, with the gear level that it belongs to.
    const SkillParam& skill = equip.Proto->SkillList.front();
    Skill->SetParameter("A1", std::to_string(skill.EquipLevel));
    Skill->SetParameter("Skill", engine::Language::Text(EquipSkillDatas[skill.UnlockSkillId].SkillDesc));
  }
};

REGISTER(GearChoice)

}  // namespace

void EquipSelectDialog::SetData(const std::shared_ptr<HeroData>& card) {
  m_Card = card;
  Pieces->Show(card->CanWearEquipList(), engine::Resources::Find<engine::SceneObject>("Cards/GearChoice"),
               [this](GearChoice& choice, int id) {
                 auto owned = PlayerData::Get().GetEquipData(id);
                 // A piece that he lacks is shown as it would be at level 0, and darkened below.
                 choice.SetData(owned ? *owned : EquipData(id, 0), *m_Card);
                 BaseItemCell& cell = *choice.Piece;
                 // The received mark serves here to show which piece the card wears now.
                 cell.SetReceived(m_Card->WearEquipConfigId == id);
                 if (!owned) cell.Icon->SetColor({0.4f, 0.4f, 0.4f});
                 cell.SetClickCB({this, [this, id](BaseItemCell*) { TryChangeEquip(id); }});
               });
}

void EquipSelectDialog::TryChangeEquip(int equipId) {
  // Pieces that he lacks can be clicked as well, so ownership is checked here, and a tip explains
  // the refusal.
  if (!PlayerData::Get().GetEquipData(equipId)) return TipDialog::Show("UI/Equip/GetEquipFirst");
  WearEquipRequest request;
  request.set_herouuid(m_Card->Uuid);
  request.set_equipconfigid(equipId);
  WearEquipCommand.Send(request, {this, [this](const auto&) { CloseDialog(); }});
}

REGISTER(EquipSelectDialog)

}  // namespace game
