/*
 * Shows the guest cards as tabs and, for the chosen one, its one-off rewards, privileges, daily
 * present and price. Refresh() redraws all of it from the design tables and the player's records,
 * so the dialog itself keeps just the id of the clicked tab. A click on a tab climbs to
 * OnClickTab(), which stores that id and asks for a redraw. Buying starts a recharge and claiming
 * sends a command; no player record is written here.
 */
#include "features/guestcards/MonthCardDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/guestcards/MonthCardPrototype.h"
#include "features/guestcards/PlayerMonthCard.h"
#include "features/shop/PlayerRecharges.h"
#include "features/shop/PriceTag.h"
#include "features/shop/Recharge.h"
#include "features/shop/RechargePrototype.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/PrivilegePrototype.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "recharge.pb.h"
#include "ui/BaseItemCell.h"

namespace game {

namespace {

constexpr int OLD_HAND = 4;  // the card that is bought once, and for good

// Sorting goes by the Sort column, and cards with equal Sort keep the order FindAll() gave them.
// Refresh() compares these pointers by address with the result of Chosen(), so they must point to
// the table's own rows, not to copies.
std::vector<const MonthCardPrototype*> AllCards() {
  auto cards = MonthCardDatas.FindAll([](const MonthCardPrototype&) { return true; });
  std::ranges::stable_sort(cards, {}, &MonthCardPrototype::Sort);
  return cards;
}

class MonthCardTabItem final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> MainBG;
  engine::Ref<engine::Localizer> NameKey, DesKey, OffTips;
  engine::Ref<engine::SceneObject> Tips, Glow;
  FIELDS(Component, MainBG, NameKey, DesKey, OffTips, Tips, Glow)

  void SetData(const MonthCardPrototype& card, bool isChosen) {
    // Kept for OnClick(), which has no other way to tell which card this tab stands for.
    m_Card = card.ID;
    const bool isForGood = card.ID == OLD_HAND;
    // A card with a LastTime of 30 takes the sprite "guest-card-30".
    MainBG->SetSpriteName(isForGood ? "guest-card-old-hand"
                                    : engine::Format("guest-card-{0}", card.LastTime));
    NameKey->SetTerm(card.CardNamekey);
    DesKey->SetTerm(isForGood ? "UI/MonthCard/BuyCard4" : "UI/MonthCard/AddDay");
    DesKey->SetParameter("Value", std::to_string(card.LastTime));
    // Only these two ids get a discount tip; card 2, for example, uses the term
    // UI/MonthCard/Card2OFF.
    const bool savesMoney = card.ID == 2 || card.ID == 3;
    Tips->SetActive(savesMoney);
    if (savesMoney) OffTips->SetTerm(engine::Format("UI/MonthCard/Card{0}OFF", card.ID));
    Glow->SetActive(isChosen);
    Host()->SetLocalScale(engine::Vector3(isChosen ? 1 : 0.85f));
  }

  // The tab has to sit below a MonthCardDialog in the scene, since the parent found is used at
  // once.
  void OnClick() { Host()->FindInParents<MonthCardDialog>()->OnClickTab(m_Card); }
  METHODS(Component, OnClick)

 private:
  int m_Card = 0;
};

class MonthCardPrivilegeItem final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> MainIcon;
  engine::Ref<engine::Localizer> Des;
  FIELDS(Component, MainIcon, Des)

  void SetData(int privilege) {
    MainIcon->SetSpriteName(PrivilegeDatas[privilege].Icon);
    Des->SetTerm(PrivilegeDatas[privilege].DesKey);
  }
};

REGISTER(MonthCardTabItem)
REGISTER(MonthCardPrivilegeItem)

}  // namespace

// Falls back to the first card by Sort when no row has the stored id, as may be so before the
// first click. Null comes back only when the table is empty, and callers must check for that.
const MonthCardPrototype* MonthCardDialog::Chosen() const {
  if (const MonthCardPrototype* card = MonthCardDatas.Find(m_CurIndex)) return card;
  const auto cards = AllCards();
  return cards.empty() ? nullptr : cards[0];
}

void MonthCardDialog::Refresh() {
  const MonthCardPrototype* chosen = Chosen();
  if (!chosen) return;
  Cards->Show(AllCards(), CardTemplate, [&](MonthCardTabItem& cell, const MonthCardPrototype* card) {
    cell.SetData(*card, card == chosen);
  });
  BaseItemCell::ShowAll(*OnceRewards,
                        RewardManager::GetRewardDatas(RechargeDatas[chosen->RechargeId].Rewards));
  Privileges->Show(chosen->PrivilegeIDS, PrivilegeTemplate,
                   [](MonthCardPrivilegeItem& cell, int privilege) { cell.SetData(privilege); });
  // The card that is bought for good has no daily present, so the whole block is hidden and left
  // unfilled.
  Daily->SetActive(chosen->ID != OLD_HAND);
  if (chosen->ID != OLD_HAND) ShowDailyReward();

  // No recharge record counts as not bought. Only the permanent card can lose its buy button; the
  // timed ones stay on sale while they run.
  auto bought = PlayerData::Get().Record<PlayerRecharges>().GetRechargeDataById(chosen->RechargeId);
  const bool isOwned = chosen->ID == OLD_HAND && bought && bought->BuyCount > 0;
  BuyBtn->SetActive(!isOwned);
  BuyDes->SetTerm(isOwned ? "UI/Enhance/Active" : engine::Format("UI/MonthCard/BuyCard{0}", chosen->ID));
  Price->SetMoney(chosen->RechargeId);
}

// Needs at least one card in the table, because it takes the first row's present. Refresh() sees
// to that by returning early when Chosen() is null.
void MonthCardDialog::ShowDailyReward() {
  const auto& card = PlayerData::Get().Record<PlayerMonthCard>();
  // All cards bring the same each day.
  BaseItemCell::ShowAll(*DailyRewards, RewardManager::GetRewardDatas(AllCards()[0]->DailyReward));
  LastDay->SetTerm(card.IsHasMonthCard() ? "UI/MonthCard/PrivilegeLast" : "Shop/Guest/Missed");
  LastDay->SetParameter("Value", std::to_string(card.GetRemainingTime()));
  const bool canClaim = card.CanReceiveDailyReward();
  const bool isLastDay = card.EndTime <= TimeUtils::GetServerTimeStamp(1, true);
  // The order of the tests matters. Past the first two, the player has a card and has already
  // taken today's present, so what is left to decide is whether the card ends by the time stamp
  // above.
  ClaimText->SetTerm(canClaim                 ? "BUTTONS/Common/Claim"
                     : !card.IsHasMonthCard() ? "UI/MonthCard/NotActivite"
                     : isLastDay              ? "OnReceived"
                                              : "UI/MonthCard/ReceiveToday");
  Claim->Get<engine::ui::Button>()->SetEnabled(canClaim);
}

// The id is not checked here; Chosen() resolves it at the next Refresh().
void MonthCardDialog::OnClickTab(int cardId) {
  m_CurIndex = cardId;
  RefreshSoon();
}

// Buys whatever Chosen() resolves to, which is the card shown as chosen even if no tab was ever
// clicked.
void MonthCardDialog::OnBuy() {
  if (const MonthCardPrototype* card = Chosen()) StartRecharge(card->RechargeId);
}

// Asks again, because the button's state dates from the last redraw and the day or the card may
// have ended since.
void MonthCardDialog::OnClaim() {
  if (!PlayerData::Get().Record<PlayerMonthCard>().CanReceiveDailyReward()) return;
  ReceiveCardRewardRequest request;
  // The same card type that PlayerMonthCard::HandleInfo() looks for.
  request.set_cardtype(1);
  ReceiveCardRewardCommand.Send(request);
}

REGISTER(MonthCardDialog)

}  // namespace game
