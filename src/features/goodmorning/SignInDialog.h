#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class UILoopTitleGrid;
struct SignInPrototype;

// A lantern with a present for each day on which the player comes, a week on each rope.
class SignInDialog final : public AbstractDialog {
 public:
  // Begins at the last lantern that can be lit.
  void ShowContent();
  // Takes what is in that lantern, and in all others that wait.
  void TakeFrom(const SignInPrototype& lit);

  engine::Ref<UILoopTitleGrid> Weeks;
  engine::Ref<engine::Localizer> Speech;
  FIELDS(AbstractDialog, Weeks, Speech)

  void Refresh() override;
};

}  // namespace game
