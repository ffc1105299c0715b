#pragma once

#include <vector>

#include "activity.names.h"
#include "net/Command.h"
#include "ui/RewardTrack.h"

namespace game {

struct FirstRechargePrototype;
class PlayerRecharges;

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
  // By what somebody has bought, and whether he has won the goal's stage. The sample server asks, too.
  static bool IsMet(const FirstRechargePrototype& goal, const PlayerRecharges& bought, bool hasWonStage);

  bool IsLoaded = false;
  std::vector<int> RewardIds;  // of the goals whose present was taken
};

}  // namespace game
