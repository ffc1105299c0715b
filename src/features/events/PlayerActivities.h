#pragma once

#include "protocol/Kept.h"
#include "protocol/MessageList.h"

class Activity;
class ActivityListResponse;

namespace game {

// The events as the server numbers them.
enum class ActivityTag {
  Null,
  ChristmasRouletteActivity,
  ChristmasTreeActivity,
  SendFlowerActivity,
  SevenDayActivity,
};

// The events that the server has told of, with what the player has done in each:
// PlayerData::Get().Record<PlayerActivities>().
class PlayerActivities {
 public:
  // Those of which it says nothing stay as they are.
  void HandlePlayerActivities(const Messages<::Activity>& activities);

  // One that the server hasn't told of is empty, and over.
  ::Activity& Of(ActivityTag tag);
  bool CheckIsOpen(ActivityTag tag) const;

 private:
  Kept<::ActivityListResponse> m_Activities;
};

}  // namespace game
