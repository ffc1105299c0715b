#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"

namespace gallery {

using engine::Color;
using engine::SceneObject;
using engine::Vector2;

namespace colors {
inline constexpr Color Text{0.93f, 0.95f, 1}, Quiet{0.62f, 0.69f, 0.85f}, Title{1, 0.86f, 0.5f};
inline constexpr Color Gold{1, 0.72f, 0.22f}, Blue{0.3f, 0.58f, 1}, Green{0.4f, 0.82f, 0.36f},
    Red{0.95f, 0.34f, 0.3f}, Violet{0.66f, 0.45f, 1};
}  // namespace colors

// Each adds a new object below the parent, on its layer; later ones lie in front of earlier ones.
SceneObject* AddObject(SceneObject* parent, const std::string& name, Vector2 place = {0, 0});
engine::ui::Sprite* AddSprite(SceneObject* parent, const std::string& image, Vector2 place,
                              Vector2 size = {0, 0}, Color color = Color());
engine::ui::Label* AddLabel(SceneObject* parent, const std::string& text, Vector2 place, float size = 30,
                            Color color = colors::Text);
// The place is that of the left edge's middle.
engine::ui::Label* AddLeftLabel(SceneObject* parent, const std::string& text, Vector2 place, float size = 30,
                                Color color = colors::Text);
engine::ui::Button* AddButton(SceneObject* parent, const std::string& text, Vector2 place, Vector2 size,
                              Color color);
// A framed area with a title; answers the object whose origin is the area's middle.
SceneObject* AddFrame(SceneObject* parent, const std::string& title, Vector2 place, Vector2 size);
// A clipped area that scrolls.
engine::ui::ScrollView* AddView(SceneObject* parent, const std::string& name, Vector2 place, Vector2 size,
                                engine::ui::ScrollMovement movement);

}  // namespace gallery
