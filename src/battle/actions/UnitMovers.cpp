/*
 * Moves or scales the target of an ability over several frames. An action calls UnitMotion::Begin,
 * fills in the fields of the motion it gets and finishes at once; from then on the motion's
 * OnUpdate adds up the time and calls Move until that returns false. A body holds one motion of
 * each kind, but different kinds run side by side, as in MoveAndScaleUnit. Knockbacks and pushes
 * also stun the target through a buff.
 */
#include "battle/actions/ActiveBuffUtils.h"
#include "battle/actions/UnitAction.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"

// In abilities: a unit is thrown back, pushed, sunk, grown or moved. The action begins the motion and goes
// on; the rest is done by a component on the unit's body, which goes when the motion is over.
namespace game {
namespace {

class UnitMotion : public engine::Component {
 public:
  // A motion of the same kind that is under way begins anew.
  template <class T>
  static T* Begin(UnitInstance* unit) {
    // A motion under way is reused with its old fields, so the caller has to set all of them after
    // Begin. Its new start is the place the unit has reached by now.
    T* motion = unit->View()->GetOrAdd<T>();
    motion->m_Unit = unit;
    motion->m_Time = 0;
    motion->m_From = unit->View()->LocalPosition();
    return motion;
  }

  void OnUpdate() final {
    if (!m_Unit || !m_Unit->View()) return;
    m_Time += engine::Clock::FrameTime();
    // The first call already gets the time of one frame, not 0.
    if (!Move(m_Time)) Destroy(this);
  }

 protected:
  // False when it is over.
  virtual bool Move(float time) = 0;

  UnitInstance& Unit() const { return *m_Unit; }
  engine::Vector3 From() const { return m_From; }
  void Place(float x, float y) { Unit().View()->SetLocalPosition({x, y, 0}); }
  // A unit isn't moved behind its own tower.
  float BeforeOwnTower(float x) const {
    const UnitInstance* tower = Unit().Army()->TowerUnit();
    // Multiplying by the direction, 1 or -1, makes forwards positive for both armies; multiplying
    // again turns the result back. With direction -1, a tower at 10 and radius 1, an x of 12
    // becomes max(-12, -9) * -1 = 9.
    float direction = Unit().Direction();
    return tower ? std::max(x * direction, tower->PositionX() * direction + tower->Radius()) * direction : x;
  }
  // A unit isn't moved past the enemy's tower.
  float BeforeEnemyTower(float x) const {
    const UnitInstance* tower = Unit().Army()->OppositeArmy()->TowerUnit();
    // The mirror of BeforeOwnTower: with direction 1, a tower at 10 and radius 1, an x of 9.5 is
    // held at 9. Without a tower x stays as it is.
    float direction = Unit().Direction();
    return tower ? std::min(x * direction, tower->PositionX() * direction - tower->Radius()) * direction : x;
  }

 private:
  engine::Ref<UnitInstance> m_Unit;
  engine::Vector3 m_From{0};
  float m_Time = 0;
};

// --- Stunned as well ---

bool StunFor(float seconds, UnitInstance* target, UnitInstance* caster, const std::string& vfx = "") {
  const ActiveBuff* stun = ActiveBuffUtils::FindTemplate("DEBUFF_Basic_Disable");
  // Tested before anything is sent, so a tower, or a missing template, gets neither event nor
  // buff, and the caller learns it from the result.
  if (!stun || target->Prototype->UnitType == UnitType::Tower) return false;
  target->SendLogicEvent("STUNNED");
  ActiveBuffUtils::ApplyBuff(
      target, caster, stun, {},
      {.EffectDuration = seconds, .AttachedVfx = vfx, .ResetAnimationOnDisable = false});
  return true;
}

class KnockbackAnimator : public UnitMotion {
 public:
  float TotalDistance = 0, FlightSpeed = 1, ArcHeight = 0;

 protected:
  bool Move(float time) override {
    float length = std::abs(TotalDistance), way = std::min(time * FlightSpeed, length);
    // Rises and falls in straight lines with the peak halfway: for a length of 2, a way of 0.5
    // gives 0.5, 1 gives 1 and 2 gives 0. The test avoids dividing by a length of 0.
    float height = length > 0 ? 1 - std::abs(2 * way / length - 1) : 0;
    // With direction 1 and a start at 5, a distance of 2 ends at 3 and one of -2 at 7, before the
    // tower limits it.
    float x = From().x - Unit().Direction() * glm::sign(TotalDistance) * way;
    Place(BeforeOwnTower(x), Unit().BaseHeight + ArcHeight * height);
    return way < length;
  }
};

// Heroes stand their ground, but feel it.
class KnockbackTarget : public AbstractAbilityAction {
 public:
  Float Distance = 2;  // negative throws forwards
  Float HeightPerUnit = 0.5f, Velocity = 1;
  Float StunDuration = 1.5f;  // after the landing
  Store<float> KnockTimeStore;
  std::string AttachedVfx;
  FIELDS(AbstractAbilityAction, Distance, HeightPerUnit, Velocity, StunDuration, KnockTimeStore, AttachedVfx)

  void OnEnter() override {
    if (UnitInstance* target = Target()) {
      float speed = std::abs(Velocity), stun = std::max(StunDuration.Get(), 0.f);
      // A speed near 0 would make the flight endless and the division for the flight time below
      // meaningless.
      if (speed < 1e-6f) speed = 1;
      if (target->Prototype->UnitType == UnitType::Unit) {
        auto* flight = UnitMotion::Begin<KnockbackAnimator>(target);
        flight->TotalDistance = Distance;
        flight->FlightSpeed = speed;
        flight->ArcHeight = HeightPerUnit;
      }
      if (target->Prototype->UnitType != UnitType::Tower)
        target->RequestUnitAnimation(AnimationType::Knockback);
      float flightTime = std::abs(Distance) / speed;
      // The stun covers the flight and the time after it: distance -3 at speed 2 flies 1.5, and
      // with a StunDuration of 1.5 the buff lasts 3. Heroes get the same time without flying. The
      // store is written only if the stun was applied.
      if (StunFor(flightTime + stun, target, Actor(), stun > 0 ? AttachedVfx : ""))
        KnockTimeStore = flightTime;
      // Has to come after speed was read from the same parameter, since a bound Velocity is
      // overwritten here.
      if (Velocity.Bound()) Velocity = target->Army()->IsPlayer ? -1.f : 1.f;
    }
    Finish();
  }
};
REGISTER(KnockbackTarget)

class PushAnimator : public UnitMotion {
 public:
  float Velocity = 0, Duration = 0;
  bool Forward = false;

 protected:
  bool Move(float time) override {
    // A negative duration ends the push before its first step.
    if (Duration < 0 || (Duration > 0 && time >= Duration)) return false;
    float way = Velocity * engine::Clock::FrameTime() * Unit().Direction();
    // Each step starts from the present position and not from From(), so the elapsed time only
    // decides when the push ends.
    float x = Unit().PositionX();
    Place(Forward ? BeforeEnemyTower(x + way) : BeforeOwnTower(x - way), Unit().BaseHeight);
    return true;
  }
};

class PushTarget : public AbstractAbilityAction {
 public:
  Float Duration = -1;  // of the push and the stun; 0 pushes for ever
  Float Velocity = 1;
  Bool Forward;
  FIELDS(AbstractAbilityAction, Duration, Velocity, Forward)

  void OnEnter() override {
    UnitInstance* target = Target();
    if (target && target->Prototype->UnitType != UnitType::Tower) {
      if (target->Prototype->UnitType == UnitType::Unit) {
        target->RequestUnitAnimation(AnimationType::Knockback);
        // An infinite or undefined velocity would spoil the position, so there is no push then;
        // the stun still follows.
        if (std::isfinite(Velocity.Get())) {
          auto* push = UnitMotion::Begin<PushAnimator>(target);
          push->Velocity = Velocity;
          push->Duration = Duration;
          push->Forward = Forward;
        }
      }
      StunFor(Duration, target, Actor());
    }
    Finish();
  }
};
REGISTER(PushTarget)

// --- Moved and scaled ---

// From 0 to 1; a motion without a duration is over at once.
float Progress(float time, float duration) {
  // After 1.5 of 3 the progress is 0.5. With a duration of 0 or less the final value is reached on
  // the first update, without a division by 0.
  return duration > 0 ? std::min(time / duration, 1.f) : 1;
}

class DropAnimator : public UnitMotion {
 public:
  float DesiredHeight = 0, DesiredDuration = 0;

 protected:
  bool Move(float time) override {
    float progress = Progress(time, DesiredDuration);
    // Only the height changes; x is held at its start for the whole drop.
    Place(From().x, glm::mix(From().y, DesiredHeight, progress));
    return progress < 1;
  }
};

class DropTarget : public AbstractAbilityAction {
 public:
  Float DropDuration = 3, TargetHeight = -4.8f;
  FIELDS(AbstractAbilityAction, DropDuration, TargetHeight)

  void OnEnter() override {
    UnitInstance* target = Target();
    // Only ordinary units sink; heroes and towers stay where they are.
    if (target && target->Prototype->UnitType == UnitType::Unit) {
      auto* drop = UnitMotion::Begin<DropAnimator>(target);
      drop->DesiredHeight = TargetHeight;
      drop->DesiredDuration = DropDuration;
    }
    Finish();
  }
};
REGISTER(DropTarget)

class ScaleAnimator : public UnitMotion {
 public:
  float StartScale = 1, DesiredScale = 1, DesiredDuration = 0;

 protected:
  bool Move(float time) override {
    float progress = Progress(time, DesiredDuration);
    // One number scales all three axes, which is why the actions read only x of the present scale.
    Unit().View()->SetLocalScale(engine::Vector3(glm::mix(StartScale, DesiredScale, progress)));
    return progress < 1;
  }
};

void BeginScaling(UnitInstance* unit, float from, float to, float duration) {
  auto* scaling = UnitMotion::Begin<ScaleAnimator>(unit);
  scaling->StartScale = from;
  scaling->DesiredScale = to;
  scaling->DesiredDuration = duration;
}

class ScaleUnit : public AbstractAbilityAction {
 public:
  Float ScaleDuration = 3, TargetScale = 1;
  FIELDS(AbstractAbilityAction, ScaleDuration, TargetScale)

  void OnEnter() override {
    if (UnitInstance* target = Target())
      BeginScaling(target, target->View()->LocalScale().x, TargetScale, ScaleDuration);
    Finish();
  }
};
REGISTER(ScaleUnit)

class LinearUnitAnimator : public UnitMotion {
 public:
  engine::Vector2 Destination{0};
  float TotalTime = 0;

 protected:
  bool Move(float time) override {
    float progress = Progress(time, TotalTime);
    engine::Vector2 place = glm::mix(engine::Vector2(From()), Destination, progress);
    Place(place.x, place.y);
    return progress < 1;
  }
};

class MoveAndScaleUnit : public AbstractAbilityAction {
 public:
  engine::fsm::Parameter<engine::Vector2> Destination;  // of the model, in the world
  Float Time = 1, StartScale = 1, EndScale = 1;
  FIELDS(AbstractAbilityAction, Destination, Time, StartScale, EndScale)

  void OnEnter() override {
    if (UnitInstance* target = Target()) {
      // A time near 0 is replaced by 1, whereas a negative one is kept and ends the motion on its
      // first update.
      float time = std::abs(Time) < 1e-6f ? 1 : Time.Get();
      // Has to be asked before Begin, which adds the component and would make the answer always
      // true.
      bool isMoving = target->View()->Find<LinearUnitAnimator>();
      auto* motion = UnitMotion::Begin<LinearUnitAnimator>(target);
      // The body is moved, not the model, so the model's offset within it is taken off: a
      // destination of (5, 2) with an offset of (0, 0.5) sends the body to (5, 1.5).
      motion->Destination = Destination.Get() - engine::Vector2(target->SkeletonPoolRef->LocalPosition());
      motion->TotalTime = time;
      // A unit already on such a move goes on from its present scale, as a return to StartScale
      // would show as a jump.
      BeginScaling(target, isMoving ? target->View()->LocalScale().x : StartScale.Get(), EndScale, time);
    }
    Finish();
  }
};
REGISTER(MoveAndScaleUnit)

}  // namespace
}  // namespace game
