#pragma once

#include "engine/core/Callback.h"

namespace engine {

// Calls the work for 0, 1, … count - 1 on all cores, in any order, and returns when everything is done. The
// first exception is thrown on.
void InParallel(int count, const Callback<void(int)>& work);

}  // namespace engine
