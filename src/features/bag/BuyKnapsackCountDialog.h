#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CountPicker;

// Room for more cards in the bag. Each extension costs more than the one before.
class BuyKnapsackCountDialog final : public AbstractDialog {
 public:
  // Tells the player when there is no more to buy.
  static void Open();
  static int ExtensionsLeft();

  engine::Ref<engine::Localizer> Question;
  engine::Ref<CountPicker> Picker;
  FIELDS(AbstractDialog, Question, Picker)

  void OnCount(int count);
  void OnSure();
  METHODS(AbstractDialog, OnCount, OnSure)
};

}  // namespace game
