#include "app/Scenes.h"

#include "engine/draw/Camera.h"
#include "engine/scene/World.h"
#include "gallery/Gallery.h"

namespace app {

namespace {

void MakeStartScene() {
  auto* camera = engine::SceneObject::Create("Camera")->Add<engine::Camera>();
  camera->ClearColor = {0.07f, 0.09f, 0.14f};
}

}  // namespace

void DeclareScenes() {
  engine::World::DeclareScene("Start", &MakeStartScene);
  engine::World::DeclareScene("Gallery", &gallery::MakeScene);
}

}  // namespace app
