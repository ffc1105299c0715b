#pragma once

#include "engine/core/Callback.h"
#include "ui/IHudParent.h"
#include "ui/Refreshed.h"

namespace engine::ui {
class Panel;
}

namespace game {

class AbstractTopHud;

// "MailDialog" for game::MailDialog: the name of its template, and of its screen in quests.
std::string ShortClassName(const std::type_info& type);

// A window over the present screen. It is a class, a template of the same name with the class on its root,
// and a line that opens it:
//   DialogManager::PopDialog<MailDialog>()->SetData(mail);
// A closed dialog is kept and opened again, so whatever fills it empties it first. What of the player's it
// shows, it shows in Refresh.
class AbstractDialog : public Refreshed, public IHudParent {
 public:
  std::string Music;  // the path of a clip that plays while the dialog is open
  FIELDS(Component, Music)

  // Called at each close by the player or by code, not when all dialogs are closed at once.
  engine::Callback<> OnClose;

  bool IsShowing() const { return m_IsShowing; }
  // What the dialog manager knows it by: the name of its class, unless the opener chose another.
  const std::string& Id() const { return m_Id; }

  // The way out for its buttons. DestroyDialog forgets it, too: the next one is made anew.
  void CloseDialog();
  void DestroyDialog();
  METHODS(Component, CloseDialog, DestroyDialog)

  // The bar above it, made when first asked for; none when it has none.
  AbstractTopHud* TopHud();
  void ShowTopHud();
  void HideTopHud();

  // --- What a dialog may change ---
  // The template of its top bar: "CommonDialogTopHud".
  virtual std::string HudTemplateName() const { return ""; }
  // A dialog that exists already is handed out again.
  virtual void DoReset() {}
  // Plays the state "Show" of an animator beside it. False when there is nothing to show: then the dialog
  // does not open.
  virtual bool DoShow();
  virtual void DoHide() {}
  virtual void DoDestroy();
  // The device's back key, or Escape.
  virtual void OnBackPressed() { CloseDialog(); }
  // How many panel depths it takes up, and how its panels use them.
  virtual int Depthes() const;
  virtual int OffsetDepth() const { return 0; }
  virtual void RefreshDepthes(int currentDepth);
  // After each dialog that opens or closes: only the one on top shows its top bar.
  virtual void DialogCheck(bool isOnTop);
  // A note that passes over the others: they keep their top bars and hear the back key.
  virtual bool IsFloating() const { return false; }

 private:
  friend class DialogManager;
  // Whether it has opened.
  bool ShowDialog();
  void HideDialog();
  // Its panels, the lowest first.
  std::vector<engine::ui::Panel*> Panels() const;
  void SetTopHudDepth();

  std::string m_Id;
  bool m_IsShowing = false;
  bool m_IsEnding = false;
  engine::Ref<AbstractTopHud> m_TopHud;
};

}  // namespace game
