#pragma once

#include "engine/core/EnumTable.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Widgets.h"

namespace engine {
class Material;
}

namespace game {

ENUM(EMaskType, NO_MASK, BOX, CIRCEL, ALL_MASK);
// What takes the player's touches: nothing, all but the hole, or everything.
ENUM(ECollisionType, NO_COLLISION, MASK_COLLISION, EVENT_COLLISION);

// Night over the screen but for a hole, with a hand that points at it. Where touches go through, it stays
// day.
class TutorialsWnd final : public engine::Component {
 public:
  engine::Ref<engine::ui::Widget> Mask, MaskCollider, EventCollider;
  engine::Ref<engine::ui::Widget> Round, Box;  // the rope around the hole
  engine::Ref<engine::SceneObject> Hand;
  FIELDS(Component, Mask, MaskCollider, EventCollider, Round, Box, Hand)

  void SetMaskStyle(EMaskType type, engine::Vector2 location, engine::Vector2 size);
  void SetCollision(ECollisionType collision);
  // Whether a touch, as a point of the world, is kept from the screens below.
  bool ColliderWithoutEventCollide(engine::Vector3 point) const;

  // A tap beside the hole ends the lesson.
  void OnSkip();
  // Where there is no hole, a tap or the device's back key goes on to the next step.
  void OnRead();
  void OnEscape();
  METHODS(Component, OnSkip, OnRead, OnEscape)

  void OnCreate() override;
  void OnEnable() override;
  void OnDestroy() override;

 private:
  void PlaceHand(engine::Vector2 size);
  // The tap was meant for what was there before.
  bool IsTooSoon() const;

  engine::Ref<engine::Material> m_Night;  // with the hole
  EMaskType m_Type{};
  engine::Vector2 m_Location{0}, m_Size{0};
  double m_ShownAt = 0;
};

// What somebody says about a step, on a paper.
class TutorialsDialogWnd final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Text;
  engine::Ref<engine::ui::Sprite> Speaker;
  FIELDS(Component, Text, Speaker)

  // The speaker is a drawing, or "".
  void Show(engine::Vector2 location, const std::string& term, const std::string& speaker);
};

}  // namespace game
