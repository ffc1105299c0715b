#include "ui/GameStateManager.h"

#include "data/AssetBundleManager.h"
#include "engine/core/Class.h"
#include "engine/io/Bundle.h"
#include "testing/GameTest.h"
#include "ui/AbstractTopHud.h"
#include "ui/AbstractUIView.h"
#include "ui/DialogManager.h"
#include "ui/GlassPaneManager.h"
#include "ui/LoadingManager.h"
#include "ui/TipManagerDialog.h"
#include "ui/TransitionEffectManager.h"

namespace game {

namespace {

class TestView final : public AbstractUIView {
 public:
  int Activations = 0, Shows = 0;
  void Activate(AbstractGameState*) override { ++Activations; }
  void OnShow() override { ++Shows; }
  void Cleanup(AbstractGameState*) override {}
};
REGISTER(TestView)

class TestStateTopHud final : public AbstractTopHud {
 public:
  int Backs = 0;
  void ShowHud(IHudParent*) override {}
  void OnBackButton() override { ++Backs; }
};
REGISTER(TestStateTopHud)

struct FirstState final : AbstractGameState {
  FirstState() : AbstractGameState("first", "FirstView", "TestTopHud") {}
};
struct SecondState final : AbstractGameState {
  SecondState() : AbstractGameState("second", "SecondView") {}
};
struct ThirdState final : AbstractGameState {
  ThirdState() : AbstractGameState("third", "ThirdView") {}
};
struct ViewlessState final : AbstractGameState {
  ViewlessState() : AbstractGameState("viewless", "MissingView") {}
};

const GameStateTransitionOption KeepAll{false, false, false, false};

class GameStateManagerTest : public GameTest {
 protected:
  GameStateManagerTest() {
    engine::Bundle* screens = engine::Bundle::Load("src/startup/tests/screens");
    AssetBundleManager::Instance()->OnInitAssetBundleInfo("extra_screen", screens);
    AssetBundleManager::Instance()->OnInitAssetBundleInfo("extra_corvaletophud", screens);
    Enter<FirstState>();
  }

  template <class State>
  void Enter(GameStateTransitionOption options = {}) {
    GameStateManager::SwitchToState<State>(std::move(options));
    EXPECT_TRUE(RunUntil([] { return !GameStateManager::Transitioning(); }));
  }
  static std::string Present() { return GameStateManager::CurrentState()->GetStateName(); }
  static TestView* View() { return dynamic_cast<TestView*>(GameStateManager::GetCurrentView()); }
};

TEST_F(GameStateManagerTest, AStateThatIsKeptComesBackAsItWas) {
  engine::Ref<TestView> first = View();
  auto* hud = GameStateManager::GetCurrentTopHud();
  ASSERT_TRUE(hud);
  Enter<SecondState>(KeepAll);
  EXPECT_FALSE(first->Host()->IsActive() || hud->Host()->IsActive());
  Enter<FirstState>(KeepAll);
  EXPECT_EQ(View(), first);
  EXPECT_EQ(first->Activations, 1);
  EXPECT_EQ(first->Shows, 2);
  EXPECT_TRUE(hud->Host()->IsActive());

  Enter<SecondState>();
  Frame();
  EXPECT_FALSE(first);
  Enter<FirstState>();
  EXPECT_EQ(View()->Activations, 1);
}

TEST_F(GameStateManagerTest, ChangesThatAreAskedForAtOnceFollowEachOther) {
  std::string done;
  auto tell = [&done](const char* name) {
    return engine::Callback<>{Nobody, [&done, name] { done += name + Present() + " "; }};
  };
  GameStateManager::SwitchToState<SecondState>({.OnDone = tell("second:")});
  GameStateManager::SwitchToState<SecondState>({.OnDone = tell("again:")});
  GameStateManager::SwitchToState<ThirdState>({.OnDone = tell("third:")});
  EXPECT_TRUE(RunUntil([] { return !GameStateManager::Transitioning(); }));
  EXPECT_EQ(done, "second:second third:third ");
  EXPECT_EQ(engine::World::FindAll<TestView>().size(), 1u);
}

TEST_F(GameStateManagerTest, WithoutAViewTheOldScreenStays) {
  ExpectError("There is no view MissingView");
  GameStateManager::SwitchToState<ViewlessState>();
  Frames(3);
  EXPECT_EQ(Present(), "first");
  EXPECT_TRUE(View()->Host()->IsActive());
}

TEST_F(GameStateManagerTest, TheBackKeyBelongsToWhatLiesOnTop) {
  auto* hud = dynamic_cast<TestStateTopHud*>(GameStateManager::GetCurrentTopHud());
  DialogManager::PopDialog<TipManagerDialog>();
  GlassPaneManager::BlockInput();
  {
    Loading loading(LoadingType::MSG);
    PressKey(engine::Key::Escape);
  }
  PressKey(engine::Key::Escape);
  EXPECT_TRUE(DialogManager::CurrentDialog());
  GlassPaneManager::UnblockInput();
  PressKey(engine::Key::Escape);
  EXPECT_FALSE(DialogManager::CurrentDialog());
  EXPECT_EQ(hud->Backs, 0);
  PressKey(engine::Key::Escape);
  EXPECT_EQ(hud->Backs, 1);
}

// --- Behind an effect ---

TEST_F(GameStateManagerTest, DialogsOfTheNewScreenComeWhenItIsUncovered) {
  engine::Ref<TipManagerDialog> old = DialogManager::PopDialog<TipManagerDialog>("old");
  TransitionEffectManager::ChangeState<SecondState>();
  EXPECT_TRUE(GlassPaneManager::IsBlocking());
  ASSERT_TRUE(RunUntil([] { return Present() == "second"; }));
  EXPECT_FALSE(old);
  auto news = DialogManager::PopDialog<TipManagerDialog>("news");
  EXPECT_FALSE(news->IsShowing());
  EXPECT_TRUE(GlassPaneManager::IsBlocking());
  ASSERT_TRUE(RunUntil([] { return !GlassPaneManager::IsBlocking(); }));
  EXPECT_TRUE(news->IsShowing());
}

TEST_F(GameStateManagerTest, WorkThatFailsBehindTheEffectLeavesNothingBlocked) {
  auto fail = []() -> engine::Routine {
    co_await engine::NextFrame();
    throw engine::InvalidOperation("broken work");
  };
  ExpectError("broken work");
  TransitionEffectManager::Instance()->StartTransitionSequence(fail());
  auto news = DialogManager::PopDialog<TipManagerDialog>();
  TransitionEffectManager::ChangeState<SecondState>();  // waits for the other
  RunSeconds(0.2f);
  EXPECT_EQ(Present(), "first");
  ASSERT_TRUE(RunUntil([] { return Present() == "second"; }));
  ASSERT_TRUE(RunUntil([] { return !GlassPaneManager::IsBlocking(); }));
  EXPECT_EQ(TransitionEffectManager::Instance()->Host()->ChildCount(), 0);
  EXPECT_FALSE(GlassPaneManager::Instance()->IsShowingOnboarding());
}

TEST_F(GameStateManagerTest, RewardsAreSeenBeforeTheScreenChanges) {
  DialogManager::PopDialog<TipManagerDialog>("reward");
  DialogManager::QueueDialog<TipManagerDialog>("new level");
  TransitionEffectManager::DrainExtraDialogsAndTransition<SecondState>();
  RunSeconds(2);
  EXPECT_EQ(Present(), "first");
  PressKey(engine::Key::Escape);
  EXPECT_TRUE(RunUntil([] { return Present() == "second"; }));
  EXPECT_FALSE(DialogManager::IsDialogShowing());
}

}  // namespace

}  // namespace game
