/*
 * Builds a page from the tables and the server's state, and works out what a tap on it leads to.
 * The constructor gathers ground, decorations and npcs into m_AllPieces, on which all later
 * questions rest. TryEnterPos looks at what covers the tapped tile and answers with an npc within
 * reach or with a way from FindWay, which asks IsFree about the tiles in between. The pointers
 * handed out lead into m_AllPieces, so they mustn't outlive the page.
 */
#include "features/waysdown/RougeLikeMapData.h"

#include "engine/core/Format.h"
#include "features/waysdown/RougeDecoratePrototype.h"
#include "features/waysdown/RougeDetailPrototype.h"
#include "features/waysdown/RougeMapPrototype.h"
#include "features/waysdown/RougeNpcPrototype.h"
#include "features/waysdown/RougeTerrainPrototype.h"
#include "foundation/LoggerHelper.h"
#include "rouge.pb.h"

namespace game {

namespace {

constexpr int towers = 10000;        // their elements begin there
constexpr int unknownTower = 11212;  // for somebody of whom nothing is known

// An event with a uid stands for another player and shows his unit: base id 1212 gives element
// 11212.
int ElementOf(const RougeNpcPrototype& npc, const ::EventInfo& event) {
  if (event.uid() == 0) return npc.ElementId;
  return event.towerbaseid() == 0 ? unknownTower : towers + event.towerbaseid();
}

}  // namespace

// --- A piece ---

const std::string& MapPiece::Icon() const {
  // The other icon needs both an element that exists and an npc with nothing left to offer;
  // otherwise the piece keeps its own.
  const RougeMapPrototype* after = Event ? RougeMapPrototypeDatas.Find(Event->AfterElementId) : nullptr;
  return after && !CanInteraction ? after->Icon : PieceData->Icon;
}

bool MapPiece::CanEnter() const {
  constexpr int walkable = 1;
  return Type == PieceType::Terrain && PieceData->MoveType == walkable;
}

bool MapPiece::CheckAvailable(MapCell player) const {
  // For anything but an npc the player's distance doesn't matter, only whether the piece can be
  // walked on.
  if (Type != PieceType::Npc) return CanEnter();
  constexpr int fromAfar = 3;
  return Distance(player, MapPos) <= (Event && Event->ActType == fromAfar ? 3 : 1);
}

// --- The page ---

MapData::MapData(const ::RougeInfoResponse& state) : MapId(state.coordinates().mapid()) {
  // Ground goes in before decorations and npcs. The stable sort in GetOccupyPiecesByPos keeps this
  // order among pieces of equal priority.
  for (const RougeTerrainPrototype& row : RougeTerrainPrototypeDatas)
    if (row.MapId == MapId)
      AddNewPiece({.Type = PieceType::Terrain, .PieceId = row.Id}, row.ElementId, row.Position);
  for (const RougeDecoratePrototype& row : RougeDecoratePrototypeDatas)
    if (row.MapId == MapId)
      AddNewPiece({.Type = PieceType::Decorate, .PieceId = row.Id}, row.ElementId, row.Position);
  for (const RougeNpcPrototype& row : RougeNpcPrototypeDatas) {
    if (row.MapId != MapId || !CanNpcLoadToMap(state, row)) continue;
    // There is an event to dereference, because CanNpcLoadToMap refuses an npc without one.
    const ::EventInfo& event = *FindRougeEvent(state, row);
    AddNewPiece({.Type = PieceType::Npc,
                 .PieceId = row.Id,
                 .Npc = &row,
                 .Event = &RougeDetailPrototypeDatas[row.EventId],
                 .CanInteraction = game::CanInteraction(state, row),
                 .UUid = event.uid(),
                 .PlayerIcon = event.icon(),
                 .AvatarFrame = event.avatarframeid()},
                ElementOf(row, event), row.Position);
  }
}

void MapData::AddNewPiece(MapPiece piece, int element, const std::vector<int>& position) {
  piece.PieceData = RougeMapPrototypeDatas.Find(element);
  // A piece with an unknown element or an incomplete position is logged and left out. That is why
  // the other methods can use PieceData without a check.
  if (!piece.PieceData || position.size() < 2)
    return LoggerHelper::Error(engine::Format("page {0} has no place for piece {1}", MapId, piece.PieceId));
  piece.MapPos = {position[0], position[1]};
  m_AllPieces.push_back(piece);
}

std::vector<const MapPiece*> MapData::GetOccupyPiecesByPos(MapCell cell) const {
  std::vector<const MapPiece*> there;
  // An Acreage of 1 covers the piece's own tile, 2 also the four tiles beside it, and 0 none.
  for (const MapPiece& piece : m_AllPieces)
    if (Distance(piece.MapPos, cell) < piece.PieceData->Acreage) there.push_back(&piece);
  std::ranges::stable_sort(there, std::greater(),
                           [](const MapPiece* piece) { return piece->PieceData->ShowPriority; });
  return there;
}

// --- Ways ---

// What stands there is in the way with its own tile only, however large it is.
bool MapData::IsFree(MapCell cell) const {
  // A tile without any piece isn't free, which keeps a way from leaving the page and lets the
  // search come to an end.
  bool isFree = false;
  for (const MapPiece& piece : m_AllPieces) {
    if (piece.MapPos != cell) continue;
    if (!piece.CanEnter()) return false;
    isFree = true;
  }
  return isFree;
}

std::vector<MapCell> MapData::FindWay(MapCell from, MapCell to) const {
  struct Node {
    MapCell Pos;
    // An index and not a pointer, since the vector may move its nodes as it grows.
    int Before;  // -1 for none
    int Steps, Guess;
    bool IsOpen = true;
    // The smallest rank goes first. From (0, 0) to (3, 0), the tile (1, 0) ranks 1 + 4 = 5 and (0,
    // 1) ranks 1 + 10 = 11, so the search heads straight on.
    std::pair<int, int> Rank() const { return {Steps + Guess, Guess}; }
  };
  // The square of the distance: who looks for a way goes towards it, and may find a longer one.
  auto guess = [to](MapCell cell) {
    const int x = cell.X - to.X, y = cell.Y - to.Y;
    return x * x + y * y;
  };
  std::vector<Node> nodes = {{from, -1, 0, guess(from)}};
  for (;;) {
    int next = -1;
    for (int i = 0; i < std::ssize(nodes); ++i)
      if (nodes[i].IsOpen && (next < 0 || nodes[i].Rank() < nodes[next].Rank())) next = i;
    if (next < 0) return {};
    if (nodes[next].Pos == to) {
      std::vector<MapCell> way;
      for (int i = next; i >= 0; i = nodes[i].Before) way.push_back(nodes[i].Pos);
      std::ranges::reverse(way);
      return way;
    }
    nodes[next].IsOpen = false;
    const auto [x, y] = nodes[next].Pos;
    const int steps = nodes[next].Steps + 1;
    for (MapCell cell : {MapCell{x, y + 1}, MapCell{x, y - 1}, MapCell{x + 1, y}, MapCell{x - 1, y}}) {
      // The goal is let through even if something stands on it; whether it may be entered is for
      // the caller to decide.
      if (cell != to && !IsFree(cell)) continue;
      auto known = std::ranges::find(nodes, cell, &Node::Pos);
      if (known == nodes.end())
        nodes.push_back({cell, next, steps, guess(cell)});
      else if (known->IsOpen && known->Steps > steps)
        known->Steps = steps, known->Before = next;
    }
  }
}

MapData::Plan MapData::TryEnterPos(MapCell player, MapCell cell) const {
  const auto there = GetOccupyPiecesByPos(cell);
  if (cell == player || there.empty()) return {};
  auto canEnter = [](const MapPiece* piece) { return piece->CanEnter(); };

  std::vector<MapCell> way;
  if (std::ranges::all_of(there, [player](const MapPiece* piece) { return piece->CheckAvailable(player); })) {
    // Everything here is available, and apart from an npc that takes ground to walk on. So a
    // topmost piece that can't be entered must be an npc within reach.
    if (!canEnter(there.front())) return {.Npc = there.front()};
    way = FindWay(player, cell);
  } else {
    const auto [x, y] = cell;
    // Something is out of reach or in the way, so the shortest way to a neighbouring tile is
    // taken, the earlier one on a tie. With open ground, an npc at (3, 0) and a reach of 1, a
    // player at (0, 0) is led over (1, 0) to (2, 0).
    for (MapCell beside : {MapCell{x + 1, y}, MapCell{x - 1, y}, MapCell{x, y + 1}, MapCell{x, y - 1}}) {
      const auto ground = GetOccupyPiecesByPos(beside);
      // Emptiness is asked separately, as all_of is true for no pieces at all. Large things block
      // their whole area here, unlike in IsFree.
      if (ground.empty() || !std::ranges::all_of(ground, canEnter)) continue;
      auto candidate = FindWay(player, beside);
      if (!candidate.empty() && (way.empty() || candidate.size() < way.size())) way = std::move(candidate);
    }
  }
  // The first tile is the player's own. If he already stands beside the goal, nothing remains and
  // the plan is empty.
  if (!way.empty()) way.erase(way.begin());
  return {.Way = std::move(way)};
}

}  // namespace game
