#include "camp.pb.h"
#include "features/challenges/ModeCommands.h"
#include "init.pb.h"
#include "rank.pb.h"
#include "server/Answer.h"
#include "tower.pb.h"

namespace server {

namespace {

// How far the player has come.
int ScoreOf(Player& player, RankType type) {
  if (type == TOWER_RANK) return player.Kept<TowerInfoResponse>().level();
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

void Add(int64_t uid, const std::string& name, int icon, int frame, int score, RankInfoResponse& reply) {
  RankInfo& entry = *reply.add_rankinfo();
  entry.set_uid(uid);
  entry.set_name(name);
  entry.set_icon(icon);
  entry.set_avatarframeid(frame);
  entry.set_score(score);
}

const Answer ranks(game::GetRankInfoCommand, [](Player& player, const auto& request, auto& reply) {
  // The families have a third as many floors.
  const int share = request.type() == TOWER_RANK ? 1 : 3;
  int64_t uid = 200;
  for (const Climber& climber : climbers)
    Add(++uid, climber.Name, climber.Icon, 1, climber.Floor / share, reply);
  const Init& state = player.Kept<Init>();
  const int own = ScoreOf(player, request.type());
  if (own > 0) Add(state.uid(), state.name(), state.icon(), state.avatarframeid(), own, reply);
  std::ranges::stable_sort(*reply.mutable_rankinfo(), std::greater(), &RankInfo::score);
  for (int place = 0; place < reply.rankinfo_size(); ++place)
    reply.mutable_rankinfo(place)->set_rank(place + 1);
});

}  // namespace

}  // namespace server
