/*
 * Shows the gear of one card on a page of the details dialog and offers to wear, swap or sharpen
 * it. Show stores the card, lets ShownEquip pick the piece, and switches the marks and buttons by
 * whose card it is and how far the piece has come. The button handlers work on the stored card, so
 * Show has to run before them.
 */
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "features/gear/EquipCommands.h"
#include "features/gear/EquipSelectDialog.h"
#include "features/gear/EquipSheet.h"
#include "features/gear/EquipStrengthDialog.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "hero.pb.h"
#include "model/EquipData.h"
#include "model/EquipPrototype.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

// The piece of gear that a card wears, or could wear.
class HeroEquipPage final : public HeroPage {
 public:
  engine::Ref<EquipSheet> Sheet;
  engine::Ref<engine::Localizer> Empty;
  engine::Ref<engine::SceneObject> Worn, NotYet, WearButton, SwapButton;
  engine::Ref<engine::ui::Button> SharpenButton;
  FIELDS(HeroPage, Sheet, Empty, Worn, NotYet, WearButton, SwapButton, SharpenButton)

  void Show(const std::shared_ptr<HeroData>& card) override {
    m_Card = card;
    // Needs m_Card, which is why the card is stored first.
    auto equip = ShownEquip();
    Sheet->Host()->SetActive(equip != nullptr);
    Empty->Host()->SetActive(!equip);
    Empty->SetTerm(IsOpponents() ? "Gear/Bare" : "Gear/None");
    // Compares pointers: the card counts as the player's own if PlayerData holds this very object.
    // Other cards get none of the marks and buttons below.
    bool isOwn = PlayerData::Get().GetPlayerHero(card->Uuid) == card;
    bool isWorn = equip && card->WearEquipConfigId != 0;
    bool isFound = equip && equip->IsUnLock;
    Worn->SetActive(isOwn && isWorn);
    // Also shown when there is no piece at all, since isFound is false then.
    NotYet->SetActive(isOwn && !isFound);
    WearButton->SetActive(isOwn && !isWorn && isFound);
    SharpenButton->Host()->SetActive(isOwn && isWorn);
    // isWorn includes the test for a piece, so equip can be dereferenced here.
    if (isWorn)
      ApplyStyle(*SharpenButton, EquipStrengthDialog::WhyNoNextLevel(*equip).ButtonStyle("button-main"));
    // With a single piece there is nothing to swap it for.
    SwapButton->SetActive(isOwn && card->CanWearEquipList().size() > 1);
    if (equip) Sheet->SetData(*equip, card.get());
  }

  void OnEquipActiveBtnClick() {
    WearEquipRequest request;
    request.set_herouuid(m_Card->Uuid);
    request.set_equipconfigid(m_Card->EquipData()->ConfigId);
    WearEquipCommand.Send(request);
  }
  void OnEquipChangeBtnClick() { DialogManager::PopDialog<EquipSelectDialog>()->SetData(m_Card); }
  void OnEquipStrengthBtnClick() {
    auto equip = m_Card->EquipData();
    // The same question styles the button in Show, so its look and the answer to a tap agree.
    if (EquipStrengthDialog::WhyNoNextLevel(*equip).Tell()) return;
    DialogManager::PopDialog<EquipStrengthDialog>()->SetData(equip, m_Card->UnitProto->UnitType);
  }
  METHODS(HeroPage, OnEquipActiveBtnClick, OnEquipChangeBtnClick, OnEquipStrengthBtnClick)

 private:
  // Searches the parents for the dialog, so the page has to sit inside one. A temporary card
  // outside a preview is somebody else's.
  bool IsOpponents() const {
    return m_Card->IsTemp() && !Host()->FindInParents<KnapsackUnitDetailsDialog>()->IsPreview();
  }
  // For cards that nobody has: what only they can wear, at its best.
  std::shared_ptr<EquipData> ShownEquip() const {
    // Own cards, and temporary ones that wear something, show what they have, which may be
    // nothing. An opponent's bare card stays bare, while a previewed one gets its own special
    // piece at MaxLevel, if there is one.
    if (!m_Card->IsTemp() || m_Card->WearEquipConfigId != 0) return m_Card->EquipData();
    const EquipPrototype* own =
        IsOpponents() ? nullptr : GetEquipProtoByHeroBaseID(m_Card->UnitProto->IntBaseUnitId);
    return own ? std::make_shared<EquipData>(own->Id, own->MaxLevel, true) : nullptr;
  }

  std::shared_ptr<HeroData> m_Card;
};

REGISTER(HeroEquipPage)

}  // namespace

}  // namespace game
