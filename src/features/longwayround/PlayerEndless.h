#pragma once

#include "endless.names.h"
#include "net/Command.h"
#include "rank.names.h"

namespace game {

// How far the player has come today on the Long Way Round: PlayerData::Get().Record<PlayerEndless>().
struct PlayerEndless {
  static int EndlessBattlesADay();
  int EndlessBattlesLeft() const;
  // A sweep leads as far as the best day of this week: for nothing, when that is today.
  static bool IsSweepWorthIt(const ::EndlessInfo& today);
  // Each group of players has its own. The sample server asks, too.
  static ::RankType RankingOf(const ::EndlessInfo& today);

  // None until the server has told.
  std::shared_ptr<::EndlessInfo> EndLessActivityData;
};

extern const Command<Nothing, EndlessInfo> GetEndLessInfoCommand;
// For the points of today; with the number 0, all that there is.
extern const Command<EndlessRewardRequest, EndlessRewardResponse> GetEndlessRewardCommand;

}  // namespace game
