#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace engine {

class Json;
class Sprite;

// Where a bone stands: from its own space to that of its parent, or of the skeleton.
struct BonePlace {
  Vector2 AxisX{1, 0}, AxisY{0, 1}, Origin{0};

  Vector2 Apply(Vector2 point) const { return AxisX * point.x + AxisY * point.y + Origin; }
};

// What an animation tells its listeners at a moment of its own: "AttackContinue" when a blow lands.
struct SkeletonEvent {
  float Time = 0;
  std::string Name;
  int Int = 0;
  float Float = 0;
  std::string Text;
};

// How one value of one bone changes. Rotations and places are added to the bone's rest pose, scales
// multiplied.
struct BoneTimeline {
  enum class Kind : uint8_t { Rotate, Translate, Scale, Shear };
  enum class Way : uint8_t { Linear, Smooth, Step };  // to the next key

  struct Key {
    float Time, X, Y;  // a rotation uses X only
    Way ToNext;
  };

  Kind Changes;
  int Bone;
  std::vector<Key> Keys;
};

struct SkeletonAnimationData {
  std::string Name;
  float Duration = 0;
  std::vector<BoneTimeline> Bones;
  std::vector<SkeletonEvent> Events;  // by time
};

// An animation worked out for playing: the places of all bones, 60 times a second.
struct AnimationPoses {
  std::vector<int> MovedBones;
  int RowCount = 0;
  float RowsPerSecond = 0;
  std::vector<BonePlace> Rows;
};

// Something that a slot can show, in the space of its bone: an image or a shape.
struct SkeletonAttachment {
  std::string Sprite;             // none for a plain shape
  std::vector<Vector2> Vertices;  // of a shape: convex; of an image: its corners
  Color32 Tint;
};

// Which attachment each slot shows, by slot and name.
struct SkeletonSkin {
  std::string Name;
  std::vector<std::map<std::string, SkeletonAttachment>> Slots;
};

// A skeleton with its looks and animations, shared by all that show it. It is read from JSON:
//   { "bones": [ { "name": "root" }, { "name": "hip", "parent": "root", "y": 0.6, "rotation": 90 } ],
//     "slots": [ { "name": "body", "bone": "hip", "attachment": "body", "color": "FFFFFF" } ],
//     "skins": { "default": { "body": { "body": { "box": [0, 0.2, 0.4, 0.5], "color": "8899AA" } } } },
//     "animations": { "Walk_01": {
//       "bones": { "hip": { "rotate": [[0, 5], [0.5, -5, "smooth"], [1, 5]], "translate": [[0, 0, 0], [1, 2,
//       0]] } }, "events": [[0.5, "Step", { "int": 1 }]] } } }
// Keys are [time, values…] with the way to the next key behind: "smooth" or "step". An attachment is a "box"
// or an "ellipse" (centre and size), a "polygon" (a list of corners), or a "sprite" with "x", "y",
// "rotation", "width" and "height".
class SkeletonData final : public Object {
 public:
  // A damaged file throws JsonError or ArgumentError with the name and the place.
  static SkeletonData* Read(std::string name, const std::string& text);

  // Angles in degrees. A shear turns one axis only.
  struct Bone {
    std::string Name;
    int Parent = -1;  // parents come first
    Vector2 Position{0};
    float Rotation = 0;
    Vector2 Scale{1}, Shear{0};

    BonePlace Place() const;
  };
  struct Slot {
    std::string Name;
    int Bone = 0;
    std::string Attachment;
    Color32 Tint;
  };

  const std::vector<Bone>& Bones() const { return m_Bones; }
  const std::vector<Slot>& Slots() const { return m_Slots; }  // from back to front
  const std::vector<SkeletonSkin>& Skins() const { return m_Skins; }
  const std::vector<SkeletonAnimationData>& Animations() const { return m_Animations; }

  // -1 when there is none.
  int FindBone(std::string_view name) const;
  // None when there is none. A skin without an attachment falls back on the skin "default".
  const SkeletonSkin* FindSkin(std::string_view name) const;
  const SkeletonAnimationData* FindAnimation(std::string_view name) const;

  // Made when first asked for.
  const AnimationPoses& PosesOf(const SkeletonAnimationData& animation) const;

 private:
  friend class SkeletonReader;
  std::vector<Bone> m_Bones;
  std::vector<Slot> m_Slots;
  std::vector<SkeletonSkin> m_Skins;
  std::vector<SkeletonAnimationData> m_Animations;
  mutable std::vector<AnimationPoses> m_Poses;  // as many as animations
};

}  // namespace engine
