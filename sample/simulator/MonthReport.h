#pragma once

namespace simulator {

// Prints what a day brings to so many players in their first three months, beside the aims, and where it
// comes from. Answers on how many days somebody's bag had no room left.
int PrintMonths(int players);

}  // namespace simulator
