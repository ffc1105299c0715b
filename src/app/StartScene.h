#pragma once

namespace app {

// The scene "Start": the managers that stay, and the title, which launches the game.
void MakeStartScene();

// The scene "Gallery", which needs no server: the managers, and the content as it was built.
void MakeGalleryScene();

}  // namespace app
