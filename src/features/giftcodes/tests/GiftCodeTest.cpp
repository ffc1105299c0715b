#include "engine/ui/TextInput.h"
#include "features/giftcodes/GiftCodeDialog.h"
#include "features/profile/PlayerInfoDialog.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/RewardDialog.h"

namespace game {
namespace {

TEST_F(MainScreenTest, AGiftCodePaysOnce) {
  constexpr int key = 4001, purse = 2013;
  auto count = [](int item) { return PlayerData::Get().GetItemCount(item); };
  const int64_t keys = count(key), purses = count(purse);
  Click(engine::World::FindObject("SettingsButton"));
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<PlayerInfoDialog>(); }));
  Play(1);
  Click(engine::World::FindObject("GiftCode"));
  Play(1);
  engine::Ref<GiftCodeDialog> dialog = DialogManager::FindDialog<GiftCodeDialog>();
  ASSERT_TRUE(dialog);
  Click(dialog->InputText->Host());
  Type("PELICAN");
  for (const char* attempt : {"first", "second"}) {
    Click(dialog->Host()->Find("Board/Yes"));
    Play(3);
    EXPECT_EQ(count(key), keys + 1) << attempt;
    EXPECT_EQ(count(purse), purses + 2) << attempt;
    auto* rewards = DialogManager::FindDialog<RewardDialog>();
    EXPECT_EQ(rewards != nullptr, attempt == std::string("first"));
    if (rewards) rewards->OnCloseDialog();
    Play(1);
  }
  const auto& items = PlayerOnServer->Kept<Init>().item();
  EXPECT_EQ(std::ranges::find(items, purse, &::Item::configid)->count(), purses + 2);
}

}  // namespace
}  // namespace game
