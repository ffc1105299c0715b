#include "engine/core/CrashReport.h"

#include <execinfo.h>
#include <signal.h>
#include <unistd.h>

#include "engine/core/Clock.h"
#include "engine/core/Stack.h"
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/common_interface_defs.h>
#endif

namespace engine {

namespace {

std::string (*placeOfCrash)();

void Print(const char* what) {
  std::fprintf(stderr, "\ncrash: %s in %s\n", what, placeOfCrash().c_str());
}

#ifndef __SANITIZE_ADDRESS__
void OnSignal(int signal) {
  constexpr int longestSeconds = 20;  // the crash may have left a lock that we need
  alarm(longestSeconds);
  Print(strsignal(signal));
  void* frames[48];
  std::fputs(DescribeLastStack(frames, backtrace(frames, std::size(frames))).c_str(), stderr);
  raise(signal);
}
#endif

}  // namespace

std::string CrashReport::Place() {
  return "frame " + std::to_string(Clock::FrameCount());
}

void CrashReport::Start(std::string (*place)()) {
  placeOfCrash = place;
#ifdef __SANITIZE_ADDRESS__
  __sanitizer_set_death_callback([] { Print("this was"); });  // with a stack of its own
#else
  // A function that calls itself for ever leaves no stack to run on.
  static char ownStack[256 << 10];
  stack_t stack{.ss_sp = ownStack, .ss_flags = 0, .ss_size = sizeof(ownStack)};
  sigaltstack(&stack, nullptr);
  struct sigaction action {};
  action.sa_handler = &OnSignal;
  action.sa_flags = SA_ONSTACK | SA_RESETHAND;
  for (int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) sigaction(signal, &action, nullptr);
#endif
}

}  // namespace engine
