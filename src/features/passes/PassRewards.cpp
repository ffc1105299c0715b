/*
 * Holds the claim rules that the passes share: which steps are taken in each row, what state a
 * prize has, and which steps can be claimed together.
 */
#include "features/passes/PassRewards.h"

#include "features/bag/RoomInBag.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/RewardTrack.h"

namespace game {

void PassRewards::HandleReceiveReward(int step) {
  // A step may be claimed again after the second row is bought; adding it once keeps the list's
  // size equal to the number of steps taken.
  AddOnce(ReceiveId, step);
  if (IsRecharge) AddOnce(ReceiveSeniorId, step);
}

PrizeState PassRewards::StateOf(int step, bool isReached, bool isAdvance) const {
  // Comes before the level check: an unreached step of an unbought second row is NotBought, not
  // Locked.
  if (isAdvance && !IsRecharge) return PrizeState::NotBought;
  if (!isReached) return PrizeState::Locked;
  const auto& received = isAdvance ? ReceiveSeniorId : ReceiveId;
  return std::ranges::count(received, step) > 0 ? PrizeState::Claimed : PrizeState::Claimable;
}

bool PassRewards::IsPlayerReceiveAll(ptrdiff_t steps) const {
  // Compares counts, not ids, so both lists must hold only steps of the pass in question.
  return IsRecharge && std::ssize(ReceiveId) >= steps && std::ssize(ReceiveSeniorId) >= steps;
}

void MarkPlace(std::vector<TrackStep>& steps) {
  // Relies on the reached steps coming first. With steps at levels 5, 10 and 15 and a player at
  // 12, two are Behind and index 1 becomes Here.
  const auto reached = std::ranges::count(steps, TrackPlace::Behind, &TrackStep::Place);
  if (reached > 0) steps[reached - 1].Place = TrackPlace::Here;
}

std::vector<int> ClaimableOf(const std::vector<TrackStep>& steps) {
  std::vector<int> places;
  std::vector<RewardData> rewards;
  for (int place = 0; place < std::ssize(steps); ++place)
    for (const TrackPrize& prize : steps[place].Prizes) {
      if (prize.State != PrizeState::Claimable) continue;
      // Both prizes of a step can be claimable; its place is listed once, but the rewards of both
      // count for the bag.
      AddOnce(places, place);
      std::ranges::move(RewardManager::GetRewardDatas(prize.Rewards), std::back_inserter(rewards));
    }
  return WhyNoRoomInBag(rewards).Tell() ? std::vector<int>() : places;
}

}  // namespace game
