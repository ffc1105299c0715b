#include "camp.pb.h"
#include "endless.pb.h"
#include "features/challenges/ModeCommands.h"
#include "init.pb.h"
#include "server/Answer.h"
#include "server/Ranks.h"
#include "tower.pb.h"

namespace server {

namespace {

bool IsOfLongWay(RankType type) {
  return (type >= ENDLESS_LEVEL && type <= ENDLESS_LEVEL5) || type == ENDLESS_LEVEL6;
}

// How far the player has come.
int64_t ScoreOf(Player& player, RankType type) {
  if (type == TOWER_RANK) return player.Kept<TowerInfoResponse>().level();
  if (type == WORLD_BOSS_RANK) return static_cast<int64_t>(player.Kept<RankInfo>().score());
  if (IsOfLongWay(type)) return player.Kept<EndlessInfo>().weekmaxscore();
  for (const CampInfo& camp : player.Kept<CampInfoResponse>().campinfo())
    if (type == TOWER_RANK1 + camp.campid() - 1) return camp.camplevel();
  return 0;
}

struct Climber {
  const char* Name;
  int Icon, Floor;
};
constexpr Climber climbers[] = {
    {"Tilda Pikestaff", 1, 58}, {"Ottilie Reed", 4, 51},   {"Wendelin Loft", 6, 49},
    {"Old Pim", 2, 44},         {"Barnaby Plank", 5, 40},  {"Greta Puddle", 3, 33},
    {"Jonas Late", 6, 26},      {"Bram Underhill", 4, 17}, {"Wim Oarlock", 2, 8}};

// What a floor of the Stairs is worth elsewhere.
double WorthOfFloor(RankType type) {
  if (type == TOWER_RANK) return 1;
  if (type == WORLD_BOSS_RANK) return 1500;
  if (IsOfLongWay(type)) return 55;
  return 1 / 3.;  // of the ways of the families
}

void Add(int64_t uid, const std::string& name, int icon, int frame, double score, RankInfoResponse& ranks) {
  RankInfo& entry = *ranks.add_rankinfo();
  entry.set_uid(uid);
  entry.set_name(name);
  entry.set_icon(icon);
  entry.set_avatarframeid(frame);
  entry.set_score(std::floor(score));
}

RankInfoResponse RanksOf(Player& player, RankType type) {
  RankInfoResponse ranks;
  int64_t uid = 200;
  for (const Climber& climber : climbers)
    Add(++uid, climber.Name, climber.Icon, 1, climber.Floor * WorthOfFloor(type), ranks);
  const Init& state = player.Kept<Init>();
  const auto own = static_cast<double>(ScoreOf(player, type));
  if (own > 0) Add(state.uid(), state.name(), state.icon(), state.avatarframeid(), own, ranks);
  std::ranges::stable_sort(*ranks.mutable_rankinfo(), std::greater(), &RankInfo::score);
  for (int place = 1; place <= ranks.rankinfo_size(); ++place) {
    RankInfo& entry = *ranks.mutable_rankinfo(place - 1);
    entry.set_rank(place);
    entry.set_percentage(100.f * static_cast<float>(place) / static_cast<float>(ranks.rankinfo_size()));
  }
  return ranks;
}

const Answer ranks(game::GetRankInfoCommand, [](Player& player, const auto& request, auto& reply) {
  reply = RanksOf(player, request.type());
});

}  // namespace

RankInfo PlaceOf(Player& player, RankType type) {
  const RankInfoResponse ranks = RanksOf(player, type);
  const auto own = std::ranges::find(ranks.rankinfo(), player.Kept<Init>().uid(), &RankInfo::uid);
  return own == ranks.rankinfo().end() ? RankInfo() : *own;
}

bool Holds(const std::vector<int>& band, const RankInfo& place) {
  if (place.rank() == 0 || band.empty()) return false;
  return band.size() == 1 ? place.rank() == band[0] : place.percentage() * 10 <= static_cast<float>(band[1]);
}

}  // namespace server
