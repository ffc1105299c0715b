/*
 * Asks the server for the sign-in activities and puts each reply into the player's
 * PlayerSignActivity record.
 */
#include "features/signin/SignInCommands.h"
#include "activity.pb.h"
#include "features/signin/PlayerSignActivity.h"
#include "model/PlayerData.h"

namespace game {

const Command<Nothing, SignActivityResponse> GetSignActivityCommand("activity.sign", [](const auto& reply) {
  PlayerData::Get().Record<PlayerSignActivity>().Load(reply.info());
});

}  // namespace game
