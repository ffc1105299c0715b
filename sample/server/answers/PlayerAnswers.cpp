#include "battle/sim/UnitPrototype.h"
#include "data/GameConfig.h"
#include "engine/core/Text.h"
#include "features/profile/PlayerCommands.h"
#include "features/profile/PlayerIconPrototype.h"
#include "init.pb.h"
#include "player.pb.h"
#include "server/Answer.h"
#include "server/Arena.h"
#include "server/BattleMode.h"
#include "server/Guilds.h"
#include "server/View.h"
#include "server/Visit.h"
#include "tally.pb.h"

namespace server {

using Tally = google::protobuf::Map<std::string, int32_t>;

static std::string MostOf(const Tally& tally) {
  const auto most = std::ranges::max_element(
      tally, {}, [](const auto& card) { return std::pair(card.second, card.first); });
  return most == tally.end() ? "" : most->first;
}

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
  auto& tally = player.Kept<BattleTally>();
  if (report.herobattleinfo_size() > 0) ++(*tally.mutable_best())[report.herobattleinfo(0).heroid()];
  for (const auto& [card, count] : report.monsterdeath()) (*tally.mutable_beaten())[card] += count;
  known.set_mvpheroid(MostOf(tally.best()));
  known.set_killmostmonsterid(MostOf(tally.beaten()));
}

namespace {

const Answer rename(game::ModifyNameCommand, [](Player& player, const auto& request, auto&) {
  const std::string name = engine::Trim(request.playername());
  if (name.empty() || engine::CountCodePoints(name) > game::GameConfig::Get().PlayerNameMaxLength)
    throw Refusal(BadName);
  player.Kept<Init>().set_name(name);
});

const Answer currencies(game::UpdatePlayerResCommand, [](Player& player, const auto&, auto& reply) {
  *reply.mutable_res() = player.Kept<Init>().resource();
});

// Some faces everybody has. Others come with a card of that level, or with a skin.
bool HasFace(Player& player, const game::PlayerIconPrototype& face) {
  if (face.unlockType != 2) return face.unlockType == 1;
  if (!face.showParam.empty()) return player.HasSkin(face.showParam[0]);
  return std::ranges::any_of(player.Kept<Init>().hero(), [&](const Hero& card) {
    return game::Units[card.configid()].IntBaseUnitId == face.unlockPara.at(0) &&
           card.herolevel() >= face.unlockPara.at(1);
  });
}

const Answer icons(game::GetPlayerIconListCommand, [](Player& player, const auto&, auto& reply) {
  for (const game::PlayerIconPrototype& face : game::PlayerIconDatas)
    if (HasFace(player, face)) reply.add_icon(face.Id);
});

const Answer setIcon(game::UpdateIconCommand, [](Player& player, const auto& request, auto& reply) {
  if (!HasFace(player, game::PlayerIconDatas[request.iconid()])) throw Refusal(Gone);
  player.Kept<Init>().set_icon(request.iconid());
  reply.set_iconid(request.iconid());
});

const Answer setFrame(game::SetPlayerAvatarFrameCommand,
                      [](Player& player, const auto& request, auto& reply) {
                        const auto& owned = player.Kept<Init>().avatarframe();
                        if (std::ranges::count(owned, request.avatarframeid(), &AvatarFrameInfo::id) == 0)
                          throw Refusal(Gone);
                        player.Kept<Init>().set_avatarframeid(request.avatarframeid());
                        reply.set_avatarframeid(request.avatarframeid());
                      });

// What he has done, and what he has.
PlayerInfoResponse ProfileOf(Player& player) {
  if (player.Person) return player.Kept<PlayerInfoResponse>();
  PlayerInfoResponse profile;
  const auto& known = player.Kept<MyInfoResponse>();
  profile.set_pictorialbook(player.Kept<Init>().heroid_size());
  profile.set_mvpheroid(known.mvpheroid());
  profile.set_wincount(known.wincount());
  profile.set_fastestbattletime(known.fastestbattletime());
  profile.set_killmostmonsterid(known.killmostmonsterid());
  profile.set_killcount(known.killcount());
  profile.set_deathcount(known.deathcount());
  for (const RelicInfo& relic : player.Kept<Init>().relic()) {
    if (relic.quality() == 0) continue;  // only pieces of it
    profile.set_relic(profile.relic() + 1);
    profile.set_relictotalstar(profile.relictotalstar() + relic.quality());
    profile.set_relictotallevel(profile.relictotallevel() + relic.level());
  }
  return profile;
}

// Where he stands among all players. Who has nothing to show in something has no place in it.
template <class Profile>
void AddPlaces(const Players& everybody, Profile& profile) {
  std::vector<PlayerInfoResponse> all;
  for (Player* player : everybody.All()) all.push_back(ProfileOf(*player));
  auto placeBy = [&](auto score) {
    const double own = score(profile);
    return own > 0 ? 1 + std::ranges::count_if(all, [&](const auto& other) { return score(other) > own; })
                   : 0;
  };
  profile.set_rankwin(placeBy([](const auto& known) { return known.wincount(); }));
  profile.set_ranktime(placeBy([](const auto& known) {
    const int64_t time = known.fastestbattletime();
    return time > 0 ? 1. / static_cast<double>(time) : 0;
  }));
  profile.set_rankkill(placeBy([](const auto& known) { return known.killcount(); }));
  profile.set_rankdeath(placeBy([](const auto& known) { return known.deathcount(); }));
}

const Answer ownStatistics(game::MyInfoCommand, [](Player& player, const auto&, auto& reply) {
  reply = player.Kept<MyInfoResponse>();
  reply.set_pictorialbook(player.Kept<Init>().heroid_size());
  AddPlaces(player.Everybody, reply);
});

const Answer otherPlayer(game::PlayerInfoCommand, [](Player& player, const auto& request, auto& reply) {
  Players& everybody = player.Everybody;
  Player* other = request.uid() ? everybody.FindByUid(request.uid()) : everybody.Find(request.aid());
  if (!other) throw Refusal(Gone);
  reply = ProfileOf(*other);
  AddPlaces(everybody, reply);
  Describe(*other, reply);
  if (const ::KeptGuild* guild = FindGuildOf(*other)) {
    const GuildHallInfo hall = HallFor(player, *guild);
    reply.set_guildname(hall.name());
    reply.set_guildforeiconid(hall.icon());
    reply.set_guildbackiconid(hall.iconbg());
  }
  const Init& state = other->Kept<Init>();
  for (int64_t uuid : SquadOf(*other, request.formationtype()))
    if (auto card = std::ranges::find(state.hero(), uuid, &Hero::uuid); card != state.hero().end()) {
      ShowHero& shown = *reply.add_hero();
      shown.set_configid(card->configid());
      shown.set_herolevel(card->herolevel());
      shown.set_star(card->star());
      shown.set_wearskin(card->wearskin());
    }
});

// Shows the other players on the story map, each at the stage that he plays next.
const Visit neighbours([](Player& player, int64_t) {
  auto& seen = *player.Kept<Init>().mutable_playerinfo();
  seen.Clear();
  for (Player* other : player.Everybody.All()) {
    const auto& stages = other->Kept<Init>().story();
    if (other == &player || stages.empty()) continue;
    OtherPlayerInfo& info = *seen.Add();
    Describe(*other, info);
    info.set_chapterid(stages.rbegin()->chapterid());
    info.set_areaid(stages.rbegin()->areaindex());
    info.set_stageid(stages.rbegin()->stageindex());
  }
});

}  // namespace

}  // namespace server
