/*
 * Derives the star boxes of a chapter from its design row, and their state from the player's
 * chapter data. A box holds only its chapter and an index from 0 into StarsNum and StarsRewards,
 * so it stores no state that could grow old. Open goes through all boxes of the chapter and sends
 * one request for each that is due.
 */
#include "features/campaign/StarBox.h"

#include "features/bag/RoomInBag.h"
#include "features/campaign/StoryCommands.h"
#include "model/ChapterData.h"
#include "model/MainStoryPrototype.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TakeAll.h"
#include "story.pb.h"

namespace game {

std::vector<StarBox> StarBox::Of(int chapter) {
  const MainStoryPrototype& row = StoryDatas[chapter];
  // The shorter list decides, so that at() finds an entry in both lists for each box made here.
  std::vector<StarBox> boxes(std::min(row.StarsNum.size(), row.StarsRewards.size()));
  for (int i = 0; StarBox & box : boxes) box = {chapter, i++};
  return boxes;
}

float StarBox::Reached(int chapter, int stars) {
  const std::vector<int>& needed = StoryDatas[chapter].StarsNum;
  // StarsNum must be in ascending order. With {10, 20, 30} and 15 stars, one box is open and the
  // next needs 20, so the result is 1 + (15 - 10) / (20 - 10) = 1.5. Exactly 20 stars give 2.
  auto next = std::ranges::upper_bound(needed, stars);
  const auto open = static_cast<float>(next - needed.begin());
  if (next == needed.end()) return open;
  const int before = next == needed.begin() ? 0 : next[-1];
  return open + static_cast<float>(stars - before) / static_cast<float>(*next - before);
}

int StarBox::NeededStars() const {
  return StoryDatas[Chapter].StarsNum.at(static_cast<size_t>(Index));
}

int StarBox::RewardId() const {
  return StoryDatas[Chapter].StarsRewards.at(static_cast<size_t>(Index));
}

StarBoxState StarBox::State() const {
  auto chapter = PlayerData::Get().GetChapterDataById(Chapter);
  if (!chapter || chapter->Star() < NeededStars()) return StarBoxState::Lock;
  return std::ranges::count(chapter->HasReceivedReward, Index) > 0 ? StarBoxState::Received
                                                                   : StarBoxState::UnLock;
}

void StarBox::Open() const {
  if (State() != StarBoxState::UnLock) return;
  // The callback of each request holds a copy, so this lives on after Open has returned.
  const auto all = GatherRewards();
  std::vector<int> rewards;
  for (const StarBox& box : Of(Chapter)) {
    if (box.State() != StarBoxState::UnLock) continue;
    rewards.push_back(box.RewardId());
    // Checks the rewards of all boxes so far together, as those just requested may not be in the
    // bag yet. When room runs out, requests already sent stay sent.
    if (WhyNoRoomInBag(RewardManager::GetRewardDatas(rewards)).Tell()) return;
    GetStarRewardRequest request;
    request.set_chapterid(Chapter);
    // The request counts boxes from 1, Index from 0.
    request.set_index(box.Index + 1);
    GetStarRewardCommand.Send(request, {engine::Nobody, [all](const auto&) {}});
  }
}

}  // namespace game
