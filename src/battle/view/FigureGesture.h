#pragma once

#include "engine/scene/Component.h"

namespace engine {
struct SkeletonAnimationData;
class SkeletonRenderer;
}  // namespace engine

namespace game {

// What a figure does by the way while it goes on with its own: it lands, it bends under a blow, the door of a
// tower opens. It is only drawn: the unit neither stops for it nor throws from another place.
class FigureGesture final : public engine::Component {
 public:
  // One of its animations, once. A model without it goes on as it is.
  void Play(const char* animation);
  void Stop();

  void OnLateUpdate() override;
  void OnDisable() override { Stop(); }

 private:
  engine::SkeletonRenderer* Picture();

  engine::Ref<engine::SkeletonRenderer> m_Picture;
};

}  // namespace game
