#include "features/houserules/FunnyBattleRewardDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "features/challenges/ChallengeReward.h"
#include "features/houserules/FunnyChallengeBattlePrototype.h"
#include "features/houserules/FunnyChallengePrototype.h"
#include "features/houserules/PlayerFunny.h"
#include "funny.pb.h"
#include "model/PlayerData.h"

namespace game {

void FunnyBattleRewardDialog::Refresh() {
  const auto& today = PlayerData::Get().Record<PlayerFunny>().FunnyActivityData;
  if (!today) return;
  using enum ChallengeReward::State;
  // An earned reward that has not come yet can't be claimed: the server sends it with the next battle.
  auto stateOf = [](bool isTaken, bool isEarned) { return isTaken ? Taken : isEarned ? OnShow : NotYet; };
  const FunnyChallengePrototype& rule = FunnyChallengeDatas[today->funnyid()];
  std::vector<ChallengeReward> rewards = {
      {.Text = engine::Language::Text("UI/FunnyActivity/RewardDesc1"),
       .Rewards = rule.ParticipReward,
       .Now = stateOf(today->isreceiveparticipate(), today->battlecount() > 0)},
      {.Text = engine::Language::Text("UI/FunnyActivity/RewardDesc2"),
       .Rewards = rule.WinReward,
       .Now = stateOf(today->isreceivewinreward(), today->wincount() > 0)}};
  const int next = today->rewardlevel() + 1;
  if (const auto* level = FinFunnyChallengeBattlePrototype(rule.Id, next))
    rewards.push_back(
        {.Text = engine::Language::Text("UI/FunnyActivity/RewardDesc3", {{"A1", engine::ToText(next)}}),
         .Rewards = level->FirstKillReward,
         .Now = stateOf(false, next < today->curlevel())});
  Rewards->RefreshData<ChallengeRewardRow>(std::move(rewards));
}

REGISTER(FunnyBattleRewardDialog)

}  // namespace game
