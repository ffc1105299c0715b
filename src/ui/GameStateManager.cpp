/*
 * Moves the game from one screen state to the next. Switch queues a change, and MakeChanges works
 * through the queue: it waits for the old state's OnExit and one frame more, then Enter cleans up
 * the old state, picks the new one or a cached one of its class, and calls OnEnter. A state makes
 * its view and top bar on demand and takes both with it in DestroyScreen. The manager also passes
 * the back key to what lies on top, and has memory cleared when the device runs low.
 */
#include "ui/GameStateManager.h"

#include "data/AssetBundleManager.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Console.h"
#include "engine/device/Device.h"
#include "engine/draw/Input.h"
#include "engine/draw/Layers.h"
#include "engine/io/Resources.h"
#include "engine/pool/ObjectPool.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "foundation/CacheCleaner.h"
#include "foundation/EventManager.h"
#include "foundation/Events.h"
#include "foundation/LoggerHelper.h"
#include "foundation/VideoManager.h"
#include "startup/GameManager.h"
#include "startup/TitleScreenView.h"
#include "ui/AbstractTopHud.h"
#include "ui/AbstractUIView.h"
#include "ui/DialogManager.h"
#include "ui/GlassPaneManager.h"
#include "ui/LoadingManager.h"
#include "ui/ScreenNews.h"

namespace game {

using engine::SceneObject;

// --- A state ---

// The title comes with the program: it is there before any bundle is.
SceneObject* AbstractGameState::FindViewTemplate() const {
  auto* original = engine::Resources::Find<SceneObject>(m_ViewTemplate);
  return original ? original : AssetBundleManager::FindTemplate("extra_screen", m_ViewTemplate);
}

// The view is made on first use. If its template or the parent tagged "FrameParent" can't be found
// the result is null, and the next call tries again.
AbstractUIView* AbstractGameState::View() {
  if (m_View) return m_View;
  SceneObject* original = FindViewTemplate();
  SceneObject* parent = engine::World::FindTagged("FrameParent");
  if (original && parent) m_View = engine::AddChild(parent, original)->Get<AbstractUIView>();
  return m_View;
}

AbstractTopHud* AbstractGameState::TopHud() {
  if (m_TopHud || m_HudTemplate.empty()) return m_TopHud;
  m_TopHud = AbstractTopHud::Make(m_HudTemplate, "UIHudParent");
  if (m_TopHud) m_TopHud->Host()->SetLayerOfTree(engine::Layers::Number("OverTopUI"));
  return m_TopHud;
}

void AbstractGameState::SetHudActive(bool active) {
  if (m_TopHud) m_TopHud->Host()->SetActive(active);
}

void AbstractGameState::OnBackPressed() {
  if (AbstractTopHud* hud = TopHud()) hud->OnBackButton();
}

void AbstractGameState::OnEnter() {
  if (AbstractUIView* view = View()) {
    view->Host()->SetActive(true);
    // The flag lies on the view, so Activate runs once for each view, while OnShow runs at every
    // entry.
    if (!std::exchange(view->IsActivated, true)) view->Activate(this);
    view->OnShow();
    EventManager::QueueEvent(UiVisitedEvent{ShortClassName(typeid(*view))});
  }
  if (AbstractTopHud* hud = TopHud()) {
    hud->Host()->SetActive(true);
    hud->ShowHud(this);
  }
}

// Waits until the top bar has finished hiding before its object is switched off. Without a bar
// that is on, it ends at once.
engine::Routine AbstractGameState::OnExit(GameStateTransitionOption) {
  if (!m_TopHud || !m_TopHud->IsOn()) co_return;
  co_await m_TopHud->HideHud(this);
  HideHUD();
}

void AbstractGameState::Cleanup(const GameStateTransitionOption& options) {
  if (m_View) m_View->Host()->SetActive(false);
  if (options.ResetPoolOnExit) engine::ObjectPool::DestroyAll();
  // This destroys the state itself, so what follows may use only the options, which belong to the
  // change.
  if (options.DestroyViewOnExit) DestroyScreen(this);
  if (options.MemoryClearOnExit) GameManager::RequestMemoryClear();
}

void AbstractGameState::DestroyScreen(AbstractGameState* exiting) {
  if (m_View) {
    m_View->Cleanup(exiting);
    Destroy(m_View->Host());
  }
  if (m_TopHud) Destroy(m_TopHud->Host());
  Destroy(this);
}

// --- The present one ---

void GameStateManager::OnCreate() {
  GameStateManager* earlier = Instance();
  if (earlier != this) DestroyNow(earlier);
  Singleton::OnCreate();
  engine::Device::LowMemory() += engine::Bind<&GameStateManager::OnLowMemory>(this);
}

AbstractGameState* GameStateManager::CurrentState() {
  GameStateManager* manager = Instance();
  return manager ? manager->m_Current.Get() : nullptr;
}

AbstractUIView* GameStateManager::GetCurrentView() {
  AbstractGameState* state = CurrentState();
  return state ? state->View() : nullptr;
}

AbstractTopHud* GameStateManager::GetCurrentTopHud() {
  AbstractGameState* state = CurrentState();
  return state ? state->TopHud() : nullptr;
}

bool GameStateManager::CanSaveData() {
  AbstractGameState* state = CurrentState();
  return !state || state->CanSaveData();
}

bool GameStateManager::Transitioning() {
  GameStateManager* manager = Instance();
  return manager && !manager->m_Changes.empty();
}

// --- Changing it ---

void GameStateManager::SwitchToState(const std::string& className) {
  const engine::Class* type = engine::Class::Find(className);
  auto* state = type ? type->New<AbstractGameState>() : nullptr;
  if (!state) throw engine::ArgumentError("There is no game state " + className);
  Switch(state, {});
}

// Ignored during a transition. On the title itself Switch drops it, as the class is the same.
void GameStateManager::ReloadCurrentState() {
  if (!Transitioning()) SwitchToState<TitleScreenState>();
}

void GameStateManager::Switch(AbstractGameState* next, GameStateTransitionOption options) {
  GameStateManager* manager = Instance();
  AbstractGameState* before = nullptr;
  // The new state is compared with the one the game will be in after the queued changes. While A
  // changes to B, another request for B is dropped, but one for A is queued.
  if (manager) before = Transitioning() ? manager->m_Changes.back().Next.Get() : manager->m_Current.Get();
  if (!manager || (before && typeid(*before) == typeid(*next))) {
    Destroy(next);
    return;
  }
  // Without a view the game stays on the old screen.
  if (!next->FindViewTemplate()) {
    LoggerHelper::Error("There is no view " + next->ViewTemplateName());
    Destroy(next);
    return;
  }
  OnScreenNews()(ScreenNews::StateLeft);
  manager->m_Changes.push_back({next, std::move(options)});
  // Only the change that finds the queue empty starts the routine; later ones are picked up by its
  // loop.
  if (manager->m_Changes.size() == 1) manager->StartRoutine(manager->MakeChanges());
}

engine::Routine GameStateManager::MakeChanges() {
  while (!m_Changes.empty()) {
    // A copy, because a switch asked for during a wait can grow the vector and move its elements.
    Change change = m_Changes.front();
    try {
      if (m_Current) co_await m_Current->OnExit(change.Options);
    } catch (...) {
      // A top bar that fails to hide must not keep the game from changing its screen.
      engine::Console::Exception(std::current_exception(), m_Current);
    }
    co_await engine::NextFrame();
    engine::Guarded([&] { Enter(change); }, this);
    // The change stays in the queue until Enter is through, so Transitioning is still true in
    // OnEnter and a switch asked for there waits its turn. As Enter is guarded, a failing entry is
    // removed as well.
    m_Changes.erase(m_Changes.begin());
    if (change.Options.OnDone) engine::Guarded([&] { change.Options.OnDone(); }, this);
  }
}

void GameStateManager::Enter(const Change& change) {
  // Emptied first: while the old state is cleaned up, CurrentState returns null.
  engine::Ref<AbstractGameState> left = std::exchange(m_Current, nullptr);
  if (left) left->Cleanup(change.Options);
  if (change.Options.ClearCachedStates) CleanUpCachedStates(left);
  // A cached state of the same class is preferred to the new one, and brings its view and top bar
  // along. That needs a state left with DestroyViewOnExit off and no change since with
  // ClearCachedStates on; with the default options the new state is used.
  engine::Ref<AbstractGameState>& cached = m_Cached[typeid(*change.Next)];
  if (cached)
    Destroy(change.Next);
  else
    cached = change.Next;
  m_Current = cached;
  LoggerHelper::Info("Entered " + m_Current->GetStateName());
  m_Current->OnEnter();
  DialogManager::CheckTopHuds();
}

void GameStateManager::OnDestroy() {
  for (const Change& change : m_Changes) DestroyNow(change.Next);
  for (const auto& [type, state] : m_Cached) DestroyNow(state);
  DestroyNow(m_Current);
  Singleton::OnDestroy();
}

void GameStateManager::CleanUpCachedStates(AbstractGameState* exiting) {
  // The map is emptied before the first state is destroyed, so nobody can find a dying state in
  // it.
  for (auto& [type, state] : std::exchange(m_Cached, {}))
    if (state) state->DestroyScreen(exiting);
}

// --- Back key, memory ---

// It belongs to whatever lies on top, as a touch does.
void GameStateManager::OnUpdate() {
  if (!engine::Input::WentDown(engine::Key::Escape) || LoadingManager::Instance()->IsLoading()) return;
  if (VideoManager* movies = VideoManager::Instance(); movies && movies->IsShowing())
    return movies->SkipCurClip();
  // The pane also claims the key while its glass is up, so nothing beneath reacts. Neither that
  // nor skipping a movie plays the button sound.
  if (GlassPaneManager::HandleBackButton()) return;
  engine::PlaySound("button.press");
  // A dialog gets the key even during a transition, a state only when none is under way.
  if (AbstractDialog* dialog = DialogManager::CurrentDialog())
    dialog->OnBackPressed();
  else if (m_Current && !Transitioning())
    m_Current->OnBackPressed();
}

void GameStateManager::OnLowMemory() {
  GameManager::RequestMemoryClear();
  if (m_Current && m_Current->CanClearCacheOnLowMemory()) CacheCleaner::RequestClean();
}

REGISTER(GameStateManager)

}  // namespace game
