#include "features/familymatters/PlayerCamps.h"

#include "battle/sim/UnitEnums.h"
#include "camp.pb.h"
#include "data/SystemPrototype.h"
#include "features/familymatters/CampChallengePrototype.h"
#include "foundation/LoggerHelper.h"
#include "foundation/TimeUtils.h"
#include "model/DailyReset.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/UnLockManager.h"
#include "settings/SettingUtil.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

PlayerCamps& Camps() {
  return PlayerData::Get().Record<PlayerCamps>();
}

// Nobody asks before the player has looked.
const DailyReset newDay([] {
  SettingUtil::SetIsFirstCampActivityDataCount(1);
  if (Camps().CampActivityData) CampInfoCommand.Fetch();
});

// Until the player has looked, once in each run and each day.
const RedPointCondition battlesLeft(RedPointFunctionBranch::IsHasCampActivityDataCount, [] {
  const auto& today = Camps().CampActivityData;
  return today && UnLockManager::IsFunctionOpen(FunctionType::CAMP_CHALLENGE) &&
         SettingUtil::GetIsFirstCampActivityDataCount() == 1 &&
         std::ranges::any_of(today->campinfo(), [](const ::CampInfo& camp) {
           return Camps().CampBattlesLeft(camp.campid()) == PlayerCamps::CampBattlesADay();
         });
});
const LoginStep firstLook(LoginStep::FirstLogin, [](PlayerData&, const ::Init&) {
  SettingUtil::SetIsFirstCampActivityDataCount(1);
});

}  // namespace

const Command<Nothing, CampInfoResponse> CampInfoCommand("camp.info", [](const auto& reply) {
  Camps().CampActivityData = std::make_shared<::CampInfoResponse>(reply);
  Camps().UpdateCampInfo(reply.campinfo());
});
const Command<ReceiveCampLevelRewardRequest, ReceiveCampLevelRewardResponse> ReceiveCampLevelRewardCommand(
    "camp.receiveLevelReward",
    [](const auto& reply) { RewardManager::HandleRewardList(reply.rewardlist()); });

void PlayerCamps::UpdateCampInfo(const Messages<::CampInfo>& camps) {
  for (const ::CampInfo& camp : camps) {
    if (camp.campid() <= 0) {
      LoggerHelper::Error("Try Build campInfo but Proto Data Invalid. " + camp.ShortDebugString());
      continue;
    }
    m_Levels[{camp.campid(), camp.camplevel()}] = {camp.isopen(), camp.wincount(), camp.failcount()};
    if (!CampActivityData) continue;
    for (::CampInfo& known : *CampActivityData->mutable_campinfo())
      if (known.campid() == camp.campid()) known = camp;
  }
}

const CampLevelData* PlayerCamps::GetCampLevelById(int campId, int level) const {
  return m_Levels.Find({campId, level});
}

const ::CampInfo* PlayerCamps::FindCamp(int id) const {
  if (!CampActivityData) return nullptr;
  for (const ::CampInfo& camp : CampActivityData->campinfo())
    if (camp.campid() == id) return &camp;
  return nullptr;
}

// Sundays are the seventh day.
bool PlayerCamps::IsOpenAt(int id, int64_t time) {
  const int day = TimeUtils::GetDateTimeByStamp(time).DayOfWeek();
  return std::ranges::count(CampChallengeDatas[id].OpenDays, day == 0 ? 7 : day) > 0;
}

int64_t PlayerCamps::OpensAt(int id) const {
  if (!CampActivityData) return 0;
  constexpr int64_t day = 24 * 3'600'000;
  const int64_t tomorrow = CampActivityData->nextresettime();
  for (int64_t time = tomorrow; time < tomorrow + 7 * day; time += day)
    if (IsOpenAt(id, time)) return time;
  return 0;
}

int PlayerCamps::CampBattlesLeft(int id) const {
  const ::CampInfo* camp = FindCamp(id);
  return camp && camp->isopen() && !IsAllWon(id) ? std::max(CampBattlesADay() - camp->battlecount(), 0) : 0;
}

bool PlayerCamps::IsAllWon(int id) const {
  const ::CampInfo* camp = FindCamp(id);
  return camp && camp->camplevel() > TopCampFloor();
}

int PlayerCamps::CampBattlesADay() {
  constexpr int row = 17;
  return SystemPara(row);
}

Race PlayerCamps::RaceOfCamp(int id) {
  constexpr Race races[] = {Race::None, Race::human, Race::evil, Race::elf, Race::orc};
  return id > 0 && id < static_cast<int>(std::size(races)) ? races[id] : Race::None;
}

int PlayerCamps::TopCampFloor() {
  constexpr int row = 72;
  return SystemPara(row);
}

}  // namespace game
