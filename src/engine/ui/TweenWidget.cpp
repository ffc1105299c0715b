/*
 * Tweens for opacity, colour, gradient and width, each of which reads its value with Present and
 * writes it with Apply or Show. Colour goes to a widget if WidgetOf finds one, and otherwise to
 * the tint of a renderer. An object with neither is left alone.
 */
#include "engine/ui/TweenWidget.h"

#include "engine/core/Class.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

REGISTER(TweenAlpha)
REGISTER(TweenColor)
REGISTER(TweenGradient)
REGISTER(TweenWidth)

namespace {

// Of what stands in the scene.
Color* TintOf(const SceneObject* object) {
  auto* renderer = object->Find<Renderer>();
  return renderer ? renderer->Tint() : nullptr;
}

// The object's own, or the first one below an object that has no colour.
Widget* WidgetOf(const SceneObject& object) {
  // A renderer's tint stops the search below: the null returned then sends the caller to the tint,
  // not to some child's widget.
  auto* own = object.Find<Widget>();
  return own || TintOf(&object) ? own : object.FindInTree<Widget>();
}

void SetColorOf(SceneObject& object, Color color) {
  if (auto* widget = WidgetOf(object)) return widget->SetColor(color);
  if (Color* tint = TintOf(&object)) *tint = color;
}

}  // namespace

float TweenAlpha::Present() const {
  // Any element will do, so a panel fades as a whole. Unlike with colour, children are not
  // searched.
  if (auto* element = Find<Element>()) return element->Alpha();
  const Color* tint = TintOf(Host());
  return tint ? tint->A : 1;
}
void TweenAlpha::Apply(float value) {
  if (auto* element = Find<Element>()) return element->SetAlpha(value);
  if (Color* tint = TintOf(Host())) tint->A = value;
}

Color TweenColor::Present() const {
  if (auto* widget = WidgetOf(*Host())) return widget->Color();
  const Color* tint = TintOf(Host());
  return tint ? *tint : Color();
}
void TweenColor::Apply(Color value) {
  SetColorOf(*Host(), value);
}

TweenGradient* TweenGradient::Begin(SceneObject* object, float duration, Gradient gradient) {
  auto* tween = Tween::Prepare<TweenGradient>(object, duration);
  // Set before Launch, so that each Show after it finds the gradient.
  tween->gradient = std::move(gradient);
  tween->Launch();
  return tween;
}
void TweenGradient::Show(float factor, bool) {
  SetColorOf(*Host(), gradient.Evaluate(factor));
}

float TweenWidth::Present() const {
  auto* widget = Find<Widget>();
  return widget ? widget->Width() : 0;
}
void TweenWidth::Apply(float value) {
  if (auto* widget = Find<Widget>()) widget->SetWidth(value);
}

}  // namespace engine::ui
