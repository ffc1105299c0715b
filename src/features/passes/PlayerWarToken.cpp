/*
 * Keeps the player's progress in the season's war token: level, experience, end time, taken
 * rewards and the rows of the present season. Login and the recharge reply load all of it;
 * experience rewards update only level and experience. Unlike the other passes, this one counts
 * its steps by level.
 */
#include "features/passes/PlayerWarToken.h"

#include "battleToken.pb.h"
#include "features/passes/PassCommands.h"
#include "features/passes/WarTokenPrototype.h"
#include "features/shop/Recharge.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/DailyReset.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "model/TaskProgress.h"
#include "reward.pb.h"
#include "ui/RewardTrack.h"

namespace game {

namespace {

const LoginStep season(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  player.Record<PlayerWarToken>().LoadPlayerWarTokenList(state.battletokeninfo());
});

// The next season begins with a day.
const DailyReset newSeason([] {
  // Asks only once the known season has ended; on other days the record stays as it is.
  if (!TimeUtils::IsAhead(PlayerData::Get().Record<PlayerWarToken>().EndTimer))
    WarTokenRechargeCommand.Fetch();
});

const DeliveryFollowUp secondRow({PlayerWarToken::Product}, [] {
  // The flag is set before the request, so the second row opens without waiting for the reply,
  // which then replaces the whole record.
  PlayerData::Get().Record<PlayerWarToken>().IsRecharge = true;
  WarTokenRechargeCommand.Fetch();
  PlayerData::Get().OnUpdateTaskCount({ETaskType::RechargeWarToken});
});

const RewardHandler experience(ERewardType::BattlePassExp,
                               {.Add =
                                    [](PlayerData& player, const ::Reward& reward) {
                                      // The reward carries the resulting level and total, which
                                      // are stored rather than added; handling the same reward
                                      // twice changes nothing further.
                                      player.Record<PlayerWarToken>().UpdateWarTokenExp(
                                          reward.battletokenlevel(), reward.totalcount());
                                    },
                                .Look =
                                    [](const RewardData& reward) {
                                      return RewardHandler::LookOfResource(
                                          static_cast<int>(reward.RewardType));
                                    },
                                .Feature = "BATTLEPASS"});

}  // namespace

void PlayerWarToken::LoadPlayerWarTokenList(const ::BattleTokenInfo& pass) {
  LoadRewards(pass);
  CurLevel = pass.level();
  CurStage = pass.period();
  CurExp = pass.exp();
  EndTimer = pass.endtime();
  // Depends on CurStage, so it must follow that assignment. The list holds pointers to the table's
  // rows.
  m_Levels = FindWarTokenPrototypeList(CurStage);
}

void PlayerWarToken::UpdateWarTokenExp(int level, int64_t exp) {
  CurLevel = level;
  CurExp = exp;
}

bool PlayerWarToken::OnReceive(int level) const {
  // Passing true skips the level check, as only Claimed matters. If level 3 was taken before the
  // second row was bought, it counts as not fully received afterwards and can be claimed again.
  return StateOf(level, true, false) == PrizeState::Claimed &&
         (!IsRecharge || StateOf(level, true, true) == PrizeState::Claimed);
}

Refusal PlayerWarToken::WhyNotClaim(int level) const {
  return !IsShowBtn(level) ? "Error/27" : OnReceive(level) ? "Error/28" : "";
}

int PlayerWarToken::MaxExp() const {
  // At level 4 this finds the row of level 5. At the last level there is no such row, so whoever
  // divides by the result must handle 0.
  const auto next = std::ranges::find(m_Levels, CurLevel + 1, &WarTokenPrototype::Level);
  return next == m_Levels.end() ? 0 : (*next)->NeedExp;
}

}  // namespace game
