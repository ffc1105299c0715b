#include "battle/screen/BattleReadyDialog.h"
#include "battle/screen/GameStageView.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/scene/Template.h"
#include "engine/ui/DesignArea.h"
#include "engine/ui/UICamera.h"
#include "features/parcels/PushGiftPackage.h"
#include "features/playtime/OnLineRewardComponent.h"
#include "features/tutorials/TutorialsManager.h"
#include "features/tutorials/TutorialsWnd.h"
#include "foundation/TimeManager.h"
#include "platform/ADPrototype.h"
#include "platform/AdTipsDialog.h"
#include "settings/SettingUtil.h"
#include "ui/DialogManager.h"
#include "ui/GlassPaneManager.h"

namespace game {

namespace {

using engine::Vector2;

// A hole over its object, wherever that moves on the screen.
class TutorialsShowMaskTask final : public BaseTutorialsTask {
 public:
  EMaskType maskType = EMaskType::BOX;
  ECollisionType collisionType = ECollisionType::MASK_COLLISION;
  bool focusHandler = true;  // else in the middle of the screen
  Vector2 offsetPosition{0}, offsetSize{0};
  FIELDS(BaseTutorialsTask, maskType, collisionType, focusHandler, offsetPosition, offsetSize)

  void Execute(BaseTutorialsHandler& handler) override { Update(handler); }
  void Update(BaseTutorialsHandler& handler) override {
    const engine::Camera& camera = *engine::ui::UICamera::Main()->Camera();
    const Vector2 window = engine::ui::DesignArea::WindowSize();
    Vector2 low(0.5f), high(0.5f);
    if (focusHandler) {
      auto* widget = handler.Find<engine::ui::Widget>();
      const engine::Bounds area =
          widget ? widget->BoundsIn(nullptr) : engine::Bounds{handler.Host()->Position(), {}};
      low = camera.WorldToViewport(area.Min());
      high = camera.WorldToViewport(area.Max());
    }
    const Vector2 middle = (low + high) / 2.f + offsetPosition / window;
    if (glm::clamp(middle, 0.f, 1.f) != middle) return OnOutside();
    m_SeenAt = engine::Clock::RealTime();
    TutorialsManager::Instance()->ShowMask(maskType, middle, high - low + offsetSize / window, collisionType);
  }
  void Reverse(BaseTutorialsHandler*) override { TutorialsManager::Instance()->HideMask(); }

 private:
  // When the window has changed its size, everything takes its place a little later.
  void OnOutside() {
    constexpr double aMoment = 0.5;
    if (engine::Clock::RealTime() > m_SeenAt + aMoment) TutorialsManager::Instance()->CloseTutorials();
  }

  double m_SeenAt = -1;
};
REGISTER(TutorialsShowMaskTask)

class TutorialsShowDialogTask final : public BaseTutorialsTask {
 public:
  Vector2 offsetPosition{0};  // from the middle of the screen
  std::string key, speaker;
  FIELDS(BaseTutorialsTask, offsetPosition, key, speaker)

  void Execute(BaseTutorialsHandler&) override {
    TutorialsManager::Instance()->ShowDialog(offsetPosition, key, speaker);
  }
  void Reverse(BaseTutorialsHandler*) override { TutorialsManager::Instance()->HideDialog(); }
};
REGISTER(TutorialsShowDialogTask)

class TutorialsEndStepTask final : public BaseTutorialsTask {
  void Execute(BaseTutorialsHandler&) override { TutorialsManager::Instance()->StepEnd(); }
};
REGISTER(TutorialsEndStepTask)

// Takes the reward for time spent in the game, if it is due.
class TutorialsEndStepTask2000201 final : public BaseTutorialsTask {
  void Execute(BaseTutorialsHandler&) override {
    if (auto* reward = engine::World::Find<OnLineRewardComponent>()) reward->TryTake();
    TutorialsManager::Instance()->StepEnd();
  }
};
REGISTER(TutorialsEndStepTask2000201)

class TutorialsTimeScaleTask : public BaseTutorialsTask {
 public:
  float timescale = 1;
  FIELDS(BaseTutorialsTask, timescale)

  void Execute(BaseTutorialsHandler& handler) override { TimeManager::RequestTimeScale(&handler, timescale); }
  void Reverse(BaseTutorialsHandler* handler) override {
    if (handler) TimeManager::RemoveTimeScale(handler);
  }
};
REGISTER(TutorialsTimeScaleTask)

class TutorialsTimeScaleWhenGameStartTask final : public TutorialsTimeScaleTask {
  void Execute(BaseTutorialsHandler& handler) override { Update(handler); }
  void Update(BaseTutorialsHandler& handler) override {
    const BattleInstance* battle = StageManager::FindBattle();
    if (battle && battle->IsRunning && !TimeManager::HasTimeScaleRequest(&handler))
      TutorialsTimeScaleTask::Execute(handler);
  }
};
REGISTER(TutorialsTimeScaleWhenGameStartTask)

// The battle stands still until the player has dragged the road so far that he sees the enemy's tower.
class TutorialsEndStepAfterScrollMapTask final : public BaseTutorialsTask {
 public:
  void Execute(BaseTutorialsHandler&) override {
    if (IsSeen()) return;
    TimeManager::RequestTimeScale(this, 0);
    m_Block.emplace();  // the road hears the finger all the same
    m_Hand = engine::Instantiate("UI/GlassPane/Swipe", GlassPaneManager::Instance()->HighlightRoot);
  }
  void Update(BaseTutorialsHandler&) override {
    if (IsSeen()) TutorialsManager::Instance()->StepEnd();
  }
  void Reverse(BaseTutorialsHandler*) override {
    TimeManager::RemoveTimeScale(this);
    m_Block.reset();
    if (m_Hand) Destroy(m_Hand.Get());
  }

 private:
  // Or there is nothing to see.
  static bool IsSeen() {
    auto* view = dynamic_cast<GameStageView*>(GameStateManager::GetCurrentView());
    const UnitInstance* tower =
        view && StageManager::FindBattle() ? StageManager::Instance()->EnemyArmy->TowerUnit() : nullptr;
    return !tower || tower->Life() <= 0 || view->WorldCamera()->ContainsPosition(tower->PositionX());
  }
  std::optional<InputBlock> m_Block;
  engine::Ref<engine::SceneObject> m_Hand;
};
REGISTER(TutorialsEndStepAfterScrollMapTask)

// A full pot of mana for an advert.
class TutorialsOpenFullPowerTask final : public BaseTutorialsTask {
  void Execute(BaseTutorialsHandler& handler) override {
    if (auto* dialog = handler.Host()->FindInParents<BattleReadyDialog>()) dialog->OnMaxAdBtnClick();
  }
};
REGISTER(TutorialsOpenFullPowerTask)

// Faster battles for an advert, where there is such a one: the sample's players have them for good.
class TutorialsOpenAITask final : public BaseTutorialsTask {
  void Execute(BaseTutorialsHandler&) override {
    constexpr int faster = 1;
    if (!FindADPrototypeByAdId(faster)) return;
    DialogManager::PopDialog<AdTipsDialog>()->OnInit(faster, "1,1,5");
  }
};
REGISTER(TutorialsOpenAITask)

class TutorialsPushGiftTask final : public BaseTutorialsTask {
 public:
  int PushGfitId = 0;
  FIELDS(BaseTutorialsTask, PushGfitId)

  void Execute(BaseTutorialsHandler&) override { PushGiftPackage::PopGift(PushGfitId); }
};
REGISTER(TutorialsPushGiftTask)

class TutorialsMarkRunningSettingTask final : public BaseTutorialsTask {
 public:
  ERunningSettingKey key{};
  int value = 0;
  FIELDS(BaseTutorialsTask, key, value)

  void Execute(BaseTutorialsHandler&) override { SettingUtil::SetRunningInt(key, value); }
};
REGISTER(TutorialsMarkRunningSettingTask)

}  // namespace

}  // namespace game
