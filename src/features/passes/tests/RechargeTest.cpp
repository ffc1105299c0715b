#include "battleToken.pb.h"
#include "features/campaign/StoryCommands.h"
#include "features/passes/PassCommands.h"
#include "features/passes/PlayerLevelPass.h"
#include "features/passes/PlayerStoryPass.h"
#include "model/ERewardType.h"
#include "model/PlayerData.h"
#include "reward.pb.h"
#include "server/Answer.h"
#include "story.pb.h"
#include "testing/ServerTest.h"

namespace game {
namespace {

// What the sample server isn't asked for.
const server::Answer level(LevelPassRechargeCommand, [](server::Player&, const auto&, auto& reply) {
  reply.mutable_battletokeninfo()->set_isdiamond(true);
});
const server::Answer story(StoryPassRechargeCommand, [](server::Player&, const auto&, auto& reply) {
  reply.mutable_battletokeninfo()->add_receiveid(1);
});
const server::Answer stages(GetAutoStoryRewardCommand, [](server::Player& player, const auto&, auto& reply) {
  player.Give({static_cast<int>(ERewardType::ResourceType), static_cast<int>(PlayerDataKey::Gold), 30},
              reply);
});

TEST_F(ServerTest, WhatNoScreenAsksForIsKeptAllTheSame) {
  MayDiffer.insert({"story pass"});
  Login();
  const int64_t gold = PlayerData::Get().GetAmount(PlayerDataKey::Gold);
  LevelPassRechargeCommand.Fetch();
  StoryPassRechargeCommand.Fetch();
  GetAutoStoryRewardCommand.Fetch();
  EXPECT_TRUE(PlayUntil([&] { return PlayerData::Get().GetAmount(PlayerDataKey::Gold) == gold + 30; }));
  EXPECT_TRUE(PlayerData::Get().Record<PlayerLevelPass>().IsDiamond);
  EXPECT_EQ(PlayerData::Get().Record<PlayerStoryPass>().ReceiveId.size(), 1);
}

}  // namespace
}  // namespace game
