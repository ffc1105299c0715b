/*
 * Answers how many battles are left, which levels are paid and what is known of each chapter or
 * camp, from the states the server has sent. Those states are none at first, and the methods then
 * answer 0, false or null, or leave the update out. Updates write into the stored messages, so
 * whoever shares a pointer sees the change too. Most limits come from SystemPara by row number,
 * those for endless and funny battles from their own tables.
 */
#include "features/challenges/PlayerModes.h"

#include "battle/sim/UnitEnums.h"
#include "boss.pb.h"
#include "camp.pb.h"
#include "dailyStory.pb.h"
#include "data/SystemPrototype.h"
#include "endless.pb.h"
#include "features/familymatters/PlayerCamps.h"
#include "features/houserules/FunnyChallengePrototype.h"
#include "features/longwayround/EndLessModePrototype.h"
#include "features/somebodylarge/BossLevelPrototype.h"
#include "features/todaystrouble/DailyPvePrototype.h"
#include "funny.pb.h"
#include "model/PlayerData.h"
#include "settings/SettingKeys.h"
#include "tower.pb.h"

namespace game {

static void ReloadDailyFormations() {
  // One formation for each chapter in the table, also for chapters that aren't in today's state.
  for (const DailyPvePrototype& chapter : DailyPveDatas)
    PlayerData::Get().OnLoadModeFormation(EPlayerSettingKey::DailyBattle, chapter.Id);
}

void PlayerModes::LoadDailyStoryInfo(const ::GetDailyStoryInfoResponse& chapters) {
  // Stored before the formations are loaded, so that IsBannedToday already answers by the new
  // state.
  DailyActivityData = std::make_shared<::GetDailyStoryInfoResponse>(chapters);
  ReloadDailyFormations();
}

void PlayerModes::UpdateDailyStoryInfo(const ::DailyStoryInfo& chapter) {
  if (!DailyActivityData) return;
  // Replaces a chapter that is already known; one that isn't in the list is not added.
  for (::DailyStoryInfo& known : *DailyActivityData->mutable_dailystoryinfo())
    if (known.chapterid() == chapter.chapterid()) known = chapter;
  ReloadDailyFormations();
}

// A hero used in one chapter is banned in all of them, as the lists of all chapters are searched.
bool PlayerModes::IsBannedToday(int64_t heroUuid) const {
  return DailyActivityData &&
         std::ranges::any_of(DailyActivityData->dailystoryinfo(), [&](const ::DailyStoryInfo& chapter) {
           return std::ranges::count(chapter.herouuid(), heroUuid) > 0;
         });
}

// Points into DailyActivityData, so it holds only as long as that message does.
const ::DailyStoryInfo* PlayerModes::FindDailyStory(int chapter) const {
  if (!DailyActivityData) return nullptr;
  for (const ::DailyStoryInfo& known : DailyActivityData->dailystoryinfo())
    if (known.chapterid() == chapter) return &known;
  return nullptr;
}

int PlayerModes::DailyBattlesADay() {
  constexpr int row = 22;
  return SystemPara(row);
}

int PlayerModes::DailyBattlesLeft(int chapter) const {
  const ::DailyStoryInfo* today = FindDailyStory(chapter);
  // Kept from going below 0: with 3 battles a day and a count of 4, it is 0 and not -1.
  return today ? std::max(DailyBattlesADay() - today->battlecount(), 0) : 0;
}

int PlayerModes::BossBattlesADay() {
  constexpr int row = 14;
  return SystemPara(row);
}

int PlayerModes::BossBattlesLeft() const {
  return BossActivityData ? std::max(BossBattlesADay() - BossActivityData->bosscount(), 0) : 0;
}

int PlayerModes::NextBoss(const ::BossInfoResponse& today) {
  // Takes the levels to be numbered from 1 without gaps, so that the table's size is also the last
  // level. With 10 rows, level 11 becomes 10.
  return std::min(today.level(), static_cast<int>(BossLevelDatas.Size()));
}

int PlayerModes::EndlessBattlesADay() {
  return EndLessModeDatas[1].BattleLimit;
}

int PlayerModes::EndlessBattlesLeft() const {
  return EndLessActivityData ? std::max(EndlessBattlesADay() - EndLessActivityData->battlecount(), 0) : 0;
}

int PlayerModes::FunnyBattlesLeft() const {
  if (!FunnyActivityData) return 0;
  // The limit belongs to the current challenge, so it can change with funnyid.
  const int aDay = FunnyChallengeDatas[FunnyActivityData->funnyid()].BattleCount;
  return std::max(aDay - FunnyActivityData->battlecount(), 0);
}

// Paid are the levels below curlevel, and those up to rewardlevel. With both at 3, level 3 isn't
// below curlevel but still counts as paid.
bool PlayerModes::IsFunnyLevelPaid(int level) const {
  return FunnyActivityData &&
         (level < FunnyActivityData->curlevel() || level <= FunnyActivityData->rewardlevel());
}

// Tasks are matched by taskindex; one that isn't in the list is dropped.
void PlayerModes::UpdateFunnyTask(const ::FunnyTaskInfo& task) {
  if (!FunnyActivityData) return;
  for (::FunnyTaskInfo& known : *FunnyActivityData->mutable_funnytask())
    if (known.taskindex() == task.taskindex()) known = task;
}

int PlayerModes::TopFloor() {
  constexpr int row = 73;
  return SystemPara(row);
}

int PlayerModes::FloorThatOpensTheCamps() {
  constexpr int row = 39;
  return SystemPara(row);
}

// Adds to the ids already received, and does nothing while there is no tower state.
void PlayerModes::OnUpdateTowerDataReceiveId(int id) {
  if (TowerActivityData) TowerActivityData->add_receiveid(id);
}

void PlayerModes::UpdateCampInfo(const Messages<::CampInfo>& camps) {
  for (const ::CampInfo& camp : camps) {
    // PlayerCamps hears of each camp even while CampActivityData is none; only the copy kept here
    // has to wait for it.
    PlayerData::Get().Record<PlayerCamps>().UpdateCampInfo(camp);
    if (!CampActivityData) continue;
    for (::CampInfo& known : *CampActivityData->mutable_campinfo())
      if (known.campid() == camp.campid()) known = camp;
  }
}

const ::CampInfo* PlayerModes::FindCamp(int id) const {
  if (!CampActivityData) return nullptr;
  for (const ::CampInfo& camp : CampActivityData->campinfo())
    if (camp.campid() == id) return &camp;
  return nullptr;
}

int PlayerModes::CampBattlesLeft(int id) const {
  const ::CampInfo* camp = FindCamp(id);
  // A closed camp has none left, however few battles were fought there.
  return camp && camp->isopen() ? std::max(CampBattlesADay() - camp->battlecount(), 0) : 0;
}

Race PlayerModes::RaceOfCamp(int id) {
  constexpr Race races[] = {Race::None, Race::human, Race::evil, Race::elf, Race::orc};
  // The id is the index: 1 is human and 4 is orc. 0, negative ids and those from 5 on give None
  // instead of reading outside the array.
  return id > 0 && id < static_cast<int>(std::size(races)) ? races[id] : Race::None;
}

int PlayerModes::CampBattlesADay() {
  constexpr int row = 17;
  return SystemPara(row);
}

int PlayerModes::TopCampFloor() {
  constexpr int row = 72;
  return SystemPara(row);
}

}  // namespace game
