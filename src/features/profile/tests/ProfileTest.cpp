#include "engine/ui/TextInput.h"
#include "features/profile/ChangePlayerNameDialog.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "testing/ServerTest.h"
#include "ui/DialogManager.h"

namespace game {
namespace {

class ProfileTest : public ServerTest {
 protected:
  ProfileTest() {
    LoadSampleTables();
    Login();
  }
};

TEST_F(ProfileTest, ThePlayerTakesAnotherNameOnceTheServerAgrees) {
  engine::Ref<ChangePlayerNameDialog> dialog = DialogManager::PopDialog<ChangePlayerNameDialog>();
  dialog->SetData();
  Play(1);
  dialog->NameInput->SetValue("");
  Click(dialog->NameInput->Host());
  Type("Ada");

  constexpr int levelTooLow = 27;
  Server.Misbehave = {.Refuse = 1, .Only = "player.modifyName", .Code = levelTooLow};
  const engine::SceneObject* yes = dialog->Host()->Find("Board/Yes");
  Click(yes);
  EXPECT_TRUE(PlayUntil(&HasSettled));
  EXPECT_TRUE(dialog->IsShowing());
  EXPECT_NE(PlayerData::Get().Nickname(), "Ada");

  Server.Misbehave = {};
  Click(yes);
  EXPECT_TRUE(PlayUntil([&] { return !dialog || !dialog->IsShowing(); }));
  EXPECT_EQ(PlayerData::Get().Nickname(), "Ada");
  EXPECT_EQ(PlayerOnServer->Kept<Init>().name(), "Ada");
}

}  // namespace
}  // namespace game
