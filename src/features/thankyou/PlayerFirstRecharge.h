#pragma once

#include <vector>

#include "activity.names.h"
#include "net/Command.h"
#include "ui/RewardTrack.h"

namespace game {

struct FirstRechargePrototype;

extern const Command<Nothing, ActivityInfoResponse> GetActivityInfoCommand;
extern const Command<ReceiveFirstRechargeRewardRequest, ReceiveFirstRechargeRewardResponse>
    ReceiveFirstRechargeRewardCommand;

// Presents for whoever has paid: PlayerData::Get().Record<PlayerFirstRecharge>().
struct PlayerFirstRecharge {
  // The second two come after the first two.
  int CurStage() const;
  // Until all are taken that can still be had.
  bool IsShow() const;
  PrizeState StateOf(const FirstRechargePrototype& goal) const;
  bool HasPresent() const;

  bool IsLoaded = false;
  std::vector<int> RewardIds;  // of the goals whose present was taken
};

}  // namespace game
