#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class PriceTag;

// The window of a store that charges nothing, and says so. The player pays, has the payment fail, or goes.
class StandInStoreDialog final : public AbstractDialog {
 public:
  // The answer comes before the money does. Whoever closes the window gives none.
  void Ask(int rechargeId, engine::Callback<void(bool isPaid)> answer);

  engine::Ref<engine::ui::Grid> Rewards;
  engine::Ref<PriceTag> Price;
  FIELDS(AbstractDialog, Rewards, Price)

  void OnPay() { Answer(true); }
  void OnFail() { Answer(false); }
  METHODS(AbstractDialog, OnPay, OnFail)

 private:
  void Answer(bool isPaid);

  engine::Callback<void(bool isPaid)> m_Answer;
};

}  // namespace game
