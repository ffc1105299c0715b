/*
 * Shows one card in a list of choices and passes a tap on, unless the card is occupied. SetData
 * keeps the card and the callback, which OnClick needs, so it has to run first.
 */
#include "features/heroes/CardChoice.h"

#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "model/HeroData.h"
#include "model/HeroOccupyType.h"
#include "ui/HeroIconItem.h"
#include "ui/TipDialog.h"

namespace game {

// Temporary cards count as free without being asked for their occupation.
static HeroOccupyType OccupationOf(const HeroData& card) {
  return card.IsTemp() ? HeroOccupyType::None : card.GetHeroOccupyType();
}

void CardChoice::SetData(const std::shared_ptr<HeroData>& card, engine::Callback<> choose) {
  m_Card = card;
  m_Choose = std::move(choose);
  Icon->SetData(*card);
  Icon->SetGrey(OccupationOf(*card) != HeroOccupyType::None);
  Icon->Level->Host()->Parent()->SetActive(!card->IsTemp());  // a preview has none
  Padlock->SetActive(card->IsLock);
}

bool CardChoice::ExplainOccupation(const HeroData& card) {
  HeroOccupyType occupation = OccupationOf(card);
  if (occupation == HeroOccupyType::None) return false;
  // The enum's number is part of the text key: a value of 2 asks for "PromotionSelect/Error2".
  TipDialog::Show("PromotionSelect/Error" + std::to_string(static_cast<int>(occupation)));
  return true;
}

void CardChoice::OnClick() {
  // Occupation is asked anew at the tap, so a change since SetData counts.
  if (!ExplainOccupation(*m_Card)) m_Choose();
}

REGISTER(CardChoice)

}  // namespace game
