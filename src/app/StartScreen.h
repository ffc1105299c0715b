#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine {
class Localizer;
namespace ui {
class Label;
}
}  // namespace engine

namespace app {

// The title: it launches the game, and shows who plays.
class StartScreen : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Status, Level;
  engine::Ref<engine::ui::Label> PlayerName, Gold, Gems;
  engine::Ref<engine::SceneObject> Player;
  FIELDS(Component, Status, Level, PlayerName, Gold, Gems, Player)

  void OnOpenGallery();
  METHODS(Component, OnOpenGallery)

  void OnStart() override { StartRoutine(Launch()); }

 private:
  engine::Routine Launch();
  void ShowPlayer();
};

// The scene "Start": the managers that stay, and this screen.
void MakeStartScene();

}  // namespace app
