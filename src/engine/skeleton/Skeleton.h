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
  // Its alpha fades the whole figure as one.
  Color Tint;
  // Light that falls on it: colours go towards white, or the light's own colour; the contour stays dark.
  Color Flash{0, 0, 0};

  // --- Bones, by index ---
  int FindBone(std::string_view name) const { return m_Data->FindBone(name); }
  // Relative to its parent. The next animation update starts from the rest pose again.
  BonePlace& Pose(int bone) { return m_Pose[bone]; }
  // In the space of the skeleton, as of the last ComputePlaces.
  Vector2 BonePosition(int bone) const { return m_Places[bone].Origin; }
  // Degrees and scale as if the skeleton were not mirrored.
  float BoneRotation(int bone) const;
  Vector2 BoneScale(int bone) const;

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
};

}  // namespace engine
