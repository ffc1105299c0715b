/*
 * Turns the JSON text of a skeleton into SkeletonData, and registers the loader for assets that
 * end in .skeleton. Bones, slots, skins and animations are read in that order, because later
 * sections name things from earlier ones and the names become indices. A mistake in the content
 * throws an ArgumentError that tells the skeleton and the place being read, while an unknown key
 * is only written to the console. When reading fails, the half-filled data is destroyed before the
 * exception goes on.
 */
#include <numeric>

#include "engine/core/Console.h"
#include "engine/core/FieldType.h"
#include "engine/io/Asset.h"
#include "engine/skeleton/SkeletonData.h"

namespace engine {

// Fills the data from JSON, and knows the place for messages.
class SkeletonReader final : FieldReader {
 public:
  explicit SkeletonReader(SkeletonData& data) : m_Data(data) {}

  // The order of the loops matters: a slot looks up its bone, a skin is sized by the slots, and an
  // animation names both bones and slots. The order of the sections in the file does not matter.
  void Read(const Json& file) {
    ExpectKeys(file, {"bones", "slots", "skins", "animations"});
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

  // A key that nobody reads is mostly a misspelt one.
  void ExpectKeys(const Json& json, std::initializer_list<std::string_view> known) const {
    for (const auto& [key, value] : json.Members())
      if (std::find(known.begin(), known.end(), key) == known.end())
        Console::Error("skeleton '" + m_Data.Name() + "', " + m_Place + ": nobody reads the key '" + key +
                       "'");
  }

  // The bone is added at the very end, so its parent has to stand before it in the file, and a
  // parent's index is smaller than its child's.
  void ReadBone(const Json& json) {
    SkeletonData::Bone bone;
    bone.Name = json.Text("name");
    m_Place = "bone '" + bone.Name + "'";
    ExpectKeys(json, {"name", "parent", "x", "y", "rotation", "scaleX", "scaleY", "shearX", "shearY"});
    if (m_Data.FindBone(bone.Name) >= 0) Fail("it is there twice");
    if (json.Has("parent")) bone.Parent = BoneNamed(json.Text("parent"));
    bone.Position = {json.Float("x"), json.Float("y")};
    bone.Rotation = json.Float("rotation");
    // A scale that is left out has to be 1, since 0 would squash the bone to nothing.
    bone.Scale = {json.Float("scaleX", 1), json.Float("scaleY", 1)};
    bone.Shear = {json.Float("shearX"), json.Float("shearY")};
    m_Data.m_Bones.push_back(std::move(bone));
  }

  int SlotNamed(const std::string& name) const {
    int slot = m_Data.FindSlot(name);
    if (slot < 0) Fail("there is no slot '" + name + "'");
    return slot;
  }

  void ReadSlot(const Json& json) {
    SkeletonData::Slot slot;
    slot.Name = json.Text("name");
    m_Place = "slot '" + slot.Name + "'";
    ExpectKeys(json, {"name", "bone", "attachment", "color"});
    slot.Bone = BoneNamed(json.Text("bone"));
    slot.Attachment = json.Text("attachment");
    slot.Tint = ReadColor(json["color"]);
    m_Data.m_Slots.push_back(std::move(slot));
  }

  Color ReadColor(const Json& json) {
    Color color;
    if (json) ReadField(color, json, *this);
    return color;
  }

  void ReadSkin(const std::string& name, const Json& json) {
    SkeletonSkin skin{name, {}};
    // One entry for each slot, also for those that the skin does not mention, because the renderer
    // indexes this list by slot.
    skin.Slots.resize(m_Data.m_Slots.size());
    for (const auto& [slotName, attachments] : json.Members()) {
      m_Place = "skin '" + name + "', slot '" + slotName + "'";
      auto& looks = skin.Slots[SlotNamed(slotName)];
      for (const auto& [attachmentName, attachment] : attachments.Members())
        looks[attachmentName] = ReadAttachment(attachment);
    }
    m_Data.m_Skins.push_back(std::move(skin));
  }

  // The first of box, ellipse, polygon and sprite that is there decides the shape, and the others
  // are ignored. The corners must go round the outline in order, because the renderer draws them
  // as a fan from the first one.
  SkeletonAttachment ReadAttachment(const Json& json) {
    ExpectKeys(json,
               {"box", "ellipse", "polygon", "sprite", "x", "y", "rotation", "width", "height", "color"});
    SkeletonAttachment attachment;
    attachment.Tint = ReadColor(json["color"]);
    if (Json box = json["box"]) {
      // A box is centre and full size: [0.5, 0, 1, 0.2] reaches from (0, -0.1) to (1, 0.1).
      attachment.Vertices = Corners(At(box, 0), At(box, 2), 0);
    } else if (Json ellipse = json["ellipse"]) {
      // Eighteen corners, 20 degrees apart, go round clockwise like those of Corners. The size is
      // the full width and height, hence the half: [0, 0, 4, 2] starts at (2, 0).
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
    // Half the width along the turned x axis and half the height along the turned y axis. Grow and
    // the texture corners in the renderer rely on the order returned here.
    Vector2 x = Direction(degrees) * size.x * 0.5f, y = Direction(degrees + 90) * size.y * 0.5f;
    return {center - x - y, center - x + y, center + x + y, center + x - y};
  }

  void ReadAnimation(const std::string& name, const Json& json) {
    SkeletonAnimationData animation;
    animation.Name = name;
    m_Place = "animation '" + name + "'";
    ExpectKeys(json, {"duration", "bones", "slots", "order", "events"});
    for (const auto& [bone, timelines] : json["bones"].Members()) {
      m_Place = "animation '" + name + "', bone '" + bone + "'";
      for (const auto& [kind, keys] : timelines.Members())
        animation.Bones.push_back(ReadBoneTimeline(BoneNamed(bone), kind, keys));
    }
    for (const auto& [slot, timelines] : json["slots"].Members()) {
      m_Place = "animation '" + name + "', slot '" + slot + "'";
      ExpectKeys(timelines, {"attachment", "color"});
      animation.Slots.push_back(ReadSlotTimeline(SlotNamed(slot), timelines));
    }
    m_Place = "animation '" + name + "', order";
    for (Json key : KeysInOrder(json["order"]))
      animation.Orders.push_back({key.At(0).AsFloat(), ReadOrder(key.At(1))});
    m_Place = "animation '" + name + "', events";
    for (Json event : json["events"]) {
      Json values = event.Size() > 2 ? event.At(2) : Json();
      SkeletonEvent read{event.At(0).AsFloat(), event.At(1).AsText(), values.Int("int"),
                         values.Float("float"), values.Text("text")};
      // Events may stand in any order in the file and are sorted here. One with the same time as
      // another goes behind it, so times 1, 0, 1 become 0, 1, 1 with the two at 1 in the order of
      // the file.
      auto later = std::find_if(animation.Events.begin(), animation.Events.end(),
                                [&](const SkeletonEvent& other) { return other.Time > read.Time; });
      animation.Events.insert(later, std::move(read));
    }
    animation.Duration = json.Has("duration") ? json.Float("duration") : LastKey(animation);
    m_Data.m_Animations.push_back(std::move(animation));
  }

  // Looks only at the last key of each list, which is the latest since KeysInOrder and the sorting
  // of events see to it. An animation without keys lasts 0 seconds.
  static float LastKey(const SkeletonAnimationData& animation) {
    float last = 0;
    auto count = [&last](const auto& keys) {
      if (!keys.empty()) last = std::max(last, keys.back().Time);
    };
    for (const BoneTimeline& timeline : animation.Bones) count(timeline.Keys);
    for (const SlotTimeline& timeline : animation.Slots) count(timeline.Attachments), count(timeline.Colors);
    count(animation.Orders);
    count(animation.Events);
    return last;
  }

  // Two keys with the same time fail too, so neighbours differ in time. A list of none or one
  // passes. The keys are returned so that a loop can run over the call.
  Json KeysInOrder(const Json& keys) const {
    for (int i = 1; i < keys.Size(); ++i)
      if (keys.At(i).At(0).AsFloat() <= keys.At(i - 1).At(0).AsFloat()) Fail("the keys are out of order");
    return keys;
  }

  BoneTimeline ReadBoneTimeline(int bone, const std::string& kind, const Json& keys) const {
    // The position in this list is cast to BoneTimeline::Kind below, so both must keep the same
    // order.
    static const std::string kinds[] = {"rotate", "translate", "scale", "shear"};
    auto known = std::find(std::begin(kinds), std::end(kinds), kind);
    if (known == std::end(kinds)) Fail("'" + kind + "' is none of rotate, translate, scale and shear");
    if (keys.Size() == 0) Fail(kind + " has no keys");
    BoneTimeline timeline{static_cast<BoneTimeline::Kind>(known - kinds), bone, {}};
    // A rotation has one value, the others have two, and the way to the next key stands behind
    // them: [0.5, 90, "step"] or [0.5, 2, 0, "step"].
    int values = timeline.Changes == BoneTimeline::Kind::Rotate ? 1 : 2;
    for (Json key : KeysInOrder(keys))
      timeline.Keys.push_back({key.At(0).AsFloat(), key.At(1).AsFloat(),
                               values == 2 ? key.At(2).AsFloat() : 0, ReadWay(key, values)});
    return timeline;
  }

  SlotTimeline ReadSlotTimeline(int slot, const Json& timelines) {
    SlotTimeline timeline{slot, {}, {}};
    for (Json key : KeysInOrder(timelines["attachment"]))
      timeline.Attachments.push_back({key.At(0).AsFloat(), key.At(1).AsText()});
    for (Json key : KeysInOrder(timelines["color"]))
      timeline.Colors.push_back({key.At(0).AsFloat(), ReadColor(key.At(1)), ReadWay(key, 1)});
    return timeline;
  }

  // The slots as they always lie, but those of each list right in front of the slot that it belongs to.
  std::vector<int> ReadOrder(const Json& moves) const {
    std::vector<int> order(m_Data.m_Slots.size());
    std::iota(order.begin(), order.end(), 0);
    for (const auto& [behind, slots] : moves.Members()) {
      std::vector<int> moved;
      for (Json slot : slots) moved.push_back(SlotNamed(slot.AsText()));
      // Were it in its own list, it would be erased below, and there would be no place left to
      // insert the others.
      if (std::find(moved.begin(), moved.end(), SlotNamed(behind)) != moved.end())
        Fail("'" + behind + "' can't lie in front of itself");
      std::erase_if(order,
                    [&](int slot) { return std::find(moved.begin(), moved.end(), slot) != moved.end(); });
      // Searched only after the erasing, which moves the places. With glass, flame and lid as 0,
      // 1, 2, putting glass in front of lid leaves 1, 2 and then gives 1, 2, 0.
      auto place = std::find(order.begin(), order.end(), SlotNamed(behind));
      order.insert(place + 1, moved.begin(), moved.end());
    }
    return order;
  }

  // To the next key; it stands behind the values.
  WayToNextKey ReadWay(const Json& key, int values) const {
    std::string way = key.Size() > values + 1 ? key.At(values + 1).AsText() : "";
    if (way.empty()) return WayToNextKey::Linear;
    if (way == "smooth") return WayToNextKey::Smooth;
    if (way != "step") Fail("'" + way + "' is neither smooth nor step");
    return WayToNextKey::Step;
  }

  SkeletonData& m_Data;
  std::string m_Place = "file";
};

const AssetLoader skeletons(typeid(SkeletonData), ".skeleton",
                            [](std::span<const uint8_t> file, const std::string& path) -> Object* {
                              return SkeletonData::Read(path, std::string(file.begin(), file.end()));
                            });

SkeletonData* SkeletonData::Read(std::string name, const std::string& text) {
  auto* data = new SkeletonData;
  // Named before parsing, because the messages of the reader ask the data for its name.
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
