/*
 * Tests that Preferences and SecureStore bring back what was saved, whatever ends the program.
 * Most tests set values, call StartAgain in place of a restart and compare what is read
 * afterwards. Where a real second process matters, for the claim on the files and for kills in the
 * middle of a save, the test forks one.
 */
#include "engine/io/Preferences.h"

#include <signal.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <random>

#include "engine/core/Static.h"
#include "engine/io/Files.h"
#include "engine/io/SecureStore.h"
#include "engine/testing/EngineTest.h"

namespace engine {

class PreferencesTest : public EngineTest {
 protected:
  // As a new run of the program would find them.
  void StartAgain() {
    // Forgets what is held in memory, so the next read has to come from the files. The same
    // persistent folder is then set again.
    StaticBase::ResetAll();
    Files::UseFolders({"", TestFolder() + "/persistent", ""});
  }
};

TEST_F(PreferencesTest, KeepKindAndExactValue) {
  Preferences::Set("int", INT32_MIN);
  Preferences::Set("float", 0.1f);
  // Negative zero tests two things: a float without a fraction must not come back as an int, and
  // the sign must survive. Since -0.f equals 0, only signbit can show the sign.
  Preferences::Set("whole float", -0.f);
  Preferences::Set("text", "Grüße \"\n");
  Preferences::Set("gone", 1);
  Preferences::Save();
  Preferences::Delete("gone");
  Preferences::Save();
  // Never saved, so the value from the last Save must come back.
  Preferences::Set("int", 5);
  StartAgain();

  EXPECT_EQ(Preferences::Int("int"), INT32_MIN);
  EXPECT_EQ(Preferences::Float("float"), 0.1f);
  EXPECT_TRUE(std::signbit(Preferences::Float("whole float")));
  EXPECT_EQ(Preferences::Text("text"), "Grüße \"\n");
  EXPECT_FALSE(Preferences::Has("gone"));
  EXPECT_TRUE(Preferences::Has("int"));
  // There is no conversion between kinds: reading a value as another kind gives that kind's empty
  // value.
  EXPECT_EQ(Preferences::Float("int"), 0);
  EXPECT_EQ(Preferences::Int("whole float"), 0);
  EXPECT_EQ(Preferences::Text("int"), "");
}

TEST_F(PreferencesTest, AreSavedSoonAndOnPauseAndQuit) {
  Preferences::Set("a", 0);
  // No call to Save here: a change has to reach the file by itself within about a second of
  // frames.
  RunSeconds(1.1f);
  StartAgain();
  EXPECT_TRUE(Preferences::Has("a")) << "a killed program loses only its last moment";
  Preferences::Set("a", 1);
  // Pausing saves at once. What is set after it has not been saved when StartAgain comes, so "b"
  // reads as 0.
  FrameLoop::Pause(true);
  Preferences::Set("b", 2);
  StartAgain();
  EXPECT_EQ(Preferences::Int("a"), 1);
  EXPECT_EQ(Preferences::Int("b"), 0);
  Preferences::Set("b", 2);
  FrameLoop::Quit();
  StartAgain();
  EXPECT_EQ(Preferences::Int("b"), 2);
}

TEST_F(PreferencesTest, ADamagedFileIsKeptAside) {
  // A text that breaks off in the middle. It must be set aside with the same bytes before a save
  // puts new preferences in its place.
  Files::Write(Files::PersistentFolder() + "/preferences.json", "{\"ints\": {\"a\"");
  ExpectError("the preferences are damaged");
  Preferences::Set("a", 1);
  Preferences::Save();
  EXPECT_EQ(Files::Read(Files::PersistentFolder() + "/preferences.json.damaged"), "{\"ints\": {\"a\"");

  StartAgain();
  Files::Delete(Files::PersistentFolder());
  // With a file where the folder belongs, the save can't succeed.
  Files::Write(Files::PersistentFolder(), "a file where the folder should be");
  Preferences::Set("a", 2);
  ExpectError("the preferences are not saved");
  Preferences::Save();
  EXPECT_TRUE(Preferences::HasFailed());
  Files::Delete(Files::PersistentFolder());
  // Nothing is set or saved in these 11 seconds, so the preferences must try again by themselves.
  RunSeconds(11);
  EXPECT_FALSE(Preferences::HasFailed()) << "there is room again";
  StartAgain();
  EXPECT_EQ(Preferences::Int("a"), 2);
}

TEST_F(PreferencesTest, ASecondProgramChangesNothing) {
  Preferences::Set("device", "first");
  Preferences::Save();
  // The child claims the preferences and then sleeps, keeping its claim for as long as it lives.
  pid_t first = fork();
  if (first == 0) {
    StartAgain();
    Preferences::Claim();
    // Tells the parent that the claim is made. Without waiting for this file, the parent might
    // claim first.
    Files::Write(TestFolder() + "/claimed", "");
    pause();
  }
  while (!Files::Exists(TestFolder() + "/claimed")) usleep(100);
  StartAgain();
  Preferences::Claim();
  EXPECT_TRUE(Preferences::AreSomebodyElses());
  // Changes of the program that came second must not reach the file, which the last line of the
  // test checks.
  Preferences::Set("device", "second");
  Preferences::Save();
  ::kill(first, SIGKILL);
  // Waits until the child is really gone, so that its claim can't stand in the way of the next
  // one.
  waitpid(first, nullptr, 0);

  StartAgain();
  Preferences::Claim();
  EXPECT_FALSE(Preferences::AreSomebodyElses());
  EXPECT_EQ(Preferences::Text("device"), "first");
}

// With KILLS=10000 in the environment it runs for a few minutes.
TEST_F(PreferencesTest, SurviveBeingKilledAtAnyMoment) {
  const char* wanted = std::getenv("KILLS");
  int kills = wanted ? std::atoi(wanted) : 60;
  // Memory shared with the forked programs, so that the count outlives a killed one. A new
  // anonymous mapping is filled with zeros, so the count starts at 0.
  auto* saved = static_cast<std::atomic<int>*>(
      mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  std::mt19937 random(5);
  int span = 0;  // microseconds, in which the first program saves ten times on this machine
  for (int kill = 0; kill < kills; ++kill) {
    pid_t program = fork();
    if (program == 0) {
      StartAgain();
      for (int round = Preferences::Int("first") + 1;; ++round) {
        Preferences::Set("first", round);
        // Stands between "first" and "last" and changes the length of the file from round to
        // round.
        Preferences::Set("filling", std::string(random() % 20000, 'x'));
        Preferences::Set("last", static_cast<float>(round));
        // The count follows the save. A kill between the two leaves the file one round ahead of
        // the count, which is why the check below allows more than *saved but not less.
        Preferences::Save();
        *saved = round;
      }
    }
    // The first program runs until it has saved ten times, which gives the span. Later ones are
    // killed at a random moment within it, so that kills fall on different points of starting and
    // saving.
    if (kill == 0) {
      constexpr int step = 100;
      do {
        usleep(step);
        span += step;
      } while (*saved < 10);
    } else {
      usleep(random() % span);
    }
    ::kill(program, SIGKILL);
    waitpid(program, nullptr, 0);

    StartAgain();
    ASSERT_GE(Preferences::Int("first"), *saved) << "after kill " << kill;
    // Both are set to the same round before each save, so a difference would mean that parts of
    // two saves were mixed.
    ASSERT_EQ(Preferences::Int("first"), Preferences::Float("last")) << "after kill " << kill;
  }
  if (wanted) std::printf("%d kills, %d saves\n", kills, saved->load());
  munmap(saved, sizeof *saved);
}

TEST_F(PreferencesTest, PasswordsLieEncrypted) {
  EXPECT_EQ(SecureStore::Text("password"), "");
  SecureStore::Set("password", "correct horse");
  SecureStore::Set("other", "battery");
  SecureStore::Delete("other");
  StartAgain();
  EXPECT_EQ(SecureStore::Text("password"), "correct horse");
  EXPECT_EQ(SecureStore::Text("other"), "");
  for (const std::string& file : Files::List(Files::PersistentFolder()))
    EXPECT_EQ(Files::Read(Files::PersistentFolder() + "/" + file).find("horse"), std::string::npos);

  // One flipped bit in the last byte must be noticed. The store then counts as unreadable and
  // gives an empty text, not a wrong password.
  std::string store = Files::Read(Files::PersistentFolder() + "/secure.store");
  store.back() ^= 1;
  Files::Write(Files::PersistentFolder() + "/secure.store", store);
  ExpectError("the secure store can't be read");
  EXPECT_EQ(SecureStore::Text("password"), "");
}

}  // namespace engine
