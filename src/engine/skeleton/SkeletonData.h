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
  BonePlace operator*(const BonePlace& child) const {
    return {AxisX * child.AxisX.x + AxisY * child.AxisX.y, AxisX * child.AxisY.x + AxisY * child.AxisY.y,
            Apply(child.Origin)};
  }
};

// What an animation tells its listeners at a moment of its own: "AttackContinue" when a blow lands.
struct SkeletonEvent {
  float Time = 0;
  std::string Name;
  int Int = 0;
  float Float = 0;
  std::string Text;
};

enum class WayToNextKey : uint8_t { Linear, Smooth, Step };

// How one value of one bone changes. Rotations and places are added to the bone's rest pose, scales
// multiplied.
struct BoneTimeline {
  enum class Kind : uint8_t { Rotate, Translate, Scale, Shear };

  struct Key {
    float Time, X, Y;  // a rotation uses X only
    WayToNextKey Way;
  };

  Kind Changes;
  int Bone;
  std::vector<Key> Keys;

  Vector2 At(float time) const;
};

// What a slot shows. The name belongs to the skeleton's data; "" is nothing.
struct SlotLook {
  const std::string* Attachment;
  Color Tint;
  bool operator==(const SlotLook&) const = default;
};

// How the look of one slot changes. Before the first key it has its own.
struct SlotTimeline {
  struct AttachmentKey {
    float Time;
    std::string Name;
  };
  struct ColorKey {
    float Time;
    Color Tint;
    WayToNextKey Way;
  };

  int Slot;
  // Either may be empty.
  std::vector<AttachmentKey> Attachments;
  std::vector<ColorKey> Colors;

  void Show(float time, SlotLook& look) const;
};

// In what order the slots lie from a moment on.
struct SlotOrderKey {
  float Time;
  std::vector<int> Slots;  // all of them, from back to front
};

struct SkeletonAnimationData {
  std::string Name;
  float Duration = 0;
  std::vector<BoneTimeline> Bones;
  std::vector<SlotTimeline> Slots;
  std::vector<SlotOrderKey> Orders;
  std::vector<SkeletonEvent> Events;  // by time

  // None where the slots lie as they always do.
  const std::vector<int>* OrderAt(float time) const;
};

// An animation worked out for playing: the places of all bones, 60 times a second.
struct AnimationPoses {
  std::vector<int> MovedBones;
  int RowCount = 0;
  float RowsPerSecond = 0;
  float Reach = 0;  // how far from the origin it shows something
  std::vector<BonePlace> Rows;
};

// Something that a slot can show, in the space of its bone: an image or a shape.
struct SkeletonAttachment {
  std::string Sprite;             // none for a plain shape
  std::vector<Vector2> Vertices;  // of a shape: convex; of an image: its corners
  Color Tint;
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
//       0]] } }, "slots": { "body": { "attachment": [[0.2, ""], [0.3, "body"]], "color": [[0, "FFFFFF"], [1,
//       "FF8080"]] } }, "order": [[0.5, { "hat": ["oar", "hand"] }], [0.8, {}]], "events": [[0.5, "Step", {
//       "int": 1 }]] } } }
// Keys are [time, values…] with the way to the next key behind: "smooth" or "step". From a key of "order" on,
// the slots in the list lie right in front of the slot before it, and all others as they always do. An
// attachment is a "box" or an "ellipse" (centre and size), a "polygon" (a list of corners), or a "sprite"
// with "x", "y", "rotation", "width" and "height".
class SkeletonData final : public Object {
 public:
  // A damaged file throws JsonError or ArgumentError with the name and the place. Keys that nobody reads are
  // reported in the console.
  static SkeletonData* Read(std::string name, const std::string& text);

  // Angles in degrees. A shear turns one axis only.
  struct BonePose {
    Vector2 Position{0};
    float Rotation = 0;
    Vector2 Scale{1}, Shear{0};

    BonePlace Place() const;
  };
  struct Bone : BonePose {
    std::string Name;
    int Parent = -1;  // parents come first
  };
  struct Slot {
    std::string Name;
    int Bone = 0;
    std::string Attachment;
    Color Tint;
  };

  const std::vector<Bone>& Bones() const { return m_Bones; }
  const std::vector<Slot>& Slots() const { return m_Slots; }  // from back to front
  const std::vector<SkeletonSkin>& Skins() const { return m_Skins; }
  const std::vector<SkeletonAnimationData>& Animations() const { return m_Animations; }

  // -1 when there is none.
  int FindBone(std::string_view name) const;
  int FindSlot(std::string_view name) const;
  // None when there is none. A skin without an attachment falls back on the skin "default".
  const SkeletonSkin* FindSkin(std::string_view name) const;
  const SkeletonAnimationData* FindAnimation(std::string_view name) const;

  // Made when first asked for.
  const AnimationPoses& PosesOf(const SkeletonAnimationData& animation) const;

 private:
  friend class SkeletonReader;
  std::vector<float> BoneReaches() const;

  std::vector<Bone> m_Bones;
  std::vector<Slot> m_Slots;
  std::vector<SkeletonSkin> m_Skins;
  std::vector<SkeletonAnimationData> m_Animations;
  mutable std::vector<AnimationPoses> m_Poses;  // as many as animations
};

}  // namespace engine
