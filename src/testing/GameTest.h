#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/testing/ScreenTest.h"

namespace game {

using engine::Nobody;

// A test of the game: on top of the engine and its screen, there is what the root manager brings up first.
class GameTest : public engine::ScreenTest {
 protected:
  GameTest();

  // The design tables of the sample game, as GameManager::DataTableManager() has them then.
  static void LoadSampleTables();

  // The object that carries the managers.
  engine::SceneObject* Managers = engine::SceneObject::Create("GameManager");
};

}  // namespace game
