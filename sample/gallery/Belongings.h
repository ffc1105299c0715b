#pragma once

namespace gallery {

// Gives the player some of everything that the tables name, so that each list has something to show. The
// server knows nothing of it: only for pictures.
void OwnSomeOfEverything();

}  // namespace gallery
