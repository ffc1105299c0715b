#pragma once

namespace engine {
class SceneObject;
}

namespace game {

struct Stage;

// Turns the description of a stage into scene objects.
class StageFactory {
 public:
  // Answers the root. What it needs and can't find is reported, and left out.
  static engine::SceneObject* BuildStage(const Stage& stage, engine::SceneObject* parent);
};

}  // namespace game
