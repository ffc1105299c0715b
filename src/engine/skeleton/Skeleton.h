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
  // Its alpha fades the whole figure as one.
  Color Tint;
  // Light that falls on it: colours go towards white, or the light's own colour; the contour stays dark.
  Color Flash{0, 0, 0};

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

  // --- Slots, by index ---
  const std::vector<SlotLook>& Slots() const { return m_Slots; }
  // From back to front; none where they lie as they always do.
  const std::vector<int>* SlotOrder() const { return m_SlotOrder; }

  // --- Each frame ---
  void SetRestPose();
  void SetPose(const SkeletonAnimationData& animation, float time);
  // Over the present pose: only the bones that the animation has keys for.
  void AddPose(const SkeletonAnimationData& animation, float time);
  // Leads over from another pose: at a part of 0 it stands there still, at 1 no longer.
  void LeadOver(const std::vector<BonePlace>& from, float part);
  void ComputePlaces();

  const std::vector<BonePlace>& Poses() const { return m_Pose; }
  const std::vector<BonePlace>& Places() const { return m_Places; }
  // Grows with each ComputePlaces.
  int Version() const { return m_Version; }

 private:
  void ShowOwnSlots();
  void ShowSlots(const SkeletonAnimationData& animation, float time);

  Pin<const SkeletonData> m_Data;
  std::vector<int> m_Parents;
  std::vector<BonePlace> m_Pose, m_Places;
  std::vector<SlotLook> m_Slots;
  const std::vector<int>* m_SlotOrder = nullptr;
  bool m_AreSlotsChanged = true;  // by an animation
  int m_Version = 0;

  // The last update, and whether the bones have followed it.
  std::vector<Playing> m_Playing;
  Vector2 m_Scale{1};
  Ref<SkeletonAnimation> m_Source;
  bool m_IsPosed = true;
};

}  // namespace engine
