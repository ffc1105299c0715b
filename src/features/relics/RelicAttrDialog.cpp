/*
 * Shows what each of the player's relic suits brings at one tier, and leafs between Bronze and
 * Gold. Opening starts at Bronze and pauses a running battle unless it is PvP. Leaf moves the tier
 * and calls Refresh, which fills one RelicAttrItem for each suit and hides the arrow at either
 * end.
 */
#include "features/relics/RelicAttrDialog.h"

#include "battle/sim/driver/BattleInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Style.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "foundation/TimeManager.h"
#include "model/PlayerData.h"
#include "model/RelicSuitData.h"
#include "model/RelicSuitPrototype.h"
#include "ui/UIUtils.h"

namespace game {

namespace {

class RelicAttrItem final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Race;
  engine::Ref<engine::Localizer> Description, State;
  FIELDS(Component, Race, Description, State)

  void SetData(const RelicSuitData& suit, int tier) {
    const RelicSuitPrototype& row = *suit.Proto;
    // Must stay in the order of the tiers, as tier - 1 is the index; tier has to be 1 to 3.
    const std::string* const descriptions[] = {&row.BronzeDesc, &row.SilverDesc, &row.GoldDesc};
    // A higher level includes the lower tiers: a suit at level 2 is active for 1 and 2, not for 3.
    const bool isActive = suit.GetRelicLevel() >= tier;
    Race->SetSpriteName(UIUtils::GetRaceIconBayRce(row.Race));
    Show(*Description, *descriptions[tier - 1], isActive ? "OnPaper" : "OnPaperQuiet");
    Show(*State, isActive ? "UI/Relic/Activated" : "UI/Relic/NotActivated", isActive ? "Gain" : "WaxRed");
  }

 private:
  static void Show(engine::Localizer& text, const std::string& term, const char* color) {
    text.SetTerm(term);
    // The color must be one that the style knows, since the result is dereferenced at once.
    text.Get<engine::ui::Label>()->SetColor(*engine::Style::FindColor(color));
  }
};

REGISTER(RelicAttrItem)

}  // namespace

bool RelicAttrDialog::DoShow() {
  // Set before the base class shows the dialog, so that a refresh from there does not begin with
  // the tier last looked at.
  m_CurQualityID = Bronze;
  const BattleInstance* battle = StageManager::FindBattle();
  if (battle && !battle->IsPvP()) TimeManager::PauseGame();
  return AbstractDialog::DoShow();
}

void RelicAttrDialog::DoHide() {
  TimeManager::ResumeGame();
}

void RelicAttrDialog::Refresh() {
  Tier->SetTerm(engine::Format("Relics/Tier/{0}", m_CurQualityID));
  Suits->Show(PlayerData::Get().RelicSuitDic().Values(), SuitTemplate,
              [this](RelicAttrItem& row, const std::shared_ptr<RelicSuitData>& suit) {
                row.SetData(*suit, m_CurQualityID);
              });
  LeftBtn->SetActive(m_CurQualityID > Bronze);
  RightBtn->SetActive(m_CurQualityID < Gold);
}

void RelicAttrDialog::Leaf(int step) {
  // At Gold a step of 1 stays at Gold, so m_CurQualityID remains a valid tier for SetData.
  m_CurQualityID = std::clamp(m_CurQualityID + step, Bronze, Gold);
  Refresh();
}

REGISTER(RelicAttrDialog)

}  // namespace game
