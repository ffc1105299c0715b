#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/testing/ScreenTest.h"

namespace game {

using engine::Nobody;

// A test of the game: on top of the engine and its screen, all managers are there.
class GameTest : public engine::ScreenTest {
 protected:
  GameTest();

  // Of the sample game: "extra_screen".
  static void LoadSampleBundle(const std::string& name);
  // Fills the design tables with its own.
  static void LoadSampleTables();

  // An object of a template that stands in the test.
  static engine::SceneObject* FromTemplate(const std::string& content, engine::SceneObject* parent = nullptr);

  // Ends the game and everything else that is there, and starts it once more, without its bundles.
  void Restart();

  // The object of the root manager; the others lie below it.
  engine::SceneObject* Managers = nullptr;

 private:
  void Start();
};

}  // namespace game
