#pragma once

#include <vector>

#include "engine/skeleton/SkeletonData.h"

namespace engine {

// The present pose of one model.
class Skeleton {
 public:
  explicit Skeleton(const SkeletonData& data);

  const SkeletonData& Data() const { return *m_Data; }

  // -1 mirrors.
  float ScaleX = 1, ScaleY = 1;
  Color Tint;

  // --- Bones, by index ---
  int FindBone(std::string_view name) const { return m_Data->FindBone(name); }
  // Relative to its parent. The next animation update starts from the rest pose again.
  BonePlace& Pose(int bone) { return m_Pose[bone]; }
  // In the space of the skeleton, as of the last ComputePlaces.
  Vector2 BonePosition(int bone) const { return m_Places[bone].Origin; }
  // Degrees and scale as if the skeleton were not mirrored.
  float BoneRotation(int bone) const;
  Vector2 BoneScale(int bone) const;

  // --- Each frame ---
  void SetRestPose();
  void SetPose(const SkeletonAnimationData& animation, float time);
  // Over the present pose: only the bones that the animation has keys for.
  void AddPose(const SkeletonAnimationData& animation, float time);
  void ComputePlaces();

  const std::vector<BonePlace>& Places() const { return m_Places; }
  // Grows with each ComputePlaces.
  int Version() const { return m_Version; }

 private:
  Pin<const SkeletonData> m_Data;
  std::vector<int> m_Parents;
  std::vector<BonePlace> m_Pose, m_Places;
  int m_Version = 0;
};

}  // namespace engine
