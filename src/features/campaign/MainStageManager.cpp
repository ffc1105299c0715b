/*
 * Decides where the story goes on, from the player's progress and the design tables, and opens the
 * screen for it. NextStep makes the choice, while TakeNextStep and PlayStage act on it in
 * different ways. The chapter on show is CurChapterID, the highest one reached is CurMaxChapterID,
 * and the checks on chapters compare the two. GoToNextChapter first asks for the last stage, then
 * for star boxes not yet opened, and leaves the move itself to GoOn.
 */
#include "features/campaign/MainStageManager.h"

#include "battle/screen/BattleReadyDialog.h"
#include "engine/core/Format.h"
#include "features/campaign/MainStoryBranchPrototype.h"
#include "features/campaign/PlayerStoryMap.h"
#include "features/todaystrouble/DailyPvePrototype.h"
#include "features/todaystrouble/PlayerDailyStories.h"
#include "features/worldmap/BigMapView.h"
#include "model/ChapterData.h"
#include "model/MainStoryPrototype.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"
#include "ui/TransitionEffectManager.h"

namespace game {

constexpr int stagesOfArea = 5;

int MainStageManager::StageNumber(const BattleId& stage) {
  // Stage 4 of area 3 gives (3 - 1) * 5 + 4 = 14. The shorter last area of chapter 1 does not
  // upset this, as no area follows it.
  return (stage.AreaId - 1) * stagesOfArea + stage.StageId;
}

std::string MainStageManager::StageName(const BattleId& stage) {
  return engine::Format("{0}-{1}", stage.ChapterId, StageNumber(stage));
}

std::string MainStageManager::StageName(const std::vector<int>& stage) {
  // A list with fewer than three numbers names no stage, and reading its entries would go out of
  // bounds.
  return stage.size() < 3 ? "" : StageName({BattleType::Story, stage[0], stage[1], stage[2]});
}

void MainStageManager::OpenBattle(const BattleId& battle) {
  DialogManager::PopDialog<BattleReadyDialog>()->OnInit(battle);
}

static std::optional<BattleId> FindAside() {
  PlayerData& player = PlayerData::Get();
  const std::vector<int>& done = player.Record<PlayerStoryMap>().SlideStoryId;
  // A side story counts as left when its chapter is reached and its id is not yet among those won.
  const auto* left = MainStoryBranchDatas.FindFirst([&](const MainStoryBranchPrototype& row) {
    return row.MainStoryId <= player.CurMaxChapterID && std::ranges::count(done, row.Id) == 0;
  });
  return left ? std::optional(BattleId{BattleType::SideStory, left->Id}) : std::nullopt;
}

static std::optional<BattleId> FindStageThatKeepsAStar() {
  constexpr int starsOfStage = 3;
  for (const auto& chapter : PlayerData::Get().ChapterList())
    for (const auto& [areaId, area] : chapter->Areas)
      for (const auto& [stageId, stage] : area->Levels)
        if (std::ranges::count(stage->Star, 1) < starsOfStage)
          return BattleId{BattleType::Story, chapter->ConfigId, areaId, stageId};
  return std::nullopt;
}

static bool IsTroubleLeftToday() {
  if (!UnLockManager::IsFunctionOpen(FunctionType::DAILY_PVE)) return false;
  const auto& stories = PlayerData::Get().Record<PlayerDailyStories>();
  // Before the day's data is there, the answer is yes, so the player is sent to look rather than
  // told that nothing is left.
  return !stories.DailyActivityData ||
         DailyPveDatas.FindFirst([&](const DailyPvePrototype& row) { return stories.CanFight(row.Id); });
}

MainStageManager::Step MainStageManager::NextStep() {
  const BattleId farthest = PlayerData::Get().PlayerFarestBattleID();
  auto stage = PlayerData::Get().GetLevelById(farthest.ChapterId, farthest.AreaId, farthest.StageId);
  // The way on is the farthest stage as long as it is not won or the next chapter can be entered;
  // Words and Icon stay empty then. The cases below are tried in order of priority, and the last
  // one has the farthest stage again, so Battle is set in every case.
  if (!stage || !stage->IsWin || IsPlayerCanGoTo(farthest.ChapterId + 1)) return {farthest};
  if (auto aside = FindAside()) return {*aside, "MainScreen/Left/Aside", "icon-story"};
  if (auto unfinished = FindStageThatKeepsAStar()) return {*unfinished, "MainScreen/Left/Star", "star-lit"};
  if (IsTroubleLeftToday()) return {{BattleType::DailyStory}, "MainScreen/Left/Today", "icon-event"};
  return {farthest, "MainScreen/Left/Nothing", "icon-map"};
}

void MainStageManager::TakeNextStep() {
  const BattleId next = NextStep().Battle;
  // This BattleId has only a type and names no daily battle, so OpenBattle could not show one.
  if (next.Type == BattleType::DailyStory)
    FeatureDoor::Enter("DAILY_PVE");  // there are several
  else
    OpenBattle(next);
}

void MainStageManager::PlayStage() {
  const BattleId next = NextStep().Battle;
  // A daily battle is no part of the story, so the farthest stage takes its place. Side stories
  // stay, as they count for the same kind of task.
  OpenBattle(next.Type == BattleType::DailyStory ? PlayerData::Get().PlayerFarestBattleID() : next);
}

void MainStageManager::SweepStage() {
  // Stands as the answer while no stage is won. The loops run to the end on purpose, so that each
  // won stage replaces the one before it and the last remains.
  BattleId last = PlayerData::Get().PlayerFarestBattleID();
  for (const auto& chapter : PlayerData::Get().ChapterList())
    for (const auto& [areaId, area] : chapter->Areas)
      for (const auto& [stageId, stage] : area->Levels)
        if (stage->IsWin) last = {BattleType::Story, chapter->ConfigId, areaId, stageId};
  OpenBattle(last);
}

bool MainStageManager::IsPlayerClearLastLevel() {
  const PlayerData& player = PlayerData::Get();
  const int chapter = player.CurChapterID;
  // The last area of the first chapter has one stage less.
  const int lastStage = chapter == 1 ? stagesOfArea - 1 : stagesOfArea;
  // AreaNum is also the number of the last area. A stage that the player has no data for counts as
  // not won.
  auto level = player.GetLevelById(chapter, StoryDatas[chapter].AreaNum, lastStage);
  return level && level->IsWin;
}

bool MainStageManager::IsPlayerCanGoTo(int chapter) {
  const MainStoryPrototype* row = StoryDatas.Find(chapter);
  return row && PlayerData::Get().PlayerLevel() >= row->UnlockLevel;
}

bool MainStageManager::CanPlayerGotoNextChapter() {
  const PlayerData& player = PlayerData::Get();
  // The first comparison rules out a player who is looking back at an older chapter.
  return player.CurChapterID == player.CurMaxChapterID && IsPlayerClearLastLevel() &&
         IsPlayerCanGoTo(player.CurChapterID + 1);
}

void MainStageManager::ShowChapter(int chapter) {
  PlayerData& player = PlayerData::Get();
  // CurMaxChapterID must be at least 1, or the bounds of std::clamp would be reversed. With 4 as
  // the highest, 7 becomes 4 and 0 becomes 1.
  player.CurChapterID = std::clamp(chapter, 1, player.CurMaxChapterID);
  player.InvokeOnPlayerDataChanged(PlayerDataKey::Level);
}

// A chapter already reached is simply shown; a new one is entered through the map if the level is
// high enough, and otherwise the player is told the level it needs. After the last chapter there
// is no row, and nothing happens.
static void GoOn() {
  const PlayerData& player = PlayerData::Get();
  const int next = player.CurChapterID + 1;
  if (next <= player.CurMaxChapterID) return MainStageManager::ShowChapter(next);
  if (MainStageManager::IsPlayerCanGoTo(next)) return TransitionEffectManager::ChangeState<BigMapState>();
  if (const MainStoryPrototype* row = StoryDatas.Find(next))
    TipDialog::Show("UI/NextChapter/CheckLevel", {{"A1", engine::ToText(row->UnlockLevel)}});
}

void MainStageManager::GoToNextChapter() {
  if (!IsPlayerClearLastLevel()) return TipDialog::Show("UI/Common/OnLockLevel");
  const PlayerData& player = PlayerData::Get();
  auto chapter = player.GetChapterDataById(player.CurChapterID);
  if (!chapter || !chapter->IsPlayerHasUnReceivedReward()) return GoOn();
  // Rewards still waiting do not bar the way: the dialog is given GoOn to carry on with.
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO,
                                                     "UI/Common/HasUnReceivedStarReward", &GoOn);
}

}  // namespace game
