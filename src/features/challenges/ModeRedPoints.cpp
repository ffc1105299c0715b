/*
 * Decides when the challenge modes show a red point, for rewards to fetch and for battles left
 * today. Each condition is worked out from PlayerModes when it is asked, and a mode whose state is
 * still none shows nothing. The points for camps and endless battles also depend on a setting that
 * the login sets to 1.
 */
#include "camp.pb.h"
#include "dailyStory.pb.h"
#include "endless.pb.h"
#include "features/challenges/PlayerModes.h"
#include "funny.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "settings/SettingUtil.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

using Branch = RedPointFunctionBranch;

const PlayerModes& Modes() {
  return PlayerData::Get().Record<PlayerModes>();
}

// Three rewards can wait: for taking part, for a first win, and for levels. With rewardlevel 2, a
// curlevel of 3 has nothing new, but 4 means that level 3 is done and not yet paid.
const RedPointCondition funnyReward(Branch::IsHasFunnyBattleReward, [] {
  const auto& funny = Modes().FunnyActivityData;
  return funny && ((!funny->isreceiveparticipate() && funny->battlecount() > 0) ||
                   (!funny->isreceivewinreward() && funny->wincount() > 0) ||
                   funny->curlevel() > funny->rewardlevel() + 1);
});

// --- Battles that are left for today ---

const RedPointCondition funnyBattles(Branch::IsHasFunnyActivityDataCount, [] {
  // Needs no check for missing data, since FunnyBattlesLeft is 0 without it.
  return UnLockManager::IsFunctionOpen(FunctionType::LOCKED_POWER) && Modes().FunnyBattlesLeft() > 0;
});

// One chapter with a battle left is enough.
const RedPointCondition dailyBattles(Branch::IsHasDailyActivityDataCount, [] {
  const auto& daily = Modes().DailyActivityData;
  return daily && UnLockManager::IsFunctionOpen(FunctionType::DAILY_PVE) &&
         std::ranges::any_of(daily->dailystoryinfo(), [](const ::DailyStoryInfo& chapter) {
           return Modes().DailyBattlesLeft(chapter.chapterid()) > 0;
         });
});

const RedPointCondition bossBattles(Branch::IsHasBossActivityDataCount, [] {
  return UnLockManager::IsFunctionOpen(FunctionType::BOSS) && Modes().BossBattlesLeft() > 0;
});

// Of some only until the player has looked, once in each run.
const LoginStep firstLook(LoginStep::FirstLogin, [](PlayerData&, const ::Init&) {
  SettingUtil::SetIsFirstArenaActivityDataCount(1);
  SettingUtil::SetIsFirstCampActivityDataCount(1);
  SettingUtil::SetIsFirstEndlessActivityDataCount(1);
});

// Only an open camp without a battle today counts. After the first battle there it no longer does,
// even if CampBattlesLeft is above 0.
const RedPointCondition campBattles(Branch::IsHasCampActivityDataCount, [] {
  const auto& camps = Modes().CampActivityData;
  return camps && UnLockManager::IsFunctionOpen(FunctionType::CAMP_CHALLENGE) &&
         SettingUtil::GetIsFirstCampActivityDataCount() == 1 &&
         std::ranges::any_of(camps->campinfo(),
                             [](const ::CampInfo& camp) { return camp.isopen() && camp.battlecount() == 0; });
});
const RedPointCondition endlessBattles(Branch::IsHasEndlessActivityDataCount, [] {
  const auto& endless = Modes().EndLessActivityData;
  return endless && UnLockManager::IsFunctionOpen(FunctionType::ENDLESS) && endless->battlecount() == 0 &&
         SettingUtil::GetIsFirstEndlessActivityDataCount() == 1;
});

}  // namespace

}  // namespace game
