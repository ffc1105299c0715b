/*
 * Shows all cards of a draw or purchase together, and leads there: ShowWhoCame plays the video,
 * then lets the heroes in through NewHeroGetDialog, whose closing opens this dialog. SetData has
 * to come before OfferAgain, because it takes any earlier offer back.
 */
#include "features/draws/TenHeroGetDialog.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "features/draws/CardQueue.h"
#include "features/draws/NewHeroGetDialog.h"
#include "foundation/VideoManager.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "reward.pb.h"
#include "ui/BaseItemCell.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/RewardShelf.h"

namespace game {

void TenHeroGetDialog::SetData(const ::RewardList& rewards) {
  BaseItemCell::ShowAll(*RewardNode, RewardManager::GetRewardData(rewards));
  m_Again = nullptr;
  AgainButton->SetActive(false);
}

void TenHeroGetDialog::OfferAgain(const Price& price, engine::Callback<> again, const char* term) {
  m_Again = std::move(again);
  AgainButton->SetActive(true);
  AgainButton->Find("Text")->Get<engine::Localizer>()->SetTerm(term);
  AgainPrice->SetData(price);
}

void TenHeroGetDialog::OnClickAgain() {
  CloseDialog();
  // Taken out of the member first: the callback may lead to SetData, which empties m_Again while
  // it still runs.
  if (auto again = std::exchange(m_Again, nullptr)) again();
}

REGISTER(TenHeroGetDialog)

void ShowWhoCame(std::shared_ptr<const ::RewardList> cards, int poolId,
                 engine::Callback<void(TenHeroGetDialog& all)> then) {
  // Copies its captures, as it runs long after ShowWhoCame has returned; the shared pointer keeps
  // the cards alive until then.
  auto showAll = [=] {
    auto dialog = DialogManager::PopDialog<TenHeroGetDialog>();
    dialog->SetData(*cards);
    then(*dialog);
  };
  std::vector<int64_t> heroes;
  for (const ::Reward& card : cards->reward())
    if (card.has_hero()) heroes.push_back(card.hero().uuid());
  // With no hero among the rewards there is neither video nor door.
  if (heroes.empty()) return showAll();
  auto comeIn = [=] {
    auto dialog = DialogManager::PopDialog<NewHeroGetDialog>();
    dialog->SetCloseCallBack({engine::Nobody, showAll});
    // The queue may sit on an inactive object, which a plain search would miss.
    dialog->Host()->FindInTree<CardQueue>(engine::Include::Inactive)->SetData(heroes);
  };
  VideoManager::Instance()->PlayDrawCardVideo(*cards, {engine::Nobody, comeIn}, heroes.size() > 1, poolId);
}

}  // namespace game
