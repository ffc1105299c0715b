/*
 * Turns an AnimationType into a name and a loop flag by way of a table, and plays that animation
 * on the unit's model. SetAnimByType does the main work: it checks that the model has the
 * animation, sets it, tells the root motion whether the unit walks, and last sets the playback
 * speed from the unit's own numbers. Queries on a unit without a model answer false or 0.
 */
#include "battle/sim/unit/SkeletonUtils.h"

#include "battle/sim/SkeletonRootMotion.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonAnimation.h"

namespace game {

namespace {

struct AnimationOfType {
  const char* Name;
  bool IsLooping;
};
// Indexed by the number of the AnimationType, so the order here has to follow the enum. Skill_01
// and Skill_02 stand here twice, once played through and once looping.
constexpr AnimationOfType Animations[] = {
    {"Attack_01", false},     {"Walk_01", true},     {"Idle_01", true},       {"Death_01", false},
    {"Knockback_01", false},  {"Special_01", false}, {"Attack_02", false},    {"Walk_02", true},
    {"Idle_02", true},        {"Death_02", false},   {"Knockback_02", false}, {"Special_02", false},
    {"Attack_Loop_01", true}, {"Skill_01", false},   {"Skill_02", false},     {"Skill_01", true},
    {"Skill_02", true}};
// Stands in for a type beyond the end of the table, so that Of has something to refer to.
constexpr AnimationOfType Other{"Idle_01", false};

const AnimationOfType& Of(AnimationType type) {
  auto index = static_cast<size_t>(type);
  return index < std::size(Animations) ? Animations[index] : Other;
}

bool IsWalking(AnimationType type) {
  return type == AnimationType::Walk || type == AnimationType::Walk_Alt;
}

// Walking is scaled by BaseMoveSpeedModifier, which SetAnimByType sets to 1 over the speed drawn
// in the picture. A unit moving at 3 with a picture made for 2 plays at 1.5, so the feet keep up
// with the ground.
float SpeedOf(AnimationType type, const UnitInstance& unit) {
  if (IsWalking(type)) return unit.MoveSpeed() * unit.AnimModifier.BaseMoveSpeedModifier;
  bool isAttack = type == AnimationType::Attack || type == AnimationType::Attack_Alt;
  return isAttack ? unit.AttackAnimScale() : 1;
}

}  // namespace

const char* SkeletonUtils::GetAnimName(AnimationType type) {
  return Of(type).Name;
}

bool SkeletonUtils::IsLoopingAnimation(AnimationType type) {
  return Of(type).IsLooping;
}

void SkeletonUtils::SetAnimByType(AnimationType type, UnitInstance* unit) {
  engine::SkeletonAnimation* model = unit->SkeletonAnim;
  if (!model) return;
  if (!model->Skeleton()->Data().FindAnimation(GetAnimName(type))) {
    // This calls itself once at most: if Idle is missing too, the type is no longer Death and the
    // model stays as it is.
    if (type == AnimationType::Death) SetAnimByType(AnimationType::Idle, unit);
    return;
  }
  model->Loop = IsLoopingAnimation(type);
  model->SetAnimationName(GetAnimName(type));
  if (SkeletonRootMotion* motion = unit->SkeletonMotion) {
    if (IsWalking(type) || unit->AnimModifier.ForceLocomotion)
      motion->StartLocomotion();
    else
      motion->ClearLocomotion();
    // Must come before TimeScale is set, as SpeedOf reads the modifier. A picture that doesn't
    // move, with speed 0, keeps the former modifier instead of dividing by zero.
    float speed = std::abs(motion->PictureSpeed());
    if (speed > 0) unit->AnimModifier.BaseMoveSpeedModifier = 1 / speed;
  }
  model->TimeScale = unit->AnimModifier.PlaybackSpeedMultiplier * SpeedOf(type, *unit);
}

bool SkeletonUtils::IsCurrentAnimation(AnimationType type, const UnitInstance& unit) {
  return unit.SkeletonAnim && unit.SkeletonAnim->AnimationName() == GetAnimName(type);
}

int SkeletonUtils::CountEvents(AnimationType type, const UnitInstance& unit, const std::string& event) {
  if (!unit.SkeletonAnim) return 0;
  const auto* animation = unit.SkeletonAnim->Skeleton()->Data().FindAnimation(GetAnimName(type));
  if (!animation) return 0;
  return static_cast<int>(std::count_if(animation->Events.begin(), animation->Events.end(),
                                        [&event](const auto& mark) { return mark.Name == event; }));
}

}  // namespace game
