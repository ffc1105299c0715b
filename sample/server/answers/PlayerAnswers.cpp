#include "init.pb.h"
#include "net/PlayerCommands.h"
#include "player.pb.h"
#include "server/Answer.h"

namespace server {

namespace {

const Answer rename(game::ModifyNameCommand, [](Player& player, const auto& request, auto&) {
  player.Kept<Init>().set_name(request.playername());
});

const Answer currencies(game::UpdatePlayerResCommand, [](Player& player, const auto&, auto& reply) {
  *reply.mutable_res() = player.Kept<Init>().resource();
});

const Answer icons(game::GetPlayerIconListCommand, [](Player&, const auto&, auto& reply) {
  for (int icon = 1; icon <= 3; ++icon) reply.add_icon(icon);
});

const Answer setIcon(game::UpdateIconCommand, [](Player& player, const auto& request, auto& reply) {
  player.Kept<Init>().set_icon(request.iconid());
  reply.set_iconid(request.iconid());
});

const Answer setFrame(game::SetPlayerAvatarFrameCommand,
                      [](Player& player, const auto& request, auto& reply) {
                        player.Kept<Init>().set_avatarframeid(request.avatarframeid());
                        reply.set_avatarframeid(request.avatarframeid());
                      });

const Answer ownStatistics(game::MyInfoCommand, [](Player& player, const auto&, auto& reply) {
  reply = player.Kept<MyInfoResponse>();
});

const Answer otherPlayer(game::PlayerInfoCommand, [](Player&, const auto& request, auto& reply) {
  reply.set_uid(request.uid());
  reply.set_aid(request.aid());
  reply.set_level(1);
  reply.set_name("Player " + std::to_string(request.uid()));
});

}  // namespace

}  // namespace server
