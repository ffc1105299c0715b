/*
 * Lets ability machines put projectiles and lasting areas into the battle. The three actions do
 * their work in OnEnter and finish in the same call, even when nothing was spawned, so the machine
 * moves on while the new object lives by itself. Projectiles come from ProjectileFactory and get
 * the action's variables copied into their ability's machine afterwards. An area is put together
 * here from a collider, the units concerned, a machine made from a template and, if it has a time
 * limit, the components that end and stretch it.
 */
#include "battle/actions/ProjectileData.h"
#include "battle/actions/UnitAction.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/AbilityUtils.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/scene/Battle.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "foundation/EventManager.h"

// In abilities: what flies, and what lies on the field for a while.
namespace game {
namespace {

ENUM(ProjectileTargetType, Unit, WorldLocation, OffsetFromCaster);
class SpawnProjectile : public AbstractAbilityAction {
 public:
  engine::Ref<ProjectileData> ProjectileTemplate;
  std::vector<engine::Ref<ProjectileData>> ProjectileTemplatesByRarity;  // from 1 on, in place of the other
  std::string BoneName = "VFX_Bone";                                     // where it starts
  engine::Ref<AbilityLogic> OnHitAbilityTemplate;
  Bool PassThruHit;
  engine::fsm::Parameter<engine::Vector2> ProjectileOffset;
  Float RandomXOffset = 0, RandomYOffset = 0;
  ProjectileTargetType TargetType = ProjectileTargetType::Unit;
  Vector Location;
  Vector Offset = engine::Vector3(10, 0, 0);
  VariableEntries CopyVars;
  FIELDS(AbstractAbilityAction, ProjectileTemplate, ProjectileTemplatesByRarity, BoneName,
         OnHitAbilityTemplate, PassThruHit, ProjectileOffset, RandomXOffset, RandomYOffset, TargetType,
         Location, Offset, CopyVars)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    ProjectileData* projectile = actor && actor->SkeletonAnim ? Spawn(*actor) : nullptr;
    // The variables go to the machine of the ability that the projectile carries, so one without
    // an ability gets none.
    if (projectile && projectile->Ability()) CopyVarsToFsm(projectile->Ability()->AbilityFSM(), CopyVars);
    Finish();
  }

 private:
  ProjectileData* Spawn(UnitInstance& actor) {
    engine::Vector3 from = StartOf(actor);
    const ProjectileData* original = TemplateFor(*actor.Prototype);
    if (TargetType == ProjectileTargetType::Unit)
      return ProjectileFactory::SpawnProjectile(original, from, &actor, Target(), OnHitAbilityTemplate,
                                                PassThruHit);
    // Offset counts from the actor and is multiplied by his Direction, so the same x serves both
    // armies.
    engine::Vector3 destination = TargetType == ProjectileTargetType::WorldLocation
                                      ? Location.Get()
                                      : actor.View()->Position() + Offset.Get() * actor.Direction();
    return ProjectileFactory::SpawnEnvironmentalProjectile(original, from, destination, actor.Army()->Flip,
                                                           OnHitAbilityTemplate, &actor, PassThruHit);
  }

  engine::Vector3 StartOf(UnitInstance& actor) {
    engine::Random& random = engine::Battle::Random();
    engine::Vector2 offset = ProjectileOffset;
    // Both numbers are drawn even when the scatter is 0, so changing these settings does not shift
    // the battle's random sequence.
    offset.x += random.Range(-1, 1) * RandomXOffset;
    offset.y += random.Range(-1, 1) * RandomYOffset;
    // Only the offset and its scatter are turned with the actor; the bone's place is added
    // afterwards as it is. Without such a bone the start counts from the origin of the skeleton's
    // object.
    offset.x *= actor.Direction();
    engine::Skeleton& skeleton = *actor.SkeletonAnim->Skeleton();
    int bone = skeleton.FindBone(BoneName);
    if (bone >= 0) offset += skeleton.BonePosition(bone);
    return actor.SkeletonAnim->Host()->ToWorld(engine::Vector3(offset, 0));
  }

  // A filled list replaces ProjectileTemplate altogether. With three entries, rarity 1 takes index
  // 0 and rarity 3 index 2, while 0 or 4 gives null and not the single template.
  const ProjectileData* TemplateFor(const UnitPrototype& row) const {
    if (ProjectileTemplatesByRarity.empty()) return ProjectileTemplate;
    bool isListed = row.Rarity >= 1 && row.Rarity <= static_cast<int>(ProjectileTemplatesByRarity.size());
    return isListed ? ProjectileTemplatesByRarity[static_cast<size_t>(row.Rarity) - 1].Get() : nullptr;
  }
};
REGISTER(SpawnProjectile)

// From one place to another, seen from the object of the machine: rain, stones that fall.
class SpawnEnvironmentalProjectile : public AbstractAbilityAction {
 public:
  engine::Ref<ProjectileData> ProjectileTemplate;
  engine::Ref<AbilityLogic> OnHitAbilityTemplate;
  Vector StartOffset, EndOffset;
  Bool FacingLeft;
  Float ProjectileScaleK = 1;
  Float ProjectileSpeedOverride = -1;  // up to 0 its own
  VariableEntries CopyVars;
  FIELDS(AbstractAbilityAction, ProjectileTemplate, OnHitAbilityTemplate, StartOffset, EndOffset, FacingLeft,
         ProjectileScaleK, ProjectileSpeedOverride, CopyVars)

  void OnEnter() override {
    engine::Vector3 place = Owner()->Position();
    ProjectileData* projectile = ProjectileFactory::SpawnEnvironmentalProjectile(
        ProjectileTemplate, place + StartOffset.Get(), place + EndOffset.Get(), FacingLeft,
        OnHitAbilityTemplate, Actor(), false);
    if (projectile) {
      if (ProjectileSpeedOverride > 0) projectile->FlightSpeed = ProjectileSpeedOverride;
      // Multiplies the scale the projectile already has, so 2 doubles it and 1 changes nothing.
      projectile->Host()->SetLocalScale(projectile->Host()->LocalScale() * ProjectileScaleK.Get());
      if (projectile->Ability()) CopyVarsToFsm(projectile->Ability()->AbilityFSM(), CopyVars);
    }
    Finish();
  }
};
REGISTER(SpawnEnvironmentalProjectile)

// --- Areas ---

// Ends its object when its time is over, or when the battle begins anew.
class CleanUpVfx final : public engine::Component {
 public:
  float Delay = 0;  // seconds
  FIELDS(Component, Delay)

  void OnStart() override { EventManager::AddListener<PlayerReviveEvent, &CleanUpVfx::End>(this); }
  void OnUpdate() override {
    m_Time += engine::Clock::FrameTime();
    if (m_Time > Delay) End();
  }

 private:
  void End() { Destroy(Host()); }

  float m_Time = 0;
};
REGISTER(CleanUpVfx)

// Its object becomes so much wider, or narrower.
class ScaleActiveArea final : public engine::Component {
 public:
  float Duration = 0;  // seconds
  float TargetHorizontalScale = 1;
  FIELDS(Component, Duration, TargetHorizontalScale)

  void OnUpdate() override {
    m_Time += engine::Clock::FrameTime();
    // A Duration of 0 counts as over at once, which also avoids the division. With Duration 5 and
    // a target of 3, 2.5 seconds give a part of 0.5 and a width of 2; after 5 seconds it stays at
    // 3.
    float part = Duration > 0 ? std::min(m_Time / Duration, 1.f) : 1;
    // Sets the whole scale anew in each update, so another scale given to this object would be
    // lost.
    Host()->SetLocalScale({glm::mix(1.f, TargetHorizontalScale, part), 1, 1});
  }

 private:
  float m_Time = 0;
};
REGISTER(ScaleActiveArea)

class SpawnActiveArea : public AbstractAbilityAction {
 public:
  Vector AtLocation;
  Float Radius, Height;
  engine::Ref<engine::fsm::Machine> FsmTemplateToInject;  // what goes on there
  VariableEntries CopyVars;
  Float CleanupTime = 5, TargetHorizontalScale = 1;
  Store<engine::Ref<engine::SceneObject>> ActiveAreaStore;
  FIELDS(AbstractAbilityAction, AtLocation, Radius, Height, FsmTemplateToInject, CopyVars, CleanupTime,
         TargetHorizontalScale, ActiveAreaStore)

  void OnEnter() override {
    engine::Battle* battle = engine::Battle::Current();
    // Without a battle or a template the store keeps what it held before.
    if (battle && FsmTemplateToInject) ActiveAreaStore = Spawn(battle->Host());
    Finish();
  }

 private:
  engine::Ref<engine::SceneObject> Spawn(engine::SceneObject* field) {
    engine::SceneObject* object = engine::SceneObject::Create("action_area", field);
    object->SetLocalPosition(AtLocation);
    // Radius reaches to each side of the middle, so 3 makes a box 6 wide.
    object->Add<engine::BoxCollider2D>()->Size = {2 * Radius, Height};
    // The units are in place before the machine is instantiated on the object, so it can find them
    // however early it looks.
    auto* reference = object->Add<UnitReference>();
    reference->ActingUnit = Actor();
    reference->TargetUnit = Target();
    // A negative CleanupTime means no timer. Then there is no stretching either, since that takes
    // its duration from the same value.
    if (CleanupTime >= 0) object->Add<CleanUpVfx>()->Delay = CleanupTime;
    if (CleanupTime >= 0 && TargetHorizontalScale != 1) {
      auto* area = object->Add<ScaleActiveArea>();
      area->Duration = CleanupTime;
      area->TargetHorizontalScale = TargetHorizontalScale;
    }
    // Copied into the new machine and not into the template, so areas made from one template keep
    // their own values.
    CopyVarsToFsm(engine::Instantiate(FsmTemplateToInject.Get(), object), CopyVars);
    return object;
  }
};
REGISTER(SpawnActiveArea)

}  // namespace
}  // namespace game
