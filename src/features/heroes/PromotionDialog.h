#pragma once

#include "features/heroes/CardListDialog.h"

namespace game {

// Whom cards can be promoted to.
class PromotionDialog final : public CardListDialog {
  std::vector<Card> AllCards() const override;
  void OnChoose(const Card& card) override;
};

}  // namespace game
