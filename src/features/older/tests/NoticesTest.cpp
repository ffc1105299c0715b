/*
 * Opens the small notices one by one and checks which ways out of them count: some close on the
 * back button, some insist on an answer. Each test looks at what the notice leaves behind, such as
 * a callback that was run, a reset flag or a list of pending gifts.
 */
#include "data/DataTableManager.h"
#include "engine/ui/Label.h"
#include "features/older/PlayerResources.h"
#include "features/older/notices/InfoDialog.h"
#include "features/older/notices/OutOfXDialog.h"
#include "features/older/notices/ResetSelectionDialog.h"
#include "features/older/servergifts/ServerGiftRewardDialog.h"
#include "startup/GameManager.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"

namespace game {
namespace {

class NoticesTest : public MainScreenTest {};

TEST_F(NoticesTest, WhoeverReadsSomethingIsHeardOnce) {
  int heard = 0;
  auto info = DialogManager::PopDialog<InfoDialog>();
  info->Init("Read this");
  info->OkButtonCallback = {Nobody, [&] { ++heard; }};
  // Going back counts as having read it, so the callback runs here as well.
  info->OnBackPressed();
  Play(1);
  // This dialog gets no callback of its own. If the earlier one were still attached, the count
  // would be 2.
  DialogManager::PopDialog<InfoDialog>()->OkButtonPressed();
  EXPECT_EQ(heard, 1);
  EXPECT_FALSE(DialogManager::CurrentDialog());

  auto version = DialogManager::PopDialog<VersionDialog>();
  version->Init("Get this", false);
  version->OnBackPressed();
  EXPECT_TRUE(version->IsShowing()) << "there is no way around it";
}

TEST_F(NoticesTest, OnlyWhoeverChoosesItBeginsAnew) {
  // Reset has to be last: the check at the top of each pass sees what the button before it did,
  // and the flag must still be unset then.
  for (const char* button : {"XButton", "Continue", "Reset"}) {
    EXPECT_FALSE(GameManager::ShouldResetPlayerOnStart()) << "before " << button;
    auto dialog = DialogManager::PopDialog<ResetSelectionDialog>();
    Play(1);
    Click(dialog->Host()->Find("Board")->Find(button));
    Play(1);
    EXPECT_FALSE(DialogManager::CurrentDialog());
  }
  EXPECT_TRUE(GameManager::ShouldResetPlayerOnStart());
}

TEST_F(NoticesTest, APurseThatLacksGoldShowsTheWayToTheShop) {
  EXPECT_FALSE(PlayerResourceHandler().CanSpend(ResourceType::gold, 15, true));
  Play(1);
  auto* notice = dynamic_cast<OutOfXDialog*>(DialogManager::CurrentDialog());
  ASSERT_TRUE(notice);
  EXPECT_THAT(notice->BodyLabel->Text(), testing::HasSubstr("15"));
}

TEST_F(NoticesTest, GiftsOfTheServerStayUntilTheyAreTaken) {
  // Saved before the dialog opens, so that it finds a gift to offer.
  DataTableManager::SavePendingClaimCalls({"basket"});
  auto gifts = DialogManager::PopDialog<ServerGiftRewardDialog>();
  Play(1);
  gifts->OnBackPressed();
  ASSERT_TRUE(gifts->IsShowing());
  gifts->OnClaim = {gifts, [&](const std::vector<std::string>& ids) {
                      EXPECT_THAT(ids, testing::ElementsAre("basket"));
                      // Plays the part of the server's answer; after it the dialog closes and the
                      // pending list is empty.
                      gifts->ClaimDone();
                    }};
  gifts->ClaimButtonTapped();
  EXPECT_FALSE(gifts->IsShowing());
  EXPECT_TRUE(DataTableManager::GetPendingClaimCalls().empty());
}

}  // namespace
}  // namespace game
