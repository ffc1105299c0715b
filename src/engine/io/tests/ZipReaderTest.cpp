/*
 * Packs small archives with MakeZip, saves them in the test's folder and unpacks them with
 * ZipReader into a target folder beside the archive. The tests call Step until it returns false,
 * or expect an exception on the way. Together they pin down gradual progress, refusal of names and
 * links that lead out of the target, the limit on the unpacked size, and that damaged content does
 * not replace an existing file.
 */
#include "engine/io/ZipReader.h"

#include "engine/io/Files.h"
#include "engine/io/MakeZip.h"
#include "engine/io/ZipFile.h"
#include "engine/testing/EngineTest.h"

namespace engine {

class ZipReaderTest : public EngineTest {
 protected:
  std::string Save(const std::string& archive) {
    Files::Write(TestFolder() + "/archive.zip", archive);
    return TestFolder() + "/archive.zip";
  }
  std::string Target() { return TestFolder() + "/target"; }
  // Constructor and steps both run in here, so a test that expects an exception passes whichever
  // of them throws it.
  void Unpack(const std::vector<ZipEntry>& entries) {
    ZipReader reader(Save(MakeZip(entries)), Target());
    while (reader.Step()) {
    }
  }
};

TEST_F(ZipReaderTest, UnpacksLittleByLittle) {
  std::string large(2'500'000, 'x');
  ZipReader reader(
      Save(MakeZip({{"empty/", ""}, {"a/b/large.bin", large}, {"none.txt", ""}, {"small", "x"}})), Target());
  EXPECT_EQ(reader.Progress(), 0);
  EXPECT_TRUE(reader.Step());
  EXPECT_TRUE(reader.Step());
  // The files hold 2,500,001 bytes in all, so 0.42 means about 1,050,000 bytes after two steps:
  // the large file is still under way.
  EXPECT_NEAR(reader.Progress(), 0.42f, 0.01f);
  // An unfinished file must not show under its final name.
  EXPECT_FALSE(Files::Exists(Target() + "/a/b/large.bin"));
  while (reader.Step()) {
  }
  EXPECT_EQ(reader.Progress(), 1);
  EXPECT_FALSE(reader.Step());
  EXPECT_EQ(Files::Read(Target() + "/a/b/large.bin"), large);
  EXPECT_EQ(Files::Read(Target() + "/none.txt"), "");
  EXPECT_EQ(Files::Read(Target() + "/small"), "x");
  EXPECT_TRUE(Files::Exists(Target() + "/empty"));

  // Without entries the very first Step already reports the end.
  ZipReader empty(Save(MakeZip({})), Target());
  EXPECT_FALSE(empty.Step());
}

TEST_F(ZipReaderTest, NothingLeavesTheFolder) {
  EXPECT_THROW(Unpack({{"../outside", "x"}}), DamagedArchive);
  EXPECT_THROW(Unpack({{"/tmp/outside", "x"}}), DamagedArchive);
  EXPECT_THROW(Unpack({{"a/../../outside/", ""}}), DamagedArchive);
  // The mode 0120777 marks a symbolic link, here to /etc. If it were created, the second entry
  // would be written through it, outside the target.
  EXPECT_THROW(Unpack({{"link", "/etc", 0120777}, {"link/outside", "x"}}), DamagedArchive);
  EXPECT_FALSE(Files::Exists(TestFolder() + "/outside"));
  EXPECT_FALSE(Files::Exists(Target() + "/link"));
}

TEST_F(ZipReaderTest, NothingIsLargerThanAnnounced) {
  std::string archive = MakeZip({{"a", "12345"}, {"b", "12345"}});
  // The two files announce 5 + 5 = 10 bytes. A limit of 10 still admits them, and 9 throws in the
  // constructor, before any Step.
  EXPECT_NO_THROW(ZipReader(Save(archive), Target(), 10));
  EXPECT_THROW(ZipReader(Save(archive), Target(), 9), DamagedArchive);
}

TEST_F(ZipReaderTest, DamagedArchivesThrowAndLeaveTheOldFile) {
  Files::Write(Target() + "/file", "old");
  std::string archive = MakeZip({{"file", "new content"}});
  // The content can be found as plain text in the archive, so this changes one letter of it and
  // leaves the structure intact: the constructor succeeds and Step throws.
  archive[archive.find("new")] = 'N';
  ZipReader reader(Save(archive), Target());
  EXPECT_THROW(reader.Step(), InputOutputError);
  EXPECT_EQ(Files::Read(Target() + "/file"), "old");

  EXPECT_THROW(ZipReader(Save("no archive"), Target()), InputOutputError);
  EXPECT_THROW(ZipReader(TestFolder() + "/absent.zip", Target()), InputOutputError);
}

}  // namespace engine
