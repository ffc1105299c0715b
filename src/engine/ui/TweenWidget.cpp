#include "engine/ui/TweenWidget.h"

#include "engine/core/Class.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

REGISTER(TweenAlpha)
REGISTER(TweenColor)
REGISTER(TweenWidth)
REGISTER(TweenHeight)

float TweenAlpha::Present() const {
  if (auto* element = Find<Element>()) return element->Alpha();
  auto* sprite = Find<SpriteRenderer>();
  return sprite ? sprite->Color.A : 1;
}
void TweenAlpha::Apply(float value) {
  if (auto* element = Find<Element>()) return element->SetAlpha(value);
  if (auto* sprite = Find<SpriteRenderer>()) sprite->Color.A = value;
}

Color TweenColor::Present() const {
  if (auto* widget = Find<Widget>()) return widget->Color();
  auto* sprite = Find<SpriteRenderer>();
  return sprite ? sprite->Color : Color();
}
void TweenColor::Apply(Color value) {
  if (auto* widget = Find<Widget>()) return widget->SetColor(value);
  if (auto* sprite = Find<SpriteRenderer>()) sprite->Color = value;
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
