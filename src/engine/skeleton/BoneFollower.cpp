#include "engine/skeleton/BoneFollower.h"

#include "engine/core/Class.h"
#include "engine/skeleton/SkeletonRenderer.h"

namespace engine {

REGISTER(BoneFollower)

void BoneFollower::OnLateUpdate() {
  Skeleton* skeleton = Renderer ? Renderer->Skeleton() : nullptr;
  int bone = skeleton ? skeleton->FindBone(Bone) : -1;
  if (bone < 0) return;
  const SceneObject& model = *Renderer->Host();
  Host()->SetPosition(model.ToWorld(Vector3(skeleton->BonePosition(bone) + Renderer->Aside, 0)));
  if (!FollowsRotation) return;
  // The object turns with the bone, but is not mirrored with the skeleton.
  float turn = skeleton->BoneRotation(bone) * glm::sign(skeleton->ScaleX * skeleton->ScaleY);
  Host()->SetRotation(model.Rotation() * FromAngle(turn));
}

}  // namespace engine
