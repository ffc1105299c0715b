#pragma once

#include "battle.names.h"
#include "battle/sim/BattleId.h"
#include "model/Price.h"
#include "net/Command.h"

namespace game {

struct FormationData;

// The server opens a battle, takes its price, and tells who meets whom.
extern const Command<BattleStartRequest, BattleStartResponse> StartBattleCommand;
// The server hears how the battle went. It answers with the rewards, and with what has changed by the battle.
// What a stage of the story brings it keeps until the player takes it: see AcceptRewardCommand.
extern const Command<BattleEndRequest, BattleEndResponse> EndBattleCommand;
// How it goes so far. Nobody tells the server before the end.
extern const Command<BattleUpdateRequest> BattleUpdateCommand;
// The rewards of a stage that was won before, without a battle.
extern const Command<BattleSweepRequest, BattleSweepResponse> SweepBattleCommand;

// It is not its time, it costs too much, or the squad has no tower.
Refusal WhyNotFight(const BattleId& id, const FormationData& squad);
// With the squad that would go there.
Refusal WhyNotFight(const BattleId& id);
// With these cards of the player. The screen of the battle opens when the server has agreed; `failed` is
// called when there will be none.
void StartBattle(const BattleId& id, const std::vector<int64_t>& heroUuids,
                 engine::Callback<> failed = nullptr);
// What the server has answered to it becomes a battle; false when that is something else.
bool OpenBattle(const BattleId& id, const ::BattleStartResponse& reply);
// For a ferry token, if there is no refusal. Who has no token is offered some.
void SweepBattle(const BattleId& id, const std::vector<int64_t>& heroUuids = {});
Refusal WhyNotSweep(const BattleId& id);
extern const Price PriceOfSweep;

// To the main screen or the map of the world, once the player has closed what else there is to see; from
// there to where he came from, or to what he has chosen instead.
void LeaveBattle(engine::Callback<> then = nullptr);

}  // namespace game
