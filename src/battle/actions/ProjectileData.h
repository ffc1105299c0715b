#pragma once

#include "battle/sim/unit/UnitInstance.h"

namespace game {

class CountDownLatch;

// Something that flies in an arc, at a unit or to a place, and uses an ability where it comes down.
class ProjectileData : public engine::Component {
 public:
  float FlightSpeed = 6;           // world units in a second
  float ArcHeightPerUnit = 0.25f;  // it rises by half of this for each unit of the way
  float RotateSpeed = 360;         // degrees in a second
  bool TargetRoot = false;         // it flies at the feet, not at the body
  FIELDS(Component, FlightSpeed, ArcHeightPerUnit, RotateSpeed, TargetRoot)

  // Of this flight, or none.
  AbilityLogic* Ability() const { return m_Ability; }
  UnitInstance* Attacker() const { return m_Attacker; }
  // Returns it to its pool.
  void CleanUp();

  void OnUpdate() override;

 private:
  friend class ProjectileFactory;

  void Start(bool isFlipped, const AbilityLogic* onHit, bool passThru);
  void AimAtTarget();
  void AimAt(engine::Vector3 destination);
  void UseAbility(engine::Pin<CountDownLatch> latch);
  engine::Routine Arrive();

  engine::Ref<UnitInstance> m_Attacker, m_Target;
  engine::Ref<AbilityLogic> m_Ability;
  engine::Vector3 m_Start{0}, m_Direction{0}, m_LastPosition{0};
  float m_TotalDistance = 0, m_CurrentDistance = 0;
  float m_OwnSpeed = 0;  // of its template
  bool m_IsFlipped = false, m_PassThru = false, m_HasArrived = false;
};

// With `passThru` the ability is used all along the way, too.
class ProjectileFactory {
 public:
  // None when there is nobody to hit. It follows the target.
  static ProjectileData* SpawnProjectile(const ProjectileData* original, engine::Vector3 from,
                                         UnitInstance* attacker, UnitInstance* target,
                                         const AbilityLogic* onHit, bool passThru);
  static ProjectileData* SpawnEnvironmentalProjectile(const ProjectileData* original, engine::Vector3 from,
                                                      engine::Vector3 destination, bool facingLeft,
                                                      const AbilityLogic* onHit, UnitInstance* attacker,
                                                      bool passThru);
};

}  // namespace game
