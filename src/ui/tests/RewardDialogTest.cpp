/*
 * Checks how the reward dialog brings up its rewards, when it may be closed, how winnings reach
 * their counter and how a small reward passes by without stopping play. The tests hold dialogs in
 * an engine::Ref, which turns false once the dialog is gone, and that is how they notice closing.
 * The last test leaves the dialog aside and fills a single cell again and again.
 */
#include "ui/RewardDialog.h"

#include "engine/scene/Template.h"
#include "engine/ui/Afterimage.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "foundation/TimeManager.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "model/ERewardType.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "testing/GameTest.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/ResTopItem.h"
#include "ui/RewardShelf.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

using engine::Nobody;
using Kind = game::ERewardType;

class RewardDialogTest : public GameTest {
 protected:
  RewardDialogTest() {
    LoadSampleTables();
    ::Init state;
    state.set_uid(7);
    DataManager::Instance()->BuildNativerPlayer(state);
  }

  static engine::Ref<RewardDialog> Open(int rewards, RewardDisplay display = {}) {
    auto dialog = DialogManager::PopDialog<RewardDialog>();
    // All rewards are equal, each an amount of 1200, so any cell should end up showing 1,200.
    dialog->SetData(std::vector(rewards, RewardData(Kind::ResourceType, 2, 1200)), std::move(display));
    return dialog;
  }
  static BaseItemCell* Cell(RewardDialog* dialog, int number) {
    return dialog->Rewards->Host()->Child(number)->Get<BaseItemCell>();
  }
};

TEST_F(RewardDialogTest, RewardsComeOneByOneAndATapFinishesThem) {
  auto dialog = Open(3);
  RunSeconds(0.45f);
  // At 0.45 seconds the first cell has begun to grow while the third is still at scale 0.
  EXPECT_GT(Cell(dialog, 0)->Host()->LocalScale().x, 0);
  EXPECT_EQ(Cell(dialog, 2)->Host()->LocalScale().x, 0);
  Click(dialog->TakeIt);
  ASSERT_TRUE(dialog) << "the first tap only ends the waiting";
  EXPECT_EQ(Cell(dialog, 2)->Count->Text(), "1,200");
  EXPECT_EQ(Cell(dialog, 2)->Host()->LocalScale().x, dialog->Rewards->CellScale());
  Click(dialog->TakeIt);
  EXPECT_FALSE(dialog);
}

TEST_F(RewardDialogTest, ItMayHaveToBeSeenForAWhile) {
  TimeManager::PauseGame();  // as a battle behind it does
  auto dialog = Open(1, {.ForceShowTime = 3});
  // The game is paused, so the three seconds must run on a clock that the pause does not stop:
  // Escape is refused after 2 seconds and accepted after 3.1.
  RunSeconds(2);
  PressKey(engine::Key::Escape);
  EXPECT_TRUE(dialog);
  RunSeconds(1.1f);
  PressKey(engine::Key::Escape);
  EXPECT_FALSE(dialog);
  TimeManager::ResumeGame();
}

TEST_F(RewardDialogTest, WhatIsWonFliesToItsCounterAndIsCountedThere) {
  auto* gold =
      engine::Instantiate("UI/ResTopItem", engine::World::FindTagged("UIHudParent"))->Get<ResTopItem>();
  gold->Currency = PlayerDataKey::Gold;
  Frame();
  EXPECT_EQ(gold->CountLabel->Text(), "0");
  auto dialog = Open(1);
  PlayerData::Get().SetPlayerDataByKey(PlayerDataKey::Gold, 123456);
  RunSeconds(2);
  // The model already holds the new amount, but the counter keeps the old one for as long as the
  // dialog is open.
  EXPECT_EQ(gold->CountLabel->Text(), "0");
  Click(dialog->TakeIt);
  EXPECT_FALSE(engine::World::FindAll<engine::ui::Afterimage>().empty());
  RunSeconds(1.5f);
  EXPECT_TRUE(engine::World::FindAll<engine::ui::Afterimage>().empty());
  // The amount is cut, not rounded: 123,456 would round to 123.5k.
  EXPECT_EQ(gold->CountLabel->Text(), "123.4k");
}

TEST_F(RewardDialogTest, AUsualAmountHoldsNobodyUp) {
  int finished = 0;
  auto pass = [&] {
    RewardDialog::ShowInPassing({RewardData(Kind::ResourceType, 2, 40)}, {Nobody, [&] { ++finished; }});
    return engine::Ref(DialogManager::FindDialog<RewardDialog>());
  };
  auto below = DialogManager::PopDialog<TipManagerDialog>();
  below->Show(MessageBoxShowBtnType::TWO, "");
  auto dialog = pass();
  // The passing dialog can be found but does not become the current one, so input still belongs to
  // the dialog below.
  EXPECT_EQ(DialogManager::CurrentDialog(), below.Get());
  RunSeconds(0.5f);
  Click(below->m_LeftBtn);
  EXPECT_FALSE(below) << "taps reach what lies below";
  EXPECT_TRUE(dialog);
  // Brings the time to about one second, by which the dialog has closed by itself and called back
  // once.
  RunSeconds(0.5f);
  EXPECT_FALSE(dialog);
  EXPECT_EQ(finished, 1);

  dialog = pass();
  // The larger reward takes over the dialog that is still passing: the waiting callback runs at
  // once, and the same object becomes a usual dialog that is still there two seconds later.
  Open(2);
  EXPECT_EQ(finished, 2) << "something larger came";
  RunSeconds(2);
  EXPECT_EQ(DialogManager::CurrentDialog(), dialog.Get());
}

TEST_F(RewardDialogTest, ACellShowsNothingOfWhatItShowedBefore) {
  auto* cell =
      engine::Instantiate("UI/BaseItemCell", DialogManager::Instance()->DialogRoot)->Get<BaseItemCell>();
  // Fills the same cell each time, so anything left from the reward before would turn up in the
  // text. Icon and portrait are joined without a space, as are race and count, because these cases
  // fill only one of each pair.
  auto shown = [&](const RewardData& reward) {
    cell->SetData(reward);
    std::string text = cell->Frame->SpriteName() + " " + cell->Icon->SpriteName() +
                       cell->Portrait->SpriteName() + " " + cell->Race->SpriteName() + cell->Count->Text();
    if (cell->Fragment->Host()->IsActive()) text += " fragment";
    return text;
  };
  EXPECT_EQ(shown({Kind::TailorUnit, 103, 1}),
            "frame-item-epic hero-quill race-human");  // of the tailor table
  EXPECT_EQ(shown({Kind::ItemType, 107, 12}), "frame-item-mascot item-fare-book 12 fragment");
  EXPECT_EQ(shown({Kind::PlayerExp, 0, 70}), "frame-item-common icon-experience 70");
  // An id without an item leaves the icon empty, hence the two spaces, but frame and count are
  // still set.
  EXPECT_EQ(shown({Kind::ItemType, -5, 2}), "frame-item-common  2");
  cell->SetReceived(true);
  cell->SetData(RewardData(Kind::Equip, 2, 1));
  // New data clears the received mark too; the object's own flag is read, whatever its parents
  // are.
  EXPECT_FALSE(cell->Received->IsActiveSelf());
}

}  // namespace

}  // namespace game
