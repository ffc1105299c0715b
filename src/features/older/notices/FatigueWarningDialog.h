#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// A card has just fought in another squad. It comes along for a price, which whoever asks takes.
class FatigueWarningDialog final : public AbstractDialog {
 public:
  void Init(engine::Callback<> payCallback);

  engine::Ref<engine::ui::Label> FatigueBodyLabel;
  FIELDS(AbstractDialog, FatigueBodyLabel)

  void OnPay();
  METHODS(AbstractDialog, OnPay)

 private:
  engine::Callback<> m_PayCallback;
};

}  // namespace game
