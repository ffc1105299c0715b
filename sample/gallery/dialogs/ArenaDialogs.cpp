#include "arena.pb.h"
#include "battle.pb.h"
#include "features/arena/ArenaPvPBattleManager.h"
#include "features/arena/ArenaPvpBattleMainDialog.h"
#include "features/arena/ArenaPvpBattleRankLevelRewardDialog.h"
#include "features/arena/ArenaPvpLastRankDialog.h"
#include "features/arena/PvpBattleEndDialog.h"
#include "foundation/TimeUtils.h"
#include "gallery/DialogSample.h"
#include "model/PlayerData.h"

namespace gallery {

using namespace game;

namespace {

struct Person {
  const char* Name;
  int Icon, Frame, Level;
};
constexpr Person people[] = {{"Hester Brine", 2, 3, 17},      {"Bram Oatley", 3, 2, 16},
                             {"Fenja Lamp", 6, 3, 15},        {"Old Pim", 3, 2, 14},
                             {"Sally Underbridge", 4, 2, 13}, {"Barnaby Plank", 5, 2, 12}};
constexpr int ownRank = 5;

template <class Entry>
void Describe(const Person& person, Entry& entry) {
  entry.set_uid(10'000'000'000'200 + person.Level);
  entry.set_name(person.Name);
  entry.set_icon(person.Icon);
  entry.set_avatarframeid(person.Frame);
}

void AddReport(const Person& person, bool isAttack, bool isWon, int change,
               ::ArenaBattleReportResponse& reply) {
  ::ArenaBattleReport& report = *reply.add_report();
  Describe(person, report);
  report.set_targetuid(report.uid());
  report.set_isattack(isAttack);
  report.set_iswin(isWon);
  report.set_oldrank(ownRank + change);
  report.set_newrank(ownRank);
  report.set_time(TimeUtils::GetServerTimeMS() - reply.report_size() * 5'000'000);
}

ArenaPvPBattleManager& FillArena() {
  const PlayerData& player = PlayerData::Get();
  auto& arena = PlayerData::Get().Record<ArenaPvPBattleManager>();
  *arena.State = {};
  for (const Person& person : people) {
    if (arena.State->ranklist_size() == ownRank - 1) {
      ::ArenaRankInfo& own = *arena.State->add_ranklist();
      Describe({"", player.PlayerIcon, 3, 12}, own);
      own.set_uid(player.Uuid);
      own.set_name("Mara Quickwater");
    }
    Describe(person, *arena.State->add_ranklist());
    arena.State->mutable_ranklist()->rbegin()->set_level(person.Level);
  }
  for (int i = 0; i < arena.State->ranklist_size(); ++i) arena.State->mutable_ranklist(i)->set_rank(i + 1);
  ::ArenaInfo& own = *arena.State->mutable_arenainfo();
  own.set_level(4);
  own.set_rank(ownRank);
  own.set_season(3);
  constexpr int64_t day = 86'400'000;
  arena.State->mutable_resettime()->set_starttime(TimeUtils::GetServerTimeMS() + 2 * day);
  arena.State->mutable_resettime()->set_seasonstarttime(TimeUtils::GetServerTimeMS() + 9 * day);

  *arena.Reports = {};
  AddReport(people[5], true, true, 3, *arena.Reports);
  AddReport(people[3], false, false, -1, *arena.Reports);
  AddReport(people[4], false, true, 0, *arena.Reports);
  AddReport(people[0], true, false, 0, *arena.Reports);

  *arena.Kings = {};
  for (int season = 1; season <= 2; ++season) {
    ::ArenaSeasonKingInfo& kings = *arena.Kings->add_seasonkinginfo();
    kings.set_season(season);
    for (int place = 0; place < 3; ++place) Describe(people[season + place], *kings.add_kinginfo());
  }
  arena.Rival.Player = std::make_shared<::ArenaRankInfo>(arena.State->ranklist(3));
  arena.Rival.Uid = arena.Rival.Player->uid();
  return arena;
}

void AddReward(int type, int id, int count, ::RewardList& rewards) {
  ::Reward& reward = *rewards.add_reward();
  reward.set_type(static_cast<::ERewardType>(type));
  reward.set_id(id);
  reward.set_rewardcount(count);
}

constexpr int currency = 1, item = 2, gold = 2, gems = 3, coins = 1006, receipt = 3005, key = 4001,
              goldenKey = 4002;

const DialogSample<ArenaPvpBattleMainDialog> gauge([](ArenaPvpBattleMainDialog& dialog) {
  FillArena();
  dialog.OnInit();
});

const DialogSample<ArenaPvpBattleRankLevelRewardDialog> leagues(
    [](ArenaPvpBattleRankLevelRewardDialog& dialog) {
      FillArena();
      dialog.OnInit();
    });

const DialogSample<ArenaPvpLastRankDialog> season([](ArenaPvpLastRankDialog& dialog) {
  ::ArenaRewardInfo& settled = *FillArena().State->add_rewardinfo();
  settled.set_isseasonreset(true);
  settled.set_newlevel(5);
  AddReward(currency, coins, 250, *settled.mutable_rewardlist());
  AddReward(currency, gems, 50, *settled.mutable_rewardlist());
  for (int kind : {receipt, key, goldenKey}) AddReward(item, kind, 1, *settled.mutable_rewardlist());
  dialog.OnInit();
});

const DialogSample<PvpBattleWinDialog> won([](PvpBattleWinDialog& dialog) {
  FillArena();
  ::BattleEndRequest report;
  report.set_stageindex(ownRank - 1);
  ::BattleEndResponse reply;
  reply.set_oldarenascore(ownRank);
  reply.set_newarenascore(ownRank - 1);
  AddReward(currency, gold, 180, *reply.mutable_reward());
  AddReward(currency, coins, 20, *reply.mutable_reward());
  dialog.OnInit(report, reply);
});

const DialogSample<PvpBattleFailDialog> lost([](PvpBattleFailDialog& dialog) {
  FillArena();
  ::BattleEndResponse reply;
  AddReward(currency, gold, 90, *reply.mutable_reward());
  AddReward(currency, coins, 10, *reply.mutable_reward());
  dialog.OnInit(reply);
});

}  // namespace

}  // namespace gallery
