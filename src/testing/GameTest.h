#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/testing/ScreenTest.h"

namespace game {

using engine::Nobody;

// A test of the game: on top of the engine and its screen, all managers are there.
class GameTest : public engine::ScreenTest {
 protected:
  GameTest();

  // Fills the design tables with those of the sample game.
  static void LoadSampleTables();

  // The object of the root manager; the others lie below it.
  engine::SceneObject* Managers = engine::SceneObject::Create("GameManager");
};

}  // namespace game
