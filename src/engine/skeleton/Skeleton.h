#pragma once

#include <vector>

#include "engine/skeleton/SkeletonData.h"

namespace engine {

class SkeletonAnimation;

// The present pose of one model. It is worked out when somebody asks for a bone, as of the last update.
class Skeleton {
 public:
  explicit Skeleton(const SkeletonData& data);

  const SkeletonData& Data() const { return *m_Data; }

  // -1 mirrors. It shows from the next update on.
  float ScaleX = 1, ScaleY = 1;
  Color Tint;

  // --- Bones, by index ---
  int FindBone(std::string_view name) const { return m_Data->FindBone(name); }
  // In the space of the skeleton.
  Vector2 BonePosition(int bone) { return Places()[bone].Origin; }
  // Degrees and scale as if the skeleton were not mirrored.
  float BoneRotation(int bone);
  Vector2 BoneScale(int bone);
  const std::vector<BonePlace>& Places();
  // Relative to its parent. `SkeletonAnimation::OnPosed` may change it.
  BonePlace& Pose(int bone) { return m_Pose[bone]; }

  // --- Updates ---
  struct Playing {
    const SkeletonAnimationData* Animation;  // or none
    float Time;
  };
  // Answers the empty list of what plays now, by track, to be filled. The first poses all bones, the others
  // those for which they have keys.
  std::vector<Playing>& BeginUpdate(SkeletonAnimation* source);
  // Grows with each update.
  int Version() const { return m_Version; }

 private:
  void SetRestPose();
  void SetPose(const Playing& playing);
  void AddPose(const Playing& playing);
  void ComputePlaces();

  Pin<const SkeletonData> m_Data;
  std::vector<int> m_Parents;
  std::vector<BonePlace> m_Pose, m_Places;
  int m_Version = 0;

  // The last update, and whether the bones have followed it.
  std::vector<Playing> m_Playing;
  Vector2 m_Scale{1};
  Ref<SkeletonAnimation> m_Source;
  bool m_IsPosed = true;
};

}  // namespace engine
