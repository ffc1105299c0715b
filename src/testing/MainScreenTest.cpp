#include "testing/MainScreenTest.h"

#include "features/mainscreen/MainScreenView.h"
#include "model/PlayerData.h"
#include "story.pb.h"
#include "ui/DialogManager.h"

namespace game {

MainScreenTest::MainScreenTest() {
  LoadSampleTables();
  for (const char* bundle : {"extra_screen", "extra_corvaletophud", "extra_mainstage"})
    LoadSampleBundle(bundle);
  Login();
  OpenStage(1);  // the first battles can't be paused
  GameStateManager::SwitchToState<MainScreenState>();
  PlayUntil([] { return IsIn("home_screen"); });
  Play(12);  // what is new has been shown, one after the other
}

void MainScreenTest::OpenStage(int number) {
  Messages<::StoryInfo> stages;
  ::StoryInfo& stage = *stages.Add();
  stage.set_chapterid(1);
  stage.set_areaindex(2);
  stage.set_stageindex(number);
  PlayerData::Get().UpdateLevelInfo(stages);
}

bool MainScreenTest::IsIn(const std::string& state) {
  return !GameStateManager::Transitioning() && GameStateManager::CurrentState()->GetStateName() == state;
}

void MainScreenTest::Answer(engine::Ref<engine::SceneObject> TipManagerDialog::*button) {
  auto* question = DialogManager::FindDialog<TipManagerDialog>();
  ASSERT_TRUE(question);
  Play(0.5);
  Click(question->*button);
}

}  // namespace game
