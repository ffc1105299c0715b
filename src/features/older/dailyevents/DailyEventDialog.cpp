/*
 * Shows the event of the day as the DailyEventsManager record has it, and leads on to its battle.
 * DoShow opens a chest that is still owed, sees to it that a pickup is chosen and refuses if there
 * is no event; Refresh fills in everything else. A tap on a pickup changes only the record and
 * asks for a refresh, so the check marks follow the record and the buttons keep no state of their
 * own but their type.
 */
#include "features/older/dailyevents/DailyEventDialog.h"

#include "battle/screen/BattleReadyDialog.h"
#include "battle/sim/UnitPrototype.h"
#include "data/ResourceType.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/io/Resources.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/older/OlderPrice.h"
#include "features/older/chests/ChestDisplay.h"
#include "features/older/dailyevents/DailyEventPrototype.h"
#include "features/older/dailyevents/DailyEventsManager.h"
#include "features/older/dailyevents/PickupInventory.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "ui/CostCell.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/UnitPreview.h"

namespace game {

namespace {

DailyEventsManager& Manager() {
  return PlayerData::Get().Record<DailyEventsManager>();
}

// Something that helps in the battle. Nothing takes its price, nor that of the entry.
class EquipPickupButton final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::SceneObject> CheckMark;
  engine::Ref<CostCell> Cost;
  FIELDS(Component, Icon, CheckMark, Cost)

  void Init(PickupType type) {
    m_Type = type;
    // The icon is borrowed from the object that stands for the pickup in battle, found by the name
    // of its type. If there is none, the sprite stays as it is.
    const auto* pickup =
        engine::Resources::Find<engine::SceneObject>("UI/Battle/Pickups/" + engine::NameOf(type));
    if (pickup) Icon->SetSpriteName(pickup->Find("Bubble/Icon")->Get<engine::ui::Sprite>()->SpriteName());
    // With nothing equipped the optional is empty and equals no type, so no button is marked.
    CheckMark->SetActive(Manager().PickupEquippedForEvent == type);
    Cost->SetData(Manager().CurrentEvent->PickupCost(type));
  }

  // A second tap puts it back.
  void OnClick() {
    // A reference into the record, which has room for one pickup: choosing another replaces the
    // first. The whole dialog is refreshed because the button that was marked before must lose its
    // mark too.
    auto& equipped = Manager().PickupEquippedForEvent;
    equipped = equipped == m_Type ? std::nullopt : std::optional(m_Type);
    Host()->FindInParents<DailyEventDialog>()->RefreshSoon();
  }
  METHODS(Component, OnClick)

 private:
  PickupType m_Type{};
};

REGISTER(EquipPickupButton)

}  // namespace

bool DailyEventDialog::DoShow() {
  Manager().OpenChest();
  const DailyEventPrototype* event = Manager().CurrentEvent;
  // An earlier choice stays. Without one he gets the first that is allowed, even if he had put his
  // back before the dialog closed.
  if (event && !event->allowedPickups.empty() && !Manager().PickupEquippedForEvent)
    Manager().PickupEquippedForEvent = event->allowedPickups.front();
  if (const UnitPrototype* unit = event ? Units.Find(event->displayUnitId) : nullptr)
    AddUnitPreview(UnitParentNode, *unit);
  return event && AbstractDialog::DoShow();
}

void DailyEventDialog::Refresh() {
  DailyEventsManager& manager = Manager();
  if (!manager.CurrentEvent) return;
  // Must come before anything is read: if the time is up, it resets lives, wins and end time, and
  // the labels below would otherwise show the old round.
  manager.Validate();
  const DailyEventPrototype& event = *manager.CurrentEvent;
  TitleLabel->SetTerm(event.Title);
  ObjectiveLabel->SetTerm(event.description);
  HintLabel->SetTerm(event.Hint);
  Icon->SetSpriteName(event.icon);
  EventBG->SetSpriteName(event.dialogueBG);
  EventImg->SetSpriteName(event.eventImg);
  BattleTimeLabel->SetText(TimeUtils::FormatShotTime(static_cast<int>(event.eventBattle->BattleTime)));
  LivesLabel->SetText(engine::Format("{0} / {1}", manager.Lives, event.lives));
  WinsLabel->SetText(engine::ToText(manager.SuccessfulAttempts));
  // When the time runs out, the refresh comes back through Validate, which begins the next round.
  TimeRemainingLabel->ShowUntil(manager.EventEndTime, engine::Bind<&DailyEventDialog::RefreshSoon>(this));
  Chest->Init(*event.eventRewardChest);
  PickupGrid->Show(event.allowedPickups, PickupTemplate,
                   [](EquipPickupButton& button, PickupType type) { button.Init(type); });
  const auto& found = PlayerData::Get().Record<PickupInventory>();
  // The price appears only when lives and spare lives are both gone: with 0 lives and 1
  // ChallengeLife found, it stays hidden.
  EntryCost->Host()->SetActive(manager.Lives + found.GetPickupCount(PickupType::ChallengeLife) == 0);
  EntryCost->SetData(OlderPrice(ResourceType::gem, event.gemCost));
}

void DailyEventDialog::OnFightBtnClick() {
  CloseDialog();
  // The type alone makes the BattleId; enemies, squad and rewards come from the BattleMode made
  // for this type.
  DialogManager::PopDialog<BattleReadyDialog>()->OnInit({DailyEventType});
}

// What opens next may still refuse to show, if the table has no event.
void DailyChallengeUnlockDialog::OnCloseThisDialog() {
  CloseDialog();
  DialogManager::PopDialog<DailyEventDialog>();
}

REGISTER(DailyEventDialog)
REGISTER(DailyChallengeUnlockDialog)

}  // namespace game
