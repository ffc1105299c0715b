/*
 * Plays a whole visit to the guild boss: joining a guild, fighting, looking at the ranks and
 * taking a present. The steps build on each other, so the numbers expected late in the test depend
 * on the battle fought earlier. Some values are changed on the server's side and reach the client
 * only through a command. A second, separate test checks the references between the design tables.
 */
#include "battle/screen/BattleReadyDialog.h"
#include "battle/screen/BattleWinDialog.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/RewardPrototype.h"
#include "engine/ui/Label.h"
#include "features/guild/GuildCommands.h"
#include "features/guild/GuildInfoMainDialog.h"
#include "features/guild/GuildManager.h"
#include "features/guildboss/GuildBossDialog.h"
#include "features/guildboss/GuildBossPrototype.h"
#include "features/guildboss/GuildBossRankDialog.h"
#include "features/guildboss/GuildBossScoreRewardPrototype.h"
#include "features/guildboss/PlayerGuildBoss.h"
#include "guild.pb.h"
#include "guildBoss.pb.h"
#include "guildWork.pb.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "testing/ContentTest.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/PlayerIconCell.h"
#include "ui/RankingRow.h"
#include "ui/TabStrip.h"

namespace game {
namespace {

TEST_F(MainScreenTest, WhoFightsTheBossIsGivenPresents) {
  MayDiffer.insert({"card"});
  for (::Hero& card : *PlayerOnServer->Kept<Init>().mutable_hero()) card.set_herolevel(15);
  PlayerOnServer->Kept<Init>().set_playerlevel(12);
  GuildApplyJoinRequest bucket;
  bucket.set_guilduuid(5001);
  ApplytoJoinGuildCommand.Send(bucket);
  // The join has to be answered before the door is entered, so frames are played until the client
  // knows of the membership.
  ASSERT_TRUE(PlayUntil([] { return GuildManager::Get().IsJoinGuild(); }));
  FeatureDoor::Enter("GuildBoss");
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<GuildBossDialog>(); }));
  Play(1);
  auto* boss = DialogManager::FindDialog<GuildBossDialog>();
  // Two of seven left means that five battles are counted before the test fights. Its own battle
  // makes six, hence the 1 expected below.
  EXPECT_EQ(boss->BattlesLeft->Text(), "2/7");
  boss->OnBattle();
  Play(1);
  DialogManager::FindDialog<BattleReadyDialog>()->OnPlayBtnClick();
  ASSERT_TRUE(PlayUntil([] { return StageManager::FindBattle() && StageManager::FindBattle()->IsRunning; }));
  StageManager::Instance()->Play(PlayerMoveKind::AutoPlayOn);
  // A battle left to auto-play gets a limit of its own, 300, to reach the win dialog.
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<BattleWinDialog>(); }, 300));
  Play(2);
  DialogManager::FindDialog<BattleWinDialog>()->BTN_BackToMainScreen();
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<GuildBossDialog>(); }));
  Play(2);
  EXPECT_EQ(PlayerGuildBoss::Get().BattlesLeft(), 1);
  EXPECT_GT(PlayerGuildBoss::Get().Score, 100);

  Click(engine::World::FindObject("RanksDisc"));
  Play(3);
  engine::Ref<GuildBossRankDialog> ranks = DialogManager::FindDialog<GuildBossRankDialog>();
  ASSERT_TRUE(ranks);
  EXPECT_EQ(ranks->Ranks->Own->Player->PlayerUuid(), PlayerData::Get().Uuid);
  EXPECT_EQ(ranks->Ranks->Own->Score->Text(), std::to_string(PlayerGuildBoss::Get().Score));
  // Children count from 0, so this is the second tab, the one for guilds. The own row then carries
  // the guild's name, not the player's.
  Click(ranks->Tabs->Host()->Child(1));
  Play(3);
  EXPECT_EQ(ranks->Ranks->Own->Player->NameLabel->Text(), "The Leaky Bucket");
  Click(ranks->Ranks->Grid->Host()->Child(0)->Find("Badge"));
  Play(3);
  ASSERT_TRUE(DialogManager::FindDialog<GuildInfoMainDialog>()) << "tells about that guild";
  DialogManager::FindDialog<GuildInfoMainDialog>()->CloseDialog();
  ranks->CloseDialog();

  auto& week = PlayerOnServer->Kept<::GuildBossWeek>();
  // This changes the server's record only. The client keeps its old score until the Fetch below,
  // and 300 has to reach the threshold of a present not yet taken, or there would be no news.
  week.mutable_boss()->set_score(300);
  week.set_day(week.day() + 1);
  GetGuildBossInfoCommand.Fetch();
  Play(1);
  EXPECT_EQ(PlayerGuildBoss::Get().BattlesLeft(), 1) << "though the server's clock was set back";
  EXPECT_TRUE(FeatureDoor::HasNews("GuildBoss"));

  GuildBossRewardRequest present;
  present.set_id(1);
  GetGuildGuildBossRewardCommand.Send(present);
  Play(2);
  EXPECT_TRUE(PlayerGuildBoss::Get().HasReceived(1));
  // This is the whole amount held, not the gain, so anything earlier in the test that gives badges
  // would change the expected number.
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::GuildBadge), 30);
}

TEST_F(ContentTest, GuildBoss) {
  // Catches a score reward that names a row missing from the reward table; the next line does the
  // same for the boss's tower and the units.
  Refers(GuildBossScoreRewardPrototypeDatas, &GuildBossScoreRewardPrototype::Rewards, RewardDatas);
  Refers(GuildBossPrototypeDatas, &GuildBossPrototype::Tower, Units);
}

}  // namespace
}  // namespace game
