#pragma once

#include "features/heroes/CardListDialog.h"

namespace game {

// Who has so many stars that he can go home.
class ReductionDialog final : public CardListDialog {
  std::vector<Card> AllCards() const override;
  void OnChoose(const Card& card) override;
};

}  // namespace game
