#include "ui/GlassPaneManager.h"

#include "engine/draw/Camera.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "foundation/TimeManager.h"
#include "settings/LocKey.h"
#include "testing/GameTest.h"
#include "ui/DialogManager.h"
#include "ui/PushPopScriptRunner.h"
#include "ui/ToolTipHandler.h"
#include "ui/TooltipWidget.h"

namespace game {

using engine::SceneObject;

namespace {

// Goes on until it is told to end.
class TestScript final : public AbstractOBTaskScript {
 public:
  explicit TestScript(bool isInterruptable = true) : m_IsInterruptable(isInterruptable) {}
  bool IsInterruptable() const override { return m_IsInterruptable; }
  engine::Routine OnExecute() override {
    for (; !IsOver; ++Steps) co_await engine::NextFrame();
  }
  int Steps = 0;
  bool IsOver = false;

 private:
  const bool m_IsInterruptable;
};

class TestScreen final : public engine::Component, public IHaveToolTip {
 public:
  std::string GetToolTipContent(SceneObject* icon) override { return icon->Name() + " explained"; }
};

class GlassPaneManagerTest : public GameTest {
 protected:
  GlassPaneManagerTest() {
    Target = engine::Instantiate("UI/Button", DialogManager::Instance()->DialogRoot);
    Target->Get<engine::ui::Button>()->OnClick += {Nobody, [this] { ++Taps; }};
    Frame();
  }

  engine::Pin<TestScript> Start(bool isInterruptable = true) {
    auto script = engine::Make<TestScript>(isInterruptable);
    Pane->StartRoutine(PushPopScriptRunner::Execute(script));
    return script;
  }

  GlassPaneManager* Pane = GlassPaneManager::Instance();
  SceneObject* Target;
  int Taps = 0;
};

TEST_F(GlassPaneManagerTest, OnlyWhatIsLiftedCanBeTouched) {
  GlassPaneManager::BlockInput();
  Click(Target);
  EXPECT_EQ(Taps, 0);
  SceneObject* reached = nullptr;
  EXPECT_TRUE(Pane->HoistClickableUI(Target, {Nobody, [&](SceneObject* copy) { reached = copy; }}));
  EXPECT_FALSE(Pane->HoistClickableUI(SceneObject::Create("without a collider")));
  Frame();
  Click(Target);
  EXPECT_EQ(Taps, 1);
  EXPECT_TRUE(reached);

  // It follows, and covers as much as the target does.
  Target->SetLocalPosition({300, -200, 0});
  Target->SetLocalScale({2, 2, 1});
  Pane->GarbageCollect();
  Pane->HoistClickableUI(Target);
  Frame();
  engine::Vector2 middle = OnScreen(Target);
  Click(middle + engine::Vector2(130, 40));
  EXPECT_EQ(Taps, 2);
  Click(middle + engine::Vector2(250, 0));
  EXPECT_EQ(Taps, 2);
}

// The battle's camera shows another part of the world, in another size.
TEST_F(GlassPaneManagerTest, AUnitOfTheBattleCanBeLiftedToo) {
  SceneObject* eye = SceneObject::Create("Camera");
  eye->SetTag("ParallaxCamera");
  eye->SetPosition({50, 0, 0});
  auto* camera = eye->Add<engine::Camera>();
  camera->OrthographicSize = 5;
  SceneObject* unit = SceneObject::Create("Unit");
  unit->SetPosition({52, 1, 0});
  unit->Add<engine::BoxCollider2D>()->Size = {1, 2};

  GlassPaneManager::BlockInput();
  int taps = 0;
  EXPECT_TRUE(Pane->HoistClickableWorldObject(unit, {Nobody, [&](SceneObject*) { ++taps; }}));
  Frame();
  auto clickAt = [&](engine::Vector3 place) { Click(engine::Vector2(camera->WorldToScreen(place))); };
  clickAt({52.4f, 1.9f, 0});
  EXPECT_EQ(taps, 1);
  clickAt({52.6f, 1, 0});
  clickAt({52, 2.1f, 0});
  EXPECT_EQ(taps, 1);
  unit->SetPosition({47, -2, 0});
  Frame();
  clickAt({47, -2, 0});
  EXPECT_EQ(taps, 2);
}

TEST_F(GlassPaneManagerTest, AScriptInterruptsTheOneBeforeAndHandsThePaneBack) {
  auto first = Start();
  GlassPaneManager::BlockInput();
  SceneObject* marker = Pane->HighlightUI(Target);
  auto second = Start();
  EXPECT_TRUE(first->Paused());
  EXPECT_FALSE(marker->IsActive());
  EXPECT_FALSE(GlassPaneManager::IsBlocking());
  TimeManager::PauseGame();
  engine::Ref<SceneObject> other = Pane->HighlightUI(Target);
  int steps = first->Steps;
  Frames(3);
  EXPECT_EQ(first->Steps, steps);

  second->IsOver = true;
  Frames(2);
  EXPECT_FALSE(other);
  EXPECT_FALSE(TimeManager::IsGamePaused());
  EXPECT_TRUE(marker->IsActive());
  EXPECT_TRUE(GlassPaneManager::IsBlocking());
  EXPECT_GT(first->Steps, steps);

  first->Cancel();
  Frames(2);
  EXPECT_FALSE(GlassPaneManager::IsBlocking());
  EXPECT_FALSE(Pane->HasChild() || Pane->IsShowingOnboarding());
}

TEST_F(GlassPaneManagerTest, WhoCantBeInterruptedKeepsThePane) {
  SceneObject* marker = Pane->HighlightUI(Target);  // of nobody
  auto first = Start(false);
  GlassPaneManager::BlockInput();
  auto second = Start();
  EXPECT_TRUE(second->Paused());
  EXPECT_TRUE(GlassPaneManager::IsBlocking());
  auto third = Start();
  third->IsOver = true;
  third->Cancel();  // ends while it waits
  Frames(2);
  EXPECT_EQ(second->Steps + third->Steps, 0);
  first->IsOver = true;
  Frames(3);
  EXPECT_FALSE(second->Paused());
  EXPECT_GT(second->Steps, 0);
  EXPECT_FALSE(GlassPaneManager::IsBlocking());
  second->IsOver = true;
  Frames(2);
  EXPECT_TRUE(marker->IsActive());
  Pane->GarbageCollect();
  Frame();
  EXPECT_FALSE(Pane->HasChild());
}

TEST_F(GlassPaneManagerTest, APausedBattleThatWasLeftStopsNothingElse) {
  TimeManager::PauseGame();
  auto change = Start(false);
  auto next = Start(false);
  TimeManager::ResumeGame();
  change->IsOver = true;
  Frames(2);
  EXPECT_GT(next->Steps, 0);
  EXPECT_FALSE(TimeManager::IsGamePaused());
  next->IsOver = true;
  Frames(2);
  EXPECT_FALSE(TimeManager::IsGamePaused());
}

TEST_F(GlassPaneManagerTest, SpeechWaitsToBeRead) {
  bool isRead = false;
  auto speak = [](GlassPaneManager* pane, bool* isRead) -> engine::Routine {
    co_await pane->ShowOnScreenText(LocKey::UI_ERROR_INSUFFICIENT_CARDS, TextBubble::Align::Top,
                                    TextBubbleClickMode::Close, 2);
    *isRead = true;
  };
  Pane->StartRoutine(speak(Pane, &isRead));
  Frame();
  Click(Target);
  PressKey(engine::Key::Escape);
  RunSeconds(1);
  EXPECT_FALSE(isRead);
  RunSeconds(1);
  Click(Target);
  Frame();
  EXPECT_TRUE(isRead);
  EXPECT_EQ(Taps, 0);

  auto earlier = Pane->ShowOnScreenText(LocKey::UI_ERROR_INSUFFICIENT_CARDS);
  auto later = Pane->ShowOnScreenText(LocKey::UI_ERROR_INSUFFICIENT_CARDS);
  EXPECT_FALSE(earlier->KeepWaiting());
  PressKey(engine::Key::Escape);
  EXPECT_FALSE(later->KeepWaiting());
}

TEST_F(GlassPaneManagerTest, ToastsOfOneKindBecomeOne) {
  std::string seen;
  auto look = [&] {
    auto* toast = engine::World::Find<ToastWidget>();
    std::string text = toast ? toast->Text->Text() : "";
    if (!text.empty() && !seen.ends_with(text + "\n")) seen += text + "\n";
    return !Pane->IsToastPlaying();
  };
  GlassPaneManager::QueueToast(engine::Make<PlainToast>("first"), ToastLength::Short);
  Frame();
  ToastUtils::SendResourceReceived(ResourceType::gold, 500);
  ToastUtils::SendResourceReceived(ResourceType::gem, 10);
  ToastUtils::SendResourceReceived(ResourceType::gold, 700);
  ToastUtils::SendXPReceived(3);
  EXPECT_TRUE(RunUntil(look, 60 * 60));
  EXPECT_EQ(seen, "first\n+1,200 gold\n+10 diamonds\n+3 experience\n");

  GlassPaneManager::QueueToast(engine::Make<PlainToast>("eaten"));
  Frame();
  Pane->EatAllToasts();
  Frame();
  EXPECT_FALSE(Pane->IsToastPlaying());
}

TEST_F(GlassPaneManagerTest, HoldingExplainsInsteadOfClicking) {
  auto* handler = Target->Add<ToolTipHandler>();
  handler->ToolTipKeyText = "UI/COMMON/YES";
  auto tooltip = [] { return engine::World::Find<TextTooltipWidget>(); };
  Click(Target);
  EXPECT_EQ(Taps, 1);

  Press(OnScreen(Target));
  RunSeconds(0.5f);
  ASSERT_TRUE(tooltip());
  EXPECT_EQ(tooltip()->ContentsLabel->Get<engine::ui::Label>()->Text(), "Yes");
  MoveTo(OnScreen(Target) + engine::Vector2(20, 10));
  EXPECT_TRUE(tooltip());
  Release();
  Frame();
  EXPECT_FALSE(tooltip());
  EXPECT_EQ(Taps, 1);

  Press(OnScreen(Target));
  RunSeconds(0.5f);
  MoveTo(OnScreen(Target) + engine::Vector2(150, 0));
  Frames(2);
  EXPECT_FALSE(tooltip());
  Release();

  handler->IsForTaps = true;
  Click(Target);
  Frame();
  EXPECT_TRUE(tooltip());
  Press({1, 1});
  Frame();
  EXPECT_FALSE(tooltip());
  Release();
  handler->IsForTaps = false;

  // A screen explains what it shows.
  Target->Parent()->Add<TestScreen>();
  Target->SetName("Gold");
  handler->IsConstantText = false;
  Press(OnScreen(Target));
  RunSeconds(0.5f);
  ASSERT_TRUE(tooltip());
  EXPECT_EQ(tooltip()->ContentsLabel->Get<engine::ui::Label>()->Text(), "Gold explained");
}

}  // namespace

}  // namespace game
