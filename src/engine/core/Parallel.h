#pragma once

#include "engine/core/FunctionRef.h"

namespace engine {

// Calls the work for 0, 1, … count - 1 on all cores, in any order, and returns when everything is done. The
// first exception is thrown on.
void InParallel(int count, FunctionRef<void(int)> work);

}  // namespace engine
