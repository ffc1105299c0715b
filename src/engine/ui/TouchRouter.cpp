#include "engine/ui/TouchRouter.h"

#include "engine/core/Static.h"
#include "engine/draw/Layers.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Root.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UICamera.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

namespace {

Static<TouchRouter> router;

// Tells the components of an object, then those who listen to it. One that fails does not silence the others.
template <class Notice, class... Args>
void Tell(SceneObject* object, std::string_view method, const MessageArgument& argument, Notice notice,
          Args... args) {
  if (!object) return;
  Pin<SceneObject> keep = object;
  Guarded([&] { SendMessage(object, method, argument); });
  auto* listener = object->IsGone() ? nullptr : object->Find<Listener>();
  if (!listener || !listener->IsEnabled()) return;
  for (const auto& handler : (listener->*notice).Handlers()) Guarded([&] { handler(object, args...); });
}

// --- What lies under a point ---

// An object without a widget of its own stands where the lowest widget below it stands.
DrawOrder OrderOf(SceneObject* object) {
  if (auto* widget = object->Find<Widget>()) return widget->Order();
  DrawOrder lowest{.Layer = Layers::Place(object->Layer()), .Created = object->ObjectId()};
  bool isFirst = true;
  for (Widget* widget : object->GetAllInTree<Widget>()) {
    DrawOrder order = widget->Order();
    if (isFirst || order < lowest) lowest = order;
    isFirst = false;
  }
  return lowest;
}

int LayerOf(SceneObject* object) {
  auto* element = object->FindInParents<Element>();
  Panel* panel = element ? element->Panel() : nullptr;
  return panel ? panel->GroupLayer() : object->Layer();
}

// A box that was never given a size covers its whole widget.
bool IsInBox(const BoxCollider* box, const Widget* widget, Vector3 point) {
  if (box->Size != Vector3(1) || !widget) return box->Covers(point);
  return widget->Area().Contains(Vector2(widget->Host()->ToLocal(point)));
}

bool CanBeHit(SceneObject* object, Vector3 point) {
  auto* element = object->FindInParents<Element>();
  if (!element) return true;
  if (element->IsTransparent()) return false;
  Panel* panel = element->Panel();
  if (panel && !panel->IsInsideClip(point)) return false;
  auto* widget = object->Find<Widget>();
  return !widget || (widget->IsVisible() && widget->AcceptsHit(point));
}

SceneObject* ObjectUnder(UICamera* camera, Vector3 point) {
  struct Candidate {
    SceneObject* Object;
    DrawOrder Order;
  };
  std::vector<Candidate> candidates;
  for (BoxCollider* box : World::FindAll<BoxCollider>()) {
    if (!box->IsOn() || !IsInBox(box, box->Find<Widget>(), point)) continue;
    SceneObject* object = box->Host();
    if (camera->Camera()->CullingMask >> LayerOf(object) & 1) candidates.push_back({object, OrderOf(object)});
  }
  std::sort(candidates.begin(), candidates.end(),
            [](const Candidate& a, const Candidate& b) { return b.Order < a.Order; });
  for (const Candidate& candidate : candidates)
    if (CanBeHit(candidate.Object, point)) return candidate.Object;
  return nullptr;
}

// --- Who takes a drag ---

bool HasDragHandler(SceneObject* object) {
  auto* listener = object->Find<Listener>();
  if (listener && listener->OnDrag) return true;
  for (Component* component : object->Components()) {
    const Class* type = component->IsEnabled() ? Class::Of(*component) : nullptr;
    if (type && type->HasMethod("OnDrag")) return true;
  }
  return false;
}

// The nearest scroll view around an object that can go that way, or else the nearest.
ScrollView* ViewAround(SceneObject* object, Vector2 movement) {
  if (auto* area = object->Find<DragArea>()) return area->IsOn() ? area->View() : nullptr;
  ScrollView* nearest = nullptr;
  for (; object; object = object->Parent()) {
    auto* view = object->Find<ScrollView>();
    if (!view || !view->TakesDrags()) continue;
    if (!nearest) nearest = view;
    bool isSideways = std::abs(movement.x) > std::abs(movement.y);
    if (isSideways ? view->CanMoveHorizontally() : view->CanMoveVertically()) return view;
  }
  return nearest;
}

// The one that a drag on the object moves.
ScrollView* ViewToDrag(SceneObject* object, Vector2 movement) {
  bool takesDrag = !object->Find<DragArea>() && HasDragHandler(object);
  return takesDrag ? nullptr : ViewAround(object, movement);
}

float UnitsInPixel(SceneObject* object) {
  auto* root = object ? object->FindInParents<Root>() : nullptr;
  return root ? root->PixelSizeAdjustment() : 1;
}

}  // namespace

TouchRouter& TouchRouter::Get() {
  return *router;
}

SceneObject* TouchRouter::ObjectAt(Vector2 screenPoint) {
  for (UICamera* camera : UICamera::AllFromFront())
    if (SceneObject* object = ObjectUnder(camera, camera->Camera()->ScreenToWorld({screenPoint, 0})))
      return object;
  return nullptr;
}

Vector2 TouchRouter::PlaceIn(const Widget* widget) const {
  Panel* panel = widget->Panel();
  UICamera* camera = UICamera::ForLayer(panel ? panel->GroupLayer() : widget->Host()->Layer());
  Rect area = widget->Area();
  if (!m_Current || !camera || area.Width <= 0 || area.Height <= 0) return {0, 0};
  Vector2 point = widget->Host()->ToLocal(camera->Camera()->ScreenToWorld({m_Current->Position, 0}));
  return {(point.x - area.X) / area.Width, (point.y - area.Y) / area.Height};
}

void TouchRouter::Run() {
  for (const Touch& touch : std::vector(Input::Touches())) Follow(touch);
  Hover();
}

void TouchRouter::Follow(const Touch& touch) {
  Pin<TouchRecord>& known = m_Touches[touch.FingerId];
  bool isNew = touch.Phase == TouchPhase::Began || !known;
  if (isNew) {
    known = Make<TouchRecord>();
    known->FingerId = touch.FingerId;
    known->Position = touch.Position;
  }
  Pin<TouchRecord> record = known;
  m_Current = record;
  Vector2 pixels = touch.Position - record->Position;
  record->Position = touch.Position;
  if (isNew) Press(*record);
  record->Movement = pixels * UnitsInPixel(record->Pressed);
  record->TotalMovement += record->Movement;
  if (pixels != Vector2(0)) Drag(*record);
  if (!touch.IsOver()) return;
  Release(*record, touch.Phase == TouchPhase::Cancelled);
  m_Touches.erase(touch.FingerId);
}

void TouchRouter::Select(SceneObject* object) {
  if (m_Selected == object) return;
  SceneObject* former = m_Selected;
  m_Selected = object;
  Tell(former, "OnSelect", false, &Listener::OnSelect, false);
  Tell(object, "OnSelect", true, &Listener::OnSelect, true);
}

void TouchRouter::Press(TouchRecord& touch) {
  touch.Pressed = touch.Under = ObjectAt(touch.Position);
  Select(touch.Pressed);
  if (!touch.Pressed) return;
  touch.View = ViewToDrag(touch.Pressed, Vector2(0));
  if (touch.View) touch.View->Hold();
  Tell(touch.Pressed, "OnPress", true, &Listener::OnPress, true);
}

void TouchRouter::StartDrag(TouchRecord& touch) {
  touch.IsDragging = true;
  ScrollView* view = ViewToDrag(touch.Pressed, touch.TotalMovement);
  if (touch.View && touch.View != view) touch.View->LetGo();
  touch.View = view;
  if (view) view->StartDrag();
  if (view || HasDragHandler(touch.Pressed)) touch.CanClick = false;
}

void TouchRouter::Drag(TouchRecord& touch) {
  Ref<SceneObject> former = touch.Under;
  touch.Under = ObjectAt(touch.Position);
  if (!touch.Pressed) return;
  if (!touch.IsDragging && glm::length(touch.TotalMovement) > DragThreshold) StartDrag(touch);
  if (!touch.IsDragging) return;
  if (touch.View) touch.View->Drag(touch.Movement);
  Tell(touch.Pressed, "OnDrag", touch.Movement, &Listener::OnDrag, touch.Movement);
  if (touch.Under == former) return;
  Tell(former, "OnDragOut", {}, &Listener::OnDragOut);
  Tell(touch.Under, "OnDragOver", {}, &Listener::OnDragOver);
}

void TouchRouter::Release(TouchRecord& touch, bool isCancelled) {
  if (touch.View) touch.View->LetGo();
  SceneObject* pressed = touch.Pressed;
  Tell(pressed, "OnPress", false, &Listener::OnPress, false);
  touch.Under = ObjectAt(touch.Position);
  if (isCancelled || !touch.Pressed) return;
  if (touch.IsDragging && touch.Under && touch.Under != touch.Pressed)
    Tell(touch.Under, "OnDrop", static_cast<Object*>(pressed), &Listener::OnDrop, pressed);
  if (touch.CanClick && touch.Under == touch.Pressed) Tell(touch.Pressed, "OnClick", {}, &Listener::OnClick);
}

void TouchRouter::Hover() {
  m_HasMouse |= Input::MouseMovement() != Vector2(0);
  if (!m_HasMouse || !m_Touches.empty()) return;
  SceneObject* former = m_Hovered;
  SceneObject* under = ObjectAt(Input::MousePosition());
  if (float notches = Input::Wheel(); notches != 0 && under)
    if (ScrollView* view = ViewAround(under, {0, notches})) view->TurnWheel(notches);
  if (under == former) return;
  m_Hovered = under;
  Tell(former, "OnHover", false, &Listener::OnHover, false);
  Tell(under, "OnHover", true, &Listener::OnHover, true);
}

}  // namespace engine::ui
