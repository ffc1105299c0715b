#include "engine/core/CrashReport.h"

namespace {

std::string RunningTest() {
  const testing::TestInfo* test = testing::UnitTest::GetInstance()->current_test_info();
  std::string name = test ? std::string(test->test_suite_name()) + "." + test->name() : "no test";
  return name + ", " + engine::CrashReport::Place();
}

}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleMock(&argc, argv);
  engine::CrashReport::Start(&RunningTest);
  return RUN_ALL_TESTS();
}
