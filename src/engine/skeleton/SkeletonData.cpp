/*
 * Looks up the parts of a skeleton by name and works out what its timelines say at a given time.
 * Timelines find the last key that has come and mix it with its neighbour; bone values change a
 * copy of the rest pose, slot values overwrite a look. PosesOf samples a whole animation this way
 * into rows of places, one per bone and relative to the parent, and keeps them for later calls.
 */
#include "engine/skeleton/SkeletonData.h"

namespace engine {

namespace {

template <class Items>
int IndexOf(const Items& items, std::string_view name) {
  // Searches from the front, so the first of several equal names wins.
  auto found = std::find_if(items.begin(), items.end(), [&](const auto& item) { return item.Name == name; });
  return found == items.end() ? -1 : static_cast<int>(found - items.begin());
}

template <class Items>
auto* FindNamed(const Items& items, std::string_view name) {
  int index = IndexOf(items, name);
  return index < 0 ? nullptr : &items[index];
}

}  // namespace

int SkeletonData::FindBone(std::string_view name) const {
  return IndexOf(m_Bones, name);
}
int SkeletonData::FindSlot(std::string_view name) const {
  return IndexOf(m_Slots, name);
}
const SkeletonSkin* SkeletonData::FindSkin(std::string_view name) const {
  return FindNamed(m_Skins, name);
}
const SkeletonAnimationData* SkeletonData::FindAnimation(std::string_view name) const {
  return FindNamed(m_Animations, name);
}

// --- Poses ---

namespace {

// The last key that has come by the time; before the first one, that.
template <class Key>
const Key& KeyAt(const std::vector<Key>& keys, float time) {
  // Needs at least one key, and keys sorted by time. With keys at 0, 0.5 and 1, the time 0.7 stops
  // at 1 and answers the one at 0.5; past the last key the search ends behind it.
  auto next = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.Time > time; });
  return next == keys.begin() ? *next : *(next - 1);
}

template <class Key>
bool HasCome(const std::vector<Key>& keys, float time) {
  return !keys.empty() && time >= keys.front().Time;
}

// How far the time has come from a key to its neighbour.
template <class Key>
float PartOfWay(const Key& from, const Key& to, float time) {
  if (time <= from.Time || from.Way == WayToNextKey::Step) return 0;
  // KeyAt chose `from`, so `to` lies later than the time and the divisor is above 0. A quarter of
  // the way stays 0.25 when linear and becomes about 0.16 when smooth.
  float part = (time - from.Time) / (to.Time - from.Time);
  return from.Way == WayToNextKey::Smooth ? glm::smoothstep(0.f, 1.f, part) : part;
}

// The bone comes in with its rest pose, and several timelines for the same bone build on each
// other's result.
void Change(SkeletonData::BonePose& bone, BoneTimeline::Kind kind, Vector2 value) {
  switch (kind) {
    case BoneTimeline::Kind::Rotate:
      bone.Rotation += value.x;
      break;
    case BoneTimeline::Kind::Translate:
      bone.Position += value;
      break;
    case BoneTimeline::Kind::Scale:
      bone.Scale *= value;
      break;
    case BoneTimeline::Kind::Shear:
      bone.Shear += value;
      break;
  }
}

}  // namespace

Vector2 BoneTimeline::At(float time) const {
  const Key& key = KeyAt(Keys, time);
  if (&key == &Keys.back()) return {key.X, key.Y};
  const Key& next = *(&key + 1);
  // Angles are mixed as plain numbers: halfway from 350 to 10 is 180, not 0.
  return glm::mix(Vector2(key.X, key.Y), Vector2(next.X, next.Y), PartOfWay(key, next, time));
}

void SlotTimeline::Show(float time, SlotLook& look) const {
  // Points into the key itself, so the look is good only as long as this data lives. Before the
  // first key the look keeps what the caller has put in.
  if (HasCome(Attachments, time)) look.Attachment = &KeyAt(Attachments, time).Name;
  if (!HasCome(Colors, time)) return;
  const ColorKey& key = KeyAt(Colors, time);
  look.Tint = key.Tint;
  if (&key != &Colors.back()) look.Tint = Lerp(key.Tint, (&key + 1)->Tint, PartOfWay(key, *(&key + 1), time));
}

const std::vector<int>* SkeletonAnimationData::OrderAt(float time) const {
  return HasCome(Orders, time) ? &KeyAt(Orders, time).Slots : nullptr;
}

BonePlace SkeletonData::BonePose::Place() const {
  // The shears turn the axes separately: a rotation of 30 with a shear of (0, 10) puts them at 30
  // and 130 degrees.
  return {Direction(Rotation + Shear.x) * Scale.x, Direction(Rotation + 90 + Shear.y) * Scale.y, Position};
}

// From each bone to the farthest corner of what it may carry.
std::vector<float> SkeletonData::BoneReaches() const {
  std::vector<float> reaches(m_Bones.size(), 0);
  for (const SkeletonSkin& skin : m_Skins)
    for (size_t slot = 0; slot < m_Slots.size(); ++slot)
      for (const auto& [name, attachment] : skin.Slots[slot])
        for (Vector2 corner : attachment.Vertices) {
          // Takes in all skins and attachments, whether shown at the moment or not, so the result
          // doesn't depend on the present look.
          float& reach = reaches[m_Slots[slot].Bone];
          reach = std::max(reach, glm::length(corner));
        }
  return reaches;
}

const AnimationPoses& SkeletonData::PosesOf(const SkeletonAnimationData& animation) const {
  m_Poses.resize(m_Animations.size());
  // The index comes from the address, so the animation must be the element of m_Animations itself,
  // not a copy.
  AnimationPoses& poses = m_Poses[&animation - m_Animations.data()];
  if (poses.RowCount > 0) return poses;

  std::set<int> moved;
  for (const BoneTimeline& timeline : animation.Bones) moved.insert(timeline.Bone);
  poses.MovedBones.assign(moved.begin(), moved.end());
  constexpr float RowsPerSecond = 60, MostRows = 600;  // what takes longer moves slowly
  // 0.5 seconds make 30 steps and 31 rows; 20 seconds are held at 600 steps, thus 30 rows a
  // second. A duration of 0 still gets one step, which keeps the division below valid.
  int steps = static_cast<int>(std::ceil(std::clamp(animation.Duration * RowsPerSecond, 1.f, MostRows)));
  poses.RowCount = steps + 1;
  poses.RowsPerSecond = animation.Duration > 0 ? static_cast<float>(steps) / animation.Duration : 0;
  const std::vector<BonePose> rest(m_Bones.begin(), m_Bones.end());
  for (int row = 0; row <= steps; ++row) {
    float time = animation.Duration * static_cast<float>(row) / static_cast<float>(steps);
    std::vector<BonePose> bones = rest;
    for (const BoneTimeline& timeline : animation.Bones)
      Change(bones[timeline.Bone], timeline.Changes, timeline.At(time));
    for (const BonePose& bone : bones) poses.Rows.push_back(bone.Place());
  }

  const std::vector<float> reaches = BoneReaches();
  std::vector<BonePlace> places(m_Bones.size());
  constexpr int RowsBetween = 4;
  // Every fourth row is enough for an estimate of the reach.
  for (int row = 0; row <= steps; row += RowsBetween)
    for (size_t i = 0; i < m_Bones.size(); ++i) {
      const BonePlace& pose = poses.Rows[row * m_Bones.size() + i];
      // Parents come first in the list, so the parent's place is already that of this row.
      places[i] = m_Bones[i].Parent < 0 ? pose : places[m_Bones[i].Parent] * pose;
      float size = std::max(glm::length(places[i].AxisX), glm::length(places[i].AxisY));
      // The longer axis serves as the scale for all directions: an origin 2 away, axes of 1 and
      // 1.5 and a reach of 0.4 give 2.6.
      poses.Reach = std::max(poses.Reach, glm::length(places[i].Origin) + size * reaches[i]);
    }
  return poses;
}

}  // namespace engine
