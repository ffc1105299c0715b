/*
 * Decides whether one condition of a push gift holds, by comparing its integer parameters with the
 * player's records. Holds picks the check by ConditionType. The battle checks need a BattleEnd
 * trigger and a battle that fits, UpgradeStar needs its own trigger, and the rest look at the
 * records whatever the trigger was. What a parameter means depends on the type, and a list that is
 * too short throws only when the check gets as far as the absent entry.
 */
#include "boss.pb.h"
#include "dailyStory.pb.h"
#include "features/familymatters/PlayerCamps.h"
#include "features/parcels/PushGiftConditionPrototype.h"
#include "features/parcels/PushGiftPackage.h"
#include "features/passes/PlayerWarToken.h"
#include "features/shop/PlayerRecharges.h"
#include "features/somebodylarge/PlayerBoss.h"
#include "features/stairs/PlayerTower.h"
#include "features/todaystrouble/PlayerDailyStories.h"
#include "foundation/TimeUtils.h"
#include "model/ChapterData.h"
#include "model/PlayerData.h"
#include "platform/AppEventLogTraceManager.h"
#include "tower.pb.h"

namespace game {

namespace {

using Params = std::vector<int>;

// Both bounds are exclusive: {1, 10} holds from level 11 up, {2, 10} up to level 9. Another first
// value doesn't hold.
bool IsLevel(const Params& params) {
  enum { Above = 1, Below };
  const int level = PlayerData::Get().PlayerLevel();
  return params.at(0) == Above ? level > params.at(1) : params.at(0) == Below && level < params.at(1);
}

// Conditions count either the victories or the defeats of a battle.
int CountOf(int which, int victories, int defeats) {
  constexpr int ofVictories = 1;
  return which == ofVictories ? victories : defeats;
}

// The parameters are chapter, area, stage, which count, and its exact value. {2, 1, 3, 2, 4} holds
// after the fourth defeat on that stage, but no longer after the fifth.
bool IsStageCounted(const Params& params, const BattleId& battle) {
  if (battle != BattleId{BattleType::Story, params.at(0), params.at(1), params.at(2)}) return false;
  auto stage = PlayerData::Get().GetLevelById(battle.ChapterId, battle.AreaId, battle.StageId);
  return stage && CountOf(params.at(3), stage->WinCount, stage->LostCount) == params.at(4);
}

bool IsDailyCounted(const Params& params, const BattleId& battle) {
  if (battle.Type != BattleType::DailyStory || battle.ChapterId != params.at(0)) return false;
  const ::DailyStoryInfo* today =
      PlayerData::Get().Record<PlayerDailyStories>().FindDailyStory(battle.ChapterId);
  return today && CountOf(params.at(1), today->wincount(), today->failcount()) == params.at(2);
}

// The level comes from the boss record; of the battle only its type is compared.
bool IsBossCounted(const Params& params, const BattleId& battle) {
  const auto& boss = PlayerData::Get().Record<PlayerBoss>().BossActivityData;
  return battle.Type == BattleType::Boss && boss && boss->level() == params.at(0) &&
         CountOf(params.at(1), boss->wincount(), boss->failcount()) == params.at(2);
}

bool IsCampCounted(const Params& params, const BattleId& battle) {
  if (battle != BattleId{BattleType::CampChallenge, params.at(0), params.at(1)}) return false;
  const auto* level =
      PlayerData::Get().Record<PlayerCamps>().GetCampLevelById(battle.ChapterId, battle.AreaId);
  // A lower bound, unlike the exact counts of the other battles: {1, 6, 2, 2} still holds after
  // the third defeat.
  return level && CountOf(params.at(2), level->WinCount, level->LostCount) >= params.at(3);
}

bool IsTowerCounted(const Params& params, const BattleId& battle) {
  constexpr int byFloor = 1;
  const auto& tower = PlayerData::Get().Record<PlayerTower>().TowerActivityData;
  if (battle.Type != BattleType::Tower || !tower) return false;
  // By floor, the level in the record is compared and not the floor in the battle id, and the
  // third parameter isn't read. With another second parameter the defeats must match the third.
  return params.at(1) == byFloor ? tower->level() == params.at(0) : tower->failcount() == params.at(2);
}

bool IsHereForLongerThan(int seconds) {
  const int since = AppEventLogTraceManager::FirstLaunchTime();
  // A first launch time below 1 means that it isn't known, and then nobody has been here for long.
  return since >= 1 && TimeUtils::GetTime() - since > seconds;
}

bool IsBoughtMoreThan(int times, int product) {
  auto bought = PlayerData::Get().Record<PlayerRecharges>().GetRechargeDataById(product);
  return bought && bought->BuyCount > times;
}

}  // namespace

bool PushGiftConditionPrototype::Holds(const PushGiftTrigger& trigger) const {
  PlayerData& player = PlayerData::Get();
  const bool isBattle = trigger.Type == PushGiftTrigger::BattleEnd;
  switch (ConditionType) {
    using enum EPushContidtionType;
    case CONNECTOR_LEVEL:
      return IsLevel(Params);
    case MAIN_STORY_RESULT:
      return isBattle && IsStageCounted(Params, trigger.Battle);
    case DAILY_STORY_RESULT:
      return isBattle && IsDailyCounted(Params, trigger.Battle);
    case BOSS_RESULT:
      return isBattle && IsBossCounted(Params, trigger.Battle);
    case CAMP_CHALLENGE_RESULT:
      return isBattle && IsCampCounted(Params, trigger.Battle);
    case TOTAL_RECHARGE:
      return player.Record<PlayerRecharges>().TotalRecharge > Params.at(0);
    case REGIST_TIME:
      return IsHereForLongerThan(Params.at(0));
    case HAS_TOKEN:
      // {1} asks for a player whose token is paid, {0} for one whose token is not.
      return player.Record<PlayerWarToken>().IsRecharge == (Params.at(0) >= 1);
    case TOKEN_LEVEL:
      return player.Record<PlayerWarToken>().CurLevel >= Params.at(0);
    case TOWER_RESULT:
      return isBattle && IsTowerCounted(Params, trigger.Battle);
    case GIFT_BUY_TIMES:
      // The table puts the product first and the count second, the other way round from the
      // function.
      return IsBoughtMoreThan(Params.at(1), Params.at(0));
    case UpgradeStar:
      return trigger.Type == PushGiftTrigger::UpgradeStar && trigger.BaseUnitId == Params.at(0) &&
             trigger.Star == Params.at(1);
  }
  // Reached by a row without a conditionType, since the named values start at 1.
  return false;
}

}  // namespace game
