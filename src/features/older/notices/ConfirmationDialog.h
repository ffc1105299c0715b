#pragma once

#include <string>

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

enum class LocKey : int;

// A question that stays open until its action, or the player, closes it. TipManagerDialog closes by itself.
class ConfirmationDialog final : public AbstractDialog {
 public:
  void Init(LocKey message);
  void Init(const std::string& message);
  engine::Callback<> OnYesCallback;

  engine::Ref<engine::ui::Label> BodyText;
  FIELDS(AbstractDialog, BodyText)

  void OnYesPress();
  METHODS(AbstractDialog, OnYesPress)

  void DoReset() override { OnYesCallback = nullptr; }
};

}  // namespace game
