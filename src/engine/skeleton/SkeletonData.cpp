#include "engine/skeleton/SkeletonData.h"

#include "engine/core/FieldType.h"
#include "engine/io/Asset.h"

namespace engine {

namespace {

template <class Items>
int IndexOf(const Items& items, std::string_view name) {
  auto found = std::find_if(items.begin(), items.end(), [&](const auto& item) { return item.Name == name; });
  return found == items.end() ? -1 : static_cast<int>(found - items.begin());
}

template <class Items>
auto* FindNamed(const Items& items, std::string_view name) {
  int index = IndexOf(items, name);
  return index < 0 ? nullptr : &items[index];
}

Vector2 Direction(float degrees) {
  float angle = glm::radians(degrees);
  return {std::cos(angle), std::sin(angle)};
}

}  // namespace

int SkeletonData::FindBone(std::string_view name) const {
  return IndexOf(m_Bones, name);
}
const SkeletonSkin* SkeletonData::FindSkin(std::string_view name) const {
  return FindNamed(m_Skins, name);
}
const SkeletonAnimationData* SkeletonData::FindAnimation(std::string_view name) const {
  return FindNamed(m_Animations, name);
}

// --- Poses ---

namespace {

Vector2 ValueAt(const BoneTimeline& timeline, float time) {
  auto next = std::find_if(timeline.Keys.begin(), timeline.Keys.end(),
                           [&](const auto& key) { return key.Time > time; });
  const BoneTimeline::Key& key = next == timeline.Keys.begin() ? *next : *(next - 1);
  Vector2 value(key.X, key.Y);
  if (next == timeline.Keys.begin() || next == timeline.Keys.end() || key.ToNext == BoneTimeline::Way::Step)
    return value;
  float way = (time - key.Time) / (next->Time - key.Time);
  if (key.ToNext == BoneTimeline::Way::Smooth) way = glm::smoothstep(0.f, 1.f, way);
  return glm::mix(value, Vector2(next->X, next->Y), way);
}

void Change(SkeletonData::Bone& bone, BoneTimeline::Kind kind, Vector2 value) {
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

BonePlace SkeletonData::Bone::Place() const {
  return {Direction(Rotation + Shear.x) * Scale.x, Direction(Rotation + 90 + Shear.y) * Scale.y, Position};
}

const AnimationPoses& SkeletonData::PosesOf(const SkeletonAnimationData& animation) const {
  m_Poses.resize(m_Animations.size());
  AnimationPoses& poses = m_Poses[&animation - m_Animations.data()];
  if (poses.RowCount > 0) return poses;

  std::set<int> moved;
  for (const BoneTimeline& timeline : animation.Bones) moved.insert(timeline.Bone);
  poses.MovedBones.assign(moved.begin(), moved.end());
  int steps = std::max(1, static_cast<int>(std::ceil(animation.Duration * 60)));
  poses.RowCount = steps + 1;
  poses.RowsPerSecond = animation.Duration > 0 ? static_cast<float>(steps) / animation.Duration : 0;
  for (int row = 0; row <= steps; ++row) {
    float time = animation.Duration * static_cast<float>(row) / static_cast<float>(steps);
    std::vector<Bone> bones = m_Bones;
    for (const BoneTimeline& timeline : animation.Bones)
      Change(bones[timeline.Bone], timeline.Changes, ValueAt(timeline, time));
    for (const Bone& bone : bones) poses.Rows.push_back(bone.Place());
  }
  return poses;
}

// Fills the data from JSON, and knows the place for messages.
class SkeletonReader final : FieldReader {
 public:
  explicit SkeletonReader(SkeletonData& data) : m_Data(data) {}

  void Read(const Json& file) {
    for (Json bone : file["bones"]) ReadBone(bone);
    for (Json slot : file["slots"]) ReadSlot(slot);
    for (const auto& [name, skin] : file["skins"].Members()) ReadSkin(name, skin);
    for (const auto& [name, animation] : file["animations"].Members()) ReadAnimation(name, animation);
  }

 private:
  [[noreturn]] void Fail(const std::string& problem) const {
    throw ArgumentError("skeleton '" + m_Data.Name() + "', " + m_Place + ": " + problem);
  }
  void Report(const std::string& problem) override { Fail(problem); }
  Object* FindObject(const std::string&, const std::type_info&) override { return nullptr; }

  int BoneNamed(const std::string& name) const {
    int bone = m_Data.FindBone(name);
    if (bone < 0) Fail("there is no bone '" + name + "'");
    return bone;
  }

  void ReadBone(const Json& json) {
    SkeletonData::Bone bone;
    bone.Name = json.Text("name");
    m_Place = "bone '" + bone.Name + "'";
    if (m_Data.FindBone(bone.Name) >= 0) Fail("it is there twice");
    if (json.Has("parent")) bone.Parent = BoneNamed(json.Text("parent"));
    bone.Position = {json.Float("x"), json.Float("y")};
    bone.Rotation = json.Float("rotation");
    bone.Scale = {json.Float("scaleX", 1), json.Float("scaleY", 1)};
    bone.Shear = {json.Float("shearX"), json.Float("shearY")};
    m_Data.m_Bones.push_back(std::move(bone));
  }

  void ReadSlot(const Json& json) {
    SkeletonData::Slot slot;
    slot.Name = json.Text("name");
    m_Place = "slot '" + slot.Name + "'";
    slot.Bone = BoneNamed(json.Text("bone"));
    slot.Attachment = json.Text("attachment");
    slot.Tint = ReadColor(json);
    m_Data.m_Slots.push_back(std::move(slot));
  }

  Color32 ReadColor(const Json& json) {
    Color color;
    if (Json given = json["color"]) ReadField(color, given, *this);
    return color.ToBytes();
  }

  void ReadSkin(const std::string& name, const Json& json) {
    SkeletonSkin skin{name, {}};
    skin.Slots.resize(m_Data.m_Slots.size());
    for (const auto& [slotName, attachments] : json.Members()) {
      m_Place = "skin '" + name + "', slot '" + slotName + "'";
      int slot = IndexOf(m_Data.m_Slots, slotName);
      if (slot < 0) Fail("there is no such slot");
      for (const auto& [attachmentName, attachment] : attachments.Members())
        skin.Slots[slot][attachmentName] = ReadAttachment(attachment);
    }
    m_Data.m_Skins.push_back(std::move(skin));
  }

  SkeletonAttachment ReadAttachment(const Json& json) {
    SkeletonAttachment attachment;
    attachment.Tint = ReadColor(json);
    if (Json box = json["box"]) {
      attachment.Vertices = Corners(At(box, 0), At(box, 2), 0);
    } else if (Json ellipse = json["ellipse"]) {
      for (int degrees = 360; degrees > 0; degrees -= 20)
        attachment.Vertices.push_back(At(ellipse, 0) + At(ellipse, 2) * 0.5f * Direction(degrees));
    } else if (Json polygon = json["polygon"]) {
      for (Json corner : polygon) attachment.Vertices.push_back(At(corner, 0));
    } else {
      attachment.Sprite = json.Text("sprite");
      if (attachment.Sprite.empty()) Fail("an attachment needs a box, an ellipse, a polygon or a sprite");
      attachment.Vertices = Corners({json.Float("x"), json.Float("y")},
                                    {json.Float("width"), json.Float("height")}, json.Float("rotation"));
    }
    return attachment;
  }

  static Vector2 At(const Json& numbers, int index) {
    return {numbers.At(index).AsFloat(), numbers.At(index + 1).AsFloat()};
  }
  // Lower left, upper left, upper right, lower right.
  static std::vector<Vector2> Corners(Vector2 center, Vector2 size, float degrees) {
    Vector2 x = Direction(degrees) * size.x * 0.5f, y = Direction(degrees + 90) * size.y * 0.5f;
    return {center - x - y, center - x + y, center + x + y, center + x - y};
  }

  void ReadAnimation(const std::string& name, const Json& json) {
    SkeletonAnimationData animation;
    animation.Name = name;
    for (const auto& [bone, timelines] : json["bones"].Members()) {
      m_Place = "animation '" + name + "', bone '" + bone + "'";
      for (const auto& [kind, keys] : timelines.Members())
        animation.Bones.push_back(ReadTimeline(BoneNamed(bone), kind, keys));
    }
    m_Place = "animation '" + name + "', events";
    for (Json event : json["events"]) {
      Json values = event.Size() > 2 ? event.At(2) : Json();
      animation.Events.push_back({event.At(0).AsFloat(), event.At(1).AsText(), values.Int("int"),
                                  values.Float("float"), values.Text("text")});
    }
    std::stable_sort(animation.Events.begin(), animation.Events.end(),
                     [](const auto& a, const auto& b) { return a.Time < b.Time; });
    for (const BoneTimeline& timeline : animation.Bones)
      animation.Duration = std::max(animation.Duration, timeline.Keys.back().Time);
    if (!animation.Events.empty())
      animation.Duration = std::max(animation.Duration, animation.Events.back().Time);
    animation.Duration = json.Float("duration", animation.Duration);
    m_Data.m_Animations.push_back(std::move(animation));
  }

  BoneTimeline ReadTimeline(int bone, const std::string& kind, const Json& keys) const {
    static const std::string kinds[] = {"rotate", "translate", "scale", "shear"};
    auto known = std::find(std::begin(kinds), std::end(kinds), kind);
    if (known == std::end(kinds)) Fail("'" + kind + "' is none of rotate, translate, scale and shear");
    if (keys.Size() == 0) Fail(kind + " has no keys");
    BoneTimeline timeline{static_cast<BoneTimeline::Kind>(known - kinds), bone, {}};
    for (Json key : keys) {
      timeline.Keys.push_back(ReadKey(key, timeline.Changes == BoneTimeline::Kind::Rotate ? 1 : 2));
      if (timeline.Keys.size() > 1 &&
          timeline.Keys.back().Time <= timeline.Keys[timeline.Keys.size() - 2].Time)
        Fail(kind + " has keys that are out of order");
    }
    return timeline;
  }

  BoneTimeline::Key ReadKey(const Json& key, int values) const {
    std::string way = key.Size() > values + 1 ? key.At(values + 1).AsText() : "";
    if (!way.empty() && way != "smooth" && way != "step") Fail("'" + way + "' is neither smooth nor step");
    return {key.At(0).AsFloat(), key.At(1).AsFloat(), values == 2 ? key.At(2).AsFloat() : 0,
            way.empty()       ? BoneTimeline::Way::Linear
            : way == "smooth" ? BoneTimeline::Way::Smooth
                              : BoneTimeline::Way::Step};
  }

  SkeletonData& m_Data;
  std::string m_Place = "bones";
};

const AssetLoader skeletons(typeid(SkeletonData), ".skeleton",
                            [](std::span<const uint8_t> file, const std::string& path) -> Object* {
                              return SkeletonData::Read(path, std::string(file.begin(), file.end()));
                            });

SkeletonData* SkeletonData::Read(std::string name, const std::string& text) {
  auto* data = new SkeletonData;
  data->SetName(std::move(name));
  try {
    SkeletonReader(*data).Read(Json::Parse(text));
  } catch (...) {
    DestroyNow(data);
    throw;
  }
  return data;
}

}  // namespace engine
