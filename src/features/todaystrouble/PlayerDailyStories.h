#pragma once

#include "dailyStory.names.h"
#include "net/Command.h"

namespace game {

struct HeroData;

// The battles of the story that come back today: PlayerData::Get().Record<PlayerDailyStories>().
struct PlayerDailyStories {
  // These two also load the formations for the daily battles again, without the cards that have won.
  void LoadDailyStoryInfo(const ::GetDailyStoryInfoResponse& chapters);
  void UpdateDailyStoryInfo(const ::DailyStoryInfo& chapter);
  // A card wins one of these battles a day. Towers stand where they always do, and never tire.
  bool IsBannedToday(int64_t heroUuid) const;
  bool MayJoin(int chapter, const HeroData& card) const;
  // Whether there is a battle left, and somebody to fight it.
  bool CanFight(int chapter) const;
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
