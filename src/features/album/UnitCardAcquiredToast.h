#pragma once

#include "ui/Toast.h"

namespace game {

struct UnitPrototype;

// "Slinger: 5 cards". Several of one unit become one.
class UnitCardAcquiredToast final : public AbstractToast {
 public:
  static void Send(const UnitPrototype& unit, int quantity);

  UnitCardAcquiredToast(const UnitPrototype& unit, int quantity);
  bool OfferMerge(const AbstractToast& toast) override;
  void PrepareToPresent() override;

 private:
  const UnitPrototype& m_BaseUnit;
  int m_Quantity;
};

}  // namespace game
