#include "init.pb.h"
#include "net/PlayerCommands.h"
#include "player.pb.h"
#include "server/Answer.h"
#include "server/BattleMode.h"
#include "server/Gift.h"

namespace server {

void RememberBattle(Player& player, const BattleEndRequest& battle) {
  auto& known = player.Kept<MyInfoResponse>();
  const BattleUpdate& report = battle.battleupdate();
  if (battle.iswin()) {
    known.set_wincount(known.wincount() + 1);
    const int64_t time = battle.battletime(), fastest = known.fastestbattletime();
    if (time > 0) known.set_fastestbattletime(fastest > 0 ? std::min(fastest, time) : time);
  }
  for (const HeroBattleInfo& card : report.herobattleinfo()) {
    known.set_killcount(known.killcount() + card.kill());
    known.set_deathcount(known.deathcount() + card.death());
  }
  if (report.herobattleinfo_size() > 0) known.set_mvpheroid(report.herobattleinfo(0).heroid());
  const auto most =
      std::ranges::max_element(report.monsterdeath(), {}, [](const auto& kind) { return kind.second; });
  if (most != report.monsterdeath().end()) known.set_killmostmonsterid(most->first);
}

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

const Gift frames(AvatarFrame, [](Player& player, Reward& reward) {
  constexpr int64_t forever = -1;
  reward.mutable_avatarframe()->set_id(reward.id());
  reward.mutable_avatarframe()->set_endtime(forever);
  auto& owned = *player.Kept<Init>().mutable_avatarframe();
  if (std::ranges::count(owned, reward.id(), &AvatarFrameInfo::id) == 0) *owned.Add() = reward.avatarframe();
});

const Answer ownStatistics(game::MyInfoCommand, [](Player& player, const auto&, auto& reply) {
  reply = player.Kept<MyInfoResponse>();
  reply.set_pictorialbook(player.Kept<Init>().heroid_size());
});

const Answer otherPlayer(game::PlayerInfoCommand, [](Player&, const auto& request, auto& reply) {
  reply.set_uid(request.uid());
  reply.set_aid(request.aid());
  reply.set_level(1);
  reply.set_name("Player " + std::to_string(request.uid()));
});

}  // namespace

}  // namespace server
