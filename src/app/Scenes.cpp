#include "app/Scenes.h"

#include "app/StartScene.h"
#include "engine/scene/World.h"
#include "features/older/expansion/ObbLoader.h"

namespace app {

void DeclareScenes() {
  engine::World::DeclareScene("Start", &MakeStartScene);
  engine::World::DeclareScene("Gallery", &MakeGalleryScene);
  // Comes first in a package whose store delivers the rest of the game beside it.
  engine::World::DeclareScene("Expansion",
                              [] { engine::SceneObject::Create("ObbLoader")->Add<game::ObbLoader>(); });
}

}  // namespace app
