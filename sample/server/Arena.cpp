/*
 * Runs the arena's leagues: places, battles between inhabitants, weekly paydays and the change of
 * seasons. Ranks are stored only with players and inhabitants; PlayersByRank turns them into a
 * list whose gaps are filled with scarecrows, and WriteRanks stores a reordered list. Enter founds
 * the arena when the first player comes. From then on PassTime plays every full hour that has gone
 * by, and PassHour settles a due payday before it lets inhabitants fight, slip or follow. In the
 * top league points decide the order, so a change of points has to be followed by SortByPoints.
 */
#include "server/Arena.h"

#include <ranges>

#include "engine/core/DateTime.h"
#include "engine/core/Random.h"
#include "engine/io/Files.h"
#include "features/arena/ArenaPrototype.h"
#include "features/arena/ArenaPvPBattleManager.h"
#include "features/arena/ArenaRobotPrototype.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "server/BattleMode.h"
#include "server/Chat.h"
#include "server/Friends.h"
#include "server/NewDay.h"
#include "server/View.h"

namespace server {

using engine::DateTime;

namespace {

// A league has at least this many places and grows when Put finds all of them taken.
constexpr int RanksInALeague = 12;
constexpr int64_t Week = 7 * Day;
constexpr int PointsOfABattle = 20;

// As many rows as are asked for: those of the league, then those of others whose level fits best.
std::vector<const game::ArenaRobotPrototype*> Scarecrows(int league, int64_t count) {
  int sum = 0, number = 0;
  std::vector<const game::ArenaRobotPrototype*> rows;
  for (const game::ArenaRobotPrototype& row : game::ArenaRobotDatas) {
    rows.push_back(&row);
    if (row.RankId != league) continue;
    sum += row.Level;
    ++number;
  }
  // False sorts before true, so the league's own rows come first. The others follow by distance
  // from the league's mean level: with a mean of 20, level 22 comes before level 17. Equal rows
  // keep the order of the table, which makes the choice repeatable.
  std::ranges::stable_sort(rows, {}, [&](const auto* row) {
    return std::pair(row->RankId != league, std::abs(row->Level - sum / std::max(number, 1)));
  });
  rows.resize(std::min<size_t>(rows.size(), count));
  // The strongest go first, because Ranks hands the rows out from the best free place down.
  std::ranges::stable_sort(rows, std::greater(), &game::ArenaRobotPrototype::Level);
  return rows;
}

// The points of a scarecrow in the top league, by how many scarecrows stand above it.
int PointsOfScarecrow(int above) {
  // The first scarecrow has 1500 points, one with three others above it 1350.
  return 1500 - 50 * above;
}

// The mean level of the cards in the defending squad, rounded down. Without such cards it is 0, as
// the divisor is at least 1.
int Strength(Player& player) {
  int sum = 0, count = 0;
  const auto squad = DefenceOf(player);
  for (const Hero& card : player.Kept<Init>().hero()) {
    if (std::ranges::count(squad, card.uuid()) == 0) continue;
    sum += card.herolevel();
    ++count;
  }
  return sum / std::max(count, 1);
}

// Higher is better for points, but lower is better for ranks, so two standings compare only within
// the same kind of league.
int Standing(Player& player) {
  const auto& info = player.Kept<ArenaInfo>();
  return info.level() == Arena::TopLeague ? static_cast<int>(info.score()) : info.rank();
}

void Report(Player& reader, int64_t other, const Arena::Change& change, bool isAttack, bool isWon,
            int64_t time) {
  // Inhabitants keep no reports. For a player the oldest one makes room once 30 are there.
  if (reader.Person) return;
  constexpr int kept = 30;
  auto& reports = *reader.Kept<ArenaBattleReportResponse>().mutable_report();
  if (reports.size() == kept) reports.erase(reports.begin());
  ArenaBattleReport& report = *reports.Add();
  // A scarecrow is not found here, so its report carries the uid without a description.
  if (Player* player = reader.Everybody.FindByUid(other)) Describe(*player, report);
  report.set_uid(reader.Uid());
  report.set_targetuid(other);
  report.set_isattack(isAttack);
  report.set_iswin(isWon);
  report.set_oldrank(change.Old);
  report.set_newrank(change.New);
  report.set_time(time);
  // A friend who has pushed the player, or was pushed by him, has something to say about it.
  Player* rival = reader.Everybody.FindByUid(other);
  // The two flags are equal when the attacker has won: the reader either attacked and won, or
  // defended and lost.
  if (isAttack == isWon && rival && rival->Person && AreFriends(reader, *rival))
    PlanLine(*rival, reader, isWon ? "Slipped" : "Pushed");
}

// Limits how often, and how far down, inhabitants push players.
bool MayPush(Player& person, Player& player, int64_t hour) {
  const engine::Json& limits = ArenaRules()["pushesAgainstPlayers"];
  // This looks at the attacker's own rank: inhabitants who stand below the lowest allowed place
  // leave players alone.
  if (person.Kept<ArenaInfo>().rank() > limits.Int("lowestPlace")) return false;
  const int64_t lastSeen = player.Kept<Init>().onlineinfo().time();
  int today = 0, whileAway = 0;
  for (const ArenaBattleReport& report : player.Kept<ArenaBattleReportResponse>().report()) {
    // Only attacks on the player count, whether they succeeded or not. One report can add to both
    // numbers, the last 24 hours and the time since the player was last seen.
    if (report.isattack()) continue;
    today += report.time() > hour - Day;
    whileAway += report.time() > lastSeen;
  }
  return today < limits.Int("aDay") && whileAway < limits.Int("whileAway");
}

// Each span is a pair of hours, its start and its end: 8 to 12 and 18 to 23 make 9 hours.
int HoursAwake(const Inhabitant& person) {
  int hours = 0;
  for (const engine::Json& span : person.Row["awake"]) hours += span.At(1).AsInt() - span.At(0).AsInt();
  return hours;
}

DateTime Local(int64_t stamp) {
  return DateTime::FromUnixMilliseconds(stamp).ToLocal();
}

// Four o'clock on a Monday, after so many more weeks.
int64_t NextPayday(int64_t now, int weeks = 0) {
  constexpr int monday = 1, hour = 4;
  DateTime day = Local(now).Date();
  // A day is added before the first test, so a Monday leads to the Monday after it, even before
  // four o'clock. Settle relies on this to get from one payday to the next.
  do day = day.AddDays(1);
  while (day.DayOfWeek() != monday);
  // Days and hours are added in local time and converted last, so that payday stays at four when
  // the clocks change.
  return day.AddDays(7 * weeks).AddHours(hour).WithKind(engine::DateKind::Local).ToUtc().UnixMilliseconds();
}

}  // namespace

google::protobuf::RepeatedField<int64_t> DefenceOf(Player& player) {
  const Init& state = player.Kept<Init>();
  // The result is empty when there is neither a chosen squad nor a formation.
  if (!state.arenadefensivehero().empty() || state.formation().empty()) return state.arenadefensivehero();
  return state.formation(0).herouuid();
}

google::protobuf::RepeatedField<int64_t> SquadOf(Player& player, FormationType type) {
  const auto& first = player.Kept<Init>().formation();
  // A stored squad of the wanted kind counts only if it can defend; otherwise the first formation
  // steps in. Without any formation the arena's defence is the answer.
  if (type == ARENA_FORMATION || first.empty()) return DefenceOf(player);
  for (const HeroFormation& squad : player.Kept<GetFormationResponse>().formation())
    if (squad.index() == type && CanDefend(player, squad.herouuid())) return squad.herouuid();
  return first[0].herouuid();
}

int64_t UidOf(const game::ArenaRobotPrototype& scarecrow) {
  constexpr int64_t numbersOfARobot = 10'000;
  return scarecrow.Id * numbersOfARobot;
}

const engine::Json& ArenaRules() {
  // Read and parsed at the first call and then kept, so changes to the file take effect after a
  // restart.
  static const engine::Json rules = engine::Json::Parse(engine::Files::Read("sample/server/arena.json"));
  return rules;
}

// --- Who stands where ---

std::vector<Player*> Arena::PlayersByRank(int league) const {
  std::vector<Player*> players(RanksInALeague);
  for (Player* player : m_Everybody.All()) {
    const ArenaInfo& info = player->Kept<ArenaInfo>();
    // Rank 0 means no place yet, and would give the index -1 below.
    if (info.level() != league || info.rank() == 0) continue;
    // The list reaches down to the worst rank in use: somebody at rank 14 makes it 14 long, and
    // free places in between stay null.
    players.resize(std::max<size_t>(players.size(), info.rank()));
    players[info.rank() - 1] = player;
  }
  return players;
}

// Position 0 becomes rank 1. Null entries need no writing, since a rank that nobody holds is a
// scarecrow's.
static void WriteRanks(const std::vector<Player*>& players) {
  for (size_t i = 0; i < players.size(); ++i)
    if (players[i]) players[i]->Kept<ArenaInfo>().set_rank(static_cast<int>(i) + 1);
}

std::vector<ArenaRankInfo> Arena::Ranks(int league) const {
  const std::vector<Player*> players = PlayersByRank(league);
  // Exactly one row is needed for each gap. The number of gaps also affects which rows are chosen.
  const auto scarecrows = Scarecrows(league, std::ranges::count(players, nullptr));
  int straw = 0;
  std::vector<ArenaRankInfo> ranks(players.size());
  for (size_t i = 0; i < players.size(); ++i) {
    ArenaRankInfo& entry = ranks[i];
    entry.set_rank(static_cast<int>(i) + 1);
    if (Player* player = players[i]) {
      Describe(*player, entry);
      entry.set_score(player->Kept<ArenaInfo>().score());
    } else {
      // The number of scarecrows above is used here before the next statement counts this one.
      entry.set_score(PointsOfScarecrow(straw));
      entry.set_uid(UidOf(*scarecrows.at(straw++)));
    }
  }
  return ranks;
}

void Arena::Put(Player& player, int league, int rank) {
  ArenaInfo& info = player.Kept<ArenaInfo>();
  info.set_level(league);
  // Without a rank the player is left out of the list, so his own former place counts as free. The
  // new league is set first, which also frees his place in the old one.
  info.set_rank(0);
  const std::vector<Player*> players = PlayersByRank(league);
  int best = 0;
  // Looks for the free place nearest to the wanted one. With 4 and 6 free and 5 wanted it takes 4,
  // because an equal distance doesn't replace an earlier find.
  for (int free = 1; free <= std::ssize(players); ++free)
    if (!players[free - 1] && (best == 0 || std::abs(free - rank) < std::abs(best - rank))) best = free;
  if (best == 0) best = static_cast<int>(players.size()) + 1;  // the league grows
  info.set_rank(best);
  if (league < TopLeague) return;
  // In the top league the place found only sets the starting points, 900 for rank 12. Sorting by
  // points then decides the actual rank.
  info.set_score(PointsOfScarecrow(best));
  SortByPoints();
}

// Scarecrows get their points by their order among themselves, so they keep that order while
// others move between them. Somebody with 1420 points comes after those with 1500 and 1450 and
// gets rank 3, if nobody else is there. Equal points leave the previous order as it was.
void Arena::SortByPoints() {
  std::vector<Player*> players = PlayersByRank(TopLeague);
  std::vector<std::pair<int64_t, Player*>> sorted;
  int straw = 0;
  for (Player* player : players)
    sorted.emplace_back(player ? player->Kept<ArenaInfo>().score() : PointsOfScarecrow(straw++), player);
  std::ranges::stable_sort(sorted, std::greater(), [](const auto& entry) { return entry.first; });
  std::ranges::transform(sorted, players.begin(), [](const auto& entry) { return entry.second; });
  WriteRanks(players);
}

Arena::Change Arena::Push(Player& attacker, int64_t target, bool isWon, int64_t time) {
  // Null for a scarecrow, which has neither points nor reports to change.
  Player* defender = m_Everybody.FindByUid(target);
  Change own{Standing(attacker)}, other{defender ? Standing(*defender) : 0};
  ArenaInfo& info = attacker.Kept<ArenaInfo>();
  if (info.level() == TopLeague) {
    // What the attacker wins, a defender in the top league loses, and the other way round: after a
    // win 1000 and 1010 points become 1020 and 990. Neither falls below 0.
    const int points = isWon ? PointsOfABattle : -PointsOfABattle;
    info.set_score(std::max<int64_t>(info.score() + points, 0));
    if (defender && defender->Kept<ArenaInfo>().level() == TopLeague)
      defender->Kept<ArenaInfo>().set_score(
          std::max<int64_t>(defender->Kept<ArenaInfo>().score() - points, 0));
    SortByPoints();
  } else if (isWon) {
    const std::vector<ArenaRankInfo> ranks = Ranks(info.level());
    auto there = std::ranges::find(ranks, target, &ArenaRankInfo::uid);
    // Beating somebody further down, or somebody who isn't in this league, changes nothing.
    if (there != ranks.end() && there->rank() < info.rank()) {
      std::vector<Player*> players = PlayersByRank(info.level());
      // If rank 9 beats rank 6, they trade places. A beaten scarecrow is a null entry, so the
      // attacker's old place simply becomes free.
      std::swap(players[there->rank() - 1], players[info.rank() - 1]);
      WriteRanks(players);
    }
  }
  // Standings are read again only after all ranks are written, so that both reports show the
  // outcome.
  own.New = Standing(attacker);
  Report(attacker, target, own, true, isWon, time);
  if (defender) {
    other.New = Standing(*defender);
    Report(*defender, attacker.Uid(), other, false, !isWon, time);
  }
  return own;
}

// --- Time ---

void Arena::Found(int64_t now) {
  const engine::Json& rules = ArenaRules();
  Season().set_number(rules.Int("firstSeason"));
  // The first payday is the next Monday, and the season ends on its last payday. With four weeks
  // in a season that is three Mondays after the first.
  Times().set_starttime(NextPayday(now));
  Times().set_seasonstarttime(NextPayday(now, rules.Int("seasonWeeks") - 1));
  constexpr int64_t tidyingUp = 5 * 60'000;
  Times().set_endtime(Times().starttime() + tidyingUp);
  Times().set_seasonendtime(Times().seasonstarttime() + tidyingUp);
  // Rounded down to a full hour. A value other than 0 also tells Enter and PassTime that the arena
  // has been founded.
  Season().set_playeduntil(now / Hour * Hour);

  for (Player* player : m_Everybody.All())
    if (player->Person) Put(*player, player->Person->Row.Int("league"), player->Person->Row.Int("place"));
  for (const engine::Json& row : rules["kings"]) {
    ArenaSeasonKingInfo& season = *m_Everybody.Kept<ArenaAreaKingInfo>().add_seasonkinginfo();
    season.set_season(row.Int("season"));
    for (int aid : row.Ints("people")) {
      ArenaKingInfo& king = *season.add_kinginfo();
      Describe(*m_Everybody.Find(aid), king);
      // The new entry is already counted, so the first king gets rank 1.
      king.set_rank(season.kinginfo_size());
    }
  }
}

void Arena::Enter(Player& player) {
  ArenaInfo& info = player.Kept<ArenaInfo>();
  // A league above 0 means that the player is already in.
  if (info.level() > 0) return;
  const int64_t now = game::TimeUtils::GetTimeMS();
  // Founding places the inhabitants, so it has to come before the player looks for a free rank.
  if (Season().playeduntil() == 0) Found(now);
  Put(player, 1, RanksInALeague);
  Follow(*m_Everybody.Find(Inhabitant::Newcomer()));
}

void Arena::PassTime() {
  if (Season().playeduntil() == 0) return;
  const int64_t now = game::TimeUtils::GetTimeMS();
  // Only completed hours are played. If the last one was 10:00 and it is 12:30 now, 11:00 and
  // 12:00 follow, and the rest waits for a later call.
  while (Season().playeduntil() + Hour <= now) {
    Season().set_playeduntil(Season().playeduntil() + Hour);
    PassHour(Season().playeduntil());
  }
}

void Arena::PassHour(int64_t hour) {
  if (hour >= Times().starttime()) Settle();
  const DateTime time = Local(hour);
  constexpr int night = 3, mostRanks = 3;
  // Inhabitants act one after another, and each meets the ranks that those before have left
  // behind, so the order of the list affects the result.
  for (Player* person : m_Everybody.All()) {
    if (!person->Person) continue;
    // The same hour always comes out the same, however often it is played.
    engine::Random random(static_cast<uint64_t>(hour / Hour * 1000 + person->Aid()));
    if (person->Aid() == Inhabitant::Newcomer() && time.Hour() == night)
      Follow(*person);
    else if (time.Hour() == night)
      Slip(*person, random.Next(mostRanks + 1));
    else if (person->Person->IsAwake(time))
      Fight(*person, random, hour);
  }
}

void Arena::Fight(Player& person, engine::Random& random, int64_t hour) {
  const engine::Json& row = person.Person->Row;
  // Spreads the day's fights over the waking hours: with 4 fights and 16 hours awake, each hour
  // brings one with a chance of a quarter. The order of the random draws here is part of what
  // makes an hour repeatable.
  if (random.NextDouble() * HoursAwake(*person.Person) >= row.Int("fightsADay")) return;
  const ArenaInfo& info = person.Kept<ArenaInfo>();
  const int there = info.rank() - random.Next(1, row.Int("aimsUp") + 1);
  if (there < 1) return;
  const ArenaRankInfo target = Ranks(info.level()).at(there - 1);
  Player* player = m_Everybody.FindByUid(target.uid());
  // The limits protect players only; other inhabitants and scarecrows can be attacked at any time.
  if (player && !player->Person && !MayPush(person, *player, hour)) return;
  const int theirs = player ? Strength(*player)
                            : game::ArenaRobotDatas[game::ArenaPvPBattleManager::RobotId(target.uid())].Level;
  // Equal strength gives an even chance. Two levels more raise it to about 73 percent, two levels
  // less lower it to about 27.
  const bool isWon = random.NextDouble() < 1 / (1 + std::exp((theirs - Strength(person)) / 2.0));
  Push(person, target.uid(), isWon, hour);
}

// Each night inhabitants lose some ranks, so that players who do nothing don't fall behind.
void Arena::Slip(Player& person, int count) {
  ArenaInfo& info = person.Kept<ArenaInfo>();
  if (info.level() == TopLeague) {
    info.set_score(std::max<int64_t>(info.score() - count * PointsOfABattle, 0));
    return SortByPoints();
  }
  std::vector<Player*> players = PlayersByRank(info.level());
  // The fall ends at the last place of the league.
  const int here = info.rank() - 1, there = std::min(here + count, static_cast<int>(players.size()) - 1);
  // Moves one entry down and those it passes up by one. From rank 5 with a count of 2, the former
  // ranks 6 and 7 become 5 and 6, and the person gets 7. A count of 0 moves nothing.
  std::rotate(players.begin() + here, players.begin() + here + 1, players.begin() + there + 1);
  WriteRanks(players);
}

// Keeps the newcomer right below the first player, with cards one level lower.
void Arena::Follow(Player& newcomer) {
  for (Player* player : m_Everybody.All()) {
    const ArenaInfo& info = player->Kept<ArenaInfo>();
    // Skips inhabitants and players outside the arena. The first player who remains is the one to
    // follow, as the loop returns with him.
    if (player->Person || info.level() == 0) continue;
    const int level = std::max(Strength(*player) - 1, 1);
    for (Hero& card : *newcomer.Kept<Init>().mutable_hero()) card.set_herolevel(level);
    newcomer.Kept<Init>().set_playerlevel(std::max(player->Kept<Init>().playerlevel() - 1, 1));
    // If the place below is taken, Put picks the nearest free one.
    return Put(newcomer, info.level(), info.rank() + 1);
  }
}

// --- Mondays ---

void Arena::Settle() {
  const int64_t payday = Times().starttime();
  // Decided before anything changes, since EndSeason moves the season's time on.
  const bool isSeasonOver = payday >= Times().seasonstarttime();
  std::map<Player*, int> before;
  for (Player* player : m_Everybody.All()) {
    const ArenaInfo& info = player->Kept<ArenaInfo>();
    if (!player->Person && info.level() > 0) before[player] = info.level();
  }
  for (const auto& [player, league] : before) {
    // The entry has to exist before EndSeason, because Crown adds its frame to the last one. The
    // new league is filled in once all moves are done.
    ArenaRewardInfo& reward = *player->Kept<ArenaInfoResponse>().add_rewardinfo();
    reward.set_oldlevel(league);
    reward.set_isseasonreset(isSeasonOver);
  }
  // Promotions come before the end of the season, so whoever enters the top league now can still
  // be crowned.
  MoveUp();
  Grow();
  if (isSeasonOver) EndSeason();
  for (const auto& [player, league] : before)
    player->Kept<ArenaInfoResponse>().mutable_rewardinfo()->rbegin()->set_newlevel(
        player->Kept<ArenaInfo>().level());
  const int64_t length = Times().endtime() - Times().starttime();
  // Counted from the payday just settled, not from the present, so that after a long absence every
  // missed week gets its own payday.
  Times().set_starttime(NextPayday(payday));
  Times().set_endtime(Times().starttime() + length);
}

// The best inhabitant of each league changes places with the weakest one of the next. Players are promoted by
// a battle, except into the top league, which they enter here.
void Arena::MoveUp() {
  constexpr int first = 3, strongEnough = 4;
  // From the top down, so that nobody who moves up is looked at again for the next league in the
  // same run.
  for (int league = TopLeague - 1; league > 0; --league) {
    const std::vector<Player*> low = PlayersByRank(league), high = PlayersByRank(league + 1);
    for (int i = 0; league + 1 == TopLeague && i < first; ++i)
      if (low[i] && !low[i]->Person) Put(*low[i], TopLeague, RanksInALeague);
    auto isPerson = [](const Player* player) { return player && player->Person; };
    // An inhabitant below third place isn't considered, even if all the places above are held by
    // others.
    auto best = std::ranges::find_if(low.begin(), low.begin() + first, isPerson);
    auto weakest = std::ranges::find_if(high.rbegin(), high.rend(), isPerson);
    if (best == low.begin() + first || weakest == high.rend()) continue;
    // Four levels less are too weak: 20 against 24 stays, 21 against 24 moves up.
    if (Strength(**best) + strongEnough <= Strength(**weakest)) continue;
    // Copies are needed, as both originals are overwritten. League, rank and points change hands
    // together, so neither league gets a gap or a rank held twice.
    const ArenaInfo up = (*weakest)->Kept<ArenaInfo>(), down = (*best)->Kept<ArenaInfo>();
    (*weakest)->Kept<ArenaInfo>() = down;
    (*best)->Kept<ArenaInfo>() = up;
  }
}

// Everybody in an upper league begins the new season one lower.
void Arena::EndSeason() {
  std::vector<Player*> players;
  for (Player* player : m_Everybody.All())
    if (player->Kept<ArenaInfo>().level() > 0) players.push_back(player);
  std::ranges::stable_sort(players, {}, [](Player* player) {
    const ArenaInfo& info = player->Kept<ArenaInfo>();
    // The league is negated to bring the highest first; within a league the best rank leads.
    return std::pair(-info.level(), info.rank());
  });
  Crown(players);
  // From the lowest on, so that those who come down get the ranks that are left.
  std::ranges::reverse(players);
  for (Player* player : players) {
    const ArenaInfo& info = player->Kept<ArenaInfo>();
    // The table names the league for the new season. Whoever already is in it keeps his rank.
    const int league = game::ArenaDatas[info.level()].IdAfterSeason;
    if (league != info.level()) Put(*player, league, info.rank());
  }
  // Raised only after Crown has recorded the kings under the number of the season that ends.
  Season().set_number(Season().number() + 1);
  const int64_t length = Times().seasonendtime() - Times().seasonstarttime();
  Times().set_seasonstarttime(NextPayday(Times().seasonstarttime(), ArenaRules().Int("seasonWeeks") - 1));
  Times().set_seasonendtime(Times().seasonstarttime() + length);
}

// The first three enter the hall of fame. Players among them get a frame for their picture.
void Arena::Crown(const std::vector<Player*>& players) {
  constexpr int kings = 3, crown = 5;
  ArenaSeasonKingInfo& season = *m_Everybody.Kept<ArenaAreaKingInfo>().add_seasonkinginfo();
  season.set_season(Season().number());
  for (Player* player : players | std::views::take(kings)) {
    ArenaKingInfo& king = *season.add_kinginfo();
    Describe(*player, king);
    king.set_rank(season.kinginfo_size());
    if (player->Person) continue;
    // Settle has added this entry for each player in the arena, so the list isn't empty here.
    ArenaRewardInfo& unseen = *player->Kept<ArenaInfoResponse>().mutable_rewardinfo()->rbegin();
    Reward& frame = *unseen.mutable_rewardlist()->add_reward();
    frame.set_type(AvatarFrame);
    frame.set_id(crown);
  }
}

// Raises the inhabitants' cards by the weeks since the first season.
void Arena::Grow() {
  constexpr int highest = 30;
  const int seasonWeeks = ArenaRules().Int("seasonWeeks");
  // Whole weeks until the season ends. The extra day keeps an hour lost to a clock change from
  // costing a week in the division.
  const auto left = static_cast<int>((Times().seasonstarttime() - Times().starttime() + Day) / Week);
  // In the first season, with four weeks and three of them left, this gives 4 - 3 = 1.
  const int weeks = (Season().number() - ArenaRules().Int("firstSeason") + 1) * seasonWeeks - left;
  for (Player* player : m_Everybody.All()) {
    // The newcomer's cards are set by Follow instead.
    if (!player->Person || player->Aid() == Inhabitant::Newcomer()) continue;
    const engine::Json& row = player->Person->Row;
    // Growth is added to the level in the row, not to the current one, so repeating it doesn't add
    // up. Half a level a week makes 1 after three weeks, as fractions are dropped.
    const int grown = static_cast<int>(row.Double("growsAWeek") * weeks);
    for (Hero& card : *player->Kept<Init>().mutable_hero())
      card.set_herolevel(std::min(row.Int("cardLevel") + grown, highest));
  }
}

}  // namespace server
