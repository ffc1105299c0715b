/*
 * Draws the fighters of both sides in three rows each and keeps those of a row from covering each
 * other, by shifting only their pictures. A spawn event gives a fighter his row and ring. Each
 * late update drops who is gone, dresses who has a new figure or side, works out how far each is
 * held back, and writes the shift to his renderer. That order matters, because MakeRoom and Show
 * use the figure and side that Dress stores. PlaceOf gives the shifted place to whatever must stay
 * with the picture.
 */
#include "battle/view/Ranks.h"

#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Numbers.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/io/Resources.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "foundation/EventManager.h"

namespace game {

namespace {

struct SideLook {
  engine::Color Rim, Light;
  const char* Ring;
  float Feet[3];  // of each row, above the middle of the road
};
const SideLook Ours{{1, 0.91f, 0.6f}, {}, "side-own", {-0.3f, -0.43f, -0.56f}};
// Each of these rows lies 0.42 above the same row of the other side, so no two rows share a line.
const SideLook Theirs{{0.93f, 0.13f, 0.36f}, {0.78f, 0.66f, 0.86f}, "side-foe", {0.12f, -0.01f, -0.14f}};
constexpr int Rows = 3;

bool Walks(const UnitInstance& unit) {
  return unit.Prototype->MovementType == MoveType::ground;
}

bool IsHero(const UnitInstance& unit) {
  return unit.Prototype->UnitType == UnitType::Hero;
}

// Null without a figure from the pool. Dress and Show do not test for it: OnLateUpdate has removed
// such fighters before it calls them.
engine::SkeletonRenderer* PictureOf(const UnitInstance& unit) {
  return unit.SkeletonPoolRef ? unit.SkeletonPoolRef->Get<engine::SkeletonRenderer>() : nullptr;
}

}  // namespace

engine::Vector3 Ranks::PlaceOf(const UnitInstance& unit) {
  const auto* picture = PictureOf(unit);
  // Aside is measured in the figure's own space, so the way to the world brings its scale back in.
  return picture ? picture->Host()->ToWorld(engine::Vector3(picture->Aside, 0)) : unit.View()->Position();
}

void Ranks::OnEnable() {
  EventManager::AddListener<&Ranks::OnUnitSpawned>(this);
}

void Ranks::OnDisable() {
  EventManager::RemoveListener<&Ranks::OnUnitSpawned>(this);
}

void Ranks::OnUnitSpawned(const UnitSpawnedEvent& event) {
  UnitInstance* unit = event.Unit;
  if (!unit || !unit->View() || !unit->SkeletonPoolRef || unit->Prototype->UnitType == UnitType::Tower)
    return;
  // The last row has the lowest feet and is the front one; heroes stand there.
  Fighter fighter{.Unit = unit, .Row = Rows - 1};
  // Each side counts for itself, and heroes take no turn: arrivals 0, 1, 2 fill the three rows,
  // and the next one begins with row 0 again.
  if (!IsHero(*unit)) fighter.Row = m_Arrived[unit->Army()->IsPlayer]++ % Rows;
  DrawRing(fighter);
  m_Fighters.push_back(fighter);
}

// A puddle of light or a ring of thorns at his feet.
void Ranks::DrawRing(Fighter& fighter) {
  const UnitInstance& unit = *fighter.Unit;
  engine::SceneObject* ring = engine::SceneObject::Create("SideRing", unit.View());
  ring->SetLayer(unit.View()->Layer());
  constexpr float usualRadius = 0.4f;
  // A radius of 0.6 gives a scale of 1.5; below 0.44 it stays at 1.1.
  ring->SetLocalScale(engine::Vector3(engine::Clamp(unit.Radius() / usualRadius, 1.1f, 1.9f)));
  fighter.Ring = ring->Add<engine::SpriteRenderer>();
  fighter.Ring->Atlas = engine::Resources::Find<engine::Atlas>("art/battle/effects");
  fighter.Ring->SortingLayer = unit.SkeletonAnim->Renderer()->SortingLayer;
}

void Ranks::OnLateUpdate() {
  std::erase_if(m_Fighters, [](const Fighter& fighter) {
    return !fighter.Unit || !fighter.Unit->View() || !fighter.Unit->SkeletonPoolRef;
  });
  // He may get another figure, or change sides.
  for (Fighter& fighter : m_Fighters)
    if (fighter.Figure != fighter.Unit->SkeletonPoolRef || fighter.IsOurs != fighter.Unit->Army()->IsPlayer)
      Dress(fighter);
  for (int row = 0; row < Rows; ++row)
    for (bool areOurs : {false, true}) MakeRoom(areOurs, row);
  for (Fighter& fighter : m_Fighters) Show(fighter);
}

void Ranks::Dress(Fighter& fighter) {
  const UnitInstance& unit = *fighter.Unit;
  fighter.Figure = unit.SkeletonPoolRef;
  fighter.IsOurs = unit.Army()->IsPlayer;
  const SideLook& side = fighter.IsOurs ? Ours : Theirs;
  auto* picture = PictureOf(unit);
  // Divided by the scale, so that large figures do not get a thicker rim: 0.08 becomes 0.04 for
  // one drawn at twice the size.
  picture->SetRim(side.Rim, (IsHero(unit) ? 0.08f : 0.05f) / unit.Prototype->VisualScale);
  picture->Light = side.Light;
  // Lower feet get a higher order: -0.56 gives 1056, 0.12 gives 988. A hero has one more than the
  // others of his row. Those who do not walk, or have a positive SortOverride, keep the order they
  // have.
  if (Walks(unit) && unit.Prototype->SortOverride <= 0)
    picture->SortingOrder = engine::RoundToInt(1000 - 100 * side.Feet[fighter.Row]) + IsHero(unit);
  if (fighter.Ring) fighter.Ring->SpriteName = side.Ring;
}

// From the front backwards: who has too little room behind the one before him is shown further back, but
// never far from where he strikes.
void Ranks::MakeRoom(bool areOurs, int row) {
  constexpr float room = 0.62f, longReach = 2;
  std::vector<std::pair<float, Fighter*>> file;  // by how far each has come
  // The x is multiplied by the direction, so a greater number means further forward on either
  // side. Who is left out here keeps his last Back.
  for (Fighter& fighter : m_Fighters)
    if (fighter.IsOurs == areOurs && fighter.Row == row && Walks(*fighter.Unit) &&
        fighter.Unit->IsAliveAndViewable())
      file.emplace_back(fighter.Figure->Position().x * fighter.Unit->Direction(), &fighter);
  // Stable, so that two at the same spot do not change places from frame to frame.
  std::ranges::stable_sort(file, std::greater(), [](const auto& entry) { return entry.first; });
  float free = std::numeric_limits<float>::infinity();
  for (auto& [come, fighter] : file) {
    // If two have come to 5 and 4.8, the first stays and leaves 4.38 free; the second is wanted
    // there, 0.42 further back.
    const float place = std::min(come, free);
    free = place - room;
    const float most = fighter->Unit->AttackRange() > longReach ? 1.6f : 0.8f;
    // Nearly the wanted distance while it is small, and never more than the limit: 0.42 becomes
    // about 0.33 when the limit is 0.8.
    const float back = most * (1 - std::exp((place - come) / most));
    constexpr float speed = 6;  // a second
    // The share that is kept depends on the time passed, so figures glide equally fast at any
    // frame rate.
    fighter->Back = glm::mix(back, fighter->Back, std::exp(-speed * engine::Clock::FrameTime()));
  }
}

void Ranks::Show(Fighter& fighter) {
  const UnitInstance& unit = *fighter.Unit;
  const SideLook& side = fighter.IsOurs ? Ours : Theirs;
  const engine::Vector3 place = fighter.Figure->LocalPosition();
  // Walkers are set on the line of their row whatever their own height; the others keep theirs.
  engine::Vector2 aside(-fighter.Back * unit.Direction(), Walks(unit) ? side.Feet[fighter.Row] - place.y : 0);
  PictureOf(unit)->Aside = aside / unit.Prototype->VisualScale;
  if (!fighter.Ring) return;
  fighter.Ring->Host()->SetLocalPosition(place + engine::Vector3(aside, 0));
  // The ring goes as soon as he falls, though he stays in the list while his figure is still
  // there.
  if (!unit.IsAliveAndViewable()) Destroy(fighter.Ring->Host());
}

REGISTER(Ranks)

}  // namespace game
