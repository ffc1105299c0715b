#pragma once

#include "testing/ServerTest.h"
#include "ui/TipManagerDialog.h"

namespace game {

// A test that begins on the main screen, after the first battles.
class MainScreenTest : public ServerTest {
 protected:
  MainScreenTest();

  // So far the player has come in the first chapter's second half.
  void OpenStage(int number);
  static bool IsIn(const std::string& state);
  // Of a question that is open.
  void Answer(engine::Ref<engine::SceneObject> TipManagerDialog::*button);
};

}  // namespace game
