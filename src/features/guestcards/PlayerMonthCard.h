#pragma once

#include "net/Command.h"
#include "recharge.names.h"

namespace game {

// The player's guest card, which brings a present each day: PlayerData::Get().Record<PlayerMonthCard>().
struct PlayerMonthCard {
  void HandleInfo(const ::CardInfoResponse& info);

  bool IsHasMonthCard() const;
  int GetRemainingTime() const;  // whole days; 0 on the last one
  // Once on each day.
  bool CanReceiveDailyReward() const;

  int64_t EndTime = 0;  // by the server's clock, in milliseconds; 0 without a card
  // When the present of a day was last seen to be gone. The server is not asked again at midnight.
  int64_t LastReceiveTime = 0;
};

extern const Command<Nothing, CardInfoResponse> GetMonthCardCommand;
extern const Command<ReceiveCardRewardRequest, ReceiveCardRewardResponse> ReceiveCardRewardCommand;

}  // namespace game
