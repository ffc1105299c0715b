/*
 * Defines the requests about the player, each a constant that ties a route to its message types.
 * Some carry a handler that writes the outcome into PlayerData, so name, icon and frame change
 * there and not when the request is sent. The others leave their reply to whoever sends them.
 */
#include "features/profile/PlayerCommands.h"

#include "features/profile/PlayerAvatarFrames.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "player.pb.h"

namespace game {

const Command<PlayerInfoRequest, PlayerInfoResponse> PlayerInfoCommand("player.info");
const Command<Nothing, MyInfoResponse> MyInfoCommand("player.myInfo");
const Command<ModifyNameRequest> ModifyNameCommand("player.modifyName", [](const auto& request, const auto&) {
  PlayerData::Get().SetNickname(request.playername());
});
const Command<UpdateIconRequest, UpdateIconResponse> UpdateIconCommand(
    "player.updateIcon", [](const auto& reply) {
      // Stored before the listeners are told, so that they already read the new icon.
      PlayerData::Get().PlayerIcon = reply.iconid();
      PlayerData::Get().InvokeOnPlayerDataChanged(PlayerDataKey::AvatarIcon);
    });
const Command<SetPlayerAvatarFrameRequest, SetPlayerAvatarFrameResponse> SetPlayerAvatarFrameCommand(
    "player.setAvatarFrame", [](const auto& reply) {
      PlayerData::Get().Record<PlayerAvatarFrames>().AvatarFrameId = reply.avatarframeid();
      // The frame is announced under the icon's key, so one listener covers both.
      PlayerData::Get().InvokeOnPlayerDataChanged(PlayerDataKey::AvatarIcon);
    });
const Command<Nothing, IconResponse> GetPlayerIconListCommand("player.iconList");

const Command<Nothing, GetPlayerResInfoResponse> UpdatePlayerResCommand(
    "player.resInfo",
    [](const auto& reply) {
      // Without player data the reply is dropped.
      if (PlayerData* player = DataManager::NativePlayerData())
        for (const ::Resource& resource : reply.res()) player->SetPlayerDataByKey(resource);
    },
    {.HasSpinner = false});

}  // namespace game
