#include "engine/ui/Button.h"
#include "features/tutorials/TutorialPrototype.h"
#include "features/tutorials/TutorialsManager.h"
#include "settings/SettingUtil.h"
#include "testing/GameTest.h"
#include "ui/LoadingManager.h"
#include "ui/ScreenNews.h"

namespace game {

namespace {

// Two buttons. When a bar appears, the first one is explained, and after its tap the second one.
struct TutorialsTest : GameTest {
  TutorialsTest() {
    SettingUtil::UsePlayer(1);
    EXPECT_EQ(
        TutorialDatas.Read(R"({"td_tutorials_data": [{"id": 7, "steps": [71, 72]}]})", AnyTable::Absent::Go),
        "");
    Screen = FromTemplate(R"({ "name": "Screen", "layer": "UI", "Panel": {}, "DesignArea": {}, "children": [
      { "name": "First", "position": [-600, 0, 0], "Widget": { "Width": 200, "Height": 100 }, "BoxCollider": {}, "Button": {},
        "BaseTutorialsTrigger": { "Timing": "HudEnable", "TutorialsPassers": [
          { "Id": [7, 71], "condition": "Tutorials/Always", "tasks": ["Tutorials/Point", "Tutorials/Says/Shop"] }] } },
      { "name": "Second", "position": [600, 0, 0], "Widget": { "Width": 200, "Height": 100 }, "BoxCollider": {}, "Button": {},
        "TutorialsStepStartResponser": { "TutorialsPassers": [
          { "Id": [7, 72], "condition": "Tutorials/Always", "tasks": ["Tutorials/Point"] }] },
        "TutorialsClickResponser": { "TutorialsPassers": [
          { "Id": [7, 72], "condition": "Tutorials/Always", "tasks": ["Tutorials/EndStep"] }] } },
      { "name": "Other", "position": [0, -300, 0], "Widget": { "Width": 200, "Height": 100 }, "BoxCollider": {}, "Button": {} }
    ] })",
                          LoadingManager::Instance()->ScreenRoot);
    for (engine::SceneObject* button : Screen->Children())
      button->Get<engine::ui::Button>()->OnClick +=
          {engine::Nobody, [this, name = button->Name()] { Taps += name + " "; }};
    Frames(2);
  }
  void Begin() {
    OnScreenNews()(ScreenNews::TopHudShown);
    RunSeconds(1);  // he looks at it
  }
  void Tap(const char* button) {
    Click(Screen->Find(button));
    Frame();
  }

  engine::SceneObject* Screen;
  std::string Taps;
};

TEST_F(TutorialsTest, WhoFollowsTheHandIsLedToTheEnd) {
  Begin();
  Tap("First");
  EXPECT_EQ(TutorialsManager::Instance()->Current(), (TutorialId{7, 72}));
  Tap("Second");
  EXPECT_EQ(Taps, "First Second ");
  EXPECT_FALSE(TutorialsManager::Running());
  Begin();
  EXPECT_FALSE(TutorialsManager::Running()) << "he knows it";
  SettingUtil::UsePlayer(2);
  Begin();
  EXPECT_TRUE(TutorialsManager::Running()) << "somebody else doesn't";
}

TEST_F(TutorialsTest, NobodyIsTaughtWhatHeHasFoundOut) {
  Tap("First");
  Begin();
  EXPECT_FALSE(TutorialsManager::Running());
}

TEST_F(TutorialsTest, NothingLocksThePlayerOut) {
  struct {
    const char* What;
    std::function<void()> Happens;
  } cases[] = {
      {"he wants something else", [&] { Tap("Other"); }},
      {"he presses the back key", [&] { PressKey(engine::Key::Escape); }},
      {"the button is hidden", [&] { Screen->Find("First")->SetActive(false); }},
      {"the screen changes", [] { OnScreenNews()(ScreenNews::StateLeft); }},
      {"the next button never comes",
       [&] {
         Screen->Find("Second")->SetActive(false);
         Tap("First");
         RunSeconds(21);
       }},
      {"the screen goes", [&] { Destroy(Screen->Find("First")); }},
  };
  for (int player = 10; const auto& [what, happens] : cases) {
    SettingUtil::UsePlayer(++player);
    Begin();
    ASSERT_TRUE(TutorialsManager::Running()) << what;
    happens();
    Frames(2);
    EXPECT_FALSE(TutorialsManager::Running()) << what;
    Taps = "";
    Tap("Other");
    EXPECT_EQ(Taps, "Other ") << what;
    for (engine::SceneObject* button : Screen->Children()) button->SetActive(true);
    Frames(2);
    TutorialsManager::Instance()->CloseTutorials();
  }
}

TEST_F(TutorialsTest, WhatWasCoveredTooSoonIsToldLater) {
  OnScreenNews()(ScreenNews::TopHudShown);
  Frames(5);
  Screen->SetActive(false);
  Frames(5);
  EXPECT_FALSE(TutorialsManager::Running());
  Screen->SetActive(true);
  Frames(3);
  EXPECT_TRUE(TutorialsManager::Running());
}

}  // namespace

}  // namespace game
