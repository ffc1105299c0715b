#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CountPicker;

// Tickets for the arena. Each costs more than the one before.
class BuyArenaDialog final : public AbstractDialog {
 public:
  // Tells the player when there is no more to buy.
  static void Open();

  engine::Ref<engine::Localizer> Question;
  engine::Ref<CountPicker> Picker;
  FIELDS(AbstractDialog, Question, Picker)

  void OnCount(int count);
  void OnSure();
  METHODS(AbstractDialog, OnCount, OnSure)
};

}  // namespace game
