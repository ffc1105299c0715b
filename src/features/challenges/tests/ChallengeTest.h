#pragma once

#include "battle/screen/BattleReadyDialog.h"
#include "features/profile/PlayerLevelUpDialog.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"

namespace game {

struct ChallengeTest : MainScreenTest {
  // Once it has come to rest.
  template <class Dialog>
  Dialog* WaitFor() {
    EXPECT_TRUE(PlayUntil([] { return DialogManager::FindDialog<Dialog>(); }));
    Play(2);
    // A victory may have brought a new level, too.
    if (auto* risen = DialogManager::FindDialog<PlayerLevelUpDialog>()) {
      risen->CloseDialog();
      Play(1);
    }
    return DialogManager::FindDialog<Dialog>();
  }

  // The button leads to the window before a battle.
  void Win(engine::SceneObject* button) {
    Click(button);
    engine::Ref<BattleReadyDialog> ready = DialogManager::FindDialog<BattleReadyDialog>();
    ASSERT_TRUE(ready);
    Play(0.5);
    ready->OnPlayBtnClick();
    WinBattle();
  }
};

}  // namespace game
