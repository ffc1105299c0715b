/*
 * Tests Files on the real file system: round trips, errors for paths that can't work, links,
 * several writers at once, and names that come from data. What is written lies below the test's
 * own folders, and the listings at the end of a test also show that nothing unexpected was left
 * there.
 */
#include "engine/io/Files.h"

#include <sys/stat.h>

#include <thread>

#include "engine/testing/EngineTest.h"

namespace engine {

using testing::ElementsAre;

struct FilesTest : EngineTest {};

TEST_F(FilesTest, WritesReadsAndDeletes) {
  std::string folder = Files::PersistentFolder() + "/new/folders";
  std::string large(3'000'000, 'x');
  Files::Write(folder + "/large.txt", large);
  EXPECT_EQ(Files::Read(folder + "/large.txt"), large);
  // An empty text must replace the old content too: none of the 3,000,000 bytes may remain.
  Files::Write(folder + "/large.txt", "");
  EXPECT_EQ(Files::Read(folder + "/large.txt"), "");
  Files::MakeFolder(folder + "/sub/");
  EXPECT_THAT(Files::List(folder), ElementsAre("large.txt", "sub/"));
  EXPECT_TRUE(Files::List(folder + "/absent").empty());
  EXPECT_GT(Files::FreeBytes(folder), 0);
  // Files in /proc report a size of 0, so a reader that relied on the size would return nothing.
  EXPECT_NE(Files::Read("/proc/self/status"), "");

  EXPECT_THROW(Files::Read(folder + "/absent"), InputOutputError);
  EXPECT_THROW(Files::Read(folder), InputOutputError);
  EXPECT_THROW(Files::Write(folder + "/large.txt/below", "a"), InputOutputError);
  EXPECT_THROW(Files::FreeBytes(folder + "/absent"), InputOutputError);

  Files::Delete(Files::PersistentFolder() + "/new");
  EXPECT_FALSE(Files::Exists(folder));
  // Deleting what is already gone is no error.
  Files::Delete(folder);
}

TEST_F(FilesTest, DeletingFollowsNoLinks) {
  Files::Write(TestFolder() + "/kept/file", "a");
  Files::MakeFolder(TestFolder() + "/gone");
  ASSERT_EQ(symlink((TestFolder() + "/kept").c_str(), (TestFolder() + "/gone/link").c_str()), 0);
  Files::Delete(TestFolder() + "/gone");
  EXPECT_FALSE(Files::Exists(TestFolder() + "/gone"));
  EXPECT_TRUE(Files::Exists(TestFolder() + "/kept/file"));
}

TEST_F(FilesTest, SeveralWritersOfOneFile) {
  std::string replaced = TestFolder() + "/replaced", appended = TestFolder() + "/appended";
  {
    // The threads join when this vector is destroyed at the end of the block, so the checks below
    // see the work of all writers done.
    std::vector<std::jthread> writers;
    for (char letter = 'a'; letter < 'e'; ++letter)
      writers.emplace_back([=] {
        for (int i = 0; i < 20; ++i) {
          // Each letter has its own length, from 5000 for 'a' to 8000 for 'd', so a file mixed
          // from two writers shows by a wrong letter or a wrong length.
          Files::Write(replaced, std::string(5000 + 1000 * (letter - 'a'), letter));
          Files::Append(appended, std::string(9, letter) + "\n");
        }
      });
  }
  std::string last = Files::Read(replaced);
  EXPECT_EQ(last, std::string(5000 + 1000 * (last[0] - 'a'), last[0]));
  std::istringstream lines(Files::Read(appended));
  int count = 0;
  for (std::string line; std::getline(lines, line); ++count) ASSERT_EQ(line, std::string(9, line[0]));
  // Four writers append 20 lines each.
  EXPECT_EQ(count, 80);
  EXPECT_THAT(Files::List(TestFolder()), ElementsAre("appended", "replaced"));
}

TEST_F(FilesTest, NamesFromDataStayInside) {
  EXPECT_EQ(Files::Inside("/root", "a/./b"), "/root/a/b");
  EXPECT_EQ(Files::Inside("/root", "a\\b"), "/root/a/b");
  EXPECT_EQ(Files::Inside("/root", "a/../..b"), "/root/..b");
  for (std::string name : {"", "/etc/passwd", "..", "../a", "a/../../b", "..\\a", "C:\\a", "\\a"})
    EXPECT_THROW(Files::Inside("/root", name), ArgumentError) << name;
  // The length is given because a plain literal would end at the zero byte and arrive as the
  // harmless name "a".
  EXPECT_THROW(Files::Inside("/root", std::string("a\0b", 3)), ArgumentError);
}

}  // namespace engine
