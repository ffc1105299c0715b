/*
 * Draws the button of a feature as locked or open, and plays its unlocking once. A feature that
 * has opened keeps its lock until a saved flag says that the animation was played; IsNew tells
 * this state from the others. PlayUnlocks takes the new buttons of a screen one after the other,
 * and OnPlayLockTween sets the flag and calls Refresh, which draws the open state. At the end the
 * screen's news tell that features have opened.
 */
#include "ui/UnLockBtnItemComponent.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/scene/BoxCollider.h"
#include "engine/text/Localizer.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TweenWidget.h"
#include "features/campaign/MainStageManager.h"
#include "model/UnLockManager.h"
#include "model/UnlockPrototype.h"
#include "settings/SettingUtil.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/GlassPaneManager.h"
#include "ui/RedPointSystem.h"
#include "ui/ScreenNews.h"
#include "ui/TipDialog.h"

namespace game {

void UnLockBtnItemComponent::OnClick() {
  // Locked or not, a tap goes to FeatureDoor; the lock drawn here doesn't hold it back.
  FeatureDoor::Enter(Type);
}

bool UnLockBtnItemComponent::IsNew() const {
  // A feature without a row in UnlockDatas is never new, so it shows as open without the
  // animation.
  return UnlockDatas.Contains(Type) && FeatureDoor::IsOpen(Type) &&
         SettingUtil::GetUnLockFunctionPlayTween(Type) == 0;
}

void UnLockBtnItemComponent::OnCreate() {
  RedPoint->Feature = Type;
}

void UnLockBtnItemComponent::Refresh() {
  const bool isOpen = FeatureDoor::IsOpen(Type);
  const bool isLocked = !isOpen || IsNew();
  if (IsHiddenWhileLocked) {
    // Asks isOpen rather than isLocked, so that a new button can be seen while its lock falls. The
    // alpha is 1 or 0, and the collider goes with it, so that an unseen button takes no taps.
    Get<engine::ui::Widget>()->SetAlpha(isOpen);
    Get<engine::BoxCollider>()->SetEnabled(isOpen);
  }
  LockObj->SetActive(isLocked);
  RedPoint->Host()->SetActive(!isLocked);
  Icon->SetStandIn(isLocked ? LockedSprite : "");
  // Grey stands in where there is no sprite for the locked state.
  Icon->SetTint(isLocked && LockedSprite.empty() ? engine::Color{0.5f, 0.5f, 0.5f, 1} : engine::Color{});
  if (Condition && isLocked) ShowCondition();
}

// Shorter than what the player is told elsewhere, as the name stands beside it.
void UnLockBtnItemComponent::ShowCondition() {
  const UnlockPrototype* row = UnlockDatas.Find(Type);
  const std::string stage = row ? MainStageManager::StageName(row->UnLockStage) : "";
  // The stage of a new feature is passed already, but its lock is still shown, so the condition
  // stays too. A stage name implies a row, which makes the access to row valid.
  const bool isStageMissing = !stage.empty() && (IsNew() || !UnLockManager::IsStageUnlock(row->UnLockStage));
  if (!isStageMissing) return Condition->SetTerm(FeatureDoor::ConditionOf(Type));
  Condition->SetParameter("A1", stage);
  Condition->SetTerm("UI/StoryPass/PassStoryToUnlock");
}

engine::Routine UnLockBtnItemComponent::PlayUnlocks(const engine::SceneObject* screen) {
  std::vector<engine::Ref<UnLockBtnItemComponent>> opened;
  for (auto* button : screen->GetAllInTree<UnLockBtnItemComponent>())
    if (button->IsNew()) opened.push_back(button);
  if (opened.empty()) co_return;
  {
    // One block spans all the animations and ends before the pause for reading.
    InputBlock block;
    for (const auto& button : opened) co_await button->OnPlayLockTween();
  }
  constexpr float reading = 1.5f;  // what has opened, before somebody explains it
  co_await engine::RealSeconds(reading);
  while (DialogManager::IsDialogShowing()) co_await engine::NextFrame();
  OnScreenNews()(ScreenNews::FeaturesOpened);
}

engine::Routine UnLockBtnItemComponent::OnPlayLockTween() {
  constexpr float shakes = 0.36f, fades = 0.24f;  // no longer: taps are lost meanwhile
  engine::SceneObject* lock = LockObj;
  // Six swings of 0.06 seconds, three there and three back, so the lock ends about upright.
  auto* shake = engine::TweenRotation::Begin(lock, shakes / 6, {0, 0, 14});
  shake->Wrap = engine::WrapMode::PingPong;
  co_await engine::RealSeconds(shakes);
  // PingPong has no end of its own.
  shake->SetEnabled(false);
  engine::TweenScale::Begin(lock, fades, {1.8f, 1.8f, 1});
  engine::ui::TweenAlpha::Begin(lock, fades, 0);
  co_await engine::RealSeconds(fades);
  // Has to come before Refresh, which would otherwise still find the button new and draw the lock
  // again. An animation broken off earlier leaves the flag at 0 and is played another time.
  SettingUtil::SetUnLockFunctionPlayTween(Type, 1);
  Refresh();
  auto* hop = engine::TweenScale::Begin(Host(), 0.18f, {1, 1, 1});
  hop->From = {1.2f, 1.2f, 1};
  engine::PlaySound("reward.lands");  // the tip's own, so soon after, isn't heard
  TipDialog::Show("Unlock/Opened", {{"Value", Text->Text()}});
}

REGISTER(UnLockBtnItemComponent)

}  // namespace game
