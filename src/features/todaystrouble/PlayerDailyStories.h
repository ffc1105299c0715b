#pragma once

#include "dailyStory.names.h"
#include "net/Command.h"

namespace game {

// The battles of the story that come back today: PlayerData::Get().Record<PlayerDailyStories>().
struct PlayerDailyStories {
  // These two also load the formations for the daily battles again, without the cards that have fought.
  void LoadDailyStoryInfo(const ::GetDailyStoryInfoResponse& chapters);
  void UpdateDailyStoryInfo(const ::DailyStoryInfo& chapter);
  bool IsBannedToday(int64_t heroUuid) const;
  // None when there is no such chapter today.
  const ::DailyStoryInfo* FindDailyStory(int chapter) const;
  // In each chapter.
  static int DailyBattlesADay();
  int DailyBattlesLeft(int chapter) const;

  // None until the server has told.
  std::shared_ptr<::GetDailyStoryInfoResponse> DailyActivityData;
};

extern const Command<Nothing, GetDailyStoryInfoResponse> GetDailyStoryInfoCommand;

}  // namespace game
