#pragma once

#include "funny.names.h"
#include "net/Command.h"

namespace game {

// How the player stands under this week's house rule: PlayerData::Get().Record<PlayerFunny>().
struct PlayerFunny {
  int FunnyBattlesLeft() const;
  static int BattlesLeftOf(const ::FunnyInfoResponse& today);
  static int DefeatsOf(const ::FunnyInfoResponse& today);
  // Whether the first victory there has brought its reward. A rule that comes again pays like any other
  // battle.
  bool IsFunnyLevelPaid(int level) const;
  void UpdateFunnyTask(const ::FunnyTaskInfo& task);

  // None until the server has told.
  std::shared_ptr<::FunnyInfoResponse> FunnyActivityData;
};

extern const Command<Nothing, FunnyInfoResponse> GetFunnyInfoCommand;
// The three odd wishes: another one, for a price, and the thanks for one that came true.
extern const Command<ResetFunnyTaskRequest, ResetFunnyTaskResponse> ReSetFunnyTaskCommand;
extern const Command<ReceiveFunnyTaskRewardRequest, ReceiveFunnyTaskRewardResponse> ReceiveFunnyTaskCommand;

}  // namespace game
