#include "battle/view/AimMark.h"

#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "battle/view/CameraManipulator.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/fsm/Machine.h"
#include "foundation/ScreenUtils.h"

namespace game {

static CameraManipulator* BattleCamera() {
  engine::Camera* camera = ScreenUtils::ParallaxCamera();
  return camera ? camera->Find<CameraManipulator>() : nullptr;
}

// What the brain of the player's tower knows of its trick. None when it has nothing of that name.
static const float* FindInBrain(const char* variable) {
  const UnitInstance* tower = StageManager::Instance()->PlayerArmy->TowerUnit();
  return tower && tower->LogicFSM ? tower->LogicFSM->FindVariable<float>(variable) : nullptr;
}

bool AimMark::IsAimed() {
  return FindInBrain("TargetPosX");
}

// The enemy with the most others around him; of equal crowds, the one that has come furthest. While there is
// nobody: before the door through which they come.
static float ThickestOfThem() {
  constexpr float reach = 2.5f;  // to each side; a little less than the ring, as they walk on
  const ArmyInstance& enemies = *StageManager::Instance()->EnemyArmy;
  std::vector<float> places;  // from left to right
  for (const auto& unit : enemies.UnitsByPlace())
    if (unit && unit->IsAliveAndViewable() && unit->Prototype->UnitType != UnitType::Tower)
      places.push_back(unit->PositionX());
  if (places.empty()) return enemies.TowerUnit() ? enemies.TowerUnit()->PositionX() - reach : 0;
  return *std::ranges::max_element(places, {}, [&](float middle) {
    return std::ranges::count_if(places, [&](float x) { return std::abs(x - middle) <= reach; });
  });
}

float AimMark::Aim(const CameraManipulator& camera) {
  if (!camera.SeesWholeRoad()) return ScreenUtils::GetCenterX();
  return camera.Pointed ? *camera.Pointed : ThickestOfThem();
}

float AimMark::TakeAim() {
  CameraManipulator* camera = BattleCamera();
  if (!camera) return 0;
  const float aim = Aim(*camera);
  camera->Pointed.reset();
  return aim;
}

void AimMark::OnStart() {
  m_Size = Host()->LocalScale();
}

void AimMark::OnLateUpdate() {
  const BattleInstance* battle = StageManager::FindBattle();
  const CameraManipulator* camera = BattleCamera();
  if (!battle || !camera || !StageManager::Instance()->PlayerArmy) return;
  const float* reach = FindInBrain("Reach");
  const bool isReady = (reach || IsAimed()) && battle->IsRunning && !battle->IsDecided() &&
                       !battle->HasFlag(BattleFlag::LockTowerAbility) &&
                       StageManager::Instance()->PlayerArmy->CanFireTowerAbility();
  constexpr float speed = 12;  // a second
  const float change = 1 - std::exp(-speed * engine::Clock::RealFrameTime());
  for (auto* ring : Host()->GetAllInTree<engine::SpriteRenderer>())
    ring->Color.A = glm::mix(ring->Color.A, isReady ? 1.f : 0.f, change);
  engine::Vector3 place = Host()->Position(), size = m_Size;
  if (reach) {
    constexpr float ring = 3;  // to each side
    place.x = StageManager::Instance()->PlayerArmy->SpawnLocation.x;
    size.x *= *reach / ring;
  } else {
    place.x = glm::mix(place.x, Aim(*camera), change);
  }
  Host()->SetPosition(place);
  Host()->SetLocalScale(size);
}

REGISTER(AimMark)

}  // namespace game
