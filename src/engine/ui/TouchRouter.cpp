/*
 * Turns the touches, mouse and back key of a frame into messages to scene objects. Run handles the
 * back key first, then passes each touch to Follow, which keeps one TouchRecord per finger and
 * leads it through Press, Drag and Release, and last looks at the mouse. All of them find their
 * target with ObjectAt: cameras from the front, and for each the colliders under the point in draw
 * order, until one can be hit. Handlers run in the middle of these steps, so state is written
 * before a message goes out and objects are asked for again after it.
 */
#include "engine/ui/TouchRouter.h"

#include "engine/core/Clock.h"
#include "engine/core/Static.h"
#include "engine/draw/Layers.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Root.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UICamera.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

namespace {

Static<TouchRouter> router;

void Tell(SceneObject* object, std::string_view what, const MessageArgument& argument = {}) {
  if (object) SendMessage(object, what, argument);
}

// Only enabled components count, so switching a component off also takes away its claim on drags
// and taps.
bool HasMethod(SceneObject* object, std::string_view name) {
  return std::ranges::any_of(object->Components(), [name](Component* component) {
    const Class* type = component->IsEnabled() ? Class::Of(*component) : nullptr;
    return type && type->HasMethod(name);
  });
}

// --- What lies under a point ---

int LayerOf(SceneObject* object) {
  auto* element = object->FindInParents<Element>();
  return element ? Layers::Further(object->Layer(), element->DrawnLayer()) : object->Layer();
}

// Who draws nothing himself stands where the lowest widget below him stands, or in front of all widgets of
// his panel.
DrawOrder OrderOf(SceneObject* object) {
  // An own widget decides even if others lie below it. The lowest of those below is taken so that
  // a container's collider does not cover its own contents.
  if (auto* widget = object->Find<Widget>()) return widget->Order();
  std::vector<Widget*> below = object->GetAllInTree<Widget>();
  auto isLower = [](const Widget* a, const Widget* b) { return a->Order() < b->Order(); };
  if (!below.empty()) return (*std::min_element(below.begin(), below.end(), isLower))->Order();
  if (auto* model = object->FindInTree<Renderer>()) return model->Order();

  auto* element = object->FindInParents<Element>();
  Panel* panel = element ? element->Panel() : nullptr;
  DrawOrder order = panel ? panel->GroupOrder() : DrawOrder{.Layer = Layers::Place(LayerOf(object))};
  order.IsInFrontOfWidgets = true;
  order.Created = object->ObjectId();
  return order;
}

// A button that shrinks under the finger does not slip away from it: what is held keeps its size.
bool Covers(const BoxCollider* box, Vector3 point, const TouchRecord* touch) {
  // The point is brought back to the size at the press. Say a box reaches 50 to each side, was
  // pressed at scale 1 and is now at 0.9, so it ends at 45 in the world. A finger at 48 is 53.3 in
  // local units, times 0.9 is 48, and back in the world 43.2: still covered.
  SceneObject* object = box->Host();
  if (!touch || object != touch->Pressed) return box->Covers(point);
  Vector3 shrunk = object->WorldScale() / touch->PressedScale;
  return box->Covers(object->ToWorld(object->ToLocal(point) * shrunk));
}

// An object outside all elements needs only its collider. Inside one, transparency and the panel's
// clip count even if the object has no widget itself.
bool CanBeHit(SceneObject* object, Vector3 point) {
  auto* element = object->FindInParents<Element>();
  if (!element) return true;
  if (element->IsTransparent()) return false;
  Panel* panel = element->Panel();
  if (panel && !panel->IsInsideClip(point)) return false;
  auto* widget = object->Find<Widget>();
  return !widget || (widget->IsVisible() && widget->AcceptsHit(point));
}

// The point must be in the world as this camera sees it.
SceneObject* ObjectUnder(UICamera* camera, Vector3 point, const TouchRecord* touch) {
  struct Candidate {
    SceneObject* Object;
    DrawOrder Order;
  };
  std::vector<Candidate> candidates;
  for (BoxCollider* box : World::FindAll<BoxCollider>()) {
    if (!Covers(box, point, touch)) continue;
    SceneObject* object = box->Host();
    // The shift binds before the &, so this reads the single bit of the layer: for layer 5, bit 5
    // of the mask.
    if (camera->Camera()->CullingMask >> LayerOf(object) & 1) candidates.push_back({object, OrderOf(object)});
  }
  // The operands are swapped to put the greatest order, which is drawn last, at the front.
  std::sort(candidates.begin(), candidates.end(),
            [](const Candidate& a, const Candidate& b) { return b.Order < a.Order; });
  // Whoever refuses the hit lets the touch through to the next one behind.
  for (const Candidate& candidate : candidates)
    if (CanBeHit(candidate.Object, point)) return candidate.Object;
  return nullptr;
}

// --- Who takes a drag ---

bool HasDragHandler(SceneObject* object) {
  auto* listener = object->Find<Listener>();
  return (listener && listener->OnDrag) || HasMethod(object, "OnDrag");
}

// The nearest scroll view around an object that can go that way, or else the nearest.
ScrollView* ViewAround(SceneObject* object, Vector2 movement) {
  // A drag area sends the search to its view instead of its own parents. One that is off or has no
  // view ends it, so nothing scrolls there.
  if (auto* area = object->Find<DragArea>()) {
    if (!area->IsOn() || !area->View()) return nullptr;
    object = area->View()->Host();
  }
  ScrollView* nearest = nullptr;
  for (; object; object = object->Parent()) {
    auto* view = object->Find<ScrollView>();
    if (!view || !view->TakesDrags()) continue;
    if (!nearest) nearest = view;
    // Equal parts count as vertical, and so does the zero movement that Press passes. A movement
    // of (3, -8) asks for a view that can move vertically.
    bool isSideways = std::abs(movement.x) > std::abs(movement.y);
    if (isSideways ? view->CanMoveHorizontally() : view->CanMoveVertically()) return view;
  }
  return nearest;
}

// The one that a drag on the object moves.
ScrollView* ViewToDrag(SceneObject* object, Vector2 movement) {
  // A drag area goes before a handler: with one on the object, the view is moved even if the
  // object knows OnDrag.
  bool takesDrag = !object->Find<DragArea>() && HasDragHandler(object);
  return takesDrag ? nullptr : ViewAround(object, movement);
}

// Pixels times this are units of the root: at an adjustment of 0.5, 10 pixels are 5 units. Without
// a root they are the same.
float UnitsInPixel(SceneObject* object) {
  auto* root = object ? object->FindInParents<Root>() : nullptr;
  return root ? root->PixelSizeAdjustment() : 1;
}

// --- Who takes a tap ---

bool HasTapHandler(SceneObject* object) {
  auto* listener = object->Find<Listener>();
  return (listener && (listener->OnClick || listener->OnPress)) || HasMethod(object, "OnClick") ||
         HasMethod(object, "OnPress");
}

// The place on a button, in pixels, that is nearest to a point.
Vector2 NearestPlace(Button* button, Vector2 screenPoint) {
  // Neither the camera nor the collider is tested here; the caller must have made sure of both.
  Camera* camera = UICamera::ForLayer(LayerOf(button->Host()))->Camera();
  Bounds box = button->Host()->Find<BoxCollider>()->WorldBounds();
  Vector2 lowerLeft = camera->WorldToScreen(box.Center - box.Extents);
  Vector2 upperRight = camera->WorldToScreen(box.Center + box.Extents);
  // One pixel inside the edge, so that a hit test there meets the button: between 100 and 200, a
  // point at 230 becomes 199. The max keeps the upper limit from falling below the lower one on a
  // box narrower than two pixels, which clamp does not allow.
  return glm::clamp(screenPoint, lowerLeft + Vector2(1),
                    glm::max(upperRight - Vector2(1), lowerLeft + Vector2(1)));
}

// Fingers are thick: a tap on what takes none counts for a button that is so near, in units of the root.
SceneObject* ButtonBeside(Vector2 screenPoint) {
  SceneObject* nearest = nullptr;
  float reach = 24;
  for (Button* button : World::FindAll<Button>()) {
    SceneObject* object = button->Host();
    if (!object->Find<BoxCollider>() || !UICamera::ForLayer(LayerOf(object))) continue;
    Vector2 place = NearestPlace(button, screenPoint);
    float distance = glm::distance(place, screenPoint) * UnitsInPixel(object);
    // The reach shrinks to the best distance so far: after a button at 10, one at 15 is out. The
    // hit test, which goes through all colliders, comes second for that reason, and drops buttons
    // that something else covers at that place.
    if (distance > reach || TouchRouter::ObjectAt(place) != object) continue;
    reach = distance;
    nearest = object;
  }
  return nearest;
}

}  // namespace

TouchRouter& TouchRouter::Get() {
  return *router;
}

SceneObject* TouchRouter::ObjectAt(Vector2 screenPoint) {
  return ObjectAt(screenPoint, nullptr);
}

// Each camera converts the point for itself, since the same pixel is another place in the world
// for each. The first camera with a hit wins, whatever lies behind it.
SceneObject* TouchRouter::ObjectAt(Vector2 screenPoint, const TouchRecord* touch) {
  for (UICamera* camera : UICamera::AllFromFront())
    if (SceneObject* object = ObjectUnder(camera, camera->Camera()->ScreenToWorld({screenPoint, 0}), touch))
      return object;
  return nullptr;
}

// Not clamped: a finger outside the widget gives values below 0 or above 1. With a width of 200
// and the pivot in the middle the area starts at -100, so a local x of 50 gives 0.75. Without a
// touch, a camera or any area the answer is (0, 0).
Vector2 TouchRouter::PlaceIn(const Widget* widget) const {
  UICamera* camera = UICamera::ForLayer(widget->DrawnLayer());
  Rect area = widget->Area();
  if (!m_Current || !camera || area.Width <= 0 || area.Height <= 0) return {0, 0};
  Vector2 point = widget->Host()->ToLocal(camera->Camera()->ScreenToWorld({m_Current->Position, 0}));
  return {(point.x - area.X) / area.Width, (point.y - area.Y) / area.Height};
}

void TouchRouter::Run() {
  TellEscape();
  // The loop goes over a copy, so handlers that run inside Follow cannot upset it. Hover comes
  // after it because it waits until no finger is left in the map.
  for (const Touch& touch : std::vector(Input::Touches())) Follow(touch);
  Hover();
}

void TouchRouter::TellEscape() {
  // Only IgnoreInput holds back the key; IgnoreSecondTap sets a place, and a key has none.
  const bool isTooLate = !m_IgnoresAt && Clock::RealTime() < m_IgnoresUntil;
  if (isTooLate) Input::Swallow(Key::Escape);
  // The key is asked about again before each object, so the walk up the parents ends with the
  // handler that swallows it.
  for (Ref<SceneObject> object = m_Selected; object && Input::WentDown(Key::Escape);
       object = object->Parent())
    if (object->IsActive()) Tell(object, "OnEscape");
}

void TouchRouter::Follow(const Touch& touch) {
  // An unknown finger gets an empty entry here, which counts as new below. So a touch whose
  // beginning was not seen is still pressed first.
  Pin<TouchRecord>& known = m_Touches[touch.FingerId];
  bool isNew = touch.Phase == TouchPhase::Began || !known;
  if (isNew) {
    known = Make<TouchRecord>();
    known->FingerId = touch.FingerId;
    known->Position = touch.Position;
  }
  // A second hold on the record, which keeps it alive while handlers run, whatever becomes of the
  // map entry.
  Pin<TouchRecord> record = known;
  m_Current = record;
  Vector2 pixels = touch.Position - record->Position;
  record->Position = touch.Position;
  // Press must come before the conversion, which needs the pressed object to find its root. A new
  // touch has moved 0 pixels and so does not drag yet.
  if (isNew) Press(*record);
  record->Movement = pixels * UnitsInPixel(record->Pressed);
  record->TotalMovement += record->Movement;
  if (pixels != Vector2(0)) Drag(*record);
  if (!touch.IsOver()) return;
  Release(*record, touch.Phase == TouchPhase::Cancelled);
  // Only the map forgets the finger. m_Current still holds the record, for those who ask about the
  // last touch.
  m_Touches.erase(touch.FingerId);
}

void TouchRouter::Select(SceneObject* object) {
  if (m_Selected == object) return;
  SceneObject* former = m_Selected;
  // Set before the messages, so a handler that asks for Selected sees the new object.
  m_Selected = object;
  Tell(former, "OnSelect", false);
  Tell(object, "OnSelect", true);
}

void TouchRouter::IgnoreSecondTap() {
  constexpr double impatience = 0.3;
  if (!m_Current) return;
  // With a place set, IsTooLate ignores only touches near it.
  m_IgnoresAt = m_Current->Position;
  m_IgnoresUntil = Clock::RealTime() + impatience;
}

void TouchRouter::IgnoreInput() {
  constexpr double untilItIsSeen = 0.6;
  m_IgnoresAt.reset();
  m_IgnoresUntil = Clock::RealTime() + untilItIsSeen;
}

// Needs touch.Under, which gives the scale for the distance: at an adjustment of 0.5, a tap 100
// pixels away is 50 units off and is ignored. Without a place the distance does not matter.
bool TouchRouter::IsTooLate(const TouchRecord& touch) const {
  constexpr float reach = 80;
  return Clock::RealTime() < m_IgnoresUntil &&
         (!m_IgnoresAt || glm::distance(touch.Position, *m_IgnoresAt) * UnitsInPixel(touch.Under) < reach);
}

void TouchRouter::Press(TouchRecord& touch) {
  touch.Under = ObjectAt(touch.Position);
  // Pressed stays empty then, and so Drag and Release send nothing for this finger. The selection
  // stays too, while a press on empty space clears it.
  if (IsTooLate(touch)) return;
  touch.Pressed = touch.Under;
  Select(touch.Pressed);
  if (!touch.Pressed) return;
  // Taken before OnPress goes out, as its handler may already change the scale that Covers
  // compares with.
  touch.PressedScale = touch.Pressed->WorldScale();
  touch.View = ViewToDrag(touch.Pressed, Vector2(0));
  if (touch.View) touch.View->Hold();
  Tell(touch.Pressed, "OnPress", true);
}

void TouchRouter::StartDrag(TouchRecord& touch) {
  touch.IsDragging = true;
  // The view held since the press was chosen without a direction. Now that there is one, a
  // sideways drag can pass from a vertical list to a horizontal view around it.
  ScrollView* view = ViewToDrag(touch.Pressed, touch.TotalMovement);
  if (touch.View && touch.View != view) touch.View->LetGo();
  touch.View = view;
  if (view) view->StartDrag();
  // If nothing takes the drag, the finger may wander farther than the threshold and still click,
  // as long as it ends on the same object.
  if (view || HasDragHandler(touch.Pressed)) touch.CanClick = false;
}

void TouchRouter::Drag(TouchRecord& touch) {
  Ref<SceneObject> former = touch.Under;
  touch.Under = ObjectAt(touch.Position, &touch);
  if (!touch.Pressed) return;
  // The straight distance from the press counts, not the path: 15 units right and 15 back are 0,
  // while (15, 15) is about 21 and starts the drag.
  if (!touch.IsDragging && glm::length(touch.TotalMovement) > DragThreshold) StartDrag(touch);
  if (!touch.IsDragging) return;
  // Just this step: what the finger wandered before the threshold is not made up for.
  if (touch.View) touch.View->Drag(touch.Movement);
  Tell(touch.Pressed, "OnDrag", touch.Movement);
  if (touch.Under == former) return;
  Tell(former, "OnDragOut");
  Tell(touch.Under, "OnDragOver");
}

void TouchRouter::Release(TouchRecord& touch, bool isCancelled) {
  if (touch.View) touch.View->LetGo();
  SceneObject* pressed = touch.Pressed;
  // Sent for a cancelled touch as well, so that a pressed look does not stay.
  Tell(pressed, "OnPress", false);
  // Looked up again because the finger may not have moved since the last Drag, while the scene
  // under it did.
  touch.Under = ObjectAt(touch.Position, &touch);
  if (isCancelled || !touch.Pressed) return;
  if (touch.IsDragging && touch.Under && touch.Under != touch.Pressed)
    Tell(touch.Under, "OnDrop", static_cast<Object*>(pressed));
  if (!touch.WouldClick()) return;
  // Asked only if the pressed object takes no tap itself. A tap on nothing at all has already
  // returned above and never reaches a button beside it.
  SceneObject* beside = HasTapHandler(pressed) ? nullptr : ButtonBeside(touch.Position);
  if (beside) {
    // The button beside never saw the finger, so it gets the whole press before its click.
    Tell(beside, "OnPress", true);
    Tell(beside, "OnPress", false);
  }
  Tell(beside ? beside : pressed, "OnClick");
}

void TouchRouter::Hover() {
  // Stays on after the first movement. Until then nothing is hovered, which spares a device
  // without a mouse the hit test in each frame.
  m_HasMouse |= Input::MouseMovement() != Vector2(0);
  if (!m_HasMouse || !m_Touches.empty()) return;
  SceneObject* former = m_Hovered;
  SceneObject* under = ObjectAt(Input::MousePosition());
  if (Input::Wheel() != 0 && under) {
    bool isSideways = Input::IsDown(Key::Shift);
    if (ScrollView* view = ViewAround(under, isSideways ? Vector2(1, 0) : Vector2(0, 1)))
      view->TurnWheel(Input::Wheel(), isSideways ? ScrollMovement::Horizontal : ScrollMovement::Vertical);
  }
  if (under == former) return;
  m_Hovered = under;
  Tell(former, "OnHover", false);
  Tell(under, "OnHover", true);
}

}  // namespace engine::ui
