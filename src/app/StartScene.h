#pragma once

namespace app {

// The scene "Start": the managers that stay, the design tables, and the title.
void MakeStartScene();

}  // namespace app
