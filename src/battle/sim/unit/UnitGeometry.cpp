/*
 * Tells where units stand to each other, who may hit whom, and moves or reorders their pictures.
 * Fights take place along x: Direction gives the way an army faces, and front, back and warping
 * are all reckoned with it. Radii come from the view's collider, so SetView has to run before edge
 * distances mean anything. Without a view, the distances between units are endless, which puts
 * them out of range.
 */
#include "battle/sim/SkeletonRootMotion.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/BoxCollider.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"

namespace game {

namespace {
constexpr float Endless = std::numeric_limits<float>::max();
}

void UnitInstance::SetView(engine::SceneObject* view) {
  m_View = view;
  m_Body = view ? view->FindInTree<engine::BoxCollider2D>() : nullptr;
  // From the unit's origin to the collider's far edge, not half its width: an offset of 0.2, a
  // width of 1 and a scale of 2 give 1.4. Without a view or collider both radii are 0.
  m_Radius = m_Body ? (m_Body->Offset.x + m_Body->Size.x * 0.5f) * Prototype->VisualScale : 0;
  m_YRadius = m_Body ? (m_Body->Offset.y + m_Body->Size.y * 0.5f) * Prototype->VisualScale : 0;
}

float UnitInstance::Direction() const {
  return m_Army && m_Army->Flip ? -1 : 1;
}

float UnitInstance::DistanceTo(const UnitInstance& other) const {
  return m_View && other.m_View ? DistanceTo(other.PositionX()) : Endless;
}

float UnitInstance::EdgeDistanceTo(const UnitInstance& other) const {
  return m_View && other.m_View ? EdgeDistanceTo(other.PositionX(), other.Radius()) : Endless;
}

// Front is where the other one faces, not this one. If the other stands at 5 and faces left, a
// unit at 3 gives (3 - 5) * -1 = 2 and is in front. At the same place, neither is in front of the
// other.
bool UnitInstance::InFrontOf(const UnitInstance& other) const {
  return (PositionX() - other.PositionX()) * other.Direction() > 0;
}

bool UnitInstance::IsAllowedToAttack(const UnitInstance& target) const {
  if (!target.m_View) return false;
  MoveType movement = target.Prototype->MovementType;
  switch (Prototype->AttackTarget) {
    case AttackTarget::ground:
      return movement == MoveType::ground;
    case AttackTarget::sky:
      return movement == MoveType::sky;
    // A tower counts here whatever its own movement is.
    case AttackTarget::sky_and_tower:
      return movement == MoveType::sky || target.Prototype->UnitType == UnitType::Tower;
    default:
      return true;
  }
}

// Both ends of the range still hit. The edge distance is below zero when bodies overlap, so a
// minimum of 0 leaves out such targets.
bool UnitInstance::CanHit(const UnitInstance& target, bool includeNontargetable, float minimumDistance,
                          TargetingMethod side) const {
  if (!IsAliveAndViewable() || !target.IsAliveAndViewable()) return false;
  float distance = EdgeDistanceTo(target);
  if (distance < minimumDistance || distance > AttackRangeInBattle()) return false;
  // Any side but EitherSideOfUnit and InFrontOfUnit asks for a target that isn't in front; one at
  // the very same place passes as behind.
  if (side != TargetingMethod::EitherSideOfUnit &&
      target.InFrontOf(*this) != (side == TargetingMethod::InFrontOfUnit))
    return false;
  return (includeNontargetable || !target.Buffs.HasBuff(BuffType::Nontargetable)) &&
         IsAllowedToAttack(target);
}

// The places come first: they tell most pairs apart, and cost least.
bool UnitInstance::InFrontAndBlockable(const UnitInstance& target, bool includeNontargetable) const {
  return m_View && target.m_View && target.InFrontOf(*this) && IsAliveAndViewable() &&
         target.IsAliveAndViewable() &&
         (includeNontargetable || !target.Buffs.HasBuff(BuffType::Nontargetable)) &&
         IsAllowedToAttack(target);
}

bool UnitInstance::IsPassingAllowed() const {
  return Prototype->UnitType != UnitType::Tower && SkeletonMotion && SkeletonMotion->IsPassingAllowed;
}

// Only x changes, so height and depth stay. The unit must have a view.
void UnitInstance::TeleportToPosition(float x) {
  engine::Vector3 place = m_View->LocalPosition();
  m_View->SetLocalPosition({x, place.y, place.z});
}

void UnitInstance::WarpToPosition(const UnitInstance& target) {
  // Stops a little inside its range, on the side it comes from: for a target at 10, a range of 2
  // and a direction of 1 that is 8.2. A tower can be so wide that this lies within it; with radii
  // adding up to 2.5 the unit goes to 7.5 instead. The overlap is measured from the new place, so
  // the move comes first.
  TeleportToPosition(target.PositionX() - 0.9f * AttackRangeInBattle() * Direction());
  if (target.Prototype->UnitType == UnitType::Tower && EdgeDistanceTo(target) < 0)
    WarpToZeroEdgeDistance(target);
}

void UnitInstance::WarpToZeroEdgeDistance(const UnitInstance& target) {
  TeleportToPosition(target.PositionX() - (Radius() + target.Radius()) * Direction());
}

// Sets the side outright instead of turning it over, so calling it twice does no harm. Direction()
// still follows the army.
void UnitInstance::ForceFlip(bool isFlipped) {
  if (SkeletonAnim) SkeletonAnim->Skeleton()->ScaleX = isFlipped ? -1.f : 1.f;
}

void UnitInstance::SetRendererSortingOrder(int order) {
  if (!m_View) return;
  auto renderers = m_View->GetAllInTree<engine::Renderer>(engine::Include::Inactive);
  // Only the first call saves the orders. With 3 and 5 at the start, setting 100 and then 200
  // still lets ClearRendererSortingOrder bring back 3 and 5.
  if (m_SortingOrders.empty())
    for (const engine::Renderer* renderer : renderers) m_SortingOrders.push_back(renderer->SortingOrder);
  for (engine::Renderer* renderer : renderers) renderer->SortingOrder = order;
}

int UnitInstance::GetRendererMinSortingOrder() const {
  // Also the answer without a view or renderers, and the highest one possible.
  int least = 3000;
  if (m_View)
    for (const auto* renderer : m_View->GetAllInTree<engine::Renderer>(engine::Include::Inactive))
      least = std::min(least, renderer->SortingOrder);
  return least;
}

void UnitInstance::ClearRendererSortingOrder() {
  if (!m_View) return;
  auto renderers = m_View->GetAllInTree<engine::Renderer>(engine::Include::Inactive);
  // Orders are matched by position in the tree, which is why inactive renderers are included when
  // saving as well as here. The smaller size guards against a tree that has grown or shrunk since.
  for (size_t i = 0; i < std::min(renderers.size(), m_SortingOrders.size()); ++i)
    renderers[i]->SortingOrder = m_SortingOrders[i];
  // Left empty, so that the next SetRendererSortingOrder saves anew.
  m_SortingOrders.clear();
}

}  // namespace game
