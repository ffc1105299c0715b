#pragma once

namespace app {

// The scene "Start": the managers that stay, and the title, which launches the game.
void MakeStartScene();

}  // namespace app
