#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"
#include "features/waysdown/RougeLikeMapData.h"

namespace game {

class PlayerIconCell;
class RougeLikeMap;

// A piece of a page: a tile, or a pawn that stands on it.
class RougeLikeMapCell final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::SceneObject> Figure;  // a model in its place
  engine::Ref<engine::ui::Label> Level;
  engine::Ref<PlayerIconCell> PlayerCell;  // whose squad it is
  FIELDS(Component, Icon, Figure, Level, PlayerCell)

  void OnClick();
  METHODS(Component, OnClick)

  // The level is that of whoever waits there for a fight, or 0.
  void OnSetData(const MapPiece& piece, int level);
  // The same piece may have changed its look. Tiles are folded until the player has come near, and nobody is
  // seen on them.
  void Show(const MapPiece& piece, bool isUnfolded);
  // It is no longer there.
  void Leave();
  const MapPiece& Piece() const { return m_Piece; }

  // Where a tile lies on the page.
  static engine::Vector3 RealPos(MapCell cell);
  // Whoever is nearer covers those behind him.
  static void SetDepth(engine::SceneObject& piece, MapCell cell, int priority);

 private:
  void ShowFace();
  void TakeTouches();

  MapPiece m_Piece;
  bool m_IsFolded = false;
};

}  // namespace game
