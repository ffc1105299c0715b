/*
 * Lists a reward for each boss level and lets the player claim those he has beaten. Refresh
 * derives every row's state from today's boss data and sends nothing itself; a row's Claim sends
 * the request.
 */
#include "features/somebodylarge/BossBattleActivityKillRewardDialog.h"

#include "boss.pb.h"
#include "engine/core/Class.h"
#include "features/challenges/ChallengeReward.h"
#include "features/somebodylarge/BossLevelPrototype.h"
#include "features/somebodylarge/PlayerBoss.h"
#include "model/PlayerData.h"

namespace game {

namespace {

void Claim(int size) {
  ReceiveBossLevelRewardRequest request;
  request.set_level(size);
  ReceiveBossLevelRewardCommand.Send(request);
}

ChallengeReward RewardOf(const BossLevelPrototype& row, const ::BossInfoResponse& today) {
  using enum ChallengeReward::State;
  // The level is the one still to be beaten: at level 4, rows 1 to 3 are beaten and row 4 is not
  // yet.
  const bool isBeaten = row.BossId < today.level();
  const bool isTaken = std::ranges::count(today.receivelevel(), row.BossId) > 0;
  return {.Level = row.BossId,
          .Rewards = row.Reward01,
          .Now = !isBeaten ? NotYet
                 : isTaken ? Taken
                           : Claimable,
          .Claim = {engine::Nobody, [size = row.BossId] { Claim(size); }}};
}

}  // namespace

void BossBattleActivityKillRewardDialog::OnEnable() {
  AbstractDialog::OnEnable();
  m_IsNew = true;
}

void BossBattleActivityKillRewardDialog::Refresh() {
  const auto& today = PlayerData::Get().Record<PlayerBoss>().BossActivityData;
  if (!today) return;
  std::vector<ChallengeReward> rewards;
  for (const BossLevelPrototype& row : BossLevelDatas) rewards.push_back(RewardOf(row, *today));
  // Has to be worked out before the list is moved away below. Without a claimable row it equals
  // the size.
  const auto first =
      std::ranges::find(rewards, ChallengeReward::State::Claimable, &ChallengeReward::Now) - rewards.begin();
  const bool isAny = first < std::ssize(rewards);
  Rewards->RefreshData<ChallengeRewardRow>(std::move(rewards));
  // Scrolls only at the first filling after opening. Without data Refresh returns earlier, so the
  // flag waits for it.
  if (std::exchange(m_IsNew, false)) Rewards->MoveToIndex(isAny ? static_cast<int>(first) : 0);
}

REGISTER(BossBattleActivityKillRewardDialog)

}  // namespace game
