#pragma once

namespace app {

// Brings up the managers that stay, and the design tables, if that hasn't happened yet.
void StartGame();

// The scene "Start": the game with its title.
void MakeStartScene();

}  // namespace app
