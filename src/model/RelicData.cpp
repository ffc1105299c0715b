/*
 * Keeps one relic's stars, level and pieces and finds its table row from them. Pieces are running
 * totals, not used up by a new star, so needs and progress are differences between rows.
 */
#include "model/RelicData.h"

#include "model.pb.h"
#include "model/RelicPrototype.h"

namespace game {

namespace {

constexpr int maxStars = 15;
// From here on new pieces count, beginning with none.
constexpr int starsOfOldPieces = 10;

const RelicPrototype* FindRow(const RelicData& relic, int stars) {
  return RelicDatas.Find(RelicData::GetRelicId(relic.SuitId, relic.SequenceID, stars));
}

}  // namespace

RelicData::RelicData(int suitId, int sequence)
    : BaseData(BaseType::Relic, GetRelicId(suitId, sequence, 0)), SuitId(suitId), SequenceID(sequence) {}

void RelicData::UpdateRelicQuility(const ::RelicInfo& relic) {
  Quality = relic.quality();
  Level = relic.level();
}

void RelicData::UpdateRelicPiece(const ::RelicInfo& relic) {
  Piece = relic.piece();
  NewPiece = relic.newpiece();
}

int RelicData::GetRelicId(int suitId, int sequence, int quality) {
  // Suit 12, place 3 with 5 stars is 120305. No stars are raised to 1, as there is no row for 0.
  return suitId * 10000 + sequence * 100 + std::clamp(quality, 1, maxStars);
}

int RelicData::GetRelicIDByInfo(const ::RelicInfo& relic) {
  return GetRelicId(relic.suitid(), relic.sequence(), relic.quality());
}

const RelicPrototype* RelicData::RelicProto() const {
  return RowOrEmpty(FindRow(*this, Quality));
}

const RelicPrototype* RelicData::GetNextQualityProto() const {
  return Quality < maxStars ? FindRow(*this, Quality + 1) : nullptr;
}

bool RelicData::CanEvolution() const {
  const RelicPrototype* next = GetNextQualityProto();
  // Up to nine stars the old pieces count, from ten on the new ones.
  return next && (Quality < starsOfOldPieces ? Piece : NewPiece) >= next->Piece;
}

int RelicData::EvolutionNeedPiece() const {
  const RelicPrototype* next = GetNextQualityProto();
  if (!next) return -1;
  // At ten stars the present row's Piece is a total of old pieces, so it must not be taken off the
  // new ones.
  bool isCountedFromNone = Quality == 0 || Quality == starsOfOldPieces;
  return isCountedFromNone ? next->Piece : next->Piece - RelicProto()->Piece;
}

int RelicData::EvolutionHasPiece() const {
  if (Quality == 0) return 0;
  if (Quality == starsOfOldPieces) return NewPiece;
  // If this star's row says 30, the next one 50, and 35 are collected, 5 of 20 are there.
  return (Quality < starsOfOldPieces ? Piece : NewPiece) - RelicProto()->Piece;
}

}  // namespace game
