/*
 * Runs the arena: tickets, ranks, paydays, the defending squad, ordinary and promotion battles,
 * and duels without stakes. A player's own standing is his kept ArenaInfo, while ranks, season and
 * reset times belong to Everybody and are worked on through Arena, whose PassTime runs before the
 * screen is told. Battles come in through the steps registered with BattleMode, and the flag
 * isupgradearena in the request that began one sends both its start and its end down the promotion
 * path.
 */
#include "battle.pb.h"
#include "features/arena/ArenaCommands.h"
#include "features/arena/ArenaPrototype.h"
#include "features/arena/ArenaPvPBattleManager.h"
#include "features/arena/ArenaPvPBattlePrototype.h"
#include "features/arena/ArenaRobotPrototype.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/Price.h"
#include "push.pb.h"
#include "server/Answer.h"
#include "server/Arena.h"
#include "server/BattleMode.h"
#include "server/NewDay.h"
#include "server/Tasks.h"
#include "server/Visit.h"

namespace server {

namespace {

constexpr int NewcomersPlank = 10;

// --- Tickets ---

// So many more each day, as long as the player hasn't saved too many. Attempts to climb are counted anew.
void BringTickets(Player& player) {
  const int64_t today = game::TimeUtils::GetTimeMS() / Day;
  auto& last = player.Kept<ArenaTickets>();
  // A day of 0 means that no tickets were ever brought. It counts as one day, or else all days
  // since the epoch would be paid.
  const int64_t days = last.day() == 0 ? 1 : today - last.day();
  if (days <= 0) return;
  // Noted even if there is no room for tickets, so days spent with a full purse aren't made up for
  // later.
  last.set_day(today);
  player.Kept<ArenaInfo>().clear_uplevelbattlecount();

  auto& resources = *player.Kept<Init>().mutable_resource();
  auto tickets = std::ranges::find(resources, ArenaTicket, &Resource::configid);
  const int64_t owned = tickets == resources.end() ? 0 : tickets->count();
  const int64_t room = ArenaRules().Int("ticketsKept") - owned;
  // With 20 kept at most, 5 a day, 18 owned and 3 days gone, this is min(2, 15) = 2. Whoever owns
  // more than the limit has negative room and simply keeps what he has.
  const int64_t more = std::min(room, days * ArenaRules().Int("ticketsADay"));
  if (more <= 0) return;
  // No answer is under way here that could show the gift, so the push below tells the game
  // instead.
  ArenaRewardInfo unseen;
  player.Give({ResourceType, ArenaTicket, static_cast<int>(more)}, unseen);
  PushCostList push;
  Cost& cost = *push.mutable_costlist()->add_cost();
  cost.set_type(ResourceType);
  cost.set_id(ArenaTicket);
  // The new total, not the increase. It is reckoned from the number read before Give.
  cost.set_count(owned + more);
  player.PushIfHere("push.costList", push);
}

const Visit arenaVisit([](Player& player, int64_t) {
  // Goes first, so that the reset time copied next is the current one.
  Arena(player.Everybody).PassTime();
  *player.Kept<Init>().mutable_resettime() = player.Everybody.Kept<ArenaResetTime>();
  if (player.Kept<ArenaInfo>().level() > 0) BringTickets(player);
});

// --- The screen ---

ArenaInfo InfoOf(Player& player) {
  // A copy for the reply: season and defenders are kept elsewhere and are only filled in here.
  ArenaInfo info = player.Kept<ArenaInfo>();
  info.set_season(player.Everybody.Kept<ArenaSeason>().number());
  *info.mutable_defensivehero() = player.Kept<Init>().arenadefensivehero();
  return info;
}

template <class Reply>
void TellRanks(Player& player, Reply& reply) {
  *reply.mutable_arenainfo() = InfoOf(player);
  const auto ranks = Arena(player.Everybody).Ranks(player.Kept<ArenaInfo>().level());
  reply.mutable_ranklist()->Assign(ranks.begin(), ranks.end());
}

void GiveAll(const std::vector<int>& rewards, Player& player, google::protobuf::Message& reply) {
  player.GiveRewards(rewards, reply);
}

// For the first time in each league, up to one that the player has reached.
template <class Reply>
void GiveFirstRewards(Player& player, int upTo, Reply& reply) {
  // Lists the leagues already rewarded. If it holds 1 and the player reaches 3, he gets the
  // rewards of 2 and 3 now, and nothing when he comes to 3 again.
  auto& given = *player.Kept<ArenaInfo>().mutable_firstlevelrewardid();
  for (int league = 1; league <= upTo; ++league) {
    if (std::ranges::count(given, league) > 0) continue;
    given.Add(league);
    GiveAll(game::ArenaDatas[league].FirstEntryReward, player, reply);
  }
}

// What each payday since the last time has brought. The top league is entered on one.
void Pay(Player& player, ArenaInfoResponse& reply) {
  auto& waiting = *player.Kept<ArenaInfoResponse>().mutable_rewardinfo();
  for (const ArenaRewardInfo& earned : waiting) {
    ArenaRewardInfo& paid = *reply.add_rewardinfo();
    paid = earned;
    // The entry is copied for its levels and flags, but its rewards are given anew below and would
    // otherwise be listed twice.
    paid.clear_rewardlist();
    // Staying and the season are paid by the league held before the payday, first entries by the
    // one held after it.
    const game::ArenaPrototype& league = game::ArenaDatas[earned.oldlevel()];
    GiveAll(league.StayReward, player, paid);
    if (earned.isseasonreset()) GiveAll(league.SeasonReward, player, paid);
    GiveFirstRewards(player, earned.newlevel(), paid);
    for (const Reward& crown : earned.rewardlist().reward()) player.Give({crown.type(), crown.id(), 1}, paid);
  }
  waiting.Clear();
}

const Answer info(game::GetArenaInfoCommand, [](Player& player, const auto& request, auto& reply) {
  Arena arena(player.Everybody);
  arena.PassTime();
  arena.Enter(player);
  BringTickets(player);
  // If the game doesn't ask for the rewards, they go on waiting. The ranks are told last, after
  // all that can change them.
  if (request.isreward()) Pay(player, reply);
  TellRanks(player, reply);
  *reply.mutable_resettime() = player.Everybody.Kept<ArenaResetTime>();
});

const Answer kings(game::GetArenaAreaKingInfoCommand, [](Player& player, const auto&, auto& reply) {
  reply = player.Everybody.Kept<ArenaAreaKingInfo>();
});

const Answer reports(game::GetArenaBattleReportCommand, &TellKept);

const Answer setDefence(game::SetArenaDefensiveFormationCommand,
                        [](Player& player, const auto& request, auto&) {
                          for (int64_t uuid : request.herouuid()) player.FindHero(uuid);
                          if (!CanDefend(player, request.herouuid())) throw Refusal(NotEnough);
                          *player.Kept<Init>().mutable_arenadefensivehero() = request.herouuid();
                        });

const Answer look(game::LookPlayerBattleInfoCommand, [](Player& player, const auto& request, auto& reply) {
  // Scarecrows have no Player behind them, so they can't be looked at here.
  Player* other = player.Everybody.FindByUid(request.uid());
  if (!other) throw Refusal(Gone);
  AddCards(*other, DefenceOf(*other), *reply.mutable_hero());
  reply.set_rank(other->Kept<ArenaInfo>().rank());
  reply.set_targetplayerscore(other->Kept<ArenaInfo>().score());
});

// --- The way up ---

const Answer firstReward(game::ReceiveFirstArenaLevelRewardCommand,
                         [](Player& player, const auto&, auto& reply) {
                           GiveFirstRewards(player, player.Kept<ArenaInfo>().level(), reply);
                           *reply.mutable_arenainfo() = InfoOf(player);
                         });

// The opponent in a promotion battle: the strongest scarecrow of the next league.
const game::ArenaRobotPrototype& Doorkeeper(const ArenaInfo& info) {
  if (!game::ArenaPvPBattleManager::CanClimb(info)) throw Refusal(Gone);
  // Takes the first row found for that league, so the strongest scarecrow has to stand first among
  // its rows in the table.
  const auto* robot = game::ArenaRobotDatas.FindFirst(
      [&info](const game::ArenaRobotPrototype& row) { return row.RankId == info.level() + 1; });
  if (!robot) throw Refusal(Gone);
  return *robot;
}

const Answer climb(game::ArenaUpgradeLevelCommand, [](Player& player, const auto&, auto& reply) {
  const ArenaInfo& info = player.Kept<ArenaInfo>();
  reply.set_targetuid(UidOf(Doorkeeper(info)));
  *reply.mutable_arenainfo() = InfoOf(player);
});

// --- Battles ---

void AddRobot(const game::ArenaRobotPrototype& robot, BattleStartResponse& reply) {
  for (const std::string& unit : game::ArenaPvPBattleDatas[robot.PvpBattleId].Formation)
    AddEnemy(unit, robot.Level, robot.Star, reply);
}

void AddPlayer(Player& other, const google::protobuf::RepeatedField<int64_t>& squad,
               BattleStartResponse& reply) {
  AddCards(other, squad, *reply.mutable_monster());
  *reply.mutable_targetrelic() = other.Kept<Init>().relic();
}

void BeginPromotion(Player& player, BattleStartResponse& reply) {
  ArenaInfo& info = player.Kept<ArenaInfo>();
  // Paying comes last, after all that can refuse the climb. Count runs only after Begin, so limit
  // and price are reckoned from the attempts before this one.
  if (!game::ArenaPvPBattleManager::HasClimbsLeft(info)) throw Refusal(NoMoreToday);
  AddRobot(Doorkeeper(info), reply);
  player.Pay(game::ArenaPvPBattleManager::PriceToClimb(info), reply);
}

void Count(Player& player, const BattleStartRequest& begun, int battles) {
  ArenaInfo& info = player.Kept<ArenaInfo>();
  // A battle that is taken back counts -1. If the attempts were cleared at a new day in between,
  // that would give -1 in all, so the number stops at 0.
  if (begun.isupgradearena()) info.set_uplevelbattlecount(std::max(info.uplevelbattlecount() + battles, 0));
}

// Then the player may attack him in return, even if he is in another league by now.
bool HasAttacked(const Player& other, Player& player) {
  return std::ranges::any_of(player.Kept<ArenaBattleReportResponse>().report(),
                             [&](const ArenaBattleReport& report) {
                               return !report.isattack() && report.targetuid() == other.Uid();
                             });
}

void Begin(Player& player, const BattleStartRequest& request, BattleStartResponse& reply) {
  // The squad of the first battle becomes the defence, until the player chooses another one.
  auto& defence = *player.Kept<Init>().mutable_arenadefensivehero();
  if (defence.empty() && CanDefend(player, request.herouuid())) defence = request.herouuid();
  if (request.isupgradearena()) return BeginPromotion(player, reply);

  const int league = player.Kept<ArenaInfo>().level();
  Player* other = player.Everybody.FindByUid(request.targetuid());
  const auto ranks = Arena(player.Everybody).Ranks(league);
  const auto target = std::ranges::find(ranks, request.targetuid(), &ArenaRankInfo::uid);
  // Outside the top league the opponent must still hold the rank at which the player saw him:
  // chosen at 5 and now at 4, he is gone. One who isn't in the list at all can only be fought in
  // return for an attack.
  const bool isStillThere = target == ranks.end()
                                ? other && HasAttacked(*other, player)
                                : league == Arena::TopLeague || target->rank() == request.stageindex();
  // The filled rank list tells startBattle that there is no battle. No ticket has been paid yet.
  if (!isStillThere) return TellRanks(player, reply);
  player.Pay({ResourceType, ArenaTicket, 1}, reply);
  // Without a Player the target was found in the ranks, or isStillThere would be false, so target
  // can be dereferenced below.
  if (other)
    AddPlayer(*other, DefenceOf(*other), reply);
  else
    AddRobot(game::ArenaRobotDatas[game::ArenaPvPBattleManager::RobotId(target->uid())], reply);
}

void EndPromotion(Player& player, bool isWon, BattleEndResponse& reply) {
  // A reference, not a copy: level and rank read after Put are those of the new league. After a
  // defeat the old and the new score are the same.
  ArenaInfo& info = player.Kept<ArenaInfo>();
  reply.set_oldarenascore(info.rank());
  if (isWon) {
    Arena(player.Everybody).Put(player, info.level() + 1, NewcomersPlank);
    info.clear_uplevelbattlecount();
    GiveAll(game::ArenaDatas[info.level()].UpReward, player, reply);
    GiveFirstRewards(player, info.level(), reply);
  }
  reply.set_newarenascore(info.rank());
}

void End(Player& player, const BattleStartRequest& begun, const BattleEndRequest& report,
         BattleEndResponse& reply) {
  // Looked up before the outcome moves the player, so that he is paid by the league in which he
  // fought.
  const game::ArenaPrototype& league = game::ArenaDatas[player.Kept<ArenaInfo>().level()];
  // A battle that was left brings not even the reward for losing.
  if (!WasLeft(report)) GiveAll(report.iswin() ? league.WinReward : league.LoseReward, player, reply);
  if (report.iswin()) CountForTasks(player, {game::ETaskType::ArenaBattle});
  if (begun.isupgradearena()) return EndPromotion(player, report.iswin(), reply);
  // The opponent is the one named when the battle began, not one from the report.
  const Arena::Change change =
      Arena(player.Everybody).Push(player, begun.targetuid(), report.iswin(), game::TimeUtils::GetTimeMS());
  reply.set_oldarenascore(change.Old);
  reply.set_newarenascore(change.New);
}

// Without a Sweep step, sweeping an arena battle is refused.
const BattleMode arena(ARENA, {.Begin = &Begin, .Count = &Count, .End = &End});

// --- Duels, for fun ---

void BeginDuel(Player& player, const BattleStartRequest& request, BattleStartResponse& reply) {
  Player* other = player.Everybody.FindByUid(request.targetuid());
  if (!other) throw Refusal(Gone);
  AddPlayer(*other, SquadOf(*other, request.formationtype()), reply);
}

// End has to be there even though it does nothing, since it is called without a check. IsForFun
// keeps duels out of the remembered battles and the finds of events.
constexpr BattleMode::Steps duel{
    .Begin = &BeginDuel,
    .End = [](Player&, const BattleStartRequest&, const BattleEndRequest&, BattleEndResponse&) {},
    .IsForFun = true};
const BattleMode trial(TEST_BATTLE, duel);
const BattleMode friendly(TEST_FRIEND_BATTLE, duel);

}  // namespace

}  // namespace server
