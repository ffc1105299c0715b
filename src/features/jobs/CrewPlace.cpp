/*
 * Shows a card in its place of a crew, or hides the cell when the place is free.
 */
#include "features/jobs/CrewPlace.h"

#include "engine/core/Class.h"
#include "model/RewardData.h"
#include "ui/BaseItemCell.h"

namespace game {

void CrewPlace::SetData(int64_t card, const engine::Callback<>& onClick) {
  Card->Host()->SetActive(card != 0);
  if (card == 0) return;
  RewardData look(ERewardType::HeroType, 0, 1);
  look.HeroUUID = card;
  Card->SetData(look);
  // Set even without a callback, so that a cell used again loses the click of its earlier card.
  Card->SetClickCB({this, [onClick](BaseItemCell*) {
                      if (onClick) onClick();
                    }});
}

REGISTER(CrewPlace)

}  // namespace game
