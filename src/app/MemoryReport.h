#pragma once

#include <string>

namespace app {

// Writes to the log what the game takes now: "After 3 battles: 310 MB of memory, …".
void ReportMemory(const std::string& after);

}  // namespace app
