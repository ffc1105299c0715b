#include "app/Scenes.h"

#include "app/StartScene.h"
#include "engine/scene/World.h"

namespace app {

void DeclareScenes() {
  engine::World::DeclareScene("Start", &MakeStartScene);
  engine::World::DeclareScene("Gallery", &MakeGalleryScene);
}

}  // namespace app
