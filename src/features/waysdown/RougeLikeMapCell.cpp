/*
 * Places, draws and animates one piece of an isometric page and takes the taps on it. OnSetData
 * comes first: it keeps the piece, chooses its picture and shapes the area that can be touched.
 * Show later takes over a changed piece or its folding, and Leave ends the cell's life. The steps
 * share m_Piece, whose position a tap carries up to the RougeLikeMap among the parents.
 */
#include "features/waysdown/RougeLikeMapCell.h"

#include "battle/sim/UnitPrototype.h"
#include "data/AssetBundleManager.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TweenWidget.h"
#include "features/waysdown/RougeLikeMap.h"
#include "features/waysdown/RougeMapPrototype.h"
#include "ui/PlayerIconCell.h"
#include "ui/UnitPreview.h"

namespace game {

constexpr float TileWidth = 128, TileHeight = 65;  // halves of them

// X leads to the right and Y to the left, and both add to the height: cell (3, 1) lies at 128 * 2
// = 256 and 65 * 4 = 260.
engine::Vector3 RougeLikeMapCell::RealPos(MapCell cell) {
  return {TileWidth * static_cast<float>(cell.X - cell.Y), TileHeight * static_cast<float>(cell.X + cell.Y),
          0};
}

void RougeLikeMapCell::SetDepth(engine::SceneObject& piece, MapCell cell, int priority) {
  constexpr int nearest = 1000;
  // A step of priority counts as much as 100 tiles; among equals the smaller X + Y gets the higher
  // depth. With priority 2, cell (3, 1) gets 200 - 4 + 1000 = 1196. Inactive widgets are included,
  // as they may be shown later.
  for (auto* widget : piece.GetAllInTree<engine::ui::Widget>(engine::Include::Inactive))
    widget->SetDepth(priority * 100 - cell.X - cell.Y + nearest);
}

void RougeLikeMapCell::OnSetData(const MapPiece& piece, int level) {
  m_Piece = piece;
  Host()->SetName(engine::Format("{0}_{1}", piece.MapPos.X, piece.MapPos.Y));
  Host()->SetLocalPosition(RealPos(piece.MapPos));
  Level->Host()->Parent()->SetActive(level > 0);
  Level->SetText(engine::ToText(level));
  ShowFace();
  TakeTouches();
  // This has to follow ShowFace, which may have added widgets that need the depth too.
  SetDepth(*Host(), piece.MapPos, piece.PieceData->ShowPriority);
}

// Tiles lie side by side, corner to corner.
void RougeLikeMapCell::TakeTouches() {
  auto* box = Get<engine::BoxCollider>();
  const std::vector<int>& area = m_Piece.PieceData->ImpactArea;
  if (m_Piece.Type == PieceType::Terrain) {
    box->SetSize({2 * TileWidth, 2 * TileHeight, 0});
    // The box reaches beyond the diamond into the neighbours' tiles, so the corners are cut off
    // here. The point (100, 40) is within the box, but 0.78 + 0.62 is more than 1, and it doesn't
    // count.
    Get<engine::ui::Widget>()->HitChecks.Set(
        {this, [this](engine::Vector3 point) {
           const engine::Vector3 place = Host()->ToLocal(point);
           return std::abs(place.x) / TileWidth + std::abs(place.y) / TileHeight <= 1;
         }});
  } else if (area.size() >= 4) {
    box->SetCenter({area[0], area[1], 0});
    box->SetSize({area[2], area[3], 0});
  }
}

static engine::SceneObject* AddAnimation(const RougeMapPrototype& look, engine::SceneObject* parent) {
  const auto* original =
      AssetBundleManager::FindTemplate("extra_rougelikeanimation", look.AnimationTemplateName);
  if (!original) return nullptr;
  engine::SceneObject* figure = engine::Instantiate(original, parent);
  figure->Get<engine::SkeletonAnimation>()->Play(0, look.Icon, true);
  return figure;
}

// A drawing, something that moves, or a model of the unit that the element is numbered by.
void RougeLikeMapCell::ShowFace() {
  enum { Drawing = 1, Animation, Model };
  constexpr int firstUnit = 10000;
  const RougeMapPrototype& look = *m_Piece.PieceData;
  // ElementOf in RougeLikeMapData.cpp numbers other players' units the same way: element 11212
  // stands for unit 1212.
  const auto* unit =
      look.SourceType == Model ? FindUnitPrototypeByIntBaseUnitId(look.Id - firstUnit) : nullptr;
  Icon->Host()->SetActive(look.SourceType == Drawing);
  // An animation is added only when the source type asks for it; if its template isn't found,
  // Figure stays hidden.
  Figure->SetActive(unit || (look.SourceType == Animation && AddAnimation(look, Figure)));
  if (unit) AddUnitPreview(Figure, *unit);
  auto scale = [&look](size_t axis) {
    return axis < look.Scale.size() ? std::strtof(look.Scale[axis].c_str(), nullptr) : 1;
  };
  for (engine::SceneObject* face : {Icon->Host(), Figure.Get()}) {
    face->SetLocalPosition({0, look.Offset, 0});
    face->SetLocalScale({scale(0), scale(1), scale(2)});
  }
  PlayerCell->Host()->SetActive(m_Piece.UUid != 0);
  if (m_Piece.UUid != 0) PlayerCell->SetData(m_Piece.PlayerIcon, m_Piece.AvatarFrame, m_Piece.UUid);
}

void RougeLikeMapCell::Show(const MapPiece& piece, bool isUnfolded) {
  m_Piece = piece;
  Host()->SetActive(piece.Type == PieceType::Terrain || isUnfolded);
  if (Icon->Host()->IsActiveSelf()) {
    Icon->SetSpriteName(isUnfolded ? piece.Icon() : "tile-folded");
    Icon->MakePixelPerfect();
  }
  // The exchange stores the new state and yields the old one, so the tween runs just on the change
  // from folded to unfolded, and not for a cell that is unfolded from its first Show.
  if (!std::exchange(m_IsFolded, !isUnfolded) || !isUnfolded) return;
  constexpr float unfolding = 0.22f;
  engine::TweenScale::Begin(Host(), unfolding, engine::Vector3(1))->From = {1, 0.3f, 1};
}

// It falls flat.
void RougeLikeMapCell::Leave() {
  constexpr float fall = 0.3f;
  engine::TweenRotation::Begin(Host(), fall, {0, 0, -80});
  engine::ui::TweenAlpha::Begin(Host(), fall, 0)->OnFinished.Set({this, [this] { Destroy(Host()); }});
}

void RougeLikeMapCell::OnClick() {
  Host()->FindInParents<RougeLikeMap>()->OnTap(m_Piece.MapPos);
}

REGISTER(RougeLikeMapCell)

}  // namespace game
