#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/testing/EngineTest.h"

namespace game {

// A test of the game: on top of the engine, there is what the root manager brings up first.
class GameTest : public engine::EngineTest {
 protected:
  GameTest();

  // The object that carries the managers.
  engine::SceneObject* Managers = engine::SceneObject::Create("GameManager");
};

}  // namespace game
