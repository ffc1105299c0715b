#include "camp.pb.h"
#include "endless.pb.h"
#include "features/challenges/ModeCommands.h"
#include "features/longwayround/PlayerEndless.h"
#include "features/stairs/TowerChallengeBattlePrototype.h"
#include "server/Answer.h"
#include "server/Ranks.h"
#include "server/View.h"
#include "tower.pb.h"

namespace server {

namespace {

bool IsOfLongWay(RankType type) {
  return (type >= ENDLESS_LEVEL && type <= ENDLESS_LEVEL5) || type == ENDLESS_LEVEL6;
}

// How far the player has come: floors are those that he has won.
int64_t ScoreOf(Player& player, RankType type) {
  if (type == TOWER_RANK) return player.Kept<TowerInfoResponse>().level() - 1;
  if (type == WORLD_BOSS_RANK) return static_cast<int64_t>(player.Kept<RankInfo>().score());
  if (IsOfLongWay(type)) {
    const auto& week = player.Kept<EndlessInfo>();
    return game::PlayerEndless::RankingOf(week) == type ? week.weekmaxscore() : 0;
  }
  for (const CampInfo& camp : player.Kept<CampInfoResponse>().campinfo())
    if (type == TOWER_RANK1 + camp.campid() - 1) return camp.camplevel() - 1;
  return 0;
}

// By how much the progress in another mode is multiplied, compared with floors of the Stairs.
double WorthOfFloor(RankType type) {
  if (type == TOWER_RANK) return 1;
  if (type == WORLD_BOSS_RANK) return 1500;
  if (IsOfLongWay(type)) return 55;
  return 1 / 3.;  // of the ways of the families
}

// Inhabitants climb with their level, up to the last floor.
double ScoreOfAnybody(Player& player, RankType type) {
  if (!player.Person) return static_cast<double>(ScoreOf(player, type));
  constexpr double floorsForLevel = 2.5;
  const double lastFloor = game::TowerChallengeBattleDatas.Size();
  return std::min(player.Kept<Init>().playerlevel() * floorsForLevel, lastFloor) * WorthOfFloor(type);
}

RankInfoResponse RanksOf(const Players& everybody, RankType type) {
  RankInfoResponse ranks;
  for (Player* player : everybody.All())
    if (const double score = std::floor(ScoreOfAnybody(*player, type)); score > 0) {
      RankInfo& entry = *ranks.add_rankinfo();
      Describe(*player, entry);
      entry.set_score(score);
    }
  std::ranges::stable_sort(*ranks.mutable_rankinfo(), std::greater(), &RankInfo::score);
  for (int place = 1; place <= ranks.rankinfo_size(); ++place) {
    RankInfo& entry = *ranks.mutable_rankinfo(place - 1);
    entry.set_rank(place);
    entry.set_percentage(100.f * static_cast<float>(place) / static_cast<float>(ranks.rankinfo_size()));
  }
  return ranks;
}

const Answer ranks(game::GetRankInfoCommand, [](Player& player, const auto& request, auto& reply) {
  reply = RanksOf(player.Everybody, request.type());
  // The player's own place comes last, though it may stand above.
  RankInfo& own = *reply.add_rankinfo() = PlaceOf(player, request.type());
  if (own.rank() > 0) return;
  Describe(player, own);
  own.set_rank(-1);
});

}  // namespace

RankInfo PlaceOf(Player& player, RankType type) {
  const RankInfoResponse ranks = RanksOf(player.Everybody, type);
  const auto own = std::ranges::find(ranks.rankinfo(), player.Uid(), &RankInfo::uid);
  return own == ranks.rankinfo().end() ? RankInfo() : *own;
}

bool Holds(const std::vector<int>& band, const RankInfo& place) {
  if (place.rank() == 0 || band.empty()) return false;
  return band.size() == 1 ? place.rank() == band[0] : place.percentage() * 10 <= static_cast<float>(band[1]);
}

}  // namespace server
