#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"
#include "foundation/Singleton.h"
#include "ui/AbstractDialog.h"

namespace game {

// Opens dialogs and keeps them in order: the last one opened lies on top and hears the back key.
//   DialogManager::PopDialog<MailDialog>()->SetData(mail);
// The openers answer none when the dialog has no template; `->` then throws, and names the class.
class DialogManager final : public Singleton<DialogManager> {
 public:
  // --- Opening ---
  // One dialog for each class, or with an id for each id. On top of the others, which stay in sight.
  template <class T>
  static engine::Ref<T> PopDialog(const std::string& id = "") {
    return static_cast<T*>(Open(ShortClassName(typeid(T)), id, Opening::OnTop));
  }
  // By the name of its class.
  static AbstractDialog* PopDialog(const std::string& className) {
    return Open(className, "", Opening::OnTop);
  }
  // Alone: the others are hidden until it closes.
  template <class T>
  static engine::Ref<T> ForceDialog(const std::string& id = "") {
    return static_cast<T*>(Open(ShortClassName(typeid(T)), id, Opening::Alone));
  }
  // Later, when all others have closed.
  template <class T>
  static engine::Ref<T> QueueDialog(const std::string& id = "") {
    return static_cast<T*>(Open(ShortClassName(typeid(T)), id, Opening::InTurn));
  }
  // Another one at each call: several may be open at once.
  template <class T>
  static engine::Ref<T> NewDialog() {
    return static_cast<T*>(OpenAnother(ShortClassName(typeid(T))));
  }
  // Without showing it.
  template <class T>
  static engine::Ref<T> GetOrCreateDialog(const std::string& id = "") {
    return static_cast<T*>(GetOrCreate(ShortClassName(typeid(T)), id));
  }

  // --- Asking ---
  // The one on top, while it shows, and how many wait for their turn. Notes that float by don't count.
  static AbstractDialog* CurrentDialog();
  static int DialogsWaiting();
  // Whether this class of dialogs can be opened: some belong to features that may be missing.
  static bool HasTemplate(const std::string& className) { return FindTemplate(className); }
  // Whether there is any dialog, a hidden one included.
  static bool IsDialogShowing();
  // An open or hidden dialog by its id: mostly the name of its class. None when there is none.
  static AbstractDialog* GetDialogByName(const std::string& id);
  template <class T>
  static T* FindDialog() {
    return dynamic_cast<T*>(GetDialogByName(ShortClassName(typeid(T))));
  }

  // --- Closing ---
  static void Close(AbstractDialog* dialog);
  // Without asking their OnClose.
  static void CloseAll();
  template <class T>
  static void DestroyAll() {
    DestroyAll([](AbstractDialog* dialog) { return dynamic_cast<T*>(dialog) != nullptr; });
  }

  // While a change of screen is under way no dialog appears.
  static void PauseDialogShowing();
  static void ResumeDialogShowing();
  // Only the top dialog, or else the game state, shows a top bar.
  static void CheckTopHuds();

  // A plain text for a moment, and two seconds later the callback.
  static void Tip(const std::string& text, engine::Callback<> onFinish = nullptr);

  engine::Event<> OnDialogShowing;  // a dialog has appeared on top
  engine::Event<> OnDialogsClosed;  // the last one has gone

  // Where the dialogs are placed.
  engine::Ref<engine::SceneObject> DialogRoot;
  FIELDS(Singleton, MAYBE(DialogRoot))

  void OnCreate() override;

 private:
  enum class Opening { OnTop, Alone, InTurn };
  static AbstractDialog* Open(const std::string& className, const std::string& id, Opening opening);
  static AbstractDialog* OpenAnother(const std::string& className);
  static AbstractDialog* GetOrCreate(const std::string& className, const std::string& id);
  static engine::SceneObject* FindTemplate(const std::string& className);
  static void DestroyAll(bool (*isMeant)(AbstractDialog* dialog));

  AbstractDialog* Create(const std::string& className, const std::string& id);
  AbstractDialog* Insert(AbstractDialog* dialog, Opening opening);
  void HideAllDialogs();
  // Shows the dialog on top, and gives all their draw depths.
  void EnsureDialogShowing();
  void ShowTop();
  void AssignDepths();
  bool CleanupDialogs();
  std::vector<engine::Ref<AbstractDialog>> m_Queue;  // the top one first
  engine::OrderedMap<std::string, engine::Ref<AbstractDialog>> m_Store;
  int m_LastNumber = 0;
  bool m_IsPaused = false;
};

}  // namespace game
