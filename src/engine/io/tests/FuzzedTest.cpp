// What the fuzzers found worth keeping: texts and archives that reach every corner of their readers.
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/io/ZipFile.h"
#include "engine/io/ZipReader.h"
#include "engine/testing/EngineTest.h"

namespace engine {

class FuzzedTest : public EngineTest {
 protected:
  // Reads each entry of a test archive into a string of its own, in the order of the archive. The
  // announced size makes the string long enough before Read fills it.
  std::vector<std::string> Entries(const std::string& archive) {
    ZipFile zip("src/engine/io/tests/data/" + archive);
    std::vector<std::string> entries;
    for (int i = 0; i < zip.Count(); ++i) {
      zip.Open(i);
      std::string& content = entries.emplace_back(zip.At(i).Size, '\0');
      zip.Read(content.data(), content.size());
    }
    return entries;
  }
};

TEST_F(FuzzedTest, JsonIsRefusedOrReadsBackTheSame) {
  int good = 0;
  for (const std::string& text : Entries("fuzzed-json.zip")) {
    try {
      std::string written = Json::Parse(text).Write();
      EXPECT_EQ(Json::Parse(written).Write(), written);
      ++good;
    } catch (const JsonError&) {
    }
  }
  // Guards the test itself: if nearly every text were refused, the loop would pass without having
  // compared anything.
  EXPECT_GT(good, 50);
}

TEST_F(FuzzedTest, ArchivesAreRefusedOrStayInTheirFolder) {
  // All archives go into the same target, so each one also meets the files that earlier ones left
  // behind.
  for (const std::string& archive : Entries("fuzzed-zip.zip")) {
    Files::Write(TestFolder() + "/archive", archive);
    try {
      ZipReader reader(TestFolder() + "/archive", TestFolder() + "/target");
      while (reader.Step()) EXPECT_LE(reader.Progress(), 1);
    } catch (const InputOutputError&) {
    } catch (const ArgumentError&) {
    }
  }
  // An entry that got out by one level would be listed here beside the archive and its target.
  EXPECT_THAT(Files::List(TestFolder()), testing::ElementsAre("archive", "target/"));
}

}  // namespace engine
