/*
 * Checks that text and JSON are looked up in the cache before the package, and that a refused or
 * failed write leaves the old file alone. The constructor points the engine's folders into the
 * test's own folder, so each test starts with one packaged text and changes only the cache.
 */
#include "foundation/FileUtils.h"

#include "engine/io/Files.h"
#include "engine/testing/EngineTest.h"
#include "foundation/older/OlderUtils.h"

namespace game {
namespace {

using engine::Files;
using engine::Json;

class FileUtilsTest : public engine::EngineTest {
 protected:
  FileUtilsTest() {
    Files::UseFolders({TestFolder(), TestFolder() + "/persistent", TestFolder() + "/cache"});
    Files::Write(TestFolder() + "/resources/Texts/Hello.txt", R"({"from":"package"})");
  }
};

TEST_F(FileUtilsTest, TheCacheComesBeforeThePackage) {
  EXPECT_EQ(FileUtils::ReadTextFromResource("Texts/Missing"), "");
  EXPECT_EQ(OlderFileUtils::DeSerializeJsonDocFromCacheOrResource("Texts/Hello").Text("from"), "package");
  EXPECT_TRUE(OlderFileUtils::SerializeJsonDocToFile("Texts/Hello", Json::NewObject({{"from", "cache"}})));
  EXPECT_EQ(OlderFileUtils::DeSerializeJsonDocFromCacheOrResource("Texts/Hello").Text("from"), "cache");
  // An empty cache file counts as none, so the package answers.
  Files::Write(TestFolder() + "/cache/Texts/Hello", "");
  EXPECT_EQ(FileUtils::ReadTextFromCacheOrResource("Texts/Hello"), R"({"from":"package"})");
  // This is valid JSON but no object, so it throws instead of falling back to the package.
  Files::Write(TestFolder() + "/cache/Texts/Hello", "[1]");
  EXPECT_THROW(OlderFileUtils::DeSerializeJsonDocFromCacheOrResource("Texts/Hello"), engine::InvalidCast);
}

TEST_F(FileUtilsTest, AFailedWriteKeepsTheOldFile) {
  std::string path = TestFolder() + "/note";
  EXPECT_TRUE(FileUtils::WriteStringToFile("one", path));
  EXPECT_FALSE(FileUtils::WriteStringToFile("", path));
  // The path treats a file as a folder, so it cannot be written.
  EXPECT_FALSE(FileUtils::WriteStringToFile("two", path + "/below a file"));
  EXPECT_EQ(Files::Read(path), "one");
}

TEST_F(FileUtilsTest, AMissingDataBundleIsReported) {
  ExpectError("extra_gamedata assetbundle is null");
  EXPECT_EQ(FileUtils::ReadTextFromExtraResource("td_item_data"), "");
}

}  // namespace
}  // namespace game
