/*
 * Flies pooled projectiles along an arc and applies an ability where they land. The factory sets
 * attacker, target and start, then aims, and calls Start last, because the first heading is
 * derived from the aim. OnUpdate moves along the straight way, adds the height of the arc, and at
 * the end hands over to Arrive, which waits for the ability and lets CleanUp return everything to
 * the pool. While there is a target the aim is renewed in each update of the flight, so the end of
 * the way moves with it.
 */
#include "battle/actions/ProjectileData.h"

#include "battle/actions/AbilityLogic.h"
#include "battle/sim/factory/PoolHelper.h"
#include "battle/sim/unit/AbilityUtils.h"
#include "battle/sim/unit/UnitReference.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/scene/Battle.h"
#include "engine/scene/BoxCollider.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonAnimation.h"

namespace game {

REGISTER(ProjectileData)

namespace {

// Degrees from the x axis, counterclockwise: (0, 1) gives 90 and (-1, 0) gives 180.
float HeadingOf(engine::Vector3 way) {
  return glm::degrees(std::atan2(way.y, way.x));
}

ProjectileData* Spawn(const ProjectileData* original, engine::Vector3 from) {
  engine::Battle* battle = engine::Battle::Current();
  ProjectileData* projectile = PoolHelper::Spawn(original, battle ? battle->Host() : nullptr);
  projectile->Host()->SetPosition(from);
  return projectile;
}

}  // namespace

ProjectileData* ProjectileFactory::SpawnProjectile(const ProjectileData* original, engine::Vector3 from,
                                                   UnitInstance* attacker, UnitInstance* target,
                                                   const AbilityLogic* onHit, bool passThru) {
  if (!original || !attacker || !target || !target->View()) return nullptr;
  ProjectileData* projectile = Spawn(original, from);
  projectile->m_Attacker = attacker;
  projectile->m_Target = target;
  // It has to be set before aiming, since AimAt measures the way from here.
  projectile->m_Start = from;
  projectile->AimAtTarget();
  projectile->Start(attacker->Direction() < 0, onHit, passThru);
  return projectile;
}

ProjectileData* ProjectileFactory::SpawnEnvironmentalProjectile(const ProjectileData* original,
                                                                engine::Vector3 from,
                                                                engine::Vector3 destination, bool facingLeft,
                                                                const AbilityLogic* onHit,
                                                                UnitInstance* attacker, bool passThru) {
  if (!original) return nullptr;
  ProjectileData* projectile = Spawn(original, from);
  projectile->m_Attacker = attacker;
  // Without a target AimAtTarget returns at once, so the destination given here holds for the
  // whole flight.
  projectile->m_Target = nullptr;
  projectile->m_Start = from;
  projectile->AimAt(destination);
  // A heading near 180 degrees turns the picture upside down, and the negative y scale rights it.
  // CleanUp sets the scale back to 1 for the next flight.
  if (facingLeft) {  // its picture would stand on its head
    engine::Vector3 scale = projectile->Host()->LocalScale();
    projectile->Host()->SetLocalScale({scale.x, -scale.y, scale.z});
  }
  projectile->Start(facingLeft, onHit, passThru);
  return projectile;
}

// From (0, 0) to (3, 4) the distance is 5 and the direction (0.6, 0.8). A way of no length gets a
// zero direction instead of a division by 0.
void ProjectileData::AimAt(engine::Vector3 destination) {
  engine::Vector3 way = destination - m_Start;
  m_TotalDistance = glm::length(way);
  m_Direction = m_TotalDistance > 0 ? way / m_TotalDistance : engine::Vector3(0);
}

// When the target or its model is gone, the last aim stays, and the projectile finishes its flight
// to where the target was last seen. Otherwise the place is that of the model, or of its root bone
// if it has one, moved by the offset of the body unless TargetRoot is set.
void ProjectileData::AimAtTarget() {
  if (!m_Target || !m_Target->View() || !m_Target->SkeletonPoolRef) return;
  engine::SceneObject* model = m_Target->SkeletonPoolRef;
  engine::Vector3 destination = model->Position();
  if (engine::SkeletonAnimation* animation = m_Target->SkeletonAnim) {
    int root = animation->Skeleton()->FindBone("root");
    if (root >= 0)
      destination = animation->Host()->ToWorld(engine::Vector3(animation->Skeleton()->BonePosition(root), 0));
  }
  const engine::BoxCollider2D* body = TargetRoot ? nullptr : m_Target->Body();
  if (body) destination += engine::Vector3(body->Offset * body->Host()->WorldScale().x, 0);
  AimAt(destination);
}

// The object may have flown before, so the state of the flight is set anew here. Start and
// direction must already be known.
void ProjectileData::Start(bool isFlipped, const AbilityLogic* onHit, bool passThru) {
  m_IsFlipped = isFlipped;
  m_PassThru = passThru;
  m_CurrentDistance = 0;
  m_HasArrived = false;
  // Remembered so that CleanUp can undo a change of FlightSpeed made during the flight.
  m_OwnSpeed = FlightSpeed;
  m_LastPosition = m_Start;
  m_Ability = onHit ? PoolHelper::Spawn(onHit, Host()) : nullptr;
  if (m_Ability) m_Ability->Host()->GetOrAdd<UnitReference>()->ActingUnit = m_Attacker;
  // The ability's object takes over the box of the target's body, so both have the same offset and
  // size.
  if (const engine::BoxCollider2D* body = m_Target ? m_Target->Body() : nullptr; m_Ability && body) {
    auto* box = m_Ability->Host()->GetOrAdd<engine::BoxCollider2D>();
    box->Offset = body->Offset;
    box->Size = body->Size;
  }
  // The first heading points above the straight way: flying right with 0.25 it is (1, 0.25), about
  // 14 degrees. The sign turns for a flipped flight, because the perpendicular of a way to the
  // left points down.
  engine::Vector3 rising = m_Direction + engine::Vector3(-m_Direction.y, m_Direction.x, 0) *
                                             (m_IsFlipped ? -ArcHeightPerUnit : ArcHeightPerUnit);
  Host()->SetLocalEuler({0, 0, HeadingOf(rising)});
  if (m_PassThru) UseAbility(engine::Make<CountDownLatch>(1));
}

void ProjectileData::OnUpdate() {
  // After the arrival it stands still while Arrive waits for the ability.
  if (m_HasArrived) return;
  float seconds = engine::Clock::FrameTime();
  m_CurrentDistance += FlightSpeed * seconds;
  bool hasArrived = m_CurrentDistance >= m_TotalDistance;
  if (hasArrived) m_CurrentDistance = m_TotalDistance;
  AimAtTarget();
  float progress = m_TotalDistance > 0 ? m_CurrentDistance / m_TotalDistance : 0;
  engine::Vector3 upwards = engine::Vector3(-m_Direction.y, m_Direction.x, 0) * (m_IsFlipped ? -1.f : 1.f);
  // The sine is 0 at both ends and 1 halfway. Over 8 units with 0.25 the top is 8 * 0.25 * 0.5 = 1
  // above the straight way.
  float height = m_TotalDistance * ArcHeightPerUnit * 0.5f * std::sin(progress * glm::pi<float>());
  engine::Vector3 place = m_Start + m_Direction * m_CurrentDistance + upwards * height;
  Host()->SetPosition(place);
  // Without movement there is no heading; atan2 of two zeros would turn it to the right.
  if (place != m_LastPosition) Host()->TurnTowards(HeadingOf(place - m_LastPosition), RotateSpeed * seconds);
  m_LastPosition = place;
  if (hasArrived) {
    // Set before the routine starts, so no later update can start a second one.
    m_HasArrived = true;
    StartRoutine(Arrive());
  } else if (m_PassThru) {
    // Nobody waits for this latch; the flight goes on whether the ability is done or not.
    UseAbility(engine::Make<CountDownLatch>(1));
  }
}

void ProjectileData::UseAbility(engine::Pin<CountDownLatch> latch) {
  if (m_Ability) ApplyAbility(m_Ability, m_Target, std::move(latch));
}

// It stays until its ability is done.
engine::Routine ProjectileData::Arrive() {
  // Without an ability nothing would count the latch down, so it is neither made nor awaited. The
  // timeout keeps a stuck ability from holding the projectile out of its pool.
  if (m_Ability) {
    auto latch = engine::Make<CountDownLatch>(1);
    UseAbility(latch);
    co_await latch->Await(GameConfig::Get().AbilityTimeoutSecs);
  }
  CleanUp();
}

// The ability goes back first, while the object it was spawned on is still in use. The projectile
// itself goes last, after its references, speed and scale are reset, since from then on it may be
// handed out again.
void ProjectileData::CleanUp() {
  PoolHelper::Despawn(m_Ability.Get());
  m_Ability = nullptr;
  m_Attacker = m_Target = nullptr;
  FlightSpeed = m_OwnSpeed;
  Host()->SetLocalScale(engine::Vector3(1));
  PoolHelper::Despawn(this);
}

}  // namespace game
