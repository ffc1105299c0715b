#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// A comic: after each page a button leads on, and after the last one it closes.
class ABDialog : public AbstractDialog {
 public:
  engine::Ref<engine::SceneObject> Pages;  // its children
  engine::Ref<engine::SceneObject> SkipButton;
  float PageSeconds = 3;  // until the player may go on
  bool FirstPageTurnsItself = false;
  FIELDS(AbstractDialog, Pages, SkipButton, PageSeconds, FirstPageTurnsItself)

  // He has seen enough of the page.
  void DefaultClick();
  void Continue();
  METHODS(AbstractDialog, DefaultClick, Continue)

  bool DoShow() override;
  void OnUpdate() override;

 private:
  void ShowPage(int index);

  int m_PageIndex = 0;
  double m_ShowContinueAt = 0;  // in game time
};

class ABDialog1 final : public ABDialog {};
class ABDialog2 final : public ABDialog {};

}  // namespace game
