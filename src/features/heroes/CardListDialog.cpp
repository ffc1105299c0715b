/*
 * Lists the cards of the chosen race, and lets derived dialogs say which cards there are and what
 * a tap does. Opening or changing the race leads to Refresh, which takes AllCards, filters it and
 * fills the grid.
 */
#include "features/heroes/CardListDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "features/heroes/CardChoice.h"
#include "model/HeroData.h"
#include "ui/DialogManager.h"
#include "ui/TabStrip.h"
#include "ui/TipManagerDialog.h"

namespace game {

bool CardListDialog::DoShow() {
  // The tab is chosen before the refresh, which reads it back through Chosen.
  Races->Show(Races->Tabs, static_cast<int>(Race::None));
  OnRace(0);
  return AbstractDialog::DoShow();
}

void CardListDialog::OnRace(int) {
  Refresh();
  View->ReturnToStart();
}

void CardListDialog::Refresh() {
  auto race = static_cast<Race>(Races->Chosen());
  std::vector<Card> cards = AllCards();
  std::erase_if(cards, [&](const Card& card) { return race != Race::None && card->UnitProto->Race != race; });
  Empty->SetActive(cards.empty());
  Cards->Show(cards, CardTemplate, [this](CardChoice& cell, const Card& card) {
    // Captures the shared pointer by value, since the list it comes from ends with this method.
    cell.SetData(card, {this, [this, card] { OnChoose(card); }});
  });
}

void CardListDialog::OnRules() {
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::ONE, RulesTerm);
}

}  // namespace game
