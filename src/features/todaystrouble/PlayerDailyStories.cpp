/*
 * Keeps what the server tells of today's chapters, and answers from it how many battles are left
 * and who may fight them. The fetch at login and on each new day ends in LoadDailyStoryInfo, the
 * end of a battle in UpdateDailyStoryInfo, and both then load the formations again. Until the
 * first reply DailyActivityData is null: no chapter is found, no battles are left and nobody is
 * banned.
 */
#include "features/todaystrouble/PlayerDailyStories.h"

#include "battle/sim/UnitPrototype.h"
#include "dailyStory.pb.h"
#include "data/SystemPrototype.h"
#include "features/todaystrouble/DailyPvePrototype.h"
#include "model/FeatureFetch.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "settings/SettingKeys.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

PlayerDailyStories& Stories() {
  return PlayerData::Get().Record<PlayerDailyStories>();
}

const FeatureFetch today(
    FunctionType::DAILY_PVE, [] { GetDailyStoryInfoCommand.Fetch(); }, FeatureFetch::AtLoginAndEachDay);

const RedPointCondition battlesLeft(RedPointFunctionBranch::IsHasDailyActivityDataCount, [] {
  const auto& today = Stories().DailyActivityData;
  return today && UnLockManager::IsFunctionOpen(FunctionType::DAILY_PVE) &&
         std::ranges::any_of(today->dailystoryinfo(), [](const ::DailyStoryInfo& chapter) {
           return Stories().CanFight(chapter.chapterid());
         });
});

// Goes through all chapters, not just the one that changed, because a card used in one is banned
// from the others too.
void ReloadDailyFormations() {
  for (const DailyPvePrototype& chapter : DailyPveDatas)
    PlayerData::Get().OnLoadModeFormation(EPlayerSettingKey::DailyBattle, chapter.Id);
}

}  // namespace

const Command<Nothing, GetDailyStoryInfoResponse> GetDailyStoryInfoCommand(
    "daily.info", [](const auto& reply) { Stories().LoadDailyStoryInfo(reply); });

void PlayerDailyStories::LoadDailyStoryInfo(const ::GetDailyStoryInfoResponse& chapters) {
  // A new object takes the place of the old one, so a pointer from FindDailyStory must not be kept
  // across this call.
  DailyActivityData = std::make_shared<::GetDailyStoryInfoResponse>(chapters);
  ReloadDailyFormations();
}

void PlayerDailyStories::UpdateDailyStoryInfo(const ::DailyStoryInfo& chapter) {
  if (!DailyActivityData) return;
  // Only a chapter already known is replaced; one that isn't in today's list is not added.
  for (::DailyStoryInfo& known : *DailyActivityData->mutable_dailystoryinfo())
    if (known.chapterid() == chapter.chapterid()) known = chapter;
  ReloadDailyFormations();
}

bool PlayerDailyStories::IsBannedToday(int64_t heroUuid) const {
  return DailyActivityData &&
         std::ranges::any_of(DailyActivityData->dailystoryinfo(), [&](const ::DailyStoryInfo& chapter) {
           return std::ranges::count(chapter.herouuid(), heroUuid) > 0;
         });
}

bool PlayerDailyStories::MayJoin(int chapter, const HeroData& card) const {
  // An empty list lets any unit in. The ban for today holds in either case.
  const std::vector<int>& allowed = DailyPveDatas[chapter].AvailableUnitList;
  return !IsBannedToday(card.Uuid) &&
         (allowed.empty() || std::ranges::count(allowed, card.UnitProto->IntBaseUnitId) > 0);
}

bool PlayerDailyStories::CanFight(int chapter) const {
  // Towers don't count: a player whose only free cards are towers can't fight.
  return DailyBattlesLeft(chapter) > 0 &&
         std::ranges::any_of(PlayerData::Get().HeroDic().Values(),
                             [&](const auto& card) { return !card->IsTower() && MayJoin(chapter, *card); });
}

const ::DailyStoryInfo* PlayerDailyStories::FindDailyStory(int chapter) const {
  if (!DailyActivityData) return nullptr;
  for (const ::DailyStoryInfo& known : DailyActivityData->dailystoryinfo())
    if (known.chapterid() == chapter) return &known;
  return nullptr;
}

int PlayerDailyStories::DailyBattlesADay() {
  constexpr int row = 22;
  return SystemPara(row);
}

int PlayerDailyStories::DailyBattlesLeft(int chapter) const {
  const ::DailyStoryInfo* today = FindDailyStory(chapter);
  // With 3 battles a day and 2 fought, 1 is left. A count above the limit gives 0, not a negative
  // number, and so does an unknown chapter.
  return today ? std::max(DailyBattlesADay() - today->battlecount(), 0) : 0;
}

}  // namespace game
