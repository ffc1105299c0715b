/*
 * Checks what the logger writes to its file for the day: the form of a line, the levels, the
 * cleaning up of old files, the limit for one run and its dealings with the engine's console. Init
 * runs before each test. Errors travel both ways between logger and console, so the tests that
 * subscribe the logger also prove that nothing goes in circles.
 */
#include "foundation/LoggerHelper.h"

#include "engine/core/DateTime.h"
#include "engine/io/Files.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using engine::Console;
using engine::Files;

class LoggerHelperTest : public GameTest {
 protected:
  LoggerHelperTest() { LoggerHelper::Init(); }
  // The console would otherwise keep calling the logger in later tests.
  ~LoggerHelperTest() override { Console::Unsubscribe(&LoggerHelper::ProcessExceptionReport); }

  std::string Folder = Files::PersistentFolder() + "/log/";
  static std::string NameOfDay(int daysAgo) {
    return "log_" + engine::DateTime::Now().AddDays(-daysAgo).ToText("yyyyMMdd") + ".txt";
  }
  std::string Today() {
    return Files::Exists(Folder + NameOfDay(0)) ? Files::Read(Folder + NameOfDay(0)) : "";
  }
};

TEST_F(LoggerHelperTest, WritesTheLevelsThatAreOn) {
  LoggerHelper::Info("first", true);
  EXPECT_THAT(Today(), testing::MatchesRegex("....-..-.. ..:..:..,... \\[INFO\\]: .*\\(\\): first\n"));
  EXPECT_EQ(static_cast<int>(LoggerHelper::Mask(LogLevel::INFO | LogLevel::DEBUG | LogLevel::WARNING)), 56);
  // ERROR is named too, yet the levels stay as they were, and the error below is still written.
  EXPECT_EQ(static_cast<int>(LoggerHelper::Mask(LogLevel::INFO | LogLevel::ERROR)), 56)
      << "INFO is off already";
  LoggerHelper::Warning("second");
  ExpectError("third");
  LoggerHelper::Error("third");
  EXPECT_THAT(Today(), testing::Not(testing::HasSubstr("second")));
  EXPECT_THAT(Today(), testing::HasSubstr(" [ERROR]: third\n"));
}

TEST_F(LoggerHelperTest, KeepsSevenDaysAndForeignFiles) {
  for (int day = 0; day < 10; ++day) Files::Write(Folder + NameOfDay(day), "old");
  Files::Write(Folder + "Notes.txt", "mine");
  // Init keeps today and the six days before it. Those 7 files and the foreign one make 8.
  LoggerHelper::Init();
  EXPECT_EQ(Files::List(Folder).size(), 8u);
  EXPECT_TRUE(Files::Exists(Folder + NameOfDay(6)));
  EXPECT_TRUE(Files::Exists(Folder + "Notes.txt"));
}

TEST_F(LoggerHelperTest, ARunWritesOnlySoMuch) {
  // Twenty lines of 1 MiB would exceed the 18 MiB checked below, so the later ones must be dropped
  // and a closing note written instead.
  for (int i = 0; i < 20; ++i) LoggerHelper::Info(std::string(1 << 20, 'x'));
  EXPECT_LT(Today().size(), 18u << 20);
  EXPECT_THAT(Today(), testing::EndsWith("There was more in this run.\n"));
}

TEST_F(LoggerHelperTest, TakesConsoleErrorsButNotItsOwn) {
  Console::Subscribe(&LoggerHelper::ProcessExceptionReport);
  ExpectError("from the engine");
  Console::Error("from the engine");
  EXPECT_THAT(Today(), testing::HasSubstr(" [SYS_ERROR]: from the engine\n"));
  ExpectError("from the game");
  LoggerHelper::Error("from the game");
  EXPECT_THAT(Today(), testing::Not(testing::HasSubstr("[SYS_ERROR]: from the game")));
}

TEST_F(LoggerHelperTest, AFullDiskIsReportedOnceForEachLine) {
  Console::Subscribe(&LoggerHelper::ProcessExceptionReport);
  // No log line can be written now. The failure is itself reported on the console, which the
  // logger listens to, so without a guard each report would cause another.
  Files::Write(Files::PersistentFolder() + "/log", "a file where the folder should be");
  int before = Console::ErrorCount();
  ExpectError("/log");
  LoggerHelper::Info("lost");
  EXPECT_EQ(Console::ErrorCount(), before + 1);
}

}  // namespace
}  // namespace game
