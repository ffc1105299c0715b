#pragma once

#include <vector>

namespace game {

enum class PrizeState;
struct TrackStep;

// What the player has bought and taken of a pass. One row of its rewards is for everybody, a second one is
// for sale.
struct PassRewards {
  bool IsRecharge = false;                      // he has the second row
  std::vector<int> ReceiveId, ReceiveSeniorId;  // steps of which he has taken the reward in each row

  template <class Info>
  void LoadRewards(const Info& pass) {
    IsRecharge = pass.isrecharge();
    ReceiveId.assign(pass.receiveid().begin(), pass.receiveid().end());
    ReceiveSeniorId.assign(pass.receiveseniorid().begin(), pass.receiveseniorid().end());
  }
  // One claim brings what a step has for the player in both rows.
  void HandleReceiveReward(int step);

  PrizeState StateOf(int step, bool isReached, bool isAdvance) const;
  // That of a pass of so many steps.
  bool IsPlayerReceiveAll(ptrdiff_t steps) const;
};

// The player stands at the last step that he has reached.
void MarkPlace(std::vector<TrackStep>& steps);
// The places of the steps where the player can claim something. None when the bag has no room for the cards
// there: he is told.
std::vector<int> ClaimableOf(const std::vector<TrackStep>& steps);

}  // namespace game
