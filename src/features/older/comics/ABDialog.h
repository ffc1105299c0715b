#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

struct ComicPage {
  float Seconds = 3;         // until the player may go on
  bool TurnsItself = false;  // the player need not tap
  RECORD(Seconds, TurnsItself)
};

// A comic: each page moves for a while, then a button leads on, and after the last one it closes.
class ABDialog : public AbstractDialog {
 public:
  engine::Ref<engine::SceneObject> Pages;  // its children
  engine::Ref<engine::SceneObject> SkipButton;
  std::vector<ComicPage> Timing;  // of the first pages; the others are ordinary
  FIELDS(AbstractDialog, Pages, SkipButton, Timing)

  // He has seen enough of the page.
  void DefaultClick();
  void Continue();
  METHODS(AbstractDialog, DefaultClick, Continue)

  bool DoShow() override;
  void OnUpdate() override;

 protected:
  int PageIndex() const { return m_PageIndex; }
  virtual void End() { CloseDialog(); }

 private:
  void ShowPage(int index);
  ComicPage Page() const;

  int m_PageIndex = 0;
  double m_ShowContinueAt = 0, m_LastTap = 0;  // in game time
};

class ABDialog1 final : public ABDialog {};
class ABDialog2 final : public ABDialog {};
class BastionarDialog final : public ABDialog {};

// For a new player: it turns its pages itself, and the first time it asks for his language.
class IntroDialog final : public ABDialog {
 public:
  void OnBackPressed() override {}

 private:
  void End() override;
};

// Over the first page crawls a text. The button gets impatient with whoever reads all of it.
class SmashDialog1 final : public ABDialog {
 public:
  engine::Ref<engine::SceneObject> ScrollingText;
  engine::Ref<engine::Localizer> ButtonText;
  std::vector<std::string> Captions;  // terms
  FIELDS(ABDialog, ScrollingText, ButtonText, Captions)

  bool DoShow() override;
  void OnUpdate() override;

 private:
  float m_Seconds = 0;  // of the text
};

}  // namespace game
