#include "testing/MainScreenTest.h"

#include "features/mainscreen/MainScreenView.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "story.pb.h"
#include "ui/DialogManager.h"

namespace game {

MainScreenTest::MainScreenTest() {
  LoadSampleTables();
  for (const char* bundle : {"extra_screen", "extra_corvaletophud", "extra_mainstage"})
    LoadSampleBundle(bundle);
  // They belong to stages that nobody has fought for, and come with the next start.
  MayDiffer.insert({"ArenaTicket", "card 5", "card 6"});
  SignIn();
  for (int stage = 1; stage <= 5; ++stage) AddStage({1, 1, stage});
  Login();
  OpenStage(1);  // the first battles can't be paused
  GameStateManager::SwitchToState<MainScreenState>();
  PlayUntil([] { return IsIn("home_screen"); });
  Play(12);  // what is new has been shown, one after the other
}

void MainScreenTest::OpenStage(int number) {
  ::StoryInfo& last = *PlayerOnServer->Kept<Init>().mutable_story()->rbegin();
  last.set_iswin(true);
  Messages<::StoryInfo> stages;
  *stages.Add() = last;
  *stages.Add() = AddStage({1, 2, number}, false);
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
