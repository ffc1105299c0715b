#pragma once

#include <cstdint>
#include <vector>

#include "guildBoss.names.h"
#include "net/Command.h"

namespace game {

extern const Command<Nothing, GuildBossInfoResponse> GetGuildBossInfoCommand;
extern const Command<GuildBossRewardRequest, GuildBossRewardResponse> GetGuildGuildBossRewardCommand;
extern const Command<GuildBossRankRequest, GuildBossRankResponse> GetGuildBossRankCommand;

// What the player has done to his guild's boss this week.
struct PlayerGuildBoss {
  static PlayerGuildBoss& Get();

  int64_t Score = 0;
  std::vector<int> ReceivedIds;  // presents that he has taken
  int BattleCount = 0;           // fought, and not come back yet

  static constexpr int Pay = 28110;  // of a battle: a row of the reward table
  static int MaxGuildBossBattleCount();
  int BattlesLeft() const { return MaxGuildBossBattleCount() - BattleCount; }
  bool CanReceive(int presentId) const;
  bool HasReceived(int presentId) const;
};

}  // namespace game
