#pragma once

#include <string>
#include <vector>

#include "features/waysdown/RougeLikeState.h"

namespace game {

struct RougeDetailPrototype;
struct RougeMapPrototype;

enum class PieceType { Invalid, Terrain, Decorate, Npc };

// Something on a page: a tile, a thing that lies there, or somebody with whom something happens.
struct MapPiece {
  PieceType Type = PieceType::Invalid;
  int PieceId = 0;                               // the row that puts it there
  const RougeMapPrototype* PieceData = nullptr;  // what it looks like; never none on a page
  MapCell MapPos;

  // --- Of an npc ---
  const RougeNpcPrototype* Npc = nullptr;
  const RougeDetailPrototype* Event = nullptr;
  bool CanInteraction = false;
  // Another player whom it stands for; 0 when it doesn't.
  int64_t UUid = 0;
  int PlayerIcon = 0, AvatarFrame = 0;

  // It changes once nothing more is to be had from an npc.
  const std::string& Icon() const;
  // Whether somebody who stands there can walk onto it, and whether he can reach it.
  bool CanEnter() const;
  bool CheckAvailable(MapCell player) const;
  bool operator==(const MapPiece& other) const {
    return Type == other.Type && PieceId == other.PieceId && PieceData == other.PieceData &&
           MapPos == other.MapPos;
  }
};

// One page of a rogue-like map, as the tables and the server's list of npcs make it. It is made anew when
// they change.
class MapData {
 public:
  MapData() = default;
  // The page that the player is on.
  explicit MapData(const ::RougeInfoResponse& state);

  int MapId = 0;
  const std::vector<MapPiece>& GetAllPieces() const { return m_AllPieces; }
  // What covers a tile, the topmost first.
  std::vector<const MapPiece*> GetOccupyPiecesByPos(MapCell cell) const;

  // What a tap does: it reaches an npc, or else it is a way to walk, without the tile where the player
  // stands.
  struct Plan {
    const MapPiece* Npc = nullptr;
    std::vector<MapCell> Way;
  };
  // The way leads to the tile, or beside what nobody can walk onto.
  Plan TryEnterPos(MapCell player, MapCell cell) const;
  // From one tile to the other, both included; empty when there is none.
  std::vector<MapCell> FindWay(MapCell from, MapCell to) const;
  // Somebody can walk there, and nobody and nothing is in the way.
  bool IsFree(MapCell cell) const;

 private:
  void AddNewPiece(MapPiece piece, int element, const std::vector<int>& position);

  std::vector<MapPiece> m_AllPieces;
};

}  // namespace game
