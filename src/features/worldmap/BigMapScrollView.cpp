/*
 * Moves and scales the world map under two fingers, a mouse wheel or a scripted flight, on top of
 * the scrolling in StageScrollView. Pinch and wheel both end in Zoom, which scales the picture and
 * then shifts it back under the pointer. CenterOn only moves the view, and FlyTo plays a scale
 * tween before it calls CenterOn.
 */
#include "features/worldmap/BigMapScrollView.h"

#include "engine/core/Class.h"
#include "engine/draw/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/DesignArea.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/UICamera.h"

namespace game {

void BigMapScrollView::OnCreate() {
  StageScrollView::OnCreate();
  constexpr float notch = 1.08f;
  OnWheel +=
      {this, [this](float notches) { Zoom(std::pow(notch, notches), engine::Input::MousePosition()); }};
}

engine::SceneObject* BigMapScrollView::Map() const {
  return Host()->GetInTree<engine::ui::Backdrop>()->Host();
}

float BigMapScrollView::SmallestScale() const {
  const auto* picture = Host()->GetInTree<engine::ui::Backdrop>();
  const engine::Vector2 window = engine::ui::DesignArea::WindowSize();
  // The larger ratio fills both sides. For a window of 1000 by 600 and a picture of 2000 by 1000
  // they are 0.5 and 0.6; at 0.5 the picture would be only 500 high.
  return std::max(window.x / picture->Width(), window.y / picture->Height());
}

void BigMapScrollView::Zoom(float factor, engine::Vector2 screenPoint) {
  constexpr float growth = 1.25f;
  auto* camera = engine::ui::UICamera::ForLayer(Panel()->DrawnLayer());
  if (!camera) return;
  const engine::Vector3 point = camera->Camera()->ScreenToWorld({screenPoint, 0});
  engine::SceneObject* map = Map();
  // Taken before the scale changes. Afterwards the same spot lies elsewhere, and MoveBy makes up
  // the difference.
  const engine::Vector3 onMap = map->ToLocal(point);
  const float smallest = SmallestScale();
  const float scale = std::clamp(map->LocalScale().x * factor, smallest, smallest * growth);
  map->SetLocalScale({scale, scale, 1});
  MoveBy(Host()->ToLocal(point) - Host()->ToLocal(map->ToWorld(onMap)));
}

void BigMapScrollView::CenterOn(const engine::SceneObject* place) {
  constexpr float strength = 5;
  constexpr float table = 0.1f;  // of the picture's width lies bare on either side of the paper
  float way = ViewArea().Center().x - Host()->ToLocal(place->Position()).x;
  engine::Rect box = ContentBox();
  engine::Rect paper = box;
  paper.X += way + box.Width * table;
  // A box 1000 wide leaves a paper of 800 that starts 100 in.
  paper.Width -= 2 * box.Width * table;
  way += engine::ui::OffsetInto(paper, ViewArea()).x;
  box.X += way;
  const engine::Vector2 back = engine::ui::OffsetInto(box, ViewArea());
  // The height of the place plays no part; vertically only the correction for the picture's edge
  // applies.
  SpringTo(Host()->LocalPosition() + engine::Vector3(way + back.x, back.y, 0), strength);
}

engine::Routine BigMapScrollView::FlyTo(const engine::SceneObject* place) {
  constexpr float flight = 0.8f;
  const float above = SmallestScale();
  // The tween ends at the scale the map has now; only its start is set to the smallest one.
  engine::TweenScale::Begin(Map(), flight, Map()->LocalScale())->From = {above, above, 1};
  co_await engine::Seconds(flight);
  // Waits for the final scale, since positions measured during the tween would be out of date when
  // it ends.
  CenterOn(place);
}

void BigMapScrollView::OnUpdate() {
  const std::vector<engine::Touch>& touches = engine::Input::Touches();
  if (touches.size() < 2) {
    // Makes the next pinch start from its own first span instead of jumping by the ratio to an old
    // one.
    m_Span = 0;
  } else {
    const engine::Vector2 one = touches[0].Position, other = touches[1].Position;
    // At least 1, because the next frame divides by it: from 200 to 220 the factor is 1.1.
    const float span = std::max(glm::distance(one, other), 1.f);
    if (m_Span > 0) Zoom(span / m_Span, (one + other) / 2.f);
    m_Span = span;
    Hold();  // two fingers don't throw it
  }
  StageScrollView::OnUpdate();
}

REGISTER(BigMapScrollView)

}  // namespace game
