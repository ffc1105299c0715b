#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// The offers that the player can still buy.
class OfferStoreDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Grid> Offers;
  engine::Ref<engine::SceneObject> OfferTemplate;
  FIELDS(AbstractDialog, Offers, OfferTemplate)

  void Refresh() override;
};

}  // namespace game
