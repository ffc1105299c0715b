#pragma once

#include "engine/scene/SceneObject.h"

namespace game {
class CameraManipulator;
}

namespace gallery {

// Shows a stage of the battle on a page, as the battle's camera sees it. It stands still while the page is
// hidden.
class StageView : public engine::Component {
 public:
  static StageView* Add(engine::SceneObject* page, engine::Vector2 place, engine::Vector2 size);

  void ShowStage(const std::string& name);
  // "oda", on the ground; -1 looks to the left.
  engine::SceneObject* AddFigure(const std::string& name, float x, int side = 1);
  // All pages have the same one.
  static game::CameraManipulator* Camera();
  // What stands on the stage is below it.
  engine::SceneObject* World() { return m_World; }

  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  engine::Ref<engine::SceneObject> m_World, m_Stage;
};

}  // namespace gallery
