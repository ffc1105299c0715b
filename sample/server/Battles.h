#pragma once

#include "battle.pb.h"
#include "server/Player.h"

namespace server {

// Refuses a battle of today that the player has fought often enough, or with a card that has fought already.
void CheckDailyBattle(Player& player, const ::BattleStartRequest& request);
void EndDailyBattle(Player& player, const ::BattleStartRequest& begun, bool isWon,
                    ::BattleEndResponse& reply);

// Refuses a side story that was won before.
void CheckSideStory(Player& player, const ::BattleStartRequest& request);
void EndSideStory(Player& player, const ::BattleStartRequest& begun, bool isWon, ::BattleEndResponse& reply);

// For what the player can read about himself.
void RememberBattle(Player& player, const ::BattleEndRequest& battle);

}  // namespace server
