/*
 * Lays out a device's storage inside the test folder and checks which of its three folders a file
 * is written to and read from. Blocked folders show how saving moves on and when it gives up.
 */
#include "foundation/older/StorageUtils.h"

#include "engine/io/Files.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using engine::Files;

class StorageUtilsTest : public GameTest {
 protected:
  // A device with a memory card, where the folder of the application itself has yet to be made.
  StorageUtilsTest() {
    // Made before the list of paths is first asked for, as that is found out only once.
    Files::MakeFolder(Device + "/storage/sdcard0");
    Files::MakeFolder(Device + "/storage/emulated/0/Android/data/bastionar");
    StorageUtils::SetRootForTest(Device);
  }
  // Set before the constructor's body runs, though it is declared below it.
  std::string Device = TestFolder() + "/device";
  std::vector<std::string> Folders() { return StorageUtils::PersistentDataPaths(); }
};

TEST_F(StorageUtilsTest, ReplacesAFileWhereItLies) {
  ASSERT_EQ(Folders().size(), 3u);
  EXPECT_TRUE(Folders()[0].ends_with("/files"));
  EXPECT_EQ(Folders()[2], Files::PersistentFolder());

  // Position 1 passes over the preferred folder. The next save names no position and must find
  // this file rather than make a second one in folder 0.
  EXPECT_TRUE(StorageUtils::SaveData("saves/one", "new", 1));
  EXPECT_EQ(StorageUtils::GetPersistentFile("saves/one"), Folders()[1] + "/saves/one");
  EXPECT_TRUE(StorageUtils::SaveData("saves/one", "newer"));
  EXPECT_EQ(Files::Read(Folders()[1] + "/saves/one"), "newer");
  EXPECT_FALSE(Files::Exists(Folders()[0] + "/saves"));
  EXPECT_EQ(StorageUtils::GetPersistentFile("saves/two"), "");
}

TEST_F(StorageUtilsTest, GoesOnToTheNextFolderAndSaysWhenNoneIsLeft) {
  // A plain file named like the folder makes the save fail here, with one error, and folder 1
  // takes it.
  Files::Write(Folders()[0] + "/saves", "a file where the folder should be");
  ExpectError("can't");
  EXPECT_TRUE(StorageUtils::SaveData("saves/one", "new"));
  EXPECT_EQ(StorageUtils::GetPersistentFile("saves/one"), Folders()[1] + "/saves/one");

  // Blocked in all three folders, the save logs three errors and returns false.
  for (int i : {1, 2}) Files::Write(Folders()[i] + "/notes", "a file");
  Files::Write(Folders()[0] + "/notes", "a file");
  for (int i = 0; i < 3; ++i) ExpectError("can't");
  EXPECT_FALSE(StorageUtils::SaveData("notes/one", "new"));
}

}  // namespace
}  // namespace game
