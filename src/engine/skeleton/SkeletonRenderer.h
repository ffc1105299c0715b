#pragma once

#include "engine/core/Event.h"
#include "engine/draw/Renderer.h"
#include "engine/skeleton/Skeleton.h"

namespace engine {

class Atlas;

// Shows a skeleton.
class SkeletonRenderer : public Renderer {
 public:
  Ref<SkeletonData> Data;
  Ref<engine::Atlas> Atlas;  // where its images are; shapes need none
  std::string InitialSkin = "default";
  FIELDS(Renderer, Data, Atlas, InitialSkin)

  // Makes the skeleton from the data, in the initial skin. `Ensure` leaves one that is there.
  void EnsureSkeleton();
  void MakeSkeleton();
  engine::Event<SkeletonRenderer*> OnRebuilt;
  // Whether there is a skeleton.
  bool IsValid() const { return m_Skeleton != nullptr; }
  // Its pose, colour and scale; none without data.
  engine::Skeleton* Skeleton();

  Color* Tint() override { return Skeleton() ? &m_Skeleton->Tint : nullptr; }

  const std::string& Skin();
  // False when there is none of that name; the present one stays.
  bool SetSkin(const std::string& name);

  // --- Only for the eye: none of it changes the skeleton ---
  // The picture stands still.
  bool IsHeld = false;
  // How far it lies from its place, in the object's own space: it stands aside, and a blow shifts it.
  Vector2 Aside{0}, Shift{0};
  // The light in which it stands; a flash outshines it.
  Color Light;
  // A line around the whole figure, so wide in the object's own space. It follows the pieces that are named
  // as lines; 0 is none.
  void SetRim(Color color, float width);
  engine::Skeleton::Gesture Gesture;

  // What it would draw now, up to the first change of texture; also when it is off.
  const DrawItem& Picture();

  void OnCreate() override { EnsureSkeleton(); }

 protected:
  Material* UsualMaterial() const override;
  void OnDraw() override;
  float Reach() override { return m_Skeleton ? m_Skeleton->Reach() + glm::length(Aside) : 0; }

 private:
  // What a slot shows, and where its vertices are.
  struct Part {
    int Slot;
    const SkeletonAttachment* Attachment;
    int Item;
    size_t FirstVertex;
    bool IsRim;
  };
  bool ShowsOtherAttachments() const;
  const SkeletonAttachment* FindAttachment(int slot) const;
  void MakeParts();
  void AddPart(int slot, const SkeletonAttachment& attachment, bool isRim = false);
  void AddRim();
  void PlaceVertices();
  void ShiftVertices();
  void ColorVertices();
  void MarkChanged();

  std::unique_ptr<engine::Skeleton> m_Skeleton;
  std::string m_Skin;
  std::vector<Part> m_Parts;  // from back to front
  Color m_RimColor;
  float m_RimWidth = 0;

  // As of the last drawing.
  struct Look {
    std::vector<SlotLook> Slots;
    const std::vector<int>* Order = nullptr;
    Color Tint, Flash, Light;
    bool operator==(const Look&) const = default;
  };
  bool m_ArePartsMade = false;
  int m_DrawnPlaces = -1;  // their version
  Vector2 m_DrawnShift{0};
  engine::Skeleton::Gesture m_DrawnGesture;
  Look m_Drawn;
};

}  // namespace engine
