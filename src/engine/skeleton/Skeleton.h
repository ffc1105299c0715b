#pragma once

#include <vector>

#include "engine/skeleton/SkeletonData.h"

namespace engine {

class SkeletonAnimation;

// The present pose of one model. It is worked out when somebody asks for a bone, as of the last update.
class Skeleton {
 public:
  explicit Skeleton(const SkeletonData& data);
  ~Skeleton();
  Skeleton(const Skeleton&) = delete;
  Skeleton& operator=(const Skeleton&) = delete;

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
  // The places while a gesture moves the bones for which it has keys. The skeleton itself knows nothing of
  // it.
  struct Gesture {
    const SkeletonAnimationData* Animation = nullptr;  // or none
    float Time = 0;
    float Share = 1;  // the rest is the present pose
    bool operator==(const Gesture&) const = default;
  };
  const std::vector<BonePlace>& PlacesWith(const Gesture& gesture);
  // Relative to its parent. `SkeletonAnimation::OnPosed` may change it.
  BonePlace& Pose(int bone) { return m_Pose[bone]; }

  // --- Slots, by index ---
  const std::vector<SlotLook>& Slots() {
    Places();
    return m_Slots;
  }
  // From back to front; none where they lie as they always do.
  const std::vector<int>* SlotOrder() {
    Places();
    return m_SlotOrder;
  }

  // --- Updates ---
  struct Playing {
    const SkeletonAnimationData* Animation;  // or none
    float Time;
  };
  // Who animates it is asked for its updates once somebody wants to see them.
  void Follow(SkeletonAnimation* source);
  // Answers the empty list of what plays now, by track, to be filled. The first poses all bones, the others
  // those for which they have keys. `leadOver`: how far it has come from the pose of LeadOver.
  std::vector<Playing>& BeginUpdate(float leadOver);
  // From now on the present pose leads over into what plays.
  void LeadOver();
  // Grows with the updates.
  int Version() {
    CatchUp();
    return m_Version;
  }
  // How far from its origin the present animations show something; endless without any.
  float Reach();

 private:
  void CatchUp();
  void Pose(const std::vector<Playing>& playing);
  void SetRestPose();
  void SetPose(const Playing& playing);
  void AddPose(const Playing& playing);
  void ShowOwnSlots();
  void ShowSlots(const Playing& playing);
  void ComputePlaces(const std::vector<BonePlace>& pose, std::vector<BonePlace>& places) const;

  Pin<const SkeletonData> m_Data;
  std::vector<int> m_Parents;
  std::vector<BonePlace> m_Pose, m_Places;
  std::vector<BonePlace> m_PoseWithGesture, m_PlacesWithGesture;
  std::vector<SlotLook> m_Slots;
  const std::vector<int>* m_SlotOrder = nullptr;
  bool m_AreSlotsChanged = true;  // by an animation
  int m_Version = 0;

  // The last update, and whether the bones have followed it.
  std::vector<Playing> m_Playing;
  Vector2 m_Scale{1};
  Ref<SkeletonAnimation> m_Source;
  bool m_IsPosed = true;

  // What it leads over from: a pose, or what played then while nobody has asked for the pose.
  float m_LeadOver = 1;
  std::vector<BonePlace> m_PoseBefore;
  std::vector<Playing> m_PlayingBefore;
};

}  // namespace engine
