#pragma once

namespace engine {
class SceneObject;
}

namespace game {

struct Stage;

// Turns the description of a stage into what is seen and heard of it.
class StageFactory {
 public:
  // Answers the root. What the quality of the graphics doesn't allow is left out, and so is what can't be
  // found; that is reported.
  static engine::SceneObject* BuildStage(const Stage& stage, engine::SceneObject* parent);
};

}  // namespace game
