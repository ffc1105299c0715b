/*
 * Tests the device layer with real threads and a real child process. Work for the main thread is
 * driven by Frame or RunSeconds, while results from elsewhere are awaited with WaitUntil. Errors
 * that a test provokes are announced with ExpectError first.
 */
#include "engine/device/Device.h"

#include <fcntl.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "engine/core/Format.h"
#include "engine/device/Timer.h"
#include "engine/device/WorkerPool.h"
#include "engine/io/Files.h"
#include "engine/testing/EngineTest.h"

namespace engine {

namespace {

class DeviceTest : public EngineTest {};

TEST_F(DeviceTest, MainThreadQueueRunsAllInOnePass) {
  std::string order;
  // Joined before the first check, so all actions are queued by then and none has run.
  std::thread([&] {
    MainThreadQueue::Add({Nobody, [&] {
                            order += "a";
                            // Added while the pass runs, it lands behind "b" and must still run in
                            // that pass, so one Frame gives "abc".
                            MainThreadQueue::Add({Nobody, [&] { order += "c"; }});
                          }});
    MainThreadQueue::Add([] { throw InvalidOperation("in an action"); });
    MainThreadQueue::Add({Nobody, [&] { order += "b"; }});
    MainThreadQueue::Add(nullptr);
  }).join();
  EXPECT_EQ(order, "");
  ExpectError("in an action");
  Frame();
  EXPECT_EQ(order, "abc");
}

TEST_F(DeviceTest, TimersFireOnceOnTheirThread) {
  std::string fired;
  std::thread::id thread;
  auto late = Timer::Start(2, {Nobody, [&] { fired += "late "; }});
  Timer::Start(1, {Nobody, [&] {
                     fired += "early ";
                     thread = std::this_thread::get_id();
                     // Cancelled at one second, before it is due at two. The last wait goes well
                     // past that, so "late" would show up if the cancelling failed.
                     late->Cancel();
                     Timer::Start(0.5, {Nobody, [&] { fired += "next "; }});
                   }});
  RunSeconds(0.9f);
  EXPECT_EQ(fired, "");
  RunSeconds(0.2f);
  EXPECT_EQ(fired, "early ");
  EXPECT_NE(thread, std::this_thread::get_id());
  RunSeconds(5);
  EXPECT_EQ(fired, "early next ");
}

TEST_F(DeviceTest, WorkersGoOnAfterAFailure) {
  std::atomic<int> logged = 0, done = 0;
  Console::Listener count = {Nobody, [&](const std::string&, const std::string&, LogType) { ++logged; }};
  Console::Subscribe(count);
  // If a failure ended its worker, so many of them could use up the pool, and the last job would
  // never run.
  for (int i = 0; i < 20; ++i) {
    ExpectError("on a worker");
    WorkerPool::Run([] { throw InvalidOperation("on a worker"); });
  }
  WorkerPool::Run({Nobody, [&] { ++done; }});
  EXPECT_TRUE(WaitUntil([&] { return logged == 20 && done == 1; }));
  // The listener refers to local variables, so it must go before they do.
  Console::Unsubscribe(count);
}

TEST_F(DeviceTest, TellsWhenNothingOpensAnAddress) {
  const std::string opener = TestFolder() + "/xdg-open", before = std::getenv("PATH");
  // Holds the addresses for which no failure was told; each callback takes its letter out.
  std::string untold = "abc";
  const auto open = [&](const char* address) {
    Device::OpenAddress(address, {Nobody, [&untold, address] { std::erase(untold, *address); }});
  };
  Device::RecordForTest(false);
  setenv("PATH", TestFolder().c_str(), 1);
  open("a");  // there is no such program
  EXPECT_TRUE(WaitUntil([&] { return untold == "bc"; }));
  // Duplicates the descriptor to the first free number from 100 up. Such a copy stays open across
  // exec unless it is closed on purpose.
  const int connection = fcntl(STDOUT_FILENO, F_DUPFD, 100);  // which it must not inherit
  // The script succeeds only for "b", and only if that descriptor isn't open in it; then it leaves
  // a file as proof. For "c" it fails, so "bc" shrinks to "b".
  Files::Write(opener,
               Format("#!/bin/sh\n[ $1 = b ] && [ ! -e /dev/fd/{0} ] && : > $0.has-opened\n", connection));
  std::filesystem::permissions(opener, std::filesystem::perms::owner_all);
  open("b");
  open("c");
  EXPECT_TRUE(WaitUntil([&] { return untold == "b" && Files::Exists(opener + ".has-opened"); }));
  close(connection);
  // The environment belongs to the whole process, so later tests need the old path back.
  setenv("PATH", before.c_str(), 1);
}

TEST_F(DeviceTest, LooksHostsUp) {
  // Optionals tell a lookup that hasn't answered yet from one that answered with an empty list.
  std::optional<std::vector<std::string>> found, missing;
  Device::LookUpHost("127.0.0.1",
                     {Nobody, [&](const std::vector<std::string>& addresses) { found = addresses; }});
  Device::LookUpHost("not a host",
                     {Nobody, [&](const std::vector<std::string>& addresses) { missing = addresses; }});
  ASSERT_TRUE(WaitUntil([&] { return found && missing; }));
  EXPECT_EQ(*found, std::vector<std::string>{"127.0.0.1"});
  EXPECT_TRUE(missing->empty());
}

}  // namespace

}  // namespace engine
