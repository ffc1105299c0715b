#include "features/invites/ServeCodeCommands.h"
#include "features/invites/PlayerServeCode.h"
#include "model/PlayerData.h"
#include "serveCode.pb.h"

namespace game {

const Command<Nothing, ServeCodeResponse> GetMyServeCodeCommand("serveCode.info", [](const auto& reply) {
  PlayerData::Get().Record<PlayerServeCode>().Load(reply);
});

}  // namespace game
