/*
 * Keeps the play button and the tip about the next feature in step with the player's progress in
 * the story. Refresh asks MainStageManager what comes next, and GoToMapChooser asks again at the
 * click whether the next chapter is open, so the action follows the state of that moment. OnEnable
 * starts ShowNews, a routine that goes on over several frames while the screen is in use.
 */
#include "features/mainscreen/MainScreenTopHud.h"

#include "battle/sim/BattleId.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/device/Device.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/campaign/ChapterVideoPrototype.h"
#include "features/campaign/MainStageManager.h"
#include "features/campaign/StoryStages.h"
#include "features/profile/PlayerLevelUpDialog.h"
#include "features/worldmap/Lobby.h"
#include "foundation/VideoManager.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/UnLockManager.h"
#include "model/UnlockPrototype.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/ScreenNews.h"
#include "ui/TipManagerDialog.h"
#include "ui/UIUtils.h"
#include "ui/UnLockBtnItemComponent.h"

namespace game {

// Runs also after a window that covered the screen.
void MainScreenTopHud::OnEnable() {
  Refreshed::OnEnable();
  StartRoutine(ShowNews());
}

void MainScreenTopHud::ShowHud(IHudParent*) {
  Lobby::Arrive(false);
  for (const ChapterVideoPrototype& movie : ChapterVideoDatas)
    if (movie.Chapter > 1) VideoManager::Instance()->PlayChapterMovie(movie.Chapter);
}

void MainScreenTopHud::Refresh() {
  OnSetUnLockTip();
  const BattleId next = MainStageManager::NextStep().Battle;
  const bool goesOn = MainStageManager::CanPlayerGotoNextChapter();
  StageNameLb->SetText(MainStageManager::StageName(next));
  Price->SetText(engine::ToText(StoryPrice(next).Amount));
  // Each tower among the enemy's cards sets the sprite, so with several the last one decides. With
  // none, the button keeps its picture.
  for (const auto& enemy : StoryEnemyCards(next))
    if (enemy->IsTower()) PlayBtnBg->SetSpriteName(UIUtils::GetRaceIconBayRce(enemy->UnitProto->Race));
  // Name and price are filled in either way, but shown just for a story battle. Their parents are
  // switched, so that whatever else lies under these goes with them.
  const bool isStage = next.Type == BattleType::Story && !goesOn;
  for (const auto& label : {StageNameLb, Price}) label->Host()->Parent()->SetActive(isStage);
  PlayBtn->SetTerm(goesOn ? "UI/Task/NextChapter" : "UI/Main/Battle");
}

void MainScreenTopHud::OnSettings() {
  FeatureDoor::Enter("Settings");
}

void MainScreenTopHud::GoToMapChooser() {
  if (MainStageManager::CanPlayerGotoNextChapter())
    MainStageManager::GoToNextChapter();
  else
    MainStageManager::TakeNextStep();
}

void MainScreenTopHud::OnSetUnLockTip() {
  // Takes the first feature that is there at all but whose stage isn't unlocked yet; the order of
  // UnlockDatas decides which one is announced.
  const UnlockPrototype* next = UnlockDatas.FindFirst([](const UnlockPrototype& feature) {
    return FeatureDoor::IsThere(feature.Id) && !UnLockManager::IsStageUnlock(feature.UnLockStage);
  });
  UnLockTipObj->Find("Lock")->SetActive(next);
  // The words and icon of the next step are the fallback; a locked feature replaces both. If the
  // words are empty in the end, the whole tip is hidden.
  auto [battle, words, icon] = MainStageManager::NextStep();
  if (next) {
    words = next->UnlockDesKey;
    icon = next->Icon.empty() ? "" : next->Icon.front();
  }
  UnLockTipObj->SetActive(!words.empty());
  UnLockTipLabel->SetTerm(words);
  UnLockTipIcon->SetSpriteName(icon);
}

// One after the other: the new level, what it has opened, and then whoever explains something.
engine::Routine MainScreenTopHud::ShowNews() {
  // Leaves the frame of OnEnable first, so that no congratulation opens in the middle of it.
  co_await engine::NextFrame();
  PlayerLevelUpDialog::Congratulate();
  while (DialogManager::IsDialogShowing()) co_await engine::NextFrame();
  // The loop above waits for whatever dialog is open, not just for the congratulation. TopHudShown
  // goes out after PlayUnlocks has ended, so its listeners don't talk over it.
  co_await UnLockBtnItemComponent::PlayUnlocks(Host());
  OnScreenNews()(ScreenNews::TopHudShown);
}

void MainScreenTopHud::OnBackButton() {
  const bool isRested = StoryPrice({}).CanPay();
  auto question = DialogManager::PopDialog<TipManagerDialog>();
  // Quit is handed over as a callback, and this method returns while the question is still open.
  question->Show(MessageBoxShowBtnType::TWO, isRested ? "UI/ExitGame/PhysicalStrength" : "UI/ExitGame",
                 &engine::Device::Quit);
  // "No" gets the look of the main button, as nobody should leave by mistake.
  engine::ApplyStyle(*question->m_RightBtn->Get<engine::ui::Button>(), "button-normal");
  engine::ApplyStyle(*question->m_LeftBtn->Get<engine::ui::Button>(), "button-main");
}

REGISTER(MainScreenTopHud)

}  // namespace game
