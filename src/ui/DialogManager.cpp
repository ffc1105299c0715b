/*
 * Keeps the open dialogs in m_Queue, top first, and the dialogs it has made in m_Store, by id.
 * Opening runs through GetOrCreate and Insert, closing through Close. Both go on to
 * EnsureDialogShowing, which shows the top dialog, destroys the stored ones once the queue is
 * empty and gives out depths, and then to CheckTopHuds, which settles whose top bar is seen. Hooks
 * and listeners may call back into the manager, so several loops run over copies.
 */
#include "ui/DialogManager.h"

#include "data/AssetBundleManager.h"
#include "engine/core/Class.h"
#include "engine/io/Resources.h"
#include "engine/scene/Template.h"
#include "engine/ui/TouchRouter.h"
#include "foundation/GameUtils.h"
#include "foundation/LoggerHelper.h"
#include "foundation/TransformExtensions.h"
#include "ui/AbstractTopHud.h"
#include "ui/AbstractUIView.h"
#include "ui/GameStateManager.h"
#include "ui/ScreenNews.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

constexpr int LowestDepth = 100;

}  // namespace

// "game::MailDialog" becomes "MailDialog". Without a colon rfind gives npos, and npos + 1 is 0, so
// the whole name stays.
std::string ShortClassName(const std::type_info& type) {
  std::string name = engine::ReadableTypeName(type.name());
  return name.substr(name.rfind(':') + 1);
}

void DialogManager::OnCreate() {
  DialogManager* earlier = Instance();
  if (earlier != this) DestroyNow(earlier->Host());
  Singleton::OnCreate();
}

// --- Opening ---

AbstractDialog* DialogManager::GetOrCreate(const std::string& className, const std::string& id) {
  DialogManager* manager = Instance();
  if (!manager) return nullptr;
  const std::string& key = id.empty() ? className : id;
  AbstractDialog* dialog = GetDialogByName(key);
  // A dialog that is just ending isn't used again: a new one is made.
  if (!dialog || dialog->m_IsEnding) return manager->Create(className, key);
  // The openers static_cast the result to the class that they named, so an id that belongs to a
  // dialog of another class has to stop here.
  if (ShortClassName(typeid(*dialog)) != className)
    throw engine::InvalidCast("The dialog \"" + key + "\" is no " + className);
  dialog->DoReset();
  return dialog;
}

engine::SceneObject* DialogManager::FindTemplate(const std::string& className) {
  auto* original = engine::Resources::Find<engine::SceneObject>("_Corvale/UI/Dialog/" + className);
  engine::Bundle* bundle = AssetBundleManager::GetAssetBundle("extra_corvale");
  return original || !bundle ? original : bundle->Find<engine::SceneObject>(className);
}

AbstractDialog* DialogManager::Create(const std::string& className, const std::string& id) {
  engine::SceneObject* original = FindTemplate(className);
  if (!original) {
    LoggerHelper::Error("dialog is null: there is no template \"" + className + "\"");
    return nullptr;
  }
  engine::SceneObject* copy = engine::Instantiate(original, DialogRoot);
  auto* dialog = copy->Get<AbstractDialog>();
  dialog->m_Id = id;
  m_Store[id] = dialog;
  // Off from the start, so that a dialog that is only made or queued isn't seen yet.
  copy->SetActive(false);
  return dialog;
}

AbstractDialog* DialogManager::Open(const std::string& className, const std::string& id, Opening opening) {
  AbstractDialog* dialog = GetOrCreate(className, id);
  return dialog ? Instance()->Insert(dialog, opening) : nullptr;
}

AbstractDialog* DialogManager::OpenAnother(const std::string& className) {
  DialogManager* manager = Instance();
  // The number serves as the id, so FindDialog, which looks for the class name, doesn't find
  // these.
  return manager ? Open(className, std::to_string(++manager->m_LastNumber), Opening::OnTop) : nullptr;
}

// With A and B in the queue, C on top gives C, A, B, and C in turn gives A, B, C. A dialog that is
// already queued moves to the front, or keeps its place when it is to come in turn.
AbstractDialog* DialogManager::Insert(AbstractDialog* dialog, Opening opening) {
  std::erase_if(m_Queue, [](const auto& queued) { return !queued; });
  auto present = std::find(m_Queue.begin(), m_Queue.end(), dialog);
  if (opening == Opening::InTurn) {
    if (present == m_Queue.end()) m_Queue.push_back(dialog);
  } else {
    if (present != m_Queue.end()) m_Queue.erase(present);
    m_Queue.insert(m_Queue.begin(), dialog);
    // The others stay in the queue, so ShowTop brings them back one by one as those above them
    // close. This hides the new dialog as well if it was showing; EnsureDialogShowing shows it
    // again.
    if (opening == Opening::Alone) HideAllDialogs();
  }
  EnsureDialogShowing();
  CheckTopHuds();
  dialog->RefreshSoon();  // whoever opens it may tell it something else than last time
  return dialog;
}

// --- Asking ---

AbstractDialog* DialogManager::CurrentDialog() {
  DialogManager* manager = Instance();
  if (!manager) return nullptr;
  for (const auto& dialog : manager->m_Queue)
    if (dialog && !dialog->IsFloating()) return dialog->IsShowing() ? dialog.Get() : nullptr;
  return nullptr;
}

int DialogManager::DialogsWaiting() {
  DialogManager* manager = Instance();
  if (!manager) return 0;
  const auto open = std::ranges::count_if(manager->m_Queue,
                                          [](const auto& dialog) { return dialog && !dialog->IsFloating(); });
  // With one showing and two below it, 3 - 1 = 2 wait.
  return static_cast<int>(open) - (CurrentDialog() ? 1 : 0);
}

bool DialogManager::IsDialogShowing() {
  DialogManager* manager = Instance();
  return manager && !manager->m_Store.IsEmpty();
}

AbstractDialog* DialogManager::GetDialogByName(const std::string& id) {
  DialogManager* manager = Instance();
  auto* found = manager ? manager->m_Store.Find(id) : nullptr;
  return found ? found->Get() : nullptr;
}

// --- Closing ---

void DialogManager::Close(AbstractDialog* dialog) {
  DialogManager* manager = Instance();
  if (!dialog || !manager) return;
  // It leaves the queue but not m_Store, so opening it again can reuse the same object until the
  // queue runs empty.
  std::erase(manager->m_Queue, dialog);
  dialog->HideDialog();
  if (!dialog->IsFloating()) engine::ui::TouchRouter::Get().IgnoreSecondTap();
  manager->EnsureDialogShowing();
  OnScreenNews()(ScreenNews::DialogClosed);
  manager->CheckTopHuds();
}

void DialogManager::CloseAll() {
  DialogManager* manager = Instance();
  if (!manager) return;
  manager->HideAllDialogs();
  // With the queue empty, the next step destroys whatever is in m_Store, the floating notes that
  // HideAllDialogs spares included.
  manager->m_Queue.clear();
  manager->EnsureDialogShowing();
  manager->CheckTopHuds();
}

void DialogManager::DestroyAll(bool (*isMeant)(AbstractDialog* dialog)) {
  DialogManager* manager = Instance();
  if (!manager) return;
  auto queued = manager->m_Queue;  // their hooks may open or close others
  for (auto dialog = queued.rbegin(); dialog != queued.rend(); ++dialog)
    if (*dialog && isMeant(*dialog)) (*dialog)->DestroyDialog();
  manager->EnsureDialogShowing();
}

void DialogManager::HideAllDialogs() {
  auto store = m_Store;
  for (auto& [id, dialog] : store)
    if (dialog && !dialog->IsFloating()) dialog->HideDialog();
}

bool DialogManager::CleanupDialogs() {
  // Emptied before the first hook runs: a dialog that a hook opens goes into the new store and
  // isn't destroyed by this loop, and a nested cleanup finds nothing to destroy twice.
  auto store = std::exchange(m_Store, {});
  bool hadAny = false;
  for (auto& [id, dialog] : store) {
    if (!dialog) continue;
    hadAny = true;
    dialog->DestroyDialog();
  }
  return hadAny;
}

void DialogManager::PauseDialogShowing() {
  if (DialogManager* manager = Instance()) manager->m_IsPaused = true;
}

void DialogManager::ResumeDialogShowing() {
  DialogManager* manager = Instance();
  if (!manager) return;
  manager->m_IsPaused = false;
  manager->EnsureDialogShowing();
  manager->CheckTopHuds();
}

// --- Order ---

void DialogManager::EnsureDialogShowing() {
  ShowTop();
  // Asked after ShowTop, which may have thrown out the last entries. OnDialogsClosed needs a
  // dialog that was really destroyed, while NoDialog is sent each time the queue is found empty.
  if (m_Queue.empty()) {
    if (CleanupDialogs()) OnDialogsClosed();
    OnScreenNews()(ScreenNews::NoDialog);
  }
  AssignDepths();
}

// Goes down from the top past floating notes that already show, until one that doesn't float is
// showing. With a new note above a hidden dialog, the first pass shows the note and the second the
// dialog. Each pass searches afresh, because ShowDialog and the listeners may change the queue.
void DialogManager::ShowTop() {
  auto isPassingBy = [](const auto& dialog) { return dialog && dialog->IsFloating() && dialog->IsShowing(); };
  for (;;) {
    auto place = std::ranges::find_if_not(m_Queue, isPassingBy);
    if (place == m_Queue.end()) return;
    // A copy, since a reference into m_Queue would dangle once the queue changes.
    engine::Ref<AbstractDialog> top = *place;
    if (top && top->IsShowing()) {
      if (!m_IsPaused) top->ShowTopHud();
      return;
    }
    // During a pause nothing new appears, but entries whose dialog is gone are still removed
    // below.
    if (top && m_IsPaused) return;
    if (top && top->ShowDialog()) {
      if (!top->IsFloating()) engine::ui::TouchRouter::Get().IgnoreSecondTap();
      OnDialogShowing();
      // Asked again, as a listener may have destroyed it; then the search goes on.
      if (!top || !top->IsFloating()) return;
    } else {
      // One that is gone or refuses to show must leave the queue, or the loop would find it again
      // forever.
      std::erase(m_Queue, top);
    }
  }
}

// From the back to the front, each starting where the one behind it ends: if the last takes 10
// depths it gets 100, and the next one 110.
void DialogManager::AssignDepths() {
  int depth = LowestDepth;
  for (size_t i = m_Queue.size(); i-- > 0;) {
    if (!m_Queue[i]) continue;
    m_Queue[i]->RefreshDepthes(depth);
    depth += m_Queue[i]->Depthes();
  }
}

void DialogManager::CheckTopHuds() {
  DialogManager* manager = Instance();
  if (!manager) return;
  AbstractDialog* top = CurrentDialog();
  for (const auto& dialog : std::vector(manager->m_Queue))
    if (dialog) dialog->DialogCheck(dialog == top);
  if (AbstractTopHud* hud = GameStateManager::GetCurrentTopHud()) hud->Host()->SetActive(!top);
  // This comes with every check, not only when the state changes, so a view must bear the same
  // answer twice.
  if (AbstractUIView* view = GameStateManager::GetCurrentView()) view->OnCovered(top);
}

void DialogManager::Tip(const std::string& text, engine::Callback<> onFinish) {
  // A new dialog each time, so a second tip doesn't replace the text of one that still shows.
  NewDialog<TipDialog>()->ShowText(text, 3);
  if (onFinish) GameUtils::DelayCall(Instance(), 2, std::move(onFinish));
}

REGISTER(DialogManager)

}  // namespace game
