/*
 * Opens, closes and destroys a window, and keeps its top bar and panel depths in step with it. Two
 * flags shared by the methods carry the state: m_IsShowing makes a second close or hide do
 * nothing, and m_IsEnding lets destruction run once and stops a new top bar from being made
 * meanwhile. Closing goes through DialogManager, while ShowDialog and HideDialog do the work on
 * the scene object, the bar, the motion and the sound. Subclasses join in through DoShow, DoHide
 * and DoDestroy.
 */
#include "ui/AbstractDialog.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/PlaySound.h"
#include "engine/draw/Layers.h"
#include "engine/io/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/ClipPlayer.h"
#include "engine/ui/Panel.h"
#include "foundation/EventManager.h"
#include "foundation/Events.h"
#include "ui/AbstractTopHud.h"
#include "ui/AbstractUIView.h"
#include "ui/DialogManager.h"
#include "ui/GameStateManager.h"
#include "ui/WindowMotion.h"

namespace game {

using engine::ui::Panel;

namespace {

// Whether the dialog fills the screen: it has no WindowMotion, and isn't a tip, which has a layer of its own.
bool IsPlace(const AbstractDialog& dialog) {
  return !dialog.Find<WindowMotion>() && dialog.Host()->Layer() == engine::Layers::Number("Dialog");
}

// A floating dialog that has a WindowMotion gets no motion from here, and no place sound either,
// as IsPlace is false for it.
WindowMotion* MotionOf(const AbstractDialog& dialog) {
  return dialog.IsFloating() ? nullptr : dialog.Find<WindowMotion>();
}

}  // namespace

bool AbstractDialog::ShowDialog() {
  Host()->SetActive(true);
  // The bar is up before DoShow runs, so DoShow may fill it. If DoShow returns false, both the bar
  // and the object are switched off again.
  ShowTopHud();
  EventManager::QueueEvent(UiVisitedEvent{ShortClassName(typeid(*this))});
  m_IsShowing = DoShow();
  if (!m_IsShowing) {
    HideTopHud();
    Host()->SetActive(false);
  } else if (auto* motion = MotionOf(*this)) {
    motion->Enter();
  } else if (IsPlace(*this)) {
    engine::PlaySound("place.entered");
  }
  return m_IsShowing;
}

bool AbstractDialog::DoShow() {
  auto* animator = Find<engine::Animator>();
  if (animator && animator->HasState(0, "Show")) animator->Play("Show");
  if (!Music.empty())
    EventManager::QueueEvent(PlayMusicEvent{engine::Resources::Find<engine::AudioClip>(Music), true});
  return true;
}

void AbstractDialog::HideDialog() {
  if (!m_IsShowing) return;
  // Cleared before DoHide, so that a nested HideDialog returns at once and the last line can tell
  // whether DoHide led to a new opening.
  m_IsShowing = false;
  HideTopHud();
  if (auto* motion = MotionOf(*this))
    motion->Leave();
  else if (IsPlace(*this))
    engine::PlaySound("place.left");
  DoHide();
  if (!m_IsShowing) Host()->SetActive(false);  // it may have been opened again
}

void AbstractDialog::CloseDialog() {
  if (!m_IsShowing) return;
  if (OnClose) OnClose();
  DialogManager::Close(this);
}

void AbstractDialog::DestroyDialog() {
  if (m_IsEnding) return;
  m_IsEnding = true;
  // The bar is a separate object under another parent, so destroying the host would leave it
  // behind.
  if (m_TopHud) Destroy(m_TopHud->Host());
  m_TopHud = nullptr;
  CloseDialog();
  DoDestroy();
  Destroy(Host());
}

void AbstractDialog::DoDestroy() {
  AbstractUIView* view = GameStateManager::GetCurrentView();
  if (view && view->MenuMusic()) EventManager::QueueEvent(PlayMusicEvent{view->MenuMusic(), true});
}

// --- Top bar ---

AbstractTopHud* AbstractDialog::TopHud() {
  if (IsDestroyed() || m_IsEnding) return nullptr;
  std::string name = HudTemplateName();
  if (!m_TopHud && !name.empty() && name != "Null") {
    m_TopHud = AbstractTopHud::Make(name, "DialogHudParent");
    if (m_TopHud) m_TopHud->Host()->SetLayerOfTree(engine::Layers::Number("OverDialog"));
    SetTopHudDepth();
  }
  return m_TopHud;
}

void AbstractDialog::ShowTopHud() {
  AbstractTopHud* hud = TopHud();
  if (!hud) return;
  hud->Host()->SetActive(true);
  hud->ShowHud(this);
}

void AbstractDialog::HideTopHud() {
  if (m_TopHud) m_TopHud->Host()->SetActive(false);
}

void AbstractDialog::DialogCheck(bool isOnTop) {
  if (m_TopHud) m_TopHud->Host()->SetActive(isOnTop);
}

// --- Draw depths ---

std::vector<Panel*> AbstractDialog::Panels() const {
  // Hidden panels count too, so they have their place in the order when they are switched on.
  // Panels of equal depth keep the order in which they were found.
  auto panels = Host()->GetAllInTree<Panel>(engine::Include::Inactive);
  std::ranges::stable_sort(panels, {}, &Panel::Depth);
  return panels;
}

int AbstractDialog::Depthes() const {
  return static_cast<int>(Panels().size()) + 1;
}

void AbstractDialog::RefreshDepthes(int currentDepth) {
  // With currentDepth 10, no offset and three panels, they get 10, 11 and 12, while Depthes claims
  // 4. Sorting by the present depth keeps their order however often this is called.
  int depth = currentDepth + OffsetDepth();
  for (Panel* panel : Panels()) panel->SetDepth(depth++);
  SetTopHudDepth();
}

void AbstractDialog::SetTopHudDepth() {
  auto* hud = m_TopHud ? m_TopHud->Find<Panel>() : nullptr;
  auto* own = Find<Panel>();
  if (hud && own) hud->SetDepth(own->Depth() + 1);
}

}  // namespace game
