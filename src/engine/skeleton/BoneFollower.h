#pragma once

#include "engine/scene/Component.h"

namespace engine {

class SkeletonRenderer;

// Keeps its object at a bone of a skeleton.
class BoneFollower : public Component {
 public:
  Ref<SkeletonRenderer> Renderer;
  std::string Bone;
  bool FollowsRotation = true;
  FIELDS(Component, MAYBE(Renderer), Bone, FollowsRotation)

  void OnLateUpdate() override;
};

}  // namespace engine
