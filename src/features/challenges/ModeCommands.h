#pragma once

#include "foundation/TimeUtils.h"
#include "net/Command.h"

namespace game {

// How the player stands in each of the challenge modes.
extern const Command<Nothing, BossInfoResponse> GetBossInfoCommand;
extern const Command<Nothing, GetDailyStoryInfoResponse> GetDailyStoryInfoCommand;
extern const Command<Nothing, FunnyInfoResponse> GetFunnyInfoCommand;
extern const Command<Nothing, EndlessInfo> GetEndLessInfoCommand;
extern const Command<Nothing, TowerInfoResponse> TowerInfoCommand;
extern const Command<Nothing, CampInfoResponse> CampInfoCommand;

// Each day begins anew, also for who has stayed in the game: asks when the last answer is none or out of
// date.
template <class Info>
void WhenTodayIsKnown(const std::shared_ptr<Info>& today, const Command<Nothing, Info>& ask,
                      engine::Callback<> then) {
  if (today && today->nextresettime() > TimeUtils::GetServerTimeMS()) return then();
  ask.Send({engine::Nobody, [then](const Info&) { then(); }});
}

// For somebody large who was beaten at this size.
extern const Command<ReceiveBossLevelRewardRequest, ReceiveBossLevelRewardResponse>
    ReceiveBossLevelRewardCommand;
// For the points of today on the Long Way Round; with the number 0, all that there is.
extern const Command<EndlessRewardRequest, EndlessRewardResponse> GetEndlessRewardCommand;
// The three odd wishes: another one, for a price, and the thanks for one that came true.
extern const Command<ResetFunnyTaskRequest, ResetFunnyTaskResponse> ReSetFunnyTaskCommand;
extern const Command<ReceiveFunnyTaskRewardRequest, ReceiveFunnyTaskRewardResponse> ReceiveFunnyTaskCommand;
// For having climbed so far in time.
extern const Command<ReceiveTowerLevelRewardRequest, ReceiveTowerLevelRewardResponse>
    ReceiveTowerLevelRewardCommand;

// For a floor of a family, where the server doesn't pay it with the victory.
extern const Command<ReceiveCampLevelRewardRequest, ReceiveCampLevelRewardResponse>
    ReceiveCampLevelRewardCommand;

// Who is how good at what. Whoever asks may stand last, outside of his place.
extern const Command<RankInfoRequest, RankInfoResponse> GetRankInfoCommand;

}  // namespace game
