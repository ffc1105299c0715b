/*
 * Shows the map of the player's current chapter and tells whether he can go on to the next. OnShow
 * starts the music, refreshes and scrolls; a later Refresh builds a new map when CurChapterID has
 * changed, and otherwise updates just the buttons and the hint. Activate and Cleanup are a pair:
 * one starts the check for reminder popups, the other cancels it.
 */
#include "features/mainscreen/MainScreenView.h"

#include "data/AssetBundleManager.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Sprite.h"
#include "features/campaign/BlockLevelButton.h"
#include "features/campaign/MainStageManager.h"
#include "features/campaign/StageScrollView.h"
#include "features/reminders/ReminderPopups.h"
#include "foundation/AudioManager.h"
#include "foundation/TransformExtensions.h"
#include "model/MainStoryPrototype.h"
#include "model/PlayerData.h"

namespace game {

void MainScreenView::Activate(AbstractGameState*) {
  ReminderPopups::Instance()->CheckForPopups();
}

void MainScreenView::Cleanup(AbstractGameState*) {
  ReminderPopups::Instance()->CancelPopupsCheck();
}

void MainScreenView::OnShow() {
  AudioManager::Instance()->PlayMusic(Music, true);
  Refresh();
  // Refresh scrolls by itself only for a new chapter; this call covers the return to the same one.
  LocateToFarestChapterID();
}

void MainScreenView::OnCovered(bool isCovered) {
  // Signs and stages turn transparent but stay active, while the speech on a map is switched off.
  const float alpha = isCovered ? 0 : 1;
  Signs->Get<engine::ui::Widget>()->SetAlpha(alpha);
  for (auto* stage : StageContainer->Host()->GetAllInTree<BlockLevelButton>())
    stage->Get<engine::ui::Widget>()->SetAlpha(alpha);
  for (engine::SceneObject* map : StageContainer->Host()->Children())
    if (engine::SceneObject* speech = map->Find("Speech")) speech->SetActive(!isCovered);
}

void MainScreenView::Refresh() {
  const int chapter = PlayerData::Get().CurChapterID;
  // m_Chapter takes the new value at once, so a change builds the map a single time. It starts at
  // 0, which makes the first Refresh build one for chapter 1, too.
  if (std::exchange(m_Chapter, chapter) != chapter) {
    TransformExtensions::DestroyAllChildren(StageContainer->Host());
    // Chapter 7 looks for "Stage_007". Without such a template the container stays empty.
    auto* map = AssetBundleManager::FindTemplate("extra_mainstage", engine::Format("Stage_{0:000}", chapter));
    // Its picture, the largest, is read while the rest of the screen is made.
    if (map) engine::Instantiate(map, StageContainer->Host())->Get<engine::ui::Sprite>()->Image();
    LocateToFarestChapterID();
    ChapterName->SetTerm(StoryDatas[chapter].ChapterName);
  }
  PreviousBtn->SetActive(chapter > 1);
  NextStageBtn->SetActive(StoryDatas.Contains(chapter + 1));
  ShowWayOn();
}

void MainScreenView::LocateToFarestChapterID() {
  constexpr float strength = 15;
  const BlockLevelButton* farthest = nullptr;
  // The highest battle number wins, whatever the order in the tree: of 3, 5 and 4 it is 5. If no
  // stage is reached, nothing scrolls.
  for (auto* stage : StageContainer->Host()->GetAllInTree<BlockLevelButton>())
    if (stage->IsReached() && (!farthest || farthest->Battle().Number() < stage->Battle().Number()))
      farthest = stage;
  if (farthest) StageContainer->SpringToShow(farthest->Host(), strength);
}

void MainScreenView::ShowWayOn() {
  const PlayerData& player = PlayerData::Get();
  const int next = player.CurChapterID + 1;
  // The hint needs the newest chapter on show, another one after it, and the last level cleared.
  // Looking back at an earlier chapter hides it.
  const bool isAtEnd = player.CurChapterID == player.CurMaxChapterID && StoryDatas.Contains(next) &&
                       MainStageManager::IsPlayerClearLastLevel();
  NextHint->SetActive(isAtEnd);
  if (!isAtEnd) return;
  // The glow depends on the stars alone and the text on IsPlayerCanGoTo, so the hint can glow
  // while it still names a level.
  NextGlow->SetActive(player.TotalStar() >= player.UnLockNextChapterNeedStar());
  const bool isOpen = MainStageManager::IsPlayerCanGoTo(next);
  NextHintText->SetParameter("A1", engine::ToText(StoryDatas[next].UnlockLevel));
  NextHintText->SetTerm(isOpen ? "UI/UnlockChapter/GotoNextChapter" : "UI/NextChapter/CheckLevel");
}

void MainScreenView::OnPreviousChapter() {
  MainStageManager::ShowChapter(PlayerData::Get().CurChapterID - 1);
}

void MainScreenView::OnNextChapter() {
  MainStageManager::GoToNextChapter();
}

REGISTER(MainScreenState)
REGISTER(MainScreenView)

}  // namespace game
