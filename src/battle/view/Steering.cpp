#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/scene/SceneObject.h"

// For templates: small things that fly about by themselves, as "BGAnimations/wisp".
namespace game {
namespace {

using engine::Vector2;

constexpr float Step = engine::Clock::FixedStep;

// Moves its object, in units a second.
class SimpleVelocity final : public engine::Component {
 public:
  Vector2 InitialVelocity{10, 0};
  FIELDS(Component, InitialVelocity)

  Vector2 Velocity{0};

  void OnCreate() override { Velocity = InitialVelocity; }
  void OnFixedStep() override {
    Host()->SetLocalPosition(Host()->LocalPosition() + engine::Vector3(Velocity * Step, 0));
  }
};
REGISTER(SimpleVelocity)

class Influence : public engine::Component {
 public:
  engine::Ref<SimpleVelocity> VelocityApplier;  // or else the one beside it
  FIELDS(Component, MAYBE(VelocityApplier))

 protected:
  SimpleVelocity& Applier() {
    if (!VelocityApplier) VelocityApplier = Get<SimpleVelocity>();
    return *VelocityApplier;
  }
};

// Keeps it near a point: it turns until it heads there, and hurries back; there it circles.
class SwarmInfluence2D final : public Influence {
 public:
  Vector2 SwarmPoint{0};
  float SwarmRange = 0.5f;
  float Deviance = 15;                      // degrees that still head for the point
  float MaxSpeed = 0.2f, SpeedBump = 0.1f;  // on its way back, and how much it gains in a second
  float TurnSpeed = 45;                     // degrees a second
  FIELDS(Influence, SwarmPoint, SwarmRange, Deviance, MaxSpeed, SpeedBump, TurnSpeed)

  void OnFixedStep() override {
    Vector2& velocity = Applier().Velocity;
    Vector2 way = SwarmPoint - Vector2(Applier().Host()->LocalPosition());
    Vector2 heading = engine::Normalized(velocity);
    if (glm::length(way) > SwarmRange) {
      float aim = std::clamp(glm::dot(engine::Normalized(way), heading), -1.f, 1.f);
      if (glm::degrees(std::acos(aim)) < Deviance) {
        if (glm::length(velocity) < MaxSpeed) velocity += heading * (SpeedBump * Step);
        return;
      }
    }
    Vector2 turn = engine::Direction(TurnSpeed * Step);
    velocity = {velocity.x * turn.x - velocity.y * turn.y, velocity.x * turn.y + velocity.y * turn.x};
  }
};
REGISTER(SwarmInfluence2D)

// Changes its direction a little all the time, and never its speed.
class WanderInfluence2D final : public Influence {
 public:
  float WanderRadius = 0.03f, WanderDistance = 0.2f, WanderJitter = 0.005f;
  FIELDS(Influence, WanderRadius, WanderDistance, WanderJitter)

  void OnFixedStep() override {
    if (WanderRadius <= 0 && WanderDistance <= 0 && WanderJitter <= 0) return;
    engine::Random& random = engine::Random::Shared();
    m_Target.x += random.Range(-WanderJitter, WanderJitter);
    m_Target.y += random.Range(-WanderJitter, WanderJitter);
    m_Target = engine::Normalized(m_Target) * WanderRadius;
    Vector2& velocity = Applier().Velocity;
    velocity =
        engine::Normalized(engine::Normalized(velocity) * WanderDistance + m_Target) * glm::length(velocity);
  }

 private:
  Vector2 m_Target{0};
};
REGISTER(WanderInfluence2D)

}  // namespace
}  // namespace game
