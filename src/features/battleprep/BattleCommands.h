#pragma once

#include "battle/sim/BattleId.h"
#include "net/Command.h"

namespace game {

// The server opens a battle, takes its price, and tells who meets whom.
extern const Command<BattleStartRequest, BattleStartResponse> StartBattleCommand;
// … and hears how it went. It answers with the rewards, and with what has changed by the battle.
extern const Command<BattleEndRequest, BattleEndResponse> EndBattleCommand;

// With these cards of the player. The screen of the battle opens when the server has agreed; the
// command tells who else wants to know.
engine::Pin<CommandBase> StartBattle(const BattleId& id, const std::vector<int64_t>& heroUuids);

}  // namespace game
