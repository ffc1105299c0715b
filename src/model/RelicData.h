#pragma once

#include "model/BaseData.h"

class RelicInfo;

namespace game {

struct RelicPrototype;

// A relic in its place of a suit. Its row tells of its present stars, or of the first one when it has none.
struct RelicData : BaseData {
  RelicData(int suitId, int sequence);
  // The server's news of its stars and level, or of its pieces. The rest of the message says nothing.
  void UpdateRelicQuility(const ::RelicInfo& relic);
  void UpdateRelicPiece(const ::RelicInfo& relic);

  // The row of a relic with so many stars.
  static int GetRelicId(int suitId, int sequence, int quality);
  static int GetRelicIDByInfo(const ::RelicInfo& relic);

  int SuitId;
  int SequenceID;   // its place, from 1
  int Quality = 0;  // stars; 0 while it is not unlocked
  int Level = 0;
  // Collected so far. The new ones count from ten stars on.
  int Piece = 0, NewPiece = 0;

  const RelicPrototype* RelicProto() const;           // never none
  const RelicPrototype* GetNextQualityProto() const;  // none at the last star
  // Whether it has the pieces for its next star, and how many that takes; -1 at the last one.
  bool CanEvolution() const;
  int EvolutionNeedPiece() const;
  // How many pieces for another star are there. Before the first star this is not told.
  int EvolutionHasPiece() const;
};

}  // namespace game
