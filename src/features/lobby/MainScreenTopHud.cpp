/*
 * Fills the top bar of the home screen, chooses what its play button does and announces what the
 * player has gained. ShowHud writes the texts and the unlock hint, while OnEnable starts ShowNews,
 * which plays new unlocks first and then compares the level with PlayerOldLevel. The caption set
 * in ShowHud and the action in GoToMapChooser ask the same question, so they must change together.
 */
#include "features/lobby/MainScreenTopHud.h"

#include "data/SystemPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/device/Device.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/campaign/ChapterVideoPrototype.h"
#include "features/campaign/MainStageManager.h"
#include "features/lobby/FeatureDoor.h"
#include "features/lobby/PlayerLevelUpDialog.h"
#include "features/lobby/UnLockBtnItemComponent.h"
#include "features/tutorials/TutorialsUtils.h"
#include "foundation/VideoManager.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "model/UnlockPrototype.h"
#include "ui/DialogManager.h"
#include "ui/GlassPaneManager.h"
#include "ui/TipManagerDialog.h"

namespace game {

constexpr int storyPriceRow = 2;  // of the system table

// Also after a window that was over it.
void MainScreenTopHud::OnEnable() {
  AbstractTopHud::OnEnable();
  StartRoutine(ShowNews());
}

void MainScreenTopHud::ShowHud(IHudParent*) {
  StageNameLb->SetText(MainStageManager::StageName(PlayerData::Get().PlayerFarestBattleID()));
  Price->SetText(engine::ToText(SystemPara(storyPriceRow)));
  PlayBtn->SetTerm(MainStageManager::CanPlayerGotoNextChapter() ? "UI/Task/NextChapter" : "UI/Main/Battle");
  OnSetUnLockTip();
  for (const ChapterVideoPrototype& movie : ChapterVideoDatas)
    if (movie.Chapter > 1) VideoManager::Instance()->PlayChapterMovie(movie.Chapter);
}

void MainScreenTopHud::OnSettings() {
  FeatureDoor::Enter("Settings");
}

void MainScreenTopHud::GoToMapChooser() {
  if (MainStageManager::CanPlayerGotoNextChapter())
    MainStageManager::GoToNextChapter();
  else
    MainStageManager::OpenBattle(PlayerData::Get().PlayerFarestBattleID());
}

// Announces the first row in table order whose stage is still locked, so the order of the table
// decides the hint. With no such row the hint is hidden and its label and icon are left alone.
void MainScreenTopHud::OnSetUnLockTip() {
  const UnlockPrototype* next = UnlockDatas.FindFirst(
      [](const UnlockPrototype& feature) { return !UnLockManager::IsStageUnlock(feature.UnLockStage); });
  UnLockTipObj->SetActive(next);
  if (!next) return;
  UnLockTipLabel->SetTerm(next->UnlockDesKey);
  UnLockTipIcon->SetSpriteName(next->Icon.empty() ? "" : next->Icon.front());
}

// Lets a frame pass before the buttons are searched, and holds the level dialog back until the
// unlock tweens are over and another second has gone by.
engine::Routine MainScreenTopHud::ShowNews() {
  co_await engine::NextFrame();
  co_await PlayUnlocks();
  co_await engine::Seconds(1);
  PlayerData& player = PlayerData::Get();
  // PlayerOldLevel is the level last announced. Going from 4 to 6 shows one dialog, for 6, and
  // storing 6 afterwards keeps the next OnEnable from showing it again.
  if (player.PlayerLevel() <= player.PlayerOldLevel) co_return;
  DialogManager::PopDialog<PlayerLevelUpDialog>()->Show(player.PlayerLevel());
  player.PlayerOldLevel = player.PlayerLevel();
}

engine::Routine MainScreenTopHud::PlayUnlocks() {
  std::vector<engine::Ref<UnLockBtnItemComponent>> opened;
  for (auto* button : Host()->GetAllInTree<UnLockBtnItemComponent>())
    if (button->IsNew()) opened.push_back(button);
  if (opened.empty()) co_return;
  {
    // The tweens run one after another under this block. The braces end it before the tutorial
    // trigger goes out, so a tutorial doesn't start with input still held.
    InputBlock block;
    for (const auto& button : opened) co_await button->OnPlayLockTween();
  }
  TutorialsUtils::BroadcastCheckTutorialsTrigger(ETutorialsTriggerTiming::HudFunctionUnlcok);
}

void MainScreenTopHud::OnBackButton() {
  constexpr int enoughForABattle = 6;
  // Exactly 6 still counts as rested; 5 gets the plain question.
  const bool isRested = PlayerData::Get().GetAmount(PlayerDataKey::Physical) >= enoughForABattle;
  DialogManager::PopDialog<TipManagerDialog>()->Show(
      MessageBoxShowBtnType::TWO, isRested ? "UI/ExitGame/PhysicalStrength" : "UI/ExitGame",
      &engine::Device::Quit);
}

REGISTER(MainScreenTopHud)

}  // namespace game
