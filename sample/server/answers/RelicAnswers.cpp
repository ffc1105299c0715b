#include "features/relics/RelicCommands.h"
#include "init.pb.h"
#include "model/Price.h"
#include "model/RelicData.h"
#include "model/RelicLevelPrototype.h"
#include "model/RelicPrototype.h"
#include "relic.pb.h"
#include "server/Answer.h"
#include "server/Gift.h"
#include "server/Tasks.h"
#include "server/Visit.h"

namespace server {

namespace {

// Without stars and pieces at first.
RelicInfo& RelicAt(Player& player, int suit, int place) {
  auto& relics = *player.Kept<Init>().mutable_relic();
  for (RelicInfo& relic : relics)
    if (relic.suitid() == suit && relic.sequence() == place) return relic;
  RelicInfo& relic = *relics.Add();
  relic.set_suitid(suit);
  relic.set_sequence(place);
  return relic;
}

constexpr int StarsOfOldPieces = 10;

// Old pieces that its first ten stars don't need count as new ones, for the next stars.
void RenewSpares(RelicInfo& relic) {
  const int last = game::RelicData::GetRelicId(relic.suitid(), relic.sequence(), StarsOfOldPieces);
  const int spares = std::max(relic.piece() - game::RelicDatas[last].Piece, 0);
  relic.set_piece(relic.piece() - spares);
  relic.set_newpiece(relic.newpiece() + spares);
}

// Players may have collected them before they counted.
const Visit oldSpares(Visit::When::AtLogin, [](Player& player, int64_t) {
  for (RelicInfo& relic : *player.Kept<Init>().mutable_relic()) RenewSpares(relic);
});

const Gift pieces(RELIC, [](Player& player, Reward& reward) {
  const game::RelicPrototype* row = game::RelicDatas.Find(reward.id());
  if (!row) throw engine::ArgumentError("there is no relic " + std::to_string(reward.id()));
  RelicInfo& relic = RelicAt(player, row->Suit, row->Sequence);
  int count = static_cast<int>(reward.rewardcount());
  if (row->Quality <= StarsOfOldPieces)
    relic.set_piece(relic.piece() + count);
  else
    relic.set_newpiece(relic.newpiece() + count);
  RenewSpares(relic);
  *reward.mutable_relic() = relic;
  CountForTasks(player, {game::ETaskType::GetRelics, count});
});

const Answer star(game::UpgradeRelicLevelCommand, [](Player& player, const auto& request, auto& reply) {
  RelicInfo& relic = RelicAt(player, request.suitid(), request.sequence());
  game::RelicData known(relic.suitid(), relic.sequence());
  known.UpdateRelicQuility(relic);
  known.UpdateRelicPiece(relic);
  if (!known.CanEvolution()) throw Refusal(NotEnough);
  relic.set_quality(relic.quality() + 1);
  *reply.mutable_relicinfo() = relic;
  CountForTasks(player, {game::ETaskType::RelicStar, 1, request.suitid(), request.sequence()});
  CountForTasks(player, {game::ETaskType::RelicRaceTotalStar, 1, request.suitid()});
});

const Answer level(game::RelicStrengthCommand, [](Player& player, const auto& request, auto& reply) {
  RelicInfo& relic = RelicAt(player, request.suitid(), request.sequence());
  const game::RelicLevelPrototype* next = game::RelicLevelDatas.Find(relic.level() + 1);
  if (!next || relic.quality() < std::max(next->RequiredStars, 1)) throw Refusal(NotEnough);
  player.Pay({ResourceType, Dust, next->Cost}, reply);
  relic.set_level(next->Id);
  *reply.mutable_relicinfo() = relic;
  CountForTasks(player, {game::ETaskType::RelicRaceTotalLevel, 1, request.suitid()});
});

// Sets the levels of a suit back, and returns all the dust that they have cost.
const Answer reset(game::RelicResetCommand, [](Player& player, const auto& request, auto& reply) {
  auto& state = player.Kept<Init>();
  int levels = 0, dust = 0;
  for (RelicInfo& relic : *state.mutable_relic()) {
    if (relic.suitid() != request.suitid()) continue;
    levels += relic.level();
    for (int level = 1; level <= relic.level(); ++level) dust += game::RelicLevelDatas[level].Cost;
    relic.set_level(0);
    *reply.add_relicinfo() = relic;
  }
  if (levels < game::LevelsForReset) throw Refusal(NotEnough);
  player.Pay(game::Price::Rising("RelicReset", state.resetreliccount()), reply);
  player.Give({ResourceType, Dust, dust}, reply);
  state.set_resetreliccount(state.resetreliccount() + 1);
  reply.set_resetcount(state.resetreliccount());
});

}  // namespace

}  // namespace server
