#pragma once

namespace app {

// Names the scenes that the program can open; the first one is shown at the start.
void DeclareScenes();

}  // namespace app
