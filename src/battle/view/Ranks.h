#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

class UnitInstance;
struct UnitSpawnedEvent;

// Tells friend from foe, and one fighter from the next: ours stand in lantern light on the near half of the
// road, theirs in dusk behind them, and a crowd becomes a file. It is for the eye only: nobody's place
// changes.
class Ranks final : public engine::Component {
 public:
  // Where the feet of a fighter are seen.
  static engine::Vector3 PlaceOf(const UnitInstance& unit);

  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;

 private:
  struct Fighter {
    engine::Ref<UnitInstance> Unit;
    int Row;  // the last one is the foremost
    engine::Ref<engine::SpriteRenderer> Ring;
    engine::Ref<engine::SceneObject> Figure;  // as it was dressed, for this side
    bool IsOurs = false;
    float Back = 0;  // how far he is shown behind his place
  };
  void OnUnitSpawned(const UnitSpawnedEvent& event);
  static void Dress(Fighter& fighter);
  static void DrawRing(Fighter& fighter);
  void MakeRoom(bool areOurs, int row);
  static void Show(Fighter& fighter);

  std::vector<Fighter> m_Fighters;
  int m_Arrived[2]{};  // soldiers of each side
};

}  // namespace game
