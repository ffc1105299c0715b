/*
 * Checks what the player is told, and what the device is asked to do, when the server sends a
 * push. Pushes go straight into PushBase::Handle as a name and bytes, with no server involved. The
 * device's calls are recorded, and the record grows through a test, so later counts include the
 * earlier steps.
 */
#include "ui/MessageDialog.h"

#include "data/GameConfig.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "net/Push.h"
#include "push.pb.h"
#include "startup/AccountManager.h"
#include "testing/GameTest.h"
#include "ui/DialogManager.h"

namespace game {

using engine::Device;
using engine::ui::Label;

namespace {

class MessageDialogTest : public GameTest {
 protected:
  MessageDialogTest() {
    Device::RecordForTest();
    GameConfig::Change().AndroidAppStoreURL = "https://example.org/store";
    AccountManager::SetCurrentAccount({.Aid = "4711"});
  }

  // Opens the dialog, answers what it says, and presses its button.
  std::string TellAndPress(const std::string& push, const std::string& bytes = "") {
    // The text is read before the press, since the press may close the dialog. An empty result
    // means that no dialog was found.
    PushBase::Handle(push, bytes);
    auto* dialog = DialogManager::FindDialog<MessageDialog>();
    if (!dialog) return "";
    std::string said = dialog->m_mainDesLb->Get<Label>()->Text();
    if (dialog->m_AidLb->Host()->IsActive()) said += " | " + dialog->m_AidLb->Get<Label>()->Text();
    Frames(30);
    // The label lies inside the button, so its parent is what gets clicked.
    Click(dialog->m_YesBtnLocalize->Host()->Parent());
    return said;
  }

  static std::string Maintenance(int type, const std::string& content) {
    ::ServerUpdatePush push;
    push.set_type(type);
    push.set_content(content);
    return push.SerializeAsString();
  }
};

TEST_F(MessageDialogTest, TheServerTellsWhyThePlayerHasToGo) {
  // In the raw string the JSON holds an escaped backslash followed by n. Decoding leaves those two
  // characters, and the dialog has to show them as a real line break.
  EXPECT_EQ(TellAndPress("push.serverUpdate", Maintenance(2, R"([{"id": 9, "content": "Soon\\nclosed"}])")),
            "Soon\nclosed");
  EXPECT_FALSE(DialogManager::IsDialogShowing());
  // An unknown type opens no dialog and, like type 2 above, leaves the device record empty.
  EXPECT_EQ(TellAndPress("push.serverUpdate", Maintenance(3, "Nobody knows this kind")), "");
  EXPECT_TRUE(Device::Recorded().empty());

  EXPECT_EQ(TellAndPress("push.serverUpdate", Maintenance(1, "Closed")), "Closed");
  EXPECT_EQ(Device::Recorded(), std::vector<std::string>{"Quit"});
  // These bytes are no valid message, yet the dialog must appear: its account number comes from
  // the account set in the fixture.
  EXPECT_THAT(TellAndPress("push.banPlayer", "not a message"), testing::HasSubstr("Account 4711"));
  EXPECT_THAT(TellAndPress("push.notice", "not a message"), testing::HasSubstr("another device"));
  // One entry from the closed server and one from each of the two pushes above.
  EXPECT_EQ(Device::Recorded().size(), 3u);
  EXPECT_FALSE(DialogManager::FindDialog<MessageDialog>()->Close->IsActive());
  PressKey(engine::Key::Escape);
  EXPECT_EQ(Device::Recorded().size(), 4u) << "there is no way back into the game";
}

TEST_F(MessageDialogTest, ANewVersionIsInTheStoreAndTheGameGoesOn) {
  ::UpdateVersionPush push;
  push.set_newversion("2.1");
  EXPECT_THAT(TellAndPress("push.updateVersion", push.SerializeAsString()), testing::HasSubstr("2.1"));
  EXPECT_EQ(Device::Recorded(), std::vector<std::string>{"OpenAddress https://example.org/store"});
  // Here Escape closes the dialog, whereas after a ban or a login elsewhere it adds another device
  // call.
  PressKey(engine::Key::Escape);
  EXPECT_FALSE(DialogManager::IsDialogShowing());
}

}  // namespace

}  // namespace game
