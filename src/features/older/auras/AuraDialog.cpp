/*
 * Lists the auras whose type equals the chosen slot, one item for each row of the table. An item
 * joins the row with the player's own record, which tells whether he owns the aura and how far it
 * is from the next level. An upgrade only sends a request: the reply changes the record in
 * PlayerAuras, and the dialog then refreshes to show it.
 */
#include "features/older/auras/AuraDialog.h"

#include "aura.pb.h"
#include "battle/sim/AuraPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/older/auras/PlayerAuras.h"
#include "model/PlayerData.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

class AuraItem final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::Localizer> AuraName, Description, Level;
  engine::Ref<engine::SceneObject> Owned, NotOwned, Upgrade;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::ui::Label> Experience;
  FIELDS(Component, Icon, AuraName, Description, Level, Owned, NotOwned, Upgrade, Bar, Experience)

  void SetData(const AuraPrototype& row) {
    m_Aura = PlayerData::Get().Record<PlayerAuras>().GetAuraDataByID(row.Id);
    Icon->SetSpriteName(row.Icon);
    AuraName->SetTerm(row.NameKey);
    Description->SetTerm(row.DesKey);
    // A record alone doesn't mean that he owns it: loading makes one at level 0 for each row.
    const bool isOwned = m_Aura && m_Aura->Level > 0;
    Owned->SetActive(isOwned);
    NotOwned->SetActive(!isOwned);
    // What follows reads m_Aura, which may be none here.
    if (!isOwned) return;
    // 0 at the highest level: then the button goes, the bar is full, and nothing is divided by 0.
    // Otherwise 30 of 120 fills a quarter.
    const int needed = m_Aura->CurLevelMaxExp();
    Level->SetParameter("Value", engine::ToText(m_Aura->Level));
    Upgrade->SetActive(needed > 0);
    Bar->SetValue(needed > 0 ? static_cast<float>(m_Aura->Exp) / static_cast<float>(needed) : 1);
    Experience->SetText(needed > 0 ? engine::Format("{0} / {1}", m_Aura->Exp, needed) : "");
  }

  void OnClickUpgradeBtn() {
    // Too little experience is refused here, without a request.
    if (m_Aura->Exp < m_Aura->CurLevelMaxExp()) return TipDialog::Refuse("UI/Aura/GetMoreAuraToUpdate");
    UpgradeAuraLevelRequest request;
    request.set_id(m_Aura->ConfigID);
    auto* dialog = Host()->FindInParents<AuraDialog>();
    AuraUpgradeCommand.Send(request, {dialog, [dialog](const auto&) { dialog->RefreshSoon(); }});
  }
  METHODS(Component, OnClickUpgradeBtn)

 private:
  std::shared_ptr<AuraData> m_Aura;
};

REGISTER(AuraItem)

}  // namespace

void AuraDialog::OnSlotClick(int slot) {
  // On a refusal m_Slot stays as it was, and the strip is set back to it, so that the tab agrees
  // with the auras still listed.
  if (PlayerAuras::WhyNotUnlockAuraSlot(slot).Tell()) return Slots->Show(Slots->Tabs, m_Slot);
  m_Slot = slot;
  Refresh();
}

void AuraDialog::Refresh() {
  Auras->Show(AuraDatas.FindAll([this](const AuraPrototype& row) { return row.Type == m_Slot; }),
              AuraTemplate, [](AuraItem& item, const AuraPrototype* row) { item.SetData(*row); });
}

REGISTER(AuraDialog)

}  // namespace game
