#include "engine/ui/TweenWidget.h"

#include "engine/core/Class.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

REGISTER(TweenAlpha)
REGISTER(TweenColor)
REGISTER(TweenWidth)
REGISTER(TweenHeight)

float TweenAlpha::Present() const {
  auto* element = Get<Element>();
  return element ? element->Alpha() : 1;
}
void TweenAlpha::Apply(float value) {
  if (auto* element = Get<Element>()) element->SetAlpha(value);
}

Color TweenColor::Present() const {
  auto* widget = Get<Widget>();
  return widget ? widget->Color() : engine::Color();
}
void TweenColor::Apply(Color value) {
  if (auto* widget = Get<Widget>()) widget->SetColor(value);
}

float TweenWidth::Present() const {
  auto* widget = Get<Widget>();
  return widget ? widget->Width() : 0;
}
void TweenWidth::Apply(float value) {
  if (auto* widget = Get<Widget>()) widget->SetWidth(value);
}

float TweenHeight::Present() const {
  auto* widget = Get<Widget>();
  return widget ? widget->Height() : 0;
}
void TweenHeight::Apply(float value) {
  if (auto* widget = Get<Widget>()) widget->SetHeight(value);
}

}  // namespace engine::ui
