#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"

namespace gallery {

using engine::SceneObject;
using engine::Vector2;

// Each adds a new object below the parent, on its layer; later ones lie in front of earlier ones.
SceneObject* AddObject(SceneObject* parent, const std::string& name, Vector2 place = {0, 0});
// Without a size, in that of its drawing.
engine::ui::Sprite* AddSprite(SceneObject* parent, const std::string& image, Vector2 place,
                              Vector2 size = {0, 0});
engine::ui::Label* AddLabel(SceneObject* parent, const std::string& text, Vector2 place,
                            const std::string& style = "Text30Plain");
// The place is that of the left edge's middle.
engine::ui::Label* AddLeftLabel(SceneObject* parent, const std::string& text, Vector2 place,
                                const std::string& style = "Text30Plain");
engine::ui::Button* AddButton(SceneObject* parent, const std::string& text, Vector2 place,
                              const std::string& style = "button-normal", Vector2 size = {280, 96});
// A picture that can be clicked, and a small tag with a text.
engine::ui::Sprite* AddPicture(SceneObject* parent, const std::string& image, Vector2 place, Vector2 size,
                               engine::Callback<> onClick);
void AddChoice(SceneObject* parent, const std::string& text, Vector2 place, engine::Callback<> onClick);
// A board with a title, on ropes. Answers the paper or the slate on it, which is smaller by BoardEdge.
inline constexpr Vector2 BoardEdge{104, 130};
SceneObject* AddBoard(SceneObject* parent, const std::string& title, Vector2 place, Vector2 size,
                      const std::string& ground = "frame-section");
// A clipped area that scrolls.
engine::ui::ScrollView* AddView(SceneObject* parent, const std::string& name, Vector2 place, Vector2 size,
                                engine::ui::ScrollMovement movement);
// A widget that scrolls, from its template, smaller than in a dialog.
SceneObject* AddList(SceneObject* parent, const std::string& name, Vector2 place, float scale);

}  // namespace gallery
