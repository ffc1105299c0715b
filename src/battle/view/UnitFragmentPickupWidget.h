#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Widgets.h"

namespace game {

struct SpawnPickupEvent;

// A fallen enemy has left a splinter of his card. It rises in a bubble and waits a while: who taps it has it.
class UnitFragmentPickupWidget final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Bubble, Icon;
  engine::Ref<engine::SceneObject> Q2Vfx, Q3Vfx, Q4Vfx;  // how rare it is
  engine::Ref<engine::SceneObject> Hand;                 // taps it while the battle plays by itself
  float MinVelocity = 5, MaxVelocity = 6;                // in world units a second …
  float MinAngle = -20, MaxAngle = 20;                   // … and degrees from straight up
  float FrictionK = 1.5f;                                // the share of its speed that it loses in a second
  FIELDS(Component, Bubble, Icon, Q2Vfx, Q3Vfx, Q4Vfx, Hand, MinVelocity, MaxVelocity, MinAngle, MaxAngle,
         FrictionK)

  void Init(const SpawnPickupEvent& event);
  void OnClick();
  METHODS(Component, OnClick)

  // Whether some still wait, or fly to the player.
  static bool IsAnyLeft();

  void OnUpdate() override;

 private:
  engine::Routine Wait();
  engine::Routine Collect();
  void FlyToTowerBar(float seconds);

  int64_t m_Uuid = 0;
  engine::Vector3 m_Velocity{0};
  float m_Time = 0;
  bool m_IsCollected = false;
};

}  // namespace game
