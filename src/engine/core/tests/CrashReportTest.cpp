/*
 * Runs out of stack in a child process and checks what the crash report says.
 */
#include "engine/core/CrashReport.h"

namespace engine {
namespace {

// Until the stack ends.
int Descend(volatile int* depth) {
  volatile int here = *depth + 1;
  // The addition after the call keeps it from becoming a jump that uses no stack.
  return here > 0 ? Descend(&here) + here : 0;
}

TEST(CrashReportTest, TellsWhereItWasAndWhatWasCalled) {
#ifdef __SANITIZE_ADDRESS__
  GTEST_SKIP() << "the sanitizer writes its own report";
#endif
  volatile int depth = 0;
  EXPECT_DEATH(Descend(&depth), "in CrashReportTest.TellsWhereItWas.*CrashReportTest.cpp:9");
}

}  // namespace
}  // namespace engine
