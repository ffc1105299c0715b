/*
 * Holds the player's progress through the story as chapters, areas and levels nested in
 * m_ChapterDic. Login and battle results both pass through UpdateStage, which creates what is
 * missing and updates what is there. The functions under "Asking" read that tree and the two
 * chapter numbers, and change nothing.
 */
#include "foundation/LoggerHelper.h"
#include "init.pb.h"
#include "model/ChapterData.h"
#include "model/LoginStep.h"
#include "model/MainStoryPrototype.h"
#include "model/PlayerData.h"
#include "model/TaskProgress.h"
#include "model/UnLockManager.h"
#include "model/UnlockPrototype.h"
#include "settings/SettingUtil.h"

namespace game {

const LoginStep story(LoginStep::EachLogin,
                      [](PlayerData& player, const ::Init& state) { player.LoadPlayerLevelList(state); });

void PlayerData::LoadPlayerLevelList(const ::Init& state) {
  // This must be read before the stages are added, as they fill the dictionary. Only the first
  // login moves the player to the newest chapter; a later one leaves CurChapterID where it was.
  const bool isFirstLogin = m_ChapterDic.IsEmpty();
  for (const ::StoryInfo& stage : state.story()) UpdateStage(stage);
  for (const ::StoryStarReward& received : state.storystarreward()) {
    auto chapter = GetChapterDataById(received.chapterid());
    // Chapters come into being through their stages, so the stages must be loaded first, or the
    // received rewards would be skipped here.
    if (!chapter) continue;
    chapter->HasReceivedReward.clear();
    // The server counts the rewards from 1, this list from 0.
    for (int number : received.index()) chapter->HasReceivedReward.push_back(number - 1);
  }
  CurMaxChapterID = std::max(state.curchapterid(), 1);
  if (isFirstLogin) CurChapterID = CurMaxChapterID;
  InvokeOnPlayerDataChanged(PlayerDataKey::Level);
}

// Finds new features by comparing before and after: those still locked are gathered first, then
// the stages are updated, and whichever is open now gets announced. Updating earlier would leave
// nothing to announce. Of several wins in one message, WinStoryInfo keeps the last; without a win
// it stays as it was.
void PlayerData::UpdateLevelInfo(const Messages<::StoryInfo>& stages) {
  std::vector<const UnlockPrototype*> locked;
  for (const UnlockPrototype& feature : UnlockDatas)
    if (!UnLockManager::IsStageUnlock(feature.UnLockStage)) locked.push_back(&feature);
  for (const ::StoryInfo& stage : stages) UpdateStage(stage);
  for (const UnlockPrototype* feature : locked)
    if (UnLockManager::IsStageUnlock(feature->UnLockStage)) AnnounceUnlock(feature->Id);
  for (const ::StoryInfo& stage : stages) {
    if (!stage.iswin()) continue;
    OnUpdateTaskCount(
        {ETaskType::BattleStorySuccess, 0, stage.chapterid(), stage.areaindex(), stage.stageindex()});
    WinStoryInfo = std::make_shared<::StoryInfo>(stage);
  }
  InvokeOnPlayerDataChanged(PlayerDataKey::Level);
}

void PlayerData::UpdateStage(const ::StoryInfo& stage) {
  // Checked before the dictionaries are touched, because the lookups below insert an empty entry
  // for an unknown number.
  if (stage.chapterid() <= 0 || stage.areaindex() <= 0 || stage.stageindex() <= 0) {
    LoggerHelper::Error("Try Build storyInfo but Proto Data Invalid. " + stage.ShortDebugString());
    return;
  }
  auto& chapter = m_ChapterDic[stage.chapterid()];
  if (!chapter) chapter = std::make_shared<ChapterData>(stage.chapterid());
  auto& area = chapter->Areas[stage.areaindex()];
  if (!area) area = std::make_shared<ChapterAreaData>(stage.areaindex());
  auto& level = area->Levels[stage.stageindex()];
  // An existing level is updated in place, so pointers to it stay good.
  if (level)
    level->Update(stage);
  else
    level = std::make_shared<LevelData>(stage);
}

void PlayerData::AnnounceUnlock(const std::string& feature) {
  if (feature == "CAMP_CHALLENGE") SettingUtil::SetRunningInt(ERunningSettingKey::Camp_Unlock, 1);
  if (feature == "UPGRADE") SettingUtil::SetRunningInt(ERunningSettingKey::Upgrade_Unlock, 1);
  OnFunctionUnlock(feature);
}

// --- Asking ---

std::vector<std::shared_ptr<ChapterData>> PlayerData::ChapterList() const {
  return SortedRecords(m_ChapterDic);
}

std::shared_ptr<ChapterData> PlayerData::GetChapterDataById(int chapter) const {
  return m_ChapterDic.ValueOr(chapter, nullptr);
}

// Null as soon as the chapter, the area or the stage is unknown.
std::shared_ptr<LevelData> PlayerData::GetLevelById(int chapter, int area, int stage) const {
  auto inChapter = GetChapterDataById(chapter);
  auto inArea = inChapter ? inChapter->Areas.ValueOr(area, nullptr) : nullptr;
  return inArea ? inArea->Levels.ValueOr(stage, nullptr) : nullptr;
}

// Takes the highest area of the newest chapter and, as its stage, the number of levels known
// there, which holds as long as stages are numbered from 1 without gaps. If areas 1 to 3 are known
// and area 3 has 4 levels, the answer is area 3, stage 4. A chapter with no stages yet gives area
// 1, stage 1.
BattleId PlayerData::PlayerFarestBattleID() const {
  BattleId farthest{BattleType::Story, CurMaxChapterID, 1, 1};
  if (auto chapter = GetChapterDataById(CurMaxChapterID)) {
    for (const auto& [area, data] : chapter->Areas) farthest.AreaId = std::max(farthest.AreaId, area);
    farthest.StageId = chapter->Areas.At(farthest.AreaId)->Levels.Size();
  }
  return farthest;
}

// In the last chapter this is that same chapter: 60 + 1 is clamped to 60.
// UnLockNextChapterNeedStar then reads the stars for chapter 60 itself.
int PlayerData::NextChapterID() const {
  constexpr int lastChapter = 60;
  return std::clamp(CurChapterID + 1, 1, lastChapter);
}

int PlayerData::UnLockNextChapterNeedStar() const {
  return StoryDatas[NextChapterID()].UnlockStarsNum;
}

int PlayerData::GetTarChapterStar(int chapter) const {
  auto data = GetChapterDataById(chapter);
  return data ? data->Star() : 0;
}

int PlayerData::TotalStar() const {
  int stars = 0;
  for (const auto& [id, chapter] : m_ChapterDic) stars += chapter->Star();
  return stars;
}

}  // namespace game
