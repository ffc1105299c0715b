/*
 * Draws the current page as tiles, moves the player's pawn over them and keeps the view on him.
 * Refresh compares its own m_MapId and m_Player with RougeLikeDataManager: a new page is built
 * afresh, a changed position is followed with a hop. Walk lays out dots and starts the routine
 * TakeSteps, which moves the pawn, reports the cell and eats up the dots in step. A new walk, a
 * new page, a move by the server or disabling the view ends it.
 */
#include "features/waysdown/RougeLikeMap.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/scene/Template.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollBar.h"
#include "features/waysdown/RougeBattles.h"
#include "features/waysdown/RougeLikeDataManager.h"
#include "features/waysdown/RougeLikeMapCell.h"
#include "rouge.pb.h"

namespace game {

constexpr float StepSeconds = 0.3f;
// Also divides the time of a step: 0.3 seconds over 3 dots removes one every 0.1 seconds.
constexpr int DotsOfAStep = 3;
constexpr int AmongPawns = 3;  // the priority of their elements

void RougeLikeMap::SetData(int id) {
  m_Id = id;
  // Leaves m_MapId at 0, so that Refresh takes the page for a new one even if its number is the
  // same.
  Clear();
  Refresh();
}

void RougeLikeMap::Clear() {
  StopWalking();
  for (const auto& cell : std::exchange(m_Cells, {}))
    if (cell) Destroy(cell->Host());
  m_MapId = 0;
}

void RougeLikeMap::Refresh() {
  const RougeLikeDataManager& ways = RougeLikeDataManager::Of(m_Id);
  const bool isNewPage = m_MapId != ways.Map().MapId;
  if (isNewPage) Clear();
  // Set after Clear, which resets it, and before ShowPieces, which looks up the page by it.
  m_MapId = ways.Map().MapId;
  ShowPieces();
  if (isNewPage) {
    engine::PlaySound("page.turn");
    PlacePlayer();
    Center(How::AtOnce);
  } else if (m_Player != ways.GetMyPos()) {  // not by his own steps
    StopWalking();
    MovePlayer(ways.GetMyPos());
    Center(How::Spring);
  }
}

void RougeLikeMap::ShowPieces() {
  const RougeLikeDataManager& ways = RougeLikeDataManager::Of(m_Id);
  const std::vector<MapPiece>& pieces = ways.Map().GetAllPieces();
  // Tiles whose piece is no longer on the page are told to leave and dropped from the list; the
  // others stay and are only updated below.
  std::erase_if(m_Cells, [&pieces](const auto& cell) {
    const bool hasGone = std::ranges::count(pieces, cell->Piece()) == 0;
    if (hasGone) cell->Leave();
    return hasGone;
  });
  const ::RougeMap& page = FindRougeMap(*ways.Info(), m_MapId);
  for (const MapPiece& piece : pieces) {
    auto known =
        std::ranges::find(m_Cells, piece, [](const auto& cell) -> const MapPiece& { return cell->Piece(); });
    // A new tile gets its data and level once, here; Show then follows for old and new ones alike.
    // A piece without an event has level 0.
    if (known == m_Cells.end()) {
      known = m_Cells.insert(known, engine::Instantiate(CellTemplate.Get(), Host()));
      (*known)->OnSetData(piece, piece.Event ? RougeLevel(*piece.Event, ways.Info()->level()) : 0);
    }
    (*known)->Show(piece, IsUnfolded(page, piece.MapPos));
  }
}

// --- The player ---

void RougeLikeMap::PlacePlayer() {
  m_Player = RougeLikeDataManager::Of(m_Id).GetMyPos();
  // With a duration of 0 he is put there without a visible move.
  engine::TweenPosition::Begin(PlayerCell, 0, RougeLikeMapCell::RealPos(m_Player));
  RougeLikeMapCell::SetDepth(*PlayerCell, m_Player, AmongPawns);
}

void RougeLikeMap::MovePlayer(MapCell to) {
  // A smaller X + Y lies nearer. From (2,3) to (2,2) he takes the new tile's depth at once; the
  // other way he keeps that of the tile he leaves, so that he is not hidden while still in front.
  const bool comesNearer = to.X + to.Y < m_Player.X + m_Player.Y;  // in front of whoever stands between
  RougeLikeMapCell::SetDepth(*PlayerCell, comesNearer ? to : m_Player, AmongPawns);
  const engine::Vector3 there = RougeLikeMapCell::RealPos(to);
  const float way = there.x - RougeLikeMapCell::RealPos(m_Player).x;
  if (way != 0) Pawn->SetLocalScale({way < 0 ? -1 : 1, 1, 1});  // he looks where he goes
  m_Player = to;
  engine::TweenPosition::Begin(PlayerCell, StepSeconds, there);
  Hop();
}

// Up from one tile and down on the other.
void RougeLikeMap::Hop() {
  constexpr float height = 36;
  auto* hop = engine::TweenPosition::Begin(Pawn, StepSeconds / 2, {0, height, 0});
  // Starts from the ground, even if the hop before was cut short in the air.
  hop->From = {};
  hop->Easing = engine::Easing::EaseOut;
  // Half the step goes up, half down. The callback is cleared first, or the end of the way down
  // would start another one.
  hop->OnFinished.Set({this, [this, hop] {
                         hop->OnFinished.Clear();
                         hop->PlayBackward();
                       }});
}

void RougeLikeMap::Walk(std::vector<MapCell> way, engine::Callback<> arrived) {
  // The old dots must go first: TakeSteps removes from the front and would otherwise take those of
  // the earlier way.
  StopWalking();
  ShowWay(way);
  m_Walk = StartRoutine(TakeSteps(std::move(way), std::move(arrived)));
}

void RougeLikeMap::StopWalking() {
  // A walk stopped here never reaches its arrival callback.
  StopRoutine(m_Walk);
  for (const auto& dot : std::exchange(m_Dots, {}))
    if (dot) Destroy(dot);
}

void RougeLikeMap::OnDisable() {
  StopWalking();
  ScrollView::OnDisable();
}

void RougeLikeMap::ShowWay(const std::vector<MapCell>& way) {
  constexpr int onTheGround = 2;
  MapCell from = m_Player;
  for (const MapCell to : way) {
    // The parts are 1/3, 2/3 and 1, so the third dot lies on the tile itself. A way of four cells
    // has twelve dots.
    for (int i = 1; i <= DotsOfAStep; ++i) {
      const float part = static_cast<float>(i) / DotsOfAStep;
      engine::SceneObject* dot = m_Dots.emplace_back(engine::Instantiate(DotTemplate.Get(), Host()));
      dot->SetLocalPosition(glm::mix(RougeLikeMapCell::RealPos(from), RougeLikeMapCell::RealPos(to), part));
      RougeLikeMapCell::SetDepth(*dot, to, onTheGround);
    }
    from = to;
  }
}

engine::Routine RougeLikeMap::TakeSteps(std::vector<MapCell> way, engine::Callback<> arrived) {
  for (const MapCell cell : way) {
    // Pawn and data move on without a wait between them, so a Refresh during the pause finds them
    // equal and does not stop the walk.
    MovePlayer(cell);
    RougeLikeDataManager::Of(m_Id).OnUpdateMyPos(cell);
    for (int i = 0; i < DotsOfAStep; ++i) {
      co_await engine::Seconds(StepSeconds / DotsOfAStep);
      // One dot for each wait, matching the number that ShowWay laid for a step.
      Destroy(m_Dots.front());
      m_Dots.pop_front();
    }
  }
  // He may stand there until the game ends.
  RougeLikeDataManager::Of(m_Id).OnSendRougeAction();
  // Called after the steps are sent, so that a meeting begins with them on their way.
  if (arrived) arrived();
}

// --- The view ---

engine::Rect RougeLikeMap::ContentBox() {
  constexpr float halfTile = 128, aboveATile = 170, below = 130;  // who stands there, and the paper's edge
  if (m_Cells.empty()) return {};
  // Starting from the opposite extremes, the first tile sets both corners.
  engine::Vector2 from(std::numeric_limits<float>::max()), to(std::numeric_limits<float>::lowest());
  for (const auto& cell : m_Cells) {
    const engine::Vector2 place = RougeLikeMapCell::RealPos(cell->Piece().MapPos);
    from = glm::min(from, place);
    to = glm::max(to, place);
  }
  // A single tile at (0, 0) gives a box from (-128, -130), 256 wide and 300 high.
  return {from.x - halfTile, from.y - below, to.x - from.x + 2 * halfTile,
          to.y - from.y + below + aboveATile};
}

// A small page lies in the middle. Of a large one the player sees where he stands.
void RougeLikeMap::Center(How how) {
  const engine::Rect page = ContentBox(), view = ViewArea();
  engine::Vector2 middle = RougeLikeMapCell::RealPos(m_Player);
  // Decided for each axis alone: a page 600 wide in a view of 1000 is centred across, yet may
  // still follow him up and down.
  if (page.Width <= view.Width) middle.x = page.Center().x;
  if (page.Height <= view.Height) middle.y = page.Center().y;
  const engine::Vector2 offset = view.Center() - middle;
  if (how == How::Spring) return SpringTo(Host()->LocalPosition() + engine::Vector3(offset, 0));
  MoveBy(offset);
  // Near the edge of a large page, centring on him could pull the view past it, so it is held
  // within ContentBox.
  RestrictWithinBounds();
}

REGISTER(RougeLikeMap)

}  // namespace game
