/*
 * Ties the boss battle into the game through two constants: a door that opens the dialog once
 * today's state is known, and a BattleMode that supplies the rules, the texts and what follows a
 * battle. They share the BossActivityData in the player's record. Replies to a finished or swept
 * battle replace it, and the news mark, the count of battles left and the refusal are read from
 * it.
 */
#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/driver/StageManager.h"
#include "boss.pb.h"
#include "engine/core/Format.h"
#include "features/challenges/ModeCommands.h"
#include "features/somebodylarge/BossBattleReadDialog.h"
#include "features/somebodylarge/BossLevelPrototype.h"
#include "features/somebodylarge/PlayerBoss.h"
#include "foundation/NumberTexts.h"
#include "model/PlayerData.h"
#include "model/TaskProgress.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"

namespace game {

namespace {

PlayerBoss& Large() {
  return PlayerData::Get().Record<PlayerBoss>();
}

void OpenLarge() {
  DialogManager::ForceDialog<BossBattleReadDialog>();
}

// He has left something for the player.
bool IsAnythingToClaim() {
  // The level is the size he comes in next, so one less has been beaten. At level 3 with one
  // reward taken, 2 > 1 is news. Before the server has told, there is none.
  const auto& today = Large().BossActivityData;
  return today && today->level() - 1 > today->receivelevel_size();
}

const FeatureDoor door("BOSS",
                       [] { WhenTodayIsKnown(Large().BossActivityData, GetBossInfoCommand, &OpenLarge); },
                       {.HasNews = &IsAnythingToClaim});

const AbstractBattlePrototype* FindRow(const BattleId& id) {
  return BossLevelDatas.Find(id.ChapterId);
}

std::string BattlesLeft(const BattleId&) {
  return engine::Format("{0} / {1}", Large().BossBattlesLeft(), PlayerBoss::BossBattlesADay());
}

std::vector<int> MeantFor(const BattleId& id) {
  return BossLevelDatas[id.ChapterId].MeantFor;
}

Refusal WhyNot(const BattleId&) {
  return Large().BossBattlesLeft() > 0 ? "" : NoBattlesLeft;
}

// Serves the end of a battle and a sweep alike. A reply without bossinfo leaves the state as it
// was.
template <class Reply>
void Update(const Reply& reply) {
  if (reply.has_bossinfo()) Large().BossActivityData = std::make_shared<::BossInfoResponse>(reply.bossinfo());
}

std::vector<BattleScore> Scores() {
  const BattleInstance& battle = *StageManager::FindBattle();
  const BossLevelPrototype& row = BossLevelDatas[battle.Id.ChapterId];
  int64_t damage = 0;
  for (const auto& [unit, amount] : battle.PlayerUnitDamageCountMap) damage += amount;
  // The sum may exceed what he had: 1200 dealt to a boss with 1000 is shown as 1000.
  return {{"Battle/Win/BossLevel", std::to_string(row.Level)},
          {"Battle/Win/BossStars", std::to_string(row.Stars)},
          {"Battle/Win/Damage", HandleCountNum(std::min(damage, row.BossHp), 2, true)}};
}

// No tower stands behind him.
ArmyInstance* FindLoser(const StageManager& stage) {
  // He loses once his army has no units left; until then nullptr names no loser.
  return stage.EnemyArmy->Units().empty() ? stage.EnemyArmy.Get() : nullptr;
}

const BattleMode boss(BattleType::Boss,
                      {.Rules = {.Row = &FindRow, .TimeLimit = &BattleMode::FourMinutes, .Loser = &FindLoser},
                       .Title = [](const BattleId&) -> std::string { return "Battle/Boss/Title"; },
                       .Note = &BattlesLeft,
                       .MeantFor = &MeantFor,
                       .WhyNot = &WhyNot,
                       .Task = ETaskType::BattleBoss,
                       .Scores = &Scores,
                       .AutoPlay = AutoPlay::Never,
                       .End = [](const auto&, const auto& reply) { Update(reply); },
                       .Sweep = &Update,
                       .Return = [](const BattleId&) { FeatureDoor::Enter("BOSS"); }});

}  // namespace

}  // namespace game
