/*
 * Computes lids and irises anew in each update, from the clock and the latest touch, or the mouse
 * without one.
 */
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UICamera.h"

namespace game {

namespace {

// The eyes behind the slot of the back door: they follow the player's finger, and blink.
class DoorEyes final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Irises, Shut;
  FIELDS(Component, Irises, Shut)

  void OnUpdate() override {
    constexpr double blinks = 4, isShut = 0.12;
    // Shut for the first 0.12 of every 4 seconds.
    Shut->SetActive(std::fmod(engine::Clock::RealTime(), blinks) < isShut);

    const auto& touches = engine::Input::Touches();
    const engine::Vector2 eyes = engine::ui::UICamera::Main()->Camera()->WorldToScreen(Host()->Position());
    const engine::Vector2 way =
        (touches.empty() ? engine::Input::MousePosition() : touches.back().Position) - eyes;
    constexpr float farthest = 6, pixelsForThat = 300;
    // A finger 150 pixels away moves the irises by 3, one 600 away by 6, the most. The lower bound
    // also avoids dividing by zero.
    Irises->SetLocalPosition({way * (farthest / std::max(glm::length(way), pixelsForThat)), 0});
  }
};

REGISTER(DoorEyes)

}  // namespace

}  // namespace game
