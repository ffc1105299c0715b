/*
 * Finds what a tap could reach: the middle of each collider is projected to the screen, and the
 * object stays only if a touch there would meet it.
 */
#include "app/Choices.h"

#include "engine/scene/BoxCollider.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/UICamera.h"
#include "engine/ui/Widget.h"

using namespace engine;

namespace app {

std::vector<Choice> Choices() {
  std::vector<Choice> choices;
  Camera* camera = ui::UICamera::Main()->Camera();
  for (BoxCollider* collider : World::FindAll<BoxCollider>()) {
    SceneObject* object = collider->Host();
    auto* widget = object->Find<ui::Widget>();
    Vector2 place = camera->WorldToScreen(widget ? widget->BoundsIn(nullptr).Center : object->Position());
    // Covered by something else, or out of reach: a tap here would miss it.
    if (ui::TouchRouter::ObjectAt(place) != object) continue;
    auto* button = object->Find<ui::Button>();
    choices.push_back({object, place, button && button->NormalSprite == "button-main"});
  }
  return choices;
}

}  // namespace app
