#pragma once

#include <ctime>

// Milliseconds of work, so that others may use the machine meanwhile: of this thread, or with
// CLOCK_PROCESS_CPUTIME_ID of all.
inline double ProcessorTime(clockid_t clock = CLOCK_THREAD_CPUTIME_ID) {
  timespec time;
  clock_gettime(clock, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}
