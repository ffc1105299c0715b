/*
 * Shows a cell for each offer that isn't used up; the list is asked for again at each refresh, so
 * bought-up offers drop out.
 */
#include "features/older/offers/OfferStoreDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "features/older/offers/OfferTemplate.h"
#include "model/PlayerData.h"

namespace game {

void OfferStoreDialog::Refresh() {
  Offers->Show(PlayerData::Get().Record<OfferManager>().Offers(), OfferTemplate,
               [](game::OfferTemplate& cell, const Offer& offer) { cell.Init(offer); });
}

REGISTER(OfferStoreDialog)

}  // namespace game
