#pragma once

#include <vector>

#include "ui/RewardTrack.h"

class SevenDayInfoResponse;

namespace game {

struct SignInPrototype;

// The presents for coming on many days: PlayerData::Get().Record<PlayerSignIn>(). They wait for the player
// until he has taken all of a round.
struct PlayerSignIn {
  void HandleSignInInfo(const ::SevenDayInfoResponse& info);
  void HandleReceiveSignInReward(int day);

  PrizeState StateOf(const SignInPrototype& day) const;
  bool HasSignInRewardCanGet() const;

  std::vector<int> ReceiveDays;
  int LoginDays = 0;  // on which the player has come; 0 until the server has told
  int Round = 1;
};

}  // namespace game
