#pragma once

#include "app/Options.h"

// The game, in the window that is open; answers with what the program ends. In a library of its own, which is
// loaded while the first picture is seen already.
extern "C" int Play(const app::Options& options);
