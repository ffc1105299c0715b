/*
 * Turns the animations being played into the places of all bones, and does so only when someone
 * asks. BeginUpdate hands out an empty list of tracks to be filled and marks the pose as outdated.
 * The next call of Places poses the bones, blends them with the pose before a change of animation,
 * lets the source adjust them and multiplies them down the tree. Until the next update the result
 * is simply returned again. Poses are relative to the parent bone, places to the whole skeleton,
 * whose scale comes in as the parent of the roots.
 */
#include "engine/skeleton/Skeleton.h"

#include "engine/core/Console.h"
#include "engine/core/Four.h"
#include "engine/skeleton/SkeletonAnimation.h"

namespace engine {

namespace {

// The axes of a place are four numbers that are computed at once, its origin two.
using Two = float __attribute__((vector_size(8), aligned(4), may_alias));
// Needs AxisX and AxisY to lie next to each other in BonePlace, as four floats in a row.
const Four& Axes(const BonePlace& place) {
  return reinterpret_cast<const Four&>(place.AxisX);
}
Four& Axes(BonePlace& place) {
  return reinterpret_cast<Four&>(place.AxisX);
}
const Two& Origin(const BonePlace& place) {
  return reinterpret_cast<const Two&>(place.Origin);
}
Two& Origin(BonePlace& place) {
  return reinterpret_cast<Two&>(place.Origin);
}

// Between two rows of an animation.
class Moment {
 public:
  Moment(const AnimationPoses& poses, size_t bones, float time) {
    // Times before the start or past the end hold the first or last row.
    float row = std::clamp(time * poses.RowsPerSecond, 0.f, static_cast<float>(poses.RowCount - 1));
    // There must be at least two rows, as the next one is read too. With 5 rows at 10 a second,
    // time 0.35 gives row 3 and part 0.5. At the end it is row 3 with part 1, so m_To stays inside
    // the table.
    int first = std::min(static_cast<int>(row), poses.RowCount - 2);
    m_Part = row - static_cast<float>(first);
    m_From = poses.Rows.data() + first * bones;
    m_To = m_From + bones;
  }

  void Place(size_t bone, BonePlace& place) const {
    const BonePlace &from = m_From[bone], &to = m_To[bone];
    // Plain mixing, number by number. Between keeps the lengths as well, which matters for poses
    // that lie far apart.
    Axes(place) = Axes(from) + (Axes(to) - Axes(from)) * m_Part;
    Origin(place) = Origin(from) + (Origin(to) - Origin(from)) * m_Part;
  }

 private:
  const BonePlace *m_From, *m_To;
  float m_Part;
};

// Between two axes. Its length changes evenly: an arm that swings round does not shrink on its way.
Vector2 Turn(Vector2 from, Vector2 to, float part) {
  // Halfway from (1, 0) to (0, 1) the mix is (0.5, 0.5), only 0.71 long, and is stretched back to
  // 1. Opposite axes can meet near zero, where there is no direction to stretch, so the mix is
  // returned as it is.
  Vector2 axis = glm::mix(from, to, part);
  float length = glm::length(axis);
  return length > 0.0001f ? axis * (glm::mix(glm::length(from), glm::length(to), part) / length) : axis;
}

BonePlace Between(const BonePlace& from, const BonePlace& to, float part) {
  return {Turn(from.AxisX, to.AxisX, part), Turn(from.AxisY, to.AxisY, part),
          glm::mix(from.Origin, to.Origin, part)};
}

}  // namespace

// Keeps a pointer to the data, which must outlive the skeleton. The parents are copied into a list
// of their own for the loop in ComputePlaces.
Skeleton::Skeleton(const SkeletonData& data) : m_Data(&data) {
  for (const SkeletonData::Bone& bone : data.Bones()) m_Parents.push_back(bone.Parent);
  m_Pose.resize(m_Parents.size());
  m_Places.resize(m_Parents.size());
  SetRestPose();
  ComputePlaces(m_Pose, m_Places);
}

Skeleton::~Skeleton() {
  // Takes the pointer to this skeleton out of its source, which may live longer.
  Follow(nullptr);
}

// --- Updates ---

void Skeleton::Follow(SkeletonAnimation* source) {
  if (SkeletonAnimation* before = m_Source.Reach()) before->m_Skeleton = nullptr;
  m_Source = source;
}

void Skeleton::CatchUp() {
  if (SkeletonAnimation* source = m_Source.Reach()) source->CatchUp();
}

std::vector<Skeleton::Playing>& Skeleton::BeginUpdate(float leadOver) {
  ++m_Version;
  m_LeadOver = leadOver;
  // The scale is taken over here, so a change of ScaleX or ScaleY shows from the next update on.
  m_Scale = {ScaleX, ScaleY};
  m_IsPosed = false;
  m_Playing.clear();
  return m_Playing;
}

const std::vector<BonePlace>& Skeleton::Places() {
  CatchUp();
  // Marked before the work is done, so that OnPosed may ask for places without starting the posing
  // again. It then gets those of the last pose.
  if (std::exchange(m_IsPosed, true)) return m_Places;
  // The old tracks are posed first, since both poses are built in m_Pose. The result is kept for
  // the further updates of the same change.
  if (m_LeadOver < 1 && m_PoseBefore.empty()) {
    Pose(m_PlayingBefore);
    m_PoseBefore = m_Pose;
  }
  Pose(m_Playing);
  if (m_LeadOver < 1)
    for (size_t i = 0; i < m_Pose.size(); ++i) m_Pose[i] = Between(m_PoseBefore[i], m_Pose[i], m_LeadOver);
  // After the blend, so that it has the last word on the pose, and before the places, so that a
  // bone it moves takes its children along.
  if (m_Source) Guarded([this] { m_Source->OnPosed(m_Source); }, m_Source);
  ComputePlaces(m_Pose, m_Places);
  return m_Places;
}

const std::vector<BonePlace>& Skeleton::PlacesWith(const Gesture& gesture) {
  if (!gesture.Animation) return Places();
  // Called for its effect: it brings m_Pose up to date. The gesture then works on copies, so the
  // usual pose and places stay as they are for other callers.
  Places();
  m_PoseWithGesture = m_Pose;
  m_PlacesWithGesture.resize(m_Pose.size());
  const AnimationPoses& poses = m_Data->PosesOf(*gesture.Animation);
  Moment moment(poses, m_Pose.size(), gesture.Time);
  for (int bone : poses.MovedBones) {
    BonePlace place;
    moment.Place(bone, place);
    m_PoseWithGesture[bone] = Between(m_Pose[bone], place, gesture.Share);
  }
  ComputePlaces(m_PoseWithGesture, m_PlacesWithGesture);
  return m_PlacesWithGesture;
}

// A bound taken from the animations without posing a bone. During a change the old tracks count as
// well. Reaches of 3 and 5 at scale (-2, 1) give 10. If no track has a reach, infinity says that
// no bound is known.
float Skeleton::Reach() {
  CatchUp();
  float reach = 0;
  auto add = [&](const std::vector<Playing>& playing) {
    for (const Playing& track : playing)
      if (track.Animation) reach = std::max(reach, m_Data->PosesOf(*track.Animation).Reach);
  };
  add(m_Playing);
  if (m_LeadOver < 1) add(m_PlayingBefore);
  return reach > 0 ? reach * std::max(std::abs(m_Scale.x), std::abs(m_Scale.y))
                   : std::numeric_limits<float>::infinity();
}

void Skeleton::LeadOver() {
  m_LeadOver = 0;
  m_PlayingBefore = m_Playing;
  m_PoseBefore.clear();
  // A pose already computed is kept as it was shown, even in the middle of an earlier change, so
  // the new one starts without a jump. Otherwise Places builds it later from the saved tracks.
  if (m_IsPosed) m_PoseBefore = m_Pose;
}

// The first track sets every bone, or the rest pose does if it is empty. Each later one overwrites
// just the bones that its animation moves, so the order of the tracks matters.
void Skeleton::Pose(const std::vector<Playing>& playing) {
  if (!playing.empty() && playing[0].Animation)
    SetPose(playing[0]);
  else
    SetRestPose();
  for (size_t i = 1; i < playing.size(); ++i)
    if (playing[i].Animation) AddPose(playing[i]);
}

void Skeleton::SetRestPose() {
  ShowOwnSlots();
  for (size_t i = 0; i < m_Pose.size(); ++i) m_Pose[i] = m_Data->Bones()[i].Place();
}

void Skeleton::SetPose(const Playing& playing) {
  Moment moment(m_Data->PosesOf(*playing.Animation), m_Pose.size(), playing.Time);
  BonePlace* pose = m_Pose.data();
  for (size_t i = 0, count = m_Pose.size(); i < count; ++i) moment.Place(i, pose[i]);
  // Goes first, since an animation shows only the slots it has timelines for. The others would
  // keep what an earlier animation left there.
  ShowOwnSlots();
  ShowSlots(playing);
}

void Skeleton::AddPose(const Playing& playing) {
  const AnimationPoses& poses = m_Data->PosesOf(*playing.Animation);
  Moment moment(poses, m_Pose.size(), playing.Time);
  for (int bone : poses.MovedBones) moment.Place(bone, m_Pose[bone]);
  ShowSlots(playing);
}

void Skeleton::ShowOwnSlots() {
  // Rebuilds the list only if an animation has touched the slots since the last time.
  if (!std::exchange(m_AreSlotsChanged, false)) return;
  m_Slots.clear();
  for (const SkeletonData::Slot& slot : m_Data->Slots()) m_Slots.push_back({&slot.Attachment, slot.Tint});
  m_SlotOrder = nullptr;
}

void Skeleton::ShowSlots(const Playing& playing) {
  const SkeletonAnimationData& animation = *playing.Animation;
  if (animation.Slots.empty() && animation.Orders.empty()) return;
  m_AreSlotsChanged = true;
  for (const SlotTimeline& timeline : animation.Slots) timeline.Show(playing.Time, m_Slots[timeline.Slot]);
  // Without an order at this time, the one from the tracks below stays.
  if (const std::vector<int>* order = animation.OrderAt(playing.Time)) m_SlotOrder = order;
}

// Relies on parents standing before their children in the list, because the place of a parent is
// read as already computed.
void Skeleton::ComputePlaces(const std::vector<BonePlace>& pose, std::vector<BonePlace>& result) const {
  const BonePlace whole{{m_Scale.x, 0}, {0, m_Scale.y}};
  const BonePlace* poses = pose.data();
  const int* parents = m_Parents.data();
  BonePlace* places = result.data();
  for (size_t i = 0, count = pose.size(); i < count; ++i) {
    const BonePlace& parent = parents[i] < 0 ? whole : places[parents[i]];
    Four parentAxes = Axes(parent), axes = Axes(poses[i]);
    Four parentX = __builtin_shufflevector(parentAxes, parentAxes, 0, 1, 0, 1);
    Four parentY = __builtin_shufflevector(parentAxes, parentAxes, 2, 3, 2, 3);
    // Both axes of the bone at once: each is the parent's X axis times its x plus the parent's Y
    // axis times its y. With a parent turned by 90 degrees, X (0, 1) and Y (-1, 0), the axis (2,
    // 0) becomes (0, 2).
    Axes(places[i]) = parentX * __builtin_shufflevector(axes, axes, 0, 0, 2, 2) +
                      parentY * __builtin_shufflevector(axes, axes, 1, 1, 3, 3);
    Four origin = parentX * poses[i].Origin.x + parentY * poses[i].Origin.y;
    Origin(places[i]) = Two{origin[0], origin[1]} + Origin(parent);
  }
}

// --- Bones ---

float Skeleton::BoneRotation(int bone) {
  // The signs undo the mirroring of the whole skeleton: at ScaleX -1 an unturned bone has the axis
  // (-1, 0) and still gives 0 degrees.
  Vector2 axis = Places()[bone].AxisX * glm::sign(m_Scale);
  return glm::degrees(std::atan2(axis.y, axis.x));
}

Vector2 Skeleton::BoneScale(int bone) {
  const BonePlace& place = Places()[bone];
  // Negative if the bone itself is mirrored. The factors of the scale cancel a mirroring of the
  // whole. The axes (2, 0) and (0, -3) at scale 1 give -6, and so the result (2, -3).
  float area = (place.AxisX.x * place.AxisY.y - place.AxisX.y * place.AxisY.x) * m_Scale.x * m_Scale.y;
  return {glm::length(place.AxisX), std::copysign(glm::length(place.AxisY), area)};
}

}  // namespace engine
