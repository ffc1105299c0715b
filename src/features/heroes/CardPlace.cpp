/*
 * Shows either the card that fills a place or the icon and stars wanted for it, and passes taps to
 * an optional callback.
 */
#include "features/heroes/CardPlace.h"

#include "engine/core/Class.h"
#include "engine/ui/Sprite.h"
#include "ui/HeroIconItem.h"
#include "ui/StarComponent.h"

namespace game {

void CardPlace::SetData(const std::shared_ptr<HeroData>& card, const std::string& wantedIcon,
                        int wantedStars) {
  // The stars alone decide: at 0 even a given card is hidden.
  Host()->SetActive(wantedStars > 0);
  Card->Host()->SetActive(card != nullptr);
  Wanted->SetActive(!card);
  WantedIcon->SetSpriteName(wantedIcon);
  WantedStars->SetData(wantedStars);
  if (card) Card->SetData(*card);
}

void CardPlace::OnTap() {
  if (m_clickCb) m_clickCb();
}

REGISTER(CardPlace)

}  // namespace game
