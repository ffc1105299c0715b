#pragma once

#include <deque>

#include "engine/core/Event.h"
#include "engine/ui/ScrollView.h"
#include "features/waysdown/RougeLikeMapData.h"

namespace game {

class RougeLikeMapCell;

// Shows the page of a rogue-like map that the player is on, and lets him walk there. Its tiles unfold around
// him. What the server has changed since is seen at the next Refresh.
class RougeLikeMap final : public engine::ui::ScrollView {
 public:
  engine::Ref<RougeLikeMapCell> CellTemplate;
  engine::Ref<engine::SceneObject> PlayerCell;   // where the player stands
  engine::Ref<engine::SceneObject> Pawn;         // he himself, who hops from there to the next tile
  engine::Ref<engine::SceneObject> DotTemplate;  // of the way ahead of him
  FIELDS(ScrollView, CellTemplate, PlayerCell, Pawn, DotTemplate)

  void SetData(int id);
  void Refresh();

  engine::Event<MapCell> OnTap;
  // Step by step, until he is sent elsewhere.
  void Walk(std::vector<MapCell> way, engine::Callback<> arrived = {});
  void StopWalking();

  engine::Rect ContentBox() override;
  void OnDisable() override;

 private:
  void Clear();
  void ShowPieces();
  void PlacePlayer();
  void MovePlayer(MapCell to);
  void Hop();
  void ShowWay(const std::vector<MapCell>& way);
  void Center(How how);
  engine::Routine TakeSteps(std::vector<MapCell> way, engine::Callback<> arrived);

  int m_Id = 0, m_MapId = 0;
  std::vector<engine::Ref<RougeLikeMapCell>> m_Cells;
  MapCell m_Player;  // where his pawn stands
  engine::RoutineHandle m_Walk;
  std::deque<engine::Ref<engine::SceneObject>> m_Dots;  // the nearest first
};

}  // namespace game
