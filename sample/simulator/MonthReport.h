#pragma once

namespace simulator {

// Prints what a day brings to so many players in their first two months, beside the aims, and where it comes
// from.
void PrintMonths(int players);

}  // namespace simulator
