#pragma once

#include "battle/sim/driver/PickupType.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Widgets.h"

namespace game {

class GameStageView;
struct SpawnPickupEvent;

// Something that a fallen unit has left. It rises in a bubble and waits a while for the player's tap.
class AbstractPickupWidget : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Bubble;
  engine::Ref<engine::SceneObject> Hand;         // taps it for who need not do so himself
  float MinVelocity = 1.5f, MaxVelocity = 0.5f;  // in world units a second
  float MinAngle = -45, MaxAngle = 45;           // degrees from straight up
  float FrictionK = 0.2f;                        // the share of its speed that it loses in a second
  FIELDS(Component, Bubble, MAYBE(Hand), MinVelocity, MaxVelocity, MinAngle, MaxAngle, FrictionK)

  virtual void Init(const SpawnPickupEvent& event);
  void OnClick();
  METHODS(Component, OnClick)

  virtual game::PickupType PickupType() const = 0;
  // Whether some still wait, or fly to the player.
  static bool IsAnyLeft();

  void OnUpdate() override;

 protected:
  // The effect of its burst, and the part of the battle's screen to which it flies then.
  virtual const char* Burst() const { return "pickup-coin"; }
  virtual engine::SceneObject* Destination(const GameStageView&) const { return nullptr; }
  // Whether the player need not tap it.
  virtual bool IsAutoPicked() const { return false; }
  // What is heard besides when it is taken; "" is nothing.
  virtual std::string OwnSound() const { return ""; }
  // What rises over it then; "" is nothing.
  virtual std::string GainText() const { return ""; }

 private:
  engine::Routine Wait();
  engine::Routine Collect();
  void FlyToPlayer(float seconds);

  int64_t m_Uuid = 0;
  engine::Vector3 m_Velocity{0};
  float m_Time = 0;
  bool m_IsCollected = false;
};

// A splinter of the card of whoever fell.
class UnitFragmentPickupWidget final : public AbstractPickupWidget {
 public:
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::SceneObject> Q2Vfx, Q3Vfx, Q4Vfx;  // how rare it is
  bool IsAutoPick = false;                               // for everybody, not for who has the privilege only
  FIELDS(AbstractPickupWidget, Icon, Q2Vfx, Q3Vfx, Q4Vfx, IsAutoPick)

  void Init(const SpawnPickupEvent& event) override;
  game::PickupType PickupType() const override { return game::PickupType::UnitFragment; }

 protected:
  const char* Burst() const override { return "pickup-fragment"; }
  bool IsAutoPicked() const override;
  engine::SceneObject* Destination(const GameStageView& screen) const override;
};

}  // namespace game
