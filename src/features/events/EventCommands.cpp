/*
 * Asks the server for three kinds of event data, none of which needs a request body. Each reply
 * goes straight into its record in PlayerData, where the rest of the code reads it.
 */
#include "features/events/EventCommands.h"

#include "activity.pb.h"
#include "auto.pb.h"
#include "features/events/PlayerOfflineReward.h"
#include "features/events/PlayerServeCode.h"
#include "features/events/PlayerSignActivity.h"
#include "model/PlayerData.h"
#include "serveCode.pb.h"

namespace game {

const Command<Nothing, AutoInfo> GetOfflineInfoCommand("auto.info", [](const auto& reply) {
  PlayerData::Get().Record<PlayerOfflineReward>().OnUpdateOfflineInfo(reply);
});
// Load drops what it held before, so info has to list every activity.
const Command<Nothing, SignActivityResponse> GetSignActivityCommand("activity.sign", [](const auto& reply) {
  PlayerData::Get().Record<PlayerSignActivity>().Load(reply.info());
});
const Command<Nothing, ServeCodeResponse> GetMyServeCodeCommand("serveCode.info", [](const auto& reply) {
  PlayerData::Get().Record<PlayerServeCode>().Load(reply);
});

}  // namespace game
