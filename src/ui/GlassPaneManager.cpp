/*
 * Runs the pane above the dialogs: it stops touches, points at things, shows speech and tooltips,
 * and queues toasts. Scripts share it through the stack m_States, whose top is Current().
 * PushState pauses the present script and hides its objects, or makes the new one wait if the
 * present one can't be interrupted. Objects and speech belong to the state that is current when
 * they are made, and PopState removes them with it before it resumes the one beneath. Toasts stand
 * apart from the stack, and OnUpdate shows them one after the other.
 */
#include "ui/GlassPaneManager.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/draw/Texture.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Listener.h"
#include "engine/ui/UICamera.h"
#include "foundation/ScreenUtils.h"
#include "foundation/TimeManager.h"
#include "ui/AlignWithTarget.h"
#include "ui/TooltipWidget.h"

namespace game {

using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

namespace {

// Works with a component that has Target and Offset; the offset is in whatever units that
// component uses.
template <class Follower>
void Follow(SceneObject* object, SceneObject* target, Vector3 offset = {}) {
  auto* follower = object->Add<Follower>();
  follower->Target = target;
  follower->Offset = offset;
}

}  // namespace

void GlassPaneManager::OnCreate() {
  GlassPaneManager* earlier = Instance();
  if (earlier != this) DestroyNow(earlier->Host());
  Singleton::OnCreate();
}

// --- Touches ---

void GlassPaneManager::BlockInput() {
  GlassPaneManager* pane = Instance();
  if (!pane) return;
  pane->Current().IsBlocking = true;
  pane->RefreshGlass();
}

void GlassPaneManager::UnblockInput() {
  GlassPaneManager* pane = Instance();
  if (!pane) return;
  pane->Current().IsBlocking = false;
  pane->RefreshGlass();
}

bool GlassPaneManager::IsBlocking() {
  GlassPaneManager* pane = Instance();
  // Asks the glass itself, so it covers both the current state's flag and the counted blocks.
  return pane && pane->Glass->IsActiveSelf();
}

void GlassPaneManager::RefreshGlass() {
  // Two independent reasons keep the glass up. UnblockInput clears only the flag of the current
  // state: with m_Blocks at 2 the glass stays until the count is back to 0.
  Glass->SetActive(Current().IsBlocking || m_Blocks > 0);
}

void InputBlock::Add(int count) {
  if (!m_Pane) return;
  m_Pane->m_Blocks += count;
  m_Pane->RefreshGlass();
}

bool GlassPaneManager::HandleBackButton() {
  GlassPaneManager* pane = Instance();
  if (!pane) return false;
  const auto& speech = pane->Current().CurrentTextBubble;
  // Speech that takes taps gets the key as a tap. Otherwise the key counts as handled just while
  // the glass is up, which keeps it from the dialogs and the state below.
  if (!speech || !speech->TextBubble || !speech->TextBubble->TakesTaps()) return IsBlocking();
  speech->TextBubble->OnTap();
  return true;
}

// --- Scripts ---

void GlassPaneManager::PushState(engine::Pin<IPausable> pausable) {
  ManagerState state{.Pausable = std::move(pausable)};
  const auto& present = Current().Pausable;
  if (present && !present->IsInterruptable()) {
    state.Pausable->SetPaused(true);
    // The new script goes right below the one that can't be interrupted: with A on top of the
    // base, pushing B gives base, B, A. B stays paused until A is popped and PopState resumes it.
    m_States.insert(m_States.end() - 1, std::move(state));
  } else {
    Interrupt(Current());
    m_States.push_back(std::move(state));
  }
  RefreshGlass();
}

void GlassPaneManager::PopState(const engine::Pin<IPausable>& pausable) {
  // Searched from the top, so a script that was pushed twice loses its upper entry first.
  auto state = std::find_if(m_States.rbegin(), m_States.rend(),
                            [&](const ManagerState& other) { return other.Pausable == pausable; });
  if (state == m_States.rend()) return;
  // A script that ends beneath another is only marked. With base, A, B, the end of A changes
  // nothing visible; when B ends, the loop removes both and the base resumes.
  state->AlreadyPopped = true;
  if (!Current().AlreadyPopped) return;
  while (Current().AlreadyPopped) {
    Collect(Current());
    m_States.pop_back();
  }
  // Outside onboarding, a block that the uncovered state had set before it was interrupted is
  // dropped and doesn't come back with it.
  if (!IsShowingOnboarding()) Current().IsBlocking = false;
  Resume(Current());
  RefreshGlass();
}

void GlassPaneManager::Interrupt(ManagerState& state) {
  if (state.Pausable) state.Pausable->SetPaused(true);
  SetObjectsActive(state, false);
  // Kept for Resume, which restores the game's pause from it.
  state.WasGamePaused = TimeManager::IsGamePaused();
}

void GlassPaneManager::Resume(ManagerState& state) {
  SetObjectsActive(state, true);
  // A script finds the game as it left it. Without one, a pause that has ended meanwhile stays ended: the
  // player has left a paused battle.
  std::optional<bool> wasPaused = std::exchange(state.WasGamePaused, {});
  // The value is empty for a script that waited below another and was never interrupted; then
  // neither line applies and the game's pause stays as it is.
  if (wasPaused == false) TimeManager::ResumeGame();
  if (wasPaused == true && state.Pausable) TimeManager::PauseGame();
  if (state.Pausable) state.Pausable->SetPaused(false);
}

void GlassPaneManager::SetObjectsActive(ManagerState& state, bool isActive) {
  for (const auto& object : state.Garbage)
    if (object) object->SetActive(isActive);
  const auto& speech = state.CurrentTextBubble;
  if (speech && speech->TextBubble) speech->TextBubble->Host()->SetActive(isActive);
}

void GlassPaneManager::Collect(ManagerState& state) {
  // The list is emptied before its objects are destroyed, so a second Collect finds nothing left
  // to do.
  for (const auto& object : std::exchange(state.Garbage, {}))
    if (object) Destroy(object.Get());
  if (auto speech = std::exchange(state.CurrentTextBubble, nullptr)) speech->CloseBubble();
}

void GlassPaneManager::AddGarbage(SceneObject* object) {
  Current().Garbage.emplace_back(object);
}

void GlassPaneManager::GarbageCollect() {
  Collect(Current());
}

bool GlassPaneManager::HasChild() const {
  // Tooltips and toasts count too, as they hang under the same roots.
  return HighlightRoot->ChildCount() + HoistRoot->ChildCount() + ToastRoot->ChildCount() > 0;
}

// --- Pointing at things ---

// An invisible copy of its collider, without a size yet.
SceneObject* GlassPaneManager::Hoist(SceneObject* object,
                                     engine::Callback<void(SceneObject*)> altClickReaction) {
  SceneObject* copy = SceneObject::Create(object->Name() + "_hoist", HoistRoot);
  copy->Add<engine::BoxCollider>();
  if (altClickReaction) engine::ui::Listener::Of(copy)->OnClick += std::move(altClickReaction);
  AddGarbage(copy);
  return copy;
}

bool GlassPaneManager::HoistClickableUI(SceneObject* object,
                                        engine::Callback<void(SceneObject*)> altClickReaction) {
  auto* collider = object ? object->FindInTree<engine::BoxCollider>() : nullptr;
  if (!collider) return false;
  SceneObject* copy = Hoist(object, std::move(altClickReaction));
  copy->Get<engine::BoxCollider>()->SetSize(collider->Size());
  // The ratio of the scales makes the copy cover the same area under another parent: a collider at
  // world scale 0.5 under a root at 0.25 gets local scale 2.
  copy->SetLocalScale(collider->Host()->WorldScale() / HoistRoot->WorldScale());
  // The collider may sit on a child, so the forwarder targets the collider's own object, while the
  // follower below keeps to the object that was passed in.
  copy->Add<engine::ui::Forwarder>()->Target = collider->Host();
  Follow<AlignWithTargetUI>(copy, object);
  return true;
}

bool GlassPaneManager::HoistClickableWorldObject(SceneObject* object,
                                                 engine::Callback<void(SceneObject*)> altClickReaction) {
  auto* collider = object ? object->FindInTree<engine::Collider>() : nullptr;
  const engine::Camera* eye = ScreenUtils::ParallaxCamera();
  auto* uiCamera = engine::ui::UICamera::ForLayer(Host()->Layer());
  // Tested before Hoist is called, so that a failure leaves no copy behind.
  if (!collider || !eye || !uiCamera) return false;
  SceneObject* copy = Hoist(object, std::move(altClickReaction));
  // Converts from the world camera's units to those of the UI camera: with orthographic sizes 5
  // and 1 the zoom is 0.2, and a collider 10 wide becomes 2 wide before the root's scale is
  // divided out.
  float zoom = uiCamera->Camera()->OrthographicSize / eye->OrthographicSize;
  copy->Get<engine::BoxCollider>()->SetSize(collider->WorldSize() * zoom / HoistRoot->WorldScale());
  Follow<AlignWithTargetWorldObject>(copy, object);
  return true;
}

SceneObject* GlassPaneManager::Highlight(float rotation, float scale) {
  SceneObject* marker = engine::Instantiate(ArrowTemplate, HighlightRoot);
  // Rotation and scale go to the first child, which the template must have. The marker itself
  // stays unturned for the component that moves it.
  SceneObject* hand = marker->Child(0);
  hand->SetLocalEuler({0, 0, rotation});
  hand->SetLocalScale(Vector3(scale));
  AddGarbage(marker);
  return marker;
}

SceneObject* GlassPaneManager::HighlightUI(SceneObject* target, float rotation, Vector3 offset, float scale) {
  if (!target) return nullptr;
  SceneObject* marker = Highlight(rotation, scale);
  Follow<AlignWithTargetUI>(marker, target, offset);
  return marker;
}

SceneObject* GlassPaneManager::HighlightWorldObject(SceneObject* target, float rotation, Vector3 offset,
                                                    float scale) {
  if (!target) return nullptr;
  SceneObject* marker = Highlight(rotation, scale);
  Follow<AlignWithTargetWorldObject>(marker, target, offset);
  return marker;
}

SceneObject* GlassPaneManager::ShowTexture(engine::Texture* texture, Vector2 position, float scale) {
  if (!texture) return nullptr;
  SceneObject* picture = SceneObject::Create("texture_" + texture->Name(), HighlightRoot);
  picture->SetLocalPosition(Vector3(position, 0));
  picture->SetLocalScale(Vector3(scale));
  auto* image = picture->Add<engine::ui::Image>();
  image->SetTexture(texture);
  // Needs the texture, so it comes after SetTexture.
  image->MakePixelPerfect();
  AddGarbage(picture);
  return picture;
}

SceneObject* GlassPaneManager::ShowTextureOnUI(engine::Texture* texture, SceneObject* target, Vector2 offset,
                                               float scale) {
  SceneObject* picture = ShowTexture(texture, {}, scale);
  if (picture) Follow<AlignWithTargetUI>(picture, target, Vector3(offset, 0));
  return picture;
}

// --- Speaking ---

engine::Pin<WaitForTextBubble> GlassPaneManager::ShowOnScreenText(LocKey text, TextBubble::Align align,
                                                                  TextBubbleClickMode clickMode,
                                                                  float minShowTime) {
  auto* bubble = engine::Instantiate(TextBubbleTemplate, HoistRoot)->Get<TextBubble>();
  bubble->Init(text, align, clickMode, minShowTime);
  auto speech = engine::Make<WaitForTextBubble>(bubble);
  // A state has one speech at a time. The new one takes its place before the earlier one closes,
  // so whoever reacts to the closing already finds the new one.
  if (auto earlier = std::exchange(Current().CurrentTextBubble, speech)) earlier->CloseBubble();
  return speech;
}

// --- Explaining ---

template <class T>
T* GlassPaneManager::ShowTooltip(const engine::Ref<SceneObject>& original) {
  engine::PlaySound("tooltip.open");
  // Tooltips aren't passed to AddGarbage, so the end of a script doesn't remove them through
  // Collect.
  return engine::Instantiate(original, HighlightRoot)->Get<T>();
}

TooltipWidget* GlassPaneManager::ShowTextTooltip(const std::string& term, Vector3 positionAt,
                                                 std::vector<engine::TextParameter> parameters) {
  auto* tooltip = ShowTooltip<TextTooltipWidget>(TextTooltipTemplate);
  tooltip->Init(term, std::move(parameters));
  tooltip->PointAt(positionAt);
  return tooltip;
}

TooltipWidget* GlassPaneManager::ShowTitleAndTextTooltip(const std::string& titleTerm,
                                                         const std::string& textTerm, Vector3 positionAt) {
  auto* tooltip = ShowTooltip<TitleAndTextTipWidget>(TitleAndTextTipWidgetTemplate);
  tooltip->Title->SetTerm(titleTerm);
  tooltip->Init(textTerm);
  tooltip->PointAt(positionAt);
  return tooltip;
}

TooltipWidget* GlassPaneManager::ShowRewardToolTip(const std::vector<RewardData>& rewards,
                                                   Vector3 positionAt) {
  auto* tooltip = ShowTooltip<RewardTooltipWidget>(RewardTooltipWidgetTemplate);
  tooltip->OnInit(rewards);
  tooltip->PointAt(positionAt);
  return tooltip;
}

// --- Toasts ---

void GlassPaneManager::QueueToast(engine::Pin<AbstractToast> toast, ToastLength length) {
  GlassPaneManager* pane = Instance();
  if (!pane) return;
  for (const auto& waiting : pane->m_ToastQueue)
    if (waiting->OfferMerge(*toast)) return;
  toast->Length = length;
  pane->m_ToastQueue.push_back(std::move(toast));
}

void GlassPaneManager::OnUpdate() {
  // Nothing here resets m_Toast: it turns empty when its widget is destroyed, and the next update
  // brings the next toast.
  if (m_Toast || m_ToastQueue.empty()) return;
  engine::Pin<AbstractToast> toast = m_ToastQueue.front();
  m_ToastQueue.pop_front();
  m_Toast = engine::Instantiate(ToastWidgetTemplate, ToastRoot)->Get<ToastWidget>();
  m_Toast->Init(*toast);
}

void GlassPaneManager::EatAllToasts() {
  m_ToastQueue.clear();
  if (m_Toast) Destroy(m_Toast->Host());
}

REGISTER(GlassPaneManager)

}  // namespace game
