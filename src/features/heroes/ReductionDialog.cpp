/*
 * Lists the player's cards that have enough stars to be reduced, and shows for a chosen one what
 * it leaves and what that costs. A click in the detail dialog checks the price, then asks, and
 * only then sends the command. SetData has to come before the click, as the question and the
 * request both read m_Card.
 */
#include "features/heroes/ReductionDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "data/ItemPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Language.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "features/heroes/Reduction.h"
#include "features/heroes/ReductionDetailDialog.h"
#include "features/heroes/StarCommands.h"
#include "hero.pb.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "ui/AbstractTopHud.h"
#include "ui/BaseItemCell.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/HeroIconItem.h"
#include "ui/TabStrip.h"
#include "ui/TipManagerDialog.h"

namespace game {

// A gold watch leads here.
static const FeatureDoor door("Reduction", [] { DialogManager::ForceDialog<ReductionDialog>(); });

std::vector<CardListDialog::Card> ReductionDialog::AllCards() const {
  std::vector<Card> cards = PlayerData::Get().HeroDic().Values();
  // LowestStar itself stays: a card with 7 stars is listed, one with 6 isn't. The vector is a
  // copy, so the player's own collection keeps them all.
  std::erase_if(cards, [](const Card& card) { return card->Star < Reduction::LowestStar; });
  return cards;
}

void ReductionDialog::OnChoose(const Card& card) {
  DialogManager::PopDialog<ReductionDetailDialog>()->SetData(card);
}

// --- One of them ---

static const Price OneWatch(ERewardType::ItemType, Reduction::GoldWatch, 1);

void ReductionDetailDialog::SetData(const std::shared_ptr<HeroData>& card) {
  m_Card = card;
  Leaving->SetData(*card);
  std::vector<RewardData> goods;
  for (const std::vector<int>& each : Reduction::WhatStays(*card->UnitProto, card->Star, card->Level))
    goods.emplace_back(each);
  BaseItemCell::ShowAll(*WhatStays, goods);
  Price->SetData(OneWatch);
  // The cast gives null when the bar on top is of another kind; then it is left as it is.
  if (auto* bar = dynamic_cast<CommonTopHudNew*>(TopHud())) bar->SetResItem({Reduction::GoldWatch});
}

void ReductionDetailDialog::OnReductionClick() {
  if (OneWatch.WhyNotPay("Error/Item2002").Tell()) return;
  // Nothing is sent yet. SendHome is handed over as a callback of the question, and the other
  // callback is null.
  DialogManager::PopDialog<TipManagerDialog>()->Show(
      MessageBoxShowBtnType::TWO, "UI/Reduction/ReductionConfirm",
      engine::Bind<&ReductionDetailDialog::SendHome>(this), nullptr,
      {{"A1", engine::Language::Text(ItemDatas[Reduction::GoldWatch].NameKey)},
       {"A2", std::to_string(m_Card->Star)},
       {"A3", engine::Language::Text(m_Card->UnitProto->LocKey)}});
}

void ReductionDetailDialog::SendHome() {
  HeroReductionRequest request;
  request.set_herouuid(m_Card->Uuid);
  // The dialog stays open until the reply is there. Removing the card and handling the rewards is
  // up to HeroReductionCommand.
  HeroReductionCommand.Send(request, {this, [this](const auto&) { CloseDialog(); }});
}

REGISTER(ReductionDialog)
REGISTER(ReductionDetailDialog)

}  // namespace game
