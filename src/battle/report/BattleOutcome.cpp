#include "battle/report/BattleOutcome.h"

#include "battle.pb.h"
#include "battle/sim/Stars.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "foundation/LoggerHelper.h"
#include "model/TaskProgress.h"
#include "model/UnitInventoryItem.h"

namespace game {

namespace {

::HeroBattleInfo InfoOf(const BattleInstance& battle, const UnitPrototype* unit, int64_t uuid) {
  ::HeroBattleInfo info;
  info.set_herouuid(uuid);
  info.set_heroid(unit->Id);
  info.set_death(battle.PlayerUnitDeathCountMap.ValueOr(unit, 0));
  info.set_kill(battle.PlayerUnitKillCountMap.ValueOr(unit, 0));
  info.set_harm(battle.PlayerUnitDamageCountMap.ValueOr(unit, 0));
  info.set_summon(battle.PlayerUnitSpwanMap.ValueOr(unit, 0));
  return info;
}

// The player's cards, and those whom they have summoned.
std::vector<::HeroBattleInfo> Fighters(const BattleInstance& battle, const ArmyInstance& army) {
  constexpr int64_t summoned = 1;  // in place of a card's uuid
  std::vector<::HeroBattleInfo> fighters;
  for (const auto& card : army.UnitsDatas())
    fighters.push_back(InfoOf(battle, card->Prototype(), card->Uuid));
  for (const auto& [unit, damage] : battle.PlayerUnitDamageCountMap)
    if (!army.GetUnitInventoryItemByProto(unit)) fighters.push_back(InfoOf(battle, unit, summoned));
  std::ranges::stable_sort(fighters, std::greater(), &::HeroBattleInfo::harm);
  return fighters;
}

void ReportTowers(const StageManager& stage, ::BattleUpdate& report) {
  if (const UnitInstance* tower = stage.PlayerArmy->TowerUnit()) {
    report.set_towertotalhp(tower->MaxLife());
    report.set_towerhp(tower->Life());
  }
  if (const UnitInstance* tower = stage.EnemyArmy->TowerUnit()) {
    report.set_monstertowertotalhp(tower->MaxLife());
    report.set_monstertowerhp(tower->Life());
  }
}

void ReportCounts(const BattleInstance& battle, ::BattleUpdate& report) {
  for (const auto& [unit, count] : battle.UnitKilledCountMap)
    (*report.mutable_monsterdeath())[unit->Id] = count;
  for (const auto& [item, count] : battle.PickupUnitFragmentRewards)
    (*report.mutable_monsterdebris())[item] = 1;  // whether there were any is all that counts
  for (const auto& [pot, milliseconds] : battle.PlayerResUpgradeMap) {
    ::UpgradeEnergy& upgrade = *report.add_upgradeenergy();
    upgrade.set_level(pot);
    upgrade.set_upgradetime(milliseconds);
  }
  report.set_upgradetime(battle.GameStartServerTime);
  const bool isGuildMap = battle.GuildRogueLikeBoss;
  report.set_damage(isGuildMap ? battle.GuildRogueLikeBossDamage : battle.GuildBossDamage);
  report.set_guildbosslevel(isGuildMap ? battle.GuildRogueLikeBossSoul : battle.GuildBossLv);
}

}  // namespace

::BattleUpdate ReportBattle() {
  const StageManager& stage = *StageManager::Instance();
  const ArmyInstance& army = *stage.PlayerArmy;
  ::BattleUpdate report;
  ReportTowers(stage, report);
  ReportCounts(*stage.CurrentBattle, report);
  for (::HeroBattleInfo& fighter : Fighters(*stage.CurrentBattle, army))
    *report.add_herobattleinfo() = std::move(fighter);
  report.set_endlessunitcount(army.UnitCount);
  report.set_endlessherocount(army.HeroCount);
  report.set_remainenergy(static_cast<int>(army.CurrentResources));
  return report;
}

::BattleEndRequest ReportEnd(bool isWon, const ::BattleUpdate& statistics) {
  const BattleInstance& battle = *StageManager::FindBattle();
  ::BattleEndRequest request = ReportLeft();
  request.set_iswin(isWon);
  *request.mutable_battleupdate() = statistics;
  if (HasTimeGoal(battle.Id)) request.set_battletime(static_cast<int64_t>(battle.GameDuration() * 1000.0));
  return request;
}

::BattleEndRequest ReportLeft() {
  const StageManager& stage = *StageManager::Instance();
  const BattleId& id = stage.CurrentBattle->Id;
  auto request = id.To<::BattleEndRequest>();
  request.set_instanceid(stage.InstanceID);
  request.set_isupgradearena(id.IsPromotion());
  return request;
}

void LogStatistics(const ::BattleUpdate& report) {
  const ArmyInstance& army = *StageManager::Instance()->PlayerArmy;
  for (const ::HeroBattleInfo& fighter : report.herobattleinfo()) {
    std::string name =
        (army.IsHasUnitPrototype(&Units[fighter.heroid()]) ? "" : "--召唤物 (called)") + fighter.heroid();
    LoggerHelper::Info(name + "的死亡数————" + std::to_string(fighter.death()) + " deaths");
    LoggerHelper::Info(name + "的击杀数————" + std::to_string(fighter.kill()) + " kills");
    LoggerHelper::Info(name + "的伤害总量————" + std::to_string(fighter.harm()) + " damage");
    LoggerHelper::Info(name + "的召唤数量————" + std::to_string(fighter.summon()) + " called");
  }
}

std::vector<TaskProgress> ProgressBy(const ::BattleUpdate& report, BattleType type, bool isWon) {
  std::vector<TaskProgress> progress;
  const bool isTest = type == BattleType::TestBattle || type == BattleType::TestFriendBattle;
  auto count = [&](ETaskType task, int number, const std::string& unit) {
    progress.push_back({task, number, Units[unit].IntBaseUnitId});
  };
  for (const ::HeroBattleInfo& fighter : report.herobattleinfo()) {
    if (!isTest) count(ETaskType::UnitKillCount, fighter.kill(), fighter.heroid());
    if (&fighter == &report.herobattleinfo(0)) count(ETaskType::UnitMvpCount, 1, fighter.heroid());
    if (!isWon) continue;
    count(ETaskType::UnitBattleCount, 1, fighter.heroid());
    if (type == BattleType::Arena) count(ETaskType::UnitPveWinCount, 1, fighter.heroid());
    if (type == BattleType::Tower) count(ETaskType::UnitStarTowerWinCount, 1, fighter.heroid());
  }
  if (isTest) return progress;
  for (const auto& [unit, killed] : report.monsterdeath()) count(ETaskType::KillUnitCount, killed, unit);
  return progress;
}

}  // namespace game
