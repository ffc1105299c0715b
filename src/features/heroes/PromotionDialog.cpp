/*
 * Fills a card list with one card per promotion row whose unit can be found, and opens the detail
 * dialog with the row behind the chosen card. The cards are made on the spot and only stand for
 * rows; they aren't the player's own.
 */
#include "features/heroes/PromotionDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "features/heroes/PromotePrototype.h"
#include "features/heroes/PromotionDetailDialog.h"
#include "model/HeroData.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/TabStrip.h"

namespace game {

static const FeatureDoor door("PROMOTION", [] { DialogManager::PopDialog<PromotionDialog>(); });

std::vector<CardListDialog::Card> PromotionDialog::AllCards() const {
  std::vector<Card> cards;
  for (const PromotePrototype& row : PromoteDatas)
    if (const UnitPrototype* unit = FindUnitPrototypeByIntBaseUnitId(row.Id))
      cards.push_back(HeroData::CreateALocalHeroDataByConfigId(
          {.HeroId = unit->BaseUnitId(), .Star = row.RequireMinStars}));
  return cards;
}

void PromotionDialog::OnChoose(const Card& card) {
  // The way back from card to row goes by IntBaseUnitId, the number by which AllCards looked up
  // the unit.
  DialogManager::PopDialog<PromotionDetailDialog>()->SetData(PromoteDatas[card->UnitProto->IntBaseUnitId]);
}

REGISTER(PromotionDialog)

}  // namespace game
