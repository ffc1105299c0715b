#pragma once

#include "net/Command.h"

namespace game {

// How the player stands in each of the challenge modes.
extern const Command<Nothing, BossInfoResponse> GetBossInfoCommand;
extern const Command<Nothing, GetDailyStoryInfoResponse> GetDailyStoryInfoCommand;
extern const Command<Nothing, FunnyInfoResponse> GetFunnyInfoCommand;
extern const Command<Nothing, EndlessInfo> GetEndLessInfoCommand;
extern const Command<Nothing, TowerInfoResponse> TowerInfoCommand;
extern const Command<Nothing, CampInfoResponse> CampInfoCommand;

// For having climbed so far in time.
extern const Command<ReceiveTowerLevelRewardRequest, ReceiveTowerLevelRewardResponse>
    ReceiveTowerLevelRewardCommand;

// Who is how good at what. Whoever asks may stand last, outside of his place.
extern const Command<RankInfoRequest, RankInfoResponse> GetRankInfoCommand;

}  // namespace game
