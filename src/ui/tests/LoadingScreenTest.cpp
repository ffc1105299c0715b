/*
 * Checks how taps and the Escape key are held back while a request is under way, and what the
 * screen shows when the answer is slow or the connection is lost. The fixture logs in and adds a
 * button that sends a rename; Taps counts the clicks that got through and Answers the replies that
 * came back.
 */
#include "ui/LoadingScreen.h"

#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "features/profile/PlayerCommands.h"
#include "player.pb.h"
#include "testing/ServerTest.h"
#include "ui/DialogManager.h"
#include "ui/LoadingManager.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

class LoadingScreenTest : public ServerTest {
 protected:
  LoadingScreenTest() {
    Login();
    Rename = engine::Instantiate("UI/Button", DialogManager::Instance()->DialogRoot);
    Rename->Get<engine::ui::Button>()->OnClick +=
        {engine::Nobody, [this] {
           ++Taps;
           ModifyNameRequest request;
           request.set_playername("Ada");
           ModifyNameCommand.Send(request, {engine::Nobody, [this] { ++Answers; }});
         }};
    Frame();
  }
  LoadingScreen* Screen() { return engine::World::Find<LoadingScreen>(); }

  engine::SceneObject* Rename = nullptr;
  int Taps = 0, Answers = 0;
};

TEST_F(LoadingScreenTest, ATapIsAnsweredBeforeTheNextOne) {
  Server.Misbehave.Delay = 2;
  Click(Rename);
  Click(Rename);
  EXPECT_EQ(Taps, 1);
  // Input is held back at once, but the small loading sign is not up yet; it is there after the
  // half second below.
  EXPECT_FALSE(Screen()->smallLoading->IsActive());
  auto* question = DialogManager::PopDialog<TipManagerDialog>().Get();
  // Escape is held back as well, so the dialog opened during the wait must still be the current
  // one.
  PressKey(engine::Key::Escape);
  EXPECT_EQ(DialogManager::CurrentDialog(), question);
  Play(0.5);
  EXPECT_TRUE(Screen()->smallLoading->IsActive());

  ASSERT_TRUE(PlayUntil([&] { return Answers == 1; }));
  EXPECT_FALSE(Screen()->smallLoading->IsActive());
  PressKey(engine::Key::Escape);
  // Compares the pointer only and does not read through it, as the dialog may be gone by now.
  EXPECT_NE(DialogManager::CurrentDialog(), question);
  Play(0.5);
  Click(Rename);
  EXPECT_EQ(Taps, 2);
}

// Two fingers may let go in the same frame.
TEST_F(LoadingScreenTest, AFingerThatWasDownAlreadyDoesNothingEither) {
  engine::Vector2 place = OnScreen(Rename);
  // Both fingers are down before any request is sent. The first release sends it, and the second
  // must not count although its press came before the block.
  Press(place, 0);
  Press(place, 1);
  engine::Input::Release(0, place);
  Release(1);
  EXPECT_EQ(Taps, 1);
}

TEST_F(LoadingScreenTest, ALostConnectionIsShownAndPlayGoesOn) {
  Server.Restart(20);
  Play(5);
  EXPECT_TRUE(Screen()->Reconnecting->IsActive());
  // The tap gets through while the notice is up, and its request is still answered once.
  Click(Rename);
  EXPECT_EQ(Taps, 1);
  ASSERT_TRUE(PlayUntil([&] { return Answers == 1; }));
  EXPECT_FALSE(Screen()->Reconnecting->IsActive());
}

}  // namespace

}  // namespace game
