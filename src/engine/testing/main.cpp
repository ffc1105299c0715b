#include <sys/mman.h>
#include <unistd.h>

#include <cstdio>

#include "engine/core/CrashReport.h"

namespace {

// What a test prints is held back until it has ended, and shown only if it failed: `./test` shows all that a
// program with a failed test has printed, and some have thousands of lines in their logs.
class QuietTests final : public testing::EmptyTestEventListener {
 public:
  void Show() {
    if (!m_IsHolding) return;
    Stop();
    lseek(m_Held, 0, SEEK_SET);
    char part[4096];
    for (ssize_t size; (size = read(m_Held, part, sizeof(part))) > 0;)
      if (write(STDOUT_FILENO, part, size) < 0) return;
  }

 private:
  void OnTestStart(const testing::TestInfo&) override {
    std::fflush(stdout);
    lseek(m_Held, 0, SEEK_SET);
    m_IsHolding = ftruncate(m_Held, 0) == 0 && dup2(m_Held, STDOUT_FILENO) >= 0;
  }
  void OnTestEnd(const testing::TestInfo& test) override {
    if (test.result()->Failed())
      Show();
    else
      Stop();
  }
  void Stop() {
    std::fflush(stdout);
    dup2(m_Screen, STDOUT_FILENO);
    m_IsHolding = false;
  }

  const int m_Screen = dup(STDOUT_FILENO);
  const int m_Held = memfd_create("what a test prints", 0);
  bool m_IsHolding = false;
};

QuietTests* quietTests = nullptr;  // none when the program was started by hand: then all is seen at once

std::string RunningTest() {
  if (quietTests) quietTests->Show();
  const testing::TestInfo* test = testing::UnitTest::GetInstance()->current_test_info();
  std::string name = test ? std::string(test->test_suite_name()) + "." + test->name() : "no test";
  return name + ", " + engine::CrashReport::Place();
}

}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleMock(&argc, argv);
  if (GTEST_FLAG_GET(brief)) {
    quietTests = new QuietTests;
    testing::UnitTest::GetInstance()->listeners().Append(quietTests);
  }
  engine::CrashReport::Start(&RunningTest);
  return RUN_ALL_TESTS();
}
