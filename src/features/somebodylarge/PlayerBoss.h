#pragma once

#include "boss.names.h"
#include "net/Command.h"

namespace game {

// How the player stands against somebody large: PlayerData::Get().Record<PlayerBoss>().
struct PlayerBoss {
  static int BossBattlesADay();
  int BossBattlesLeft() const;
  // The size in which he comes next. Once all are beaten, the last one comes again.
  static int NextBoss(const ::BossInfoResponse& today);

  // None until the server has told.
  std::shared_ptr<::BossInfoResponse> BossActivityData;
};

extern const Command<Nothing, BossInfoResponse> GetBossInfoCommand;
// For having beaten him at this size.
extern const Command<ReceiveBossLevelRewardRequest, ReceiveBossLevelRewardResponse>
    ReceiveBossLevelRewardCommand;

}  // namespace game
