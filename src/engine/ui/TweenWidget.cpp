#include "engine/ui/TweenWidget.h"

#include "engine/core/Class.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

REGISTER(TweenAlpha)
REGISTER(TweenColor)
REGISTER(TweenWidth)
REGISTER(TweenHeight)

namespace {

// Of what stands in the scene.
Color* TintOf(const SceneObject* object) {
  auto* renderer = object->Find<Renderer>();
  return renderer ? renderer->Tint() : nullptr;
}

}  // namespace

float TweenAlpha::Present() const {
  if (auto* element = Find<Element>()) return element->Alpha();
  const Color* tint = TintOf(Host());
  return tint ? tint->A : 1;
}
void TweenAlpha::Apply(float value) {
  if (auto* element = Find<Element>()) return element->SetAlpha(value);
  if (Color* tint = TintOf(Host())) tint->A = value;
}

Color TweenColor::Present() const {
  if (auto* widget = Find<Widget>()) return widget->Color();
  const Color* tint = TintOf(Host());
  return tint ? *tint : Color();
}
void TweenColor::Apply(Color value) {
  if (auto* widget = Find<Widget>()) return widget->SetColor(value);
  if (Color* tint = TintOf(Host())) *tint = value;
}

float TweenWidth::Present() const {
  auto* widget = Find<Widget>();
  return widget ? widget->Width() : 0;
}
void TweenWidth::Apply(float value) {
  if (auto* widget = Find<Widget>()) widget->SetWidth(value);
}

float TweenHeight::Present() const {
  auto* widget = Find<Widget>();
  return widget ? widget->Height() : 0;
}
void TweenHeight::Apply(float value) {
  if (auto* widget = Find<Widget>()) widget->SetHeight(value);
}

}  // namespace engine::ui
