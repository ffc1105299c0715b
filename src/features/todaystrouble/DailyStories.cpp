/*
 * Ties the daily story battles into the game: a door that opens their dialog, and a BattleMode
 * whose functions give the enemies, rewards, refusals and the way back. What depends on the day is
 * looked up in PlayerDailyStories by chapter. The reply at the end of a battle goes back into that
 * record through UpdateToday, so the next question sees the new counts.
 */
#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "dailyStory.pb.h"
#include "engine/core/Format.h"
#include "features/challenges/MonsterCards.h"
#include "features/todaystrouble/DailyBattleDialog.h"
#include "features/todaystrouble/DailyPvePrototype.h"
#include "features/todaystrouble/PlayerDailyStories.h"
#include "features/worldmap/BigMapView.h"
#include "features/worldmap/Lobby.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/TransitionEffectManager.h"

namespace game {

std::vector<StoryEnemy> DailyEnemies(const DailyPvePrototype& trouble, int level, int stars) {
  const int above =
      trouble.LevelsAbove + static_cast<int>(trouble.LevelsForStar * static_cast<float>(stars - 1));
  // A negative LevelsAbove could take a weak squad's enemies below level 1, hence the lower bound.
  return EqualEnemies(trouble.AreaIndex, std::max(level + above, 1), stars);
}

std::vector<StoryEnemy> DailyEnemies(const ::DailyStoryInfo& today) {
  // The enemies start at level 1 with one star, and the server's lists overwrite them by position.
  // A list that is too short leaves the rest as they are: three enemies with levels 12 and 14 and
  // a single star value of 2 become 12 with 2 stars, 14 with 1, and 1 with 1.
  std::vector<StoryEnemy> enemies = EqualEnemies(DailyPveDatas[today.chapterid()].AreaIndex, 1, 1);
  for (int i = 0; i < static_cast<int>(enemies.size()); ++i) {
    if (i < today.level_size()) enemies[i].Level = today.level(i);
    if (i < today.star_size()) enemies[i].Star = today.star(i);
  }
  return enemies;
}

namespace {

const FeatureDoor door("DAILY_PVE", [] { DialogManager::PopDialog<DailyBattleDialog>()->OnInit(); });

// The chapter's row leads to the battle through AreaIndex. An unknown chapter gives nullptr.
const AbstractBattlePrototype* FindRow(const BattleId& id) {
  const DailyPvePrototype* row = DailyPveDatas.Find(id.ChapterId);
  return row ? PvEBattles.Find(row->AreaIndex) : nullptr;
}

std::vector<std::shared_ptr<HeroData>> Enemies(const BattleId& id) {
  const ::DailyStoryInfo* today = PlayerData::Get().Record<PlayerDailyStories>().FindDailyStory(id.ChapterId);
  if (!today) return {};
  return MonsterCards{DailyEnemies(*today)}.Make();
}

// Follows from the battles lost in this chapter today, and is 0 for a chapter that isn't there.
int Help(const BattleId& id) {
  const ::DailyStoryInfo* today = PlayerData::Get().Record<PlayerDailyStories>().FindDailyStory(id.ChapterId);
  return today ? ChallengeHelpAfter(today->failcount()) : 0;
}

// With 3 battles a day and 1 fought this reads "2 / 3"; a chapter that isn't there today reads "0
// / 3".
std::string BattlesLeft(const BattleId& id) {
  return engine::Format("{0} / {1}",
                        PlayerData::Get().Record<PlayerDailyStories>().DailyBattlesLeft(id.ChapterId),
                        PlayerDailyStories::DailyBattlesADay());
}

Refusal WhyNot(const BattleId& id) {
  const auto& stories = PlayerData::Get().Record<PlayerDailyStories>();
  // No battles left can mean two things. With 3 a day, three wins give the first refusal; two wins
  // and a loss give NoBattlesLeft, and so does a chapter that isn't there today.
  if (stories.DailyBattlesLeft(id.ChapterId) == 0) {
    const ::DailyStoryInfo* today = stories.FindDailyStory(id.ChapterId);
    const bool isAllWon = today && today->wincount() >= PlayerDailyStories::DailyBattlesADay();
    return isAllWon ? "Error/67" : NoBattlesLeft;
  }
  // Battles are left at this point, so CanFight can only fail for want of a card that may join.
  return stories.CanFight(id.ChapterId) ? "" : "Campaign/Daily/AllTired";
}

bool MayJoin(const BattleId& id, const HeroData& card) {
  return PlayerData::Get().Record<PlayerDailyStories>().MayJoin(id.ChapterId, card);
}

std::vector<RewardData> Rewards(const BattleId& id) {
  return RewardManager::GetRewardDatas(DailyPveDatas[id.ChapterId].StarsRewards);
}

int64_t Tomorrow(const BattleId&) {
  const auto& today = PlayerData::Get().Record<PlayerDailyStories>().DailyActivityData;
  // 0 until the server has told of today.
  return today ? today->nextresettime() : 0;
}

void UpdateToday(const ::BattleEndRequest&, const ::BattleEndResponse& reply) {
  PlayerData::Get().Record<PlayerDailyStories>().UpdateDailyStoryInfo(reply.dailystoryinfo());
}

void ReturnToMap(const BattleId&) {
  if (!Lobby::IsMap()) TransitionEffectManager::ChangeState<BigMapState>();
}

// Designated initializers must keep the order in which the fields are declared, so a new entry has
// to go in its proper place.
const BattleMode daily(BattleType::DailyStory, {.Rules = {.Row = &FindRow},
                                                .Note = &BattlesLeft,
                                                .RenewedAt = &Tomorrow,
                                                .Enemies = &Enemies,
                                                .Help = &Help,
                                                .Rewards = &Rewards,
                                                .WhyNot = &WhyNot,
                                                .MayJoin = &MayJoin,
                                                .StaysHome = "Squad/StayHome/Tired",
                                                .Task = ETaskType::BattleDaily,
                                                .End = &UpdateToday,
                                                .Return = &ReturnToMap});

}  // namespace

}  // namespace game
