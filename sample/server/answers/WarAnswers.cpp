/*
 * Answers the requests of the guild war: squads, battles, the guild's items, guesses and ranks.
 * Most handlers that act in a round build a Front, which finds the guild, its round and the
 * player's squads or refuses. War and WarRound work on what all players share, while the squads
 * lie in the player's own KeptWarrior, which WarriorOf renews when the season or phase changes. A
 * battle runs through Attack, Count and EndAttack, and meanwhile the place is locked by an end
 * time. Changes to a city's defence end with TellDefence.
 */
#include "battle.pb.h"
#include "data/CostPrototype.h"
#include "engine/core/Format.h"
#include "features/guild/GuildJobPrototype.h"
#include "features/guild/GuildTechs.h"
#include "features/guildwar/GuildBattlePvPFormationPrototype.h"
#include "features/guildwar/GuildBattlePvPItemPrototype.h"
#include "features/guildwar/GuildWarCommands.h"
#include "features/guildwar/GvGCityPrototype.h"
#include "features/guildwar/GvGNPCPrototype.h"
#include "features/guildwar/GvGSystemPrototype.h"
#include "features/guildwar/GvGTimePrototype.h"
#include "features/guildwar/KnockOut.h"
#include "foundation/TimeUtils.h"
#include "guild_pvp_push.pb.h"
#include "model/PlayerDataKey.h"
#include "model/Price.h"
#include "push.pb.h"
#include "server/Answer.h"
#include "server/BattleMode.h"
#include "server/Guilds.h"
#include "server/NewDay.h"
#include "server/View.h"
#include "server/Visit.h"
#include "server/War.h"

namespace server {

namespace {

// The texts are Error/188 and so on.
enum WarError {
  // The numbers run on from here, so the order has to follow the texts: OutOfBreath is 190 and
  // OutOfReach 194.
  NoneInStore = 188,
  GatesShut,
  OutOfBreath,
  StandsInACity,
  NotNow,
  AlreadyFighting,
  OutOfReach
};
// The values of a place's type in DefenseFormation: nobody, one of the city's own, or a player's
// squad.
enum Place { Empty, Guard, Squad };

// --- The player's squads ---

// Notes who has fought in a squad: a card stays with its squad for the whole round.
void RememberHeroes(::GuildBattleFormation& team) {
  // The list grows without repeats and isn't shortened when cards leave the squad.
  // SetGuildBattleFormation looks here to keep a card from changing to another squad.
  for (int64_t uuid : team.herouuid())
    if (std::ranges::count(team.historyhero(), uuid) == 0) team.add_historyhero(uuid);
}

void TellTeam(Player& player, const ::GuildBattleFormation& team) {
  ::FormationInfoPush push;
  *push.mutable_formation() = team;
  player.PushIfHere("guildPush.formationInfo", push);
}

void Rest(Player& player, int64_t now) {
  auto& warrior = player.Kept<::KeptWarrior>();
  const int64_t hours = (now - warrior.restedat()) / Hour;
  // Less than a whole hour changes nothing, so this may be called as often as one likes.
  if (hours <= 0) return;
  // Moves on by whole hours and not to now, so the rest of an hour isn't lost: after 150 minutes 2
  // hours are paid and 30 minutes remain. It also moves on for full squads, which therefore can't
  // save up hours.
  warrior.set_restedat(warrior.restedat() + hours * Hour);
  for (::GuildBattleFormation& team : *warrior.mutable_team()) {
    const int most = game::GuildBattlePvPFormationPrototypeDatas[team.id()].ActionPoints;
    if (team.point() >= most) continue;
    // With 3 points, 4 hours, 2 points an hour and a limit of 10 the sum is 11, and the squad gets
    // 10. The sum is made in 64 bits, as the hours may be many after a long absence.
    team.set_point(
        static_cast<int>(std::min<int64_t>(team.point() + hours * WarRules().Int("pointsAnHour"), most)));
    TellTeam(player, team);
  }
}

// On days of rest a card may help another one up its stars.
void DropLostCards(Player& player, ::KeptWarrior& warrior) {
  const auto& owned = player.Kept<Init>().hero();
  for (::GuildBattleFormation& team : *warrior.mutable_team()) {
    auto& cards = *team.mutable_herouuid();
    // The history is left alone, so a card that is gone from the squad stays noted there.
    cards.erase(
        std::remove_if(cards.begin(), cards.end(),
                       [&](int64_t uuid) { return std::ranges::count(owned, uuid, &::Hero::uuid) == 0; }),
        cards.end());
  }
}

// The player's squads. Each round they begin without losses, with the cards of the last one; the first squad
// is that for the story.
::KeptWarrior& WarriorOf(Player& player, const War& war) {
  auto& warrior = player.Kept<::KeptWarrior>();
  const int64_t now = game::TimeUtils::GetTimeMS();
  // Comes before the squads are carried over, so a new round doesn't begin with cards the player
  // no longer has.
  DropLostCards(player, warrior);
  // Guesses last for a whole season and outlive a change of phase. The old season has to be
  // compared here, before it is overwritten below.
  if (warrior.season() != war.Kept.season()) warrior.clear_guess();
  if (warrior.season() == war.Kept.season() && warrior.phase() == war.Kept.phase()) {
    Rest(player, now);
    return warrior;
  }
  // A copy, not a reference, because clear_team empties the original before its cards are read.
  const auto last = warrior.team();
  const auto& squads = player.Kept<Init>().formation();
  warrior.set_season(war.Kept.season());
  warrior.set_phase(war.Kept.phase());
  // The hours before the round don't count, since the squads begin with full points anyway.
  warrior.set_restedat(now);
  warrior.clear_team();
  for (const game::GuildBattlePvPFormationPrototype& row : game::GuildBattlePvPFormationPrototypeDatas) {
    ::GuildBattleFormation& team = *warrior.add_team();
    team.set_id(row.Id);
    team.set_point(row.ActionPoints);
    // Squads are matched by position and not by id; the new one is already added, so the second
    // finds its cards at index 1. Just the cards are taken over: victories, history, city and
    // purchases start anew.
    if (!last.empty())
      *team.mutable_herouuid() = last.at(warrior.team_size() - 1).herouuid();
    else if (warrior.team_size() == 1 && !squads.empty())
      *team.mutable_herouuid() = squads.at(0).herouuid();
  }
  return warrior;
}

// The player's game may have ended in the middle of a battle there. Then he doesn't wait for himself.
bool IsTaken(const ::DefenseFormation& place, Player& player) {
  // A lock that has run out counts as none, so a battle that is never reported frees its place by
  // itself. The player's own lock is known by its end time, which Attack writes both to the place
  // and to his warrior.
  return place.battlelockendtime() > game::TimeUtils::GetTimeMS() &&
         place.battlelockendtime() != player.Kept<::KeptWarrior>().fightends();
}

// As a player sees it: marked are those who are taken for him.
::GuildCityInfo DefenceFor(Player& player, ::GuildCityInfo city) {
  // The city was passed by value, so the locks are cleared in the copy for this player and not in
  // the shared round.
  for (::DefenseFormation& place : *city.mutable_defense())
    if (!IsTaken(place, player)) place.clear_battlelockendtime();
  return city;
}

// What the player does in the round in which his guild is now. Refuses while there is none.
struct Front {
  explicit Front(Player& player)
      : Season(player.Everybody),
        Guild(GuildOf(player)),
        Uuid(Guild.hall().uuid()),
        Kept(RoundOf(Uuid, Season)),
        Round(player.Everybody, Kept),
        Warrior(WarriorOf(player, Season)),
        Now(game::TimeUtils::GetTimeMS()) {}

  static ::KeptRound& RoundOf(int64_t guild, const War& season) {
    // A guild may have no round at the moment, and then anything that needs a Front is refused.
    if (::KeptRound* round = season.FindRound(guild)) return *round;
    throw Refusal(NotNow);
  }

  bool IsPrepareStage() const { return Now < Kept.seen().starttime(); }
  ::GuildBattleFormation& Team(int id) {
    // A squad without cards is treated like one that doesn't exist, so it can neither attack nor
    // move in.
    const auto team = std::ranges::find(*Warrior.mutable_team(), id, &::GuildBattleFormation::id);
    if (team == Warrior.team().end() || team->herouuid().empty()) throw Refusal(Gone);
    return *team;
  }
  ::DefenseFormation& Place(int cityId, int placeId) {
    ::DefenseFormation* place =
        game::GvGCityDatas.Contains(cityId) ? Round.FindPlace(cityId, placeId) : nullptr;
    // Null stands for an unknown city as well as for an unknown place in a known one.
    if (!place) throw Refusal(Gone);
    return *place;
  }
  // Everybody sees who is there now.
  void TellDefence(int cityId) {
    // The message is built anew for each player, because the lock of his own battle is hidden from
    // him but shown to the others.
    for (Player* player : Round.Present()) {
      ::GuildPvpUpdateCityTeamPush push;
      push.set_cityid(cityId);
      *push.mutable_team() = DefenceFor(*player, Round.DefenceOf(cityId)).defense();
      player->PushIfHere("guildPush.updateCityTeam", push);
    }
    Round.Tell();
  }

  // Members are initialised in the order in which they are declared here, and the later ones use
  // the earlier: Uuid needs Guild, Kept needs Uuid and Season, Round needs Kept, and Warrior needs
  // Season. Don't reorder them.
  War Season;
  ::KeptGuild& Guild;
  const int64_t Uuid;
  ::KeptRound& Kept;
  WarRound Round;
  ::KeptWarrior& Warrior;
  const int64_t Now;
};

// The war goes on while a player is there, and his squads rest.
const Visit news([](Player& player, int64_t) {
  if (!FindGuildOf(player)) return;
  // The object is dropped at once; it is built for what its constructor does to the shared state.
  War(player.Everybody);
  // Adds points to the squads as they are kept. A new round isn't begun here but in WarriorOf.
  Rest(player, game::TimeUtils::GetTimeMS());
});

::GuildPvpRankResponse SeasonFor(Player& player, const War& war) {
  // Works without a guild too; then the season is asked for with 0 as the guild.
  const ::KeptGuild* guild = FindGuildOf(player);
  ::GuildPvpRankResponse season = war.SeasonOf(guild ? guild->hall().uuid() : 0);
  *season.mutable_guessinfo() = WarriorOf(player, war).guess();
  return season;
}

const Answer info(game::GetGvGInfoCommand, [](Player& player, const auto&, auto& reply) {
  War war(player.Everybody);
  const ::KeptGuild* guild = FindGuildOf(player);
  const ::KeptRound* round = guild ? war.FindRound(guild->hall().uuid()) : nullptr;
  if (round) {
    // Replaces the whole reply, so it has to come before the other fields are set.
    reply = round->seen();
    *reply.mutable_formation() = WarriorOf(player, war).team();
    *reply.mutable_item() = (*war.Kept.mutable_store())[guild->hall().uuid()].item();
  }
  // True if there is a round. Without one the player still learns the phase and the ranks below.
  reply.set_flag(round);
  reply.set_progress(war.Kept.phase());
  *reply.mutable_rankinfo() = SeasonFor(player, war);
});

const Answer city(game::GetGvGCityInfoCommand, [](Player& player, const auto& request, auto& reply) {
  Front front(player);
  if (!game::GvGCityDatas.Contains(request.cityid())) throw Refusal(Gone);
  // A city's defence is told just to those who could get there.
  if (!front.Round.CanReach(front.Uuid, request.cityid())) throw Refusal(OutOfReach);
  *reply.mutable_cityinfo() = DefenceFor(player, front.Round.DefenceOf(request.cityid()));
});

// --- Squads ---

const Answer setTeams(game::SetGuildBattleFormationCommand, [](Player& player, const auto& request, auto&) {
  Front front(player);
  // The squads are changed one after the other, and each check sees the changes before it. To move
  // a card that hasn't fought from squad 1 to squad 2, the request has to name squad 1 first, or
  // the card is still found there.
  for (const ::GuildBattleFormation& wanted : request.formation()) {
    auto& teams = *front.Warrior.mutable_team();
    const auto team = std::ranges::find(teams, wanted.id(), &::GuildBattleFormation::id);
    if (team == teams.end()) throw Refusal(Gone);
    // A city id of 0 means that the squad isn't placed. A placed squad was copied into the city
    // with its cards, so they must not change behind it.
    if (team->cityid() != 0) throw Refusal(StandsInACity);
    for (int64_t uuid : wanted.herouuid()) {
      player.FindHero(uuid);
      // The squad's own history isn't looked at: a card that was taken out may come back to it,
      // but not join another one.
      for (const ::GuildBattleFormation& other : teams)
        if (other.id() != team->id() && (std::ranges::count(other.herouuid(), uuid) > 0 ||
                                         std::ranges::count(other.historyhero(), uuid) > 0))
          throw Refusal(Gone);
    }
    *team->mutable_herouuid() = wanted.herouuid();
  }
});

::DefenseFormation Describe(Player& player, const ::GuildBattleFormation& team, int job) {
  ::DefenseFormation squad;
  // Another overload with two arguments, not a call to itself.
  Describe(player, squad);
  squad.set_type(Squad);
  squad.set_gvgformationid(team.id());
  // The squad brings its victories along, so one that has won often is weakened as a defender as
  // well.
  squad.set_wincount(team.wincount());
  // The job at the time of moving in. Moving a squad out compares with this number, even if the
  // member has another job by then.
  squad.set_profession(job);
  AddCards(player, team.herouuid(), *squad.mutable_hero());
  *squad.mutable_relic() = player.Kept<Init>().relic();
  // What is returned stands on its own: the city keeps this copy, and EndAttack counts the
  // defender's victories in it.
  return squad;
}

const Answer moveIn(game::AddGuildPvpCityTeamCommand, [](Player& player, const auto& request, auto& reply) {
  Front front(player);
  const int city = request.cityid();
  ::GuildBattleFormation& team = front.Team(request.teamid());
  ::DefenseFormation& place = front.Place(city, request.cityteamid());
  // A squad stands in one city at a time and has to leave before it can move again.
  if (team.cityid() != 0) throw Refusal(StandsInACity);
  if (!CanDefend(player, team.herouuid())) throw Refusal(NotEnough);
  if (!front.Round.CanReach(front.Uuid, city)) throw Refusal(OutOfReach);
  const auto& defence = front.Round.DefenceOf(city).defense();
  const bool isOurs = front.Round.HolderOf(city) == front.Uuid;
  const bool isDefended =
      std::ranges::any_of(defence, [](const auto& squad) { return squad.type() != Empty; });
  // In a city of one's own any empty place will do. Any other has to be without defenders
  // altogether: if two of three places are empty and a guard stands in the third, nobody moves in.
  if (place.type() != Empty || (!isOurs && isDefended)) throw Refusal(Gone);
  // Shut gates don't keep a guild from strengthening a city it already holds.
  if (!isOurs && front.Round.IsShut(city)) throw Refusal(GatesShut);
  // From here on the cards are bound to this squad for the round, just as after an attack.
  RememberHeroes(team);
  // The squad itself notes where it stands; this is what the checks for StandsInACity read.
  team.set_cityid(city);
  team.set_cityteamid(request.cityteamid());
  const int job = FindMember(front.Guild, player.Uid())->permissions();
  front.Round.MoveIn(front.Uuid, city, request.cityteamid(), Describe(player, team, job));
  reply.set_cityid(city);
  *reply.mutable_formation() = front.Place(city, request.cityteamid());
  TellTeam(player, team);  // its cards stay with it from now on
  front.TellDefence(city);
});

// One's own, or that of somebody with a lower job.
const Answer moveOut(game::DeleteGuildPvpCityTeamCommand,
                     [](Player& player, const auto& request, auto& reply) {
                       Front front(player);
                       const ::DefenseFormation& place = front.Place(request.cityid(), request.cityteamid());
                       const int job = FindMember(front.Guild, player.Uid())->permissions();
                       // The city's own guards can't be sent away, nor squads in a city of another
                       // guild.
                       if (place.type() != Squad || front.Round.HolderOf(request.cityid()) != front.Uuid)
                         throw Refusal(Gone);
                       // A smaller number is a higher job: with job 2 one may move out a squad of
                       // job 3, but not that of another member with job 2.
                       if (place.uid() != player.Uid() && place.profession() <= job)
                         throw Refusal(NotAllowed);
                       front.Round.Leave(request.cityid(), request.cityteamid());
                       reply.set_cityid(request.cityid());
                       *reply.mutable_formation() = front.Place(request.cityid(), request.cityteamid());
                       front.TellDefence(request.cityid());
                     });

const Answer buyPoints(game::GuildPvpBuyTeamPointCommand, [](Player& player, const auto& request,
                                                             auto& reply) {
  constexpr int pack = 10;
  constexpr const char* prices = "GVGActionPoint";
  Front front(player);
  ::GuildBattleFormation& team = front.Team(request.teamid());
  const int most = game::GuildBattlePvPFormationPrototypeDatas[team.id()].ActionPoints;
  // The length of the price list limits the purchases: with 6 prices the last index is 5, so after
  // 3 purchases 2 more are possible. The count begins anew with the squads of the next round.
  const int last = static_cast<int>(game::CostDatas[prices].cost.size()) - 1, count = request.buycount();
  // All or nothing: at 95 points of 100 a pack of 10 is refused, not cut down. The number of
  // purchases is compared by subtraction and the points in 64 bits, so a huge count can't
  // overflow.
  if (count < 1 || count > last - team.buycount() || team.point() + int64_t{pack} * count > most)
    throw Refusal(NoMoreToBuy);
  // The price depends on the purchases made before, so it has to be worked out before the count is
  // raised.
  player.Pay(game::Price::Rising(prices, team.buycount(), count), reply);
  team.set_point(team.point() + pack * count);
  team.set_buycount(team.buycount() + count);
  reply.set_teamid(team.id());
  reply.set_newpoint(team.point());
  reply.set_buycount(team.buycount());
});

// --- Things ---

::GuildBattleItem& ItemOf(Front& front, int id) {
  // Checked first, so that an unknown id doesn't leave an entry in the store.
  if (!game::GuildBattlePvPItemPrototypeDatas.Contains(id)) throw Refusal(Gone);
  // The store belongs to the guild and lies in the shared state of the war, so all members buy
  // into it and use from it.
  auto& items = *(*front.Season.Kept.mutable_store())[front.Uuid].mutable_item();
  const auto item = std::ranges::find(items, id, &::GuildBattleItem::id);
  if (item != items.end()) return *item;
  ::GuildBattleItem& added = *items.Add();
  // The entry starts with a count of 0, so a caller can treat an item never bought like one used
  // up.
  added.set_id(id);
  return added;
}

// The guild pays.
const Answer buyItem(game::GuildPvpBuyItemCommand, [](Player& player, const auto& request, auto& reply) {
  constexpr int most = 10, guildGold = static_cast<int>(game::PlayerDataKey::GuildCoin);
  Front front(player);
  ::GuildBattleItem& item = ItemOf(front, request.useid());
  // Items are bought before the round starts and used after it has; useItem has the opposite
  // check.
  if (!front.IsPrepareStage()) throw Refusal(NotNow);
  // Larger numbers are lower jobs, so this lets through the deputy and those above him.
  if (FindMember(front.Guild, player.Uid())->permissions() > game::GuildJob::Deputy)
    throw Refusal(NotAllowed);
  const game::GuildBattlePvPItemPrototype& row = game::GuildBattlePvPItemPrototypeDatas[item.id()];
  // What is on sale depends on the guild's ship and technologies, not on the player.
  if (!row.IsOnSale(front.Guild.work().ship().level(), TechsOf(front.Guild).GetTechTotalLevel()))
    throw Refusal(NotEnough);
  const int count = request.buycount();
  // In 64 bits, because the count comes from the request and isn't checked until the next
  // condition.
  const int64_t price = int64_t{count} * row.Cost;
  ::GuildResource& gold = ResourceOf(front.Guild, guildGold);
  if (count < 1 || count > most || gold.count() < price) throw Refusal(NotEnough);
  // The reference points into the guild's own resources, so this is the payment itself.
  gold.set_count(gold.count() - price);
  item.set_count(item.count() + count);
  *reply.add_item() = item;
  ::PushCostList paid;
  ::Cost& cost = *paid.mutable_costlist()->add_cost();
  // Tells the buyer what was paid and, in count, what the guild has left.
  cost.set_type(ResourceType);
  cost.set_id(guildGold);
  cost.set_costcount(price);
  cost.set_count(gold.count());
  player.Push("push.costList", paid);
});

const Answer useItem(game::GuildPvpUseItemCommand, [](Player& player, const auto& request, auto& reply) {
  constexpr int withoutCity = 1;
  Front front(player);
  ::GuildBattleItem& item = ItemOf(front, request.useid());
  const game::GuildBattlePvPItemPrototype& row = game::GuildBattlePvPItemPrototypeDatas[item.id()];
  // The item is taken from the store after all the checks, so a refused use costs nothing.
  if (front.IsPrepareStage()) throw Refusal(NotNow);
  if (item.count() < 1) throw Refusal(NoneInStore);
  if (row.UseParam != withoutCity) {
    if (!game::GvGCityDatas.Contains(request.cityid())) throw Refusal(Gone);
    // Some items are for cities the guild holds and others for those it doesn't; the row decides.
    if (!row.IsForCity(front.Round.HolderOf(request.cityid()) == front.Uuid)) throw Refusal(Gone);
  }
  item.set_count(item.count() - 1);
  *reply.add_item() = item;
  // A buff without a city is kept under city 0, whatever the request says.
  const int city = row.UseParam == withoutCity ? 0 : request.cityid();
  auto& buffs = *front.Kept.mutable_seen()->mutable_itembuff();
  // The same item used again by the guild for the same city lengthens the entry there is. With 20
  // seconds left and a Time of 60 it ends in 80 seconds; one that has run out starts from now and
  // ends in 60.
  const auto same = std::ranges::find_if(buffs, [&](const ::GuildItemBuff& buff) {
    return buff.id() == item.id() && buff.cityid() == city && buff.guildid() == front.Uuid;
  });
  ::GuildItemBuff& buff = same == buffs.end() ? *buffs.Add() : *same;
  buff.set_id(item.id());
  buff.set_cityid(city);
  buff.set_guildid(front.Uuid);
  // A second one works when the first is used up.
  buff.set_endtime(std::max(buff.endtime(), front.Now) + row.Time * Second);
  ::GuildPvpItemBuffPush push;
  *push.add_buff() = buff;
  front.Round.Push("guildPush.itemBuff", push);
});

// --- Battles ---

void AddBuff(int id, int count, game::Messages<::GvgBuff>& buffs) {
  // A squad without victories thus gets no entry for them, instead of one with a count of 0.
  if (count < 1) return;
  ::GvgBuff& buff = *buffs.Add();
  buff.set_id(id);
  buff.set_count(count);
}

// Victories weaken a squad. Defenders are helped by neighbouring cities of the same side.
void AddBuffs(Front& front, const ::GuildBattleFormation& team, const ::DefenseFormation& defender, int city,
              BattleStartResponse& reply) {
  // These are numbers of war rules, not values: the rules tired and swing hold the ids of buffs,
  // and swingSeconds holds a time.
  constexpr int tired = 8, swingSeconds = 9, swing = 16;
  auto squad = [](int id, int wins, game::Messages<::GvgBuff>& buffs) {
    // Both sides are treated alike: each halo of the formation counts once, and the tiring buff as
    // often as the squad has won.
    for (int halo : game::GuildBattlePvPFormationPrototypeDatas[id].HaloIds) AddBuff(halo, 1, buffs);
    AddBuff(game::WarRule(tired), wins, buffs);
  };
  squad(team.id(), team.wincount(), *reply.mutable_bufflist());
  // A squad that has just won in this city strikes harder if it goes on at once. If the rule says
  // 60, this lasts for 60000 milliseconds after the victory.
  if (team.lastwincityid() == city && front.Now < team.lastwintime() + game::WarRule(swingSeconds) * 1000)
    AddBuff(game::WarRule(swing), 1, *reply.mutable_bufflist());
  squad(defender.gvgformationid(), defender.wincount(), *reply.mutable_targetbuff());
  const int64_t holder = front.Round.HolderOf(city);
  // A holder of 0 means nobody. Without that check, neighbours that nobody holds would count as
  // the same side and help each other.
  for (int neighbour : game::GvGCityDatas[city].ConnectCitys)
    if (holder != 0 && front.Round.HolderOf(neighbour) == holder)
      for (int id : game::GvGCityDatas[neighbour].BuffList) AddBuff(id, 1, *reply.mutable_targetbuff());
}

void Attack(Player& player, const BattleStartRequest& request, BattleStartResponse& reply) {
  constexpr int longestBattle = 5;
  // The fields of the common battle request have another meaning here: chapterid is the city,
  // stageindex the squad and areaindex the place in the city. Count and EndAttack read them in the
  // same way.
  const int price = WarRules().Int("pointsForAFight"), city = request.chapterid();
  Front front(player);
  ::GuildBattleFormation& team = front.Team(request.stageindex());
  ::DefenseFormation& defender = front.Place(city, request.areaindex());
  if (front.IsPrepareStage()) throw Refusal(NotNow);
  if (team.cityid() != 0) throw Refusal(StandsInACity);
  // The points are just checked here; Count takes them off.
  if (team.point() < price) throw Refusal(OutOfBreath);
  if (!front.Round.CanReach(front.Uuid, city)) throw Refusal(OutOfReach);
  if (front.Round.IsShut(city)) throw Refusal(GatesShut);
  const bool isThere = defender.type() != Empty && front.Round.HolderOf(city) != front.Uuid;
  // The cards have to be those of the squad in the same order, so one can't fight with others than
  // the ones shown.
  if (!isThere || !std::ranges::equal(request.herouuid(), team.herouuid())) throw Refusal(Gone);
  // Another player's running battle blocks the place. The attacker's own earlier lock doesn't, and
  // is replaced below.
  if (IsTaken(defender, player)) throw Refusal(AlreadyFighting);
  // Even a lost attack binds the cards to this squad until the round is over.
  RememberHeroes(team);
  *front.Warrior.mutable_opponent() = defender;
  // The same end time has to go to the warrior and to the place, or IsTaken would take the
  // player's own lock for somebody else's. EndAttack later compares the opponent noted above with
  // whoever stands there then.
  front.Warrior.set_fightends(front.Now + longestBattle * Minute);
  front.Round.SetFight(city, request.areaindex(), front.Warrior.fightends());
  *reply.mutable_monster() = defender.hero();
  *reply.mutable_targetrelic() = defender.relic();
  AddBuffs(front, team, defender, city, reply);
  front.TellDefence(city);
}

// It costs action points. When one is taken back, a new round may have begun, in which no squad has more.
void Count(Player& player, const BattleStartRequest& begun, int battles) {
  // Does without a Front, which would refuse a player who has left his guild since the battle
  // began.
  const War war(player.Everybody);
  auto& teams = *WarriorOf(player, war).mutable_team();
  const auto team = std::ranges::find(teams, begun.stageindex(), &::GuildBattleFormation::id);
  const int most = game::GuildBattlePvPFormationPrototypeDatas[team->id()].ActionPoints;
  // A negative number of battles gives points back: with 8 points, a price of 5 and a limit of 10
  // the squad ends at 10.
  team->set_point(std::min(team->point() - battles * WarRules().Int("pointsForAFight"), most));
  TellTeam(player, *team);
}

// A city's own guards are worth less than somebody's squad, whether they are beaten or not.
void PayAttack(Player& player, const ::DefenseFormation& opponent, const BattleEndRequest& report,
               BattleEndResponse& reply) {
  constexpr int forVictory = 29103, forTheAttempt = 29104, forTryingAGuard = 29015;
  const bool isGuard = opponent.type() == Guard;
  // Whoever left the battle gets nothing, not even the reward for the attempt.
  if (WasLeft(report)) return;
  // A guard's uid is the id of its row in GvGNPCDatas, which has the rewards for beating it.
  // Beating a squad pays the same whoever it belongs to.
  if (report.iswin() && isGuard)
    player.GiveRewards(game::GvGNPCDatas[static_cast<int>(opponent.uid())].Rewards, reply);
  else
    player.GiveReward(report.iswin() ? forVictory : isGuard ? forTryingAGuard : forTheAttempt, reply);
}

bool IsSame(const ::DefenseFormation& one, const ::DefenseFormation& other) {
  // Victories and cards aren't compared: a defender who has won again in the meantime is still the
  // same one.
  return one.type() == other.type() && one.uid() == other.uid() &&
         one.gvgformationid() == other.gvgformationid();
}

void EndAttack(Player& player, const BattleStartRequest& begun, const BattleEndRequest& report,
               BattleEndResponse& reply) {
  // The defender as Attack saw him. The place may hold somebody else by now, so the reward can't
  // go by it.
  const ::DefenseFormation opponent = player.Kept<::KeptWarrior>().opponent();
  PayAttack(player, opponent, report, reply);
  // The player may have left the guild meanwhile, or the next round may have begun: then there is only the
  // reward.
  const ::KeptGuild* guild = FindGuildOf(player);
  const ::KeptRound* round = guild ? War(player.Everybody).FindRound(guild->hall().uuid()) : nullptr;
  // A start time still to come means that the next round is being prepared and the battle belongs
  // to the last one. Leaving here also keeps the Front below from refusing for want of a guild or
  // a round.
  if (!round || game::TimeUtils::GetTimeMS() < round->seen().starttime()) return;
  Front front(player);
  const int city = begun.chapterid();
  ::GuildBattleFormation& team = front.Team(begun.stageindex());
  ::DefenseFormation& defender = front.Place(city, begun.areaindex());
  // Meanwhile somebody else may have beaten him, or fight him, and another squad may have moved in.
  const bool isStillHis = IsSame(defender, opponent) && !IsTaken(defender, player);
  // Otherwise the lock may belong to another player's battle, and clearing it would let a third
  // one in.
  if (isStillHis) front.Round.SetFight(city, begun.areaindex(), 0);
  if (report.iswin()) {
    // The squad's victory counts even if the defender is gone, and tires it all the same. The
    // place is touched just if he still stands there.
    team.set_wincount(team.wincount() + 1);
    // The time and the city are what AddBuffs needs to give the swing in the next battle.
    team.set_lastwintime(front.Now);
    team.set_lastwincityid(city);
    front.Round.CountVictory(front.Uuid, player.Uid(), player.Kept<Init>().name(), team.wincount());
    if (isStillHis) front.Round.Beat(front.Uuid, city, begun.areaindex());
  } else if (isStillHis) {
    // Holding out tires the defender too, so repeated attacks wear him down.
    defender.set_wincount(defender.wincount() + 1);
  }
  TellTeam(player, team);
  front.TellDefence(city);
}

const BattleMode attack(GuildGvg, {.Begin = &Attack, .Count = &Count, .End = &EndAttack});

// --- The season ---

const Answer ranks(game::GetGuildPvPRankCommand, [](Player& player, const auto&, auto& reply) {
  reply = SeasonFor(player, War(player.Everybody));
});

const Answer guess(game::GvGGuildGuessCommand, [](Player& player, const auto& request, auto& reply) {
  War war(player.Everybody);
  const game::GvGTimePrototype& phase = war.Phase();
  // Brackets are kept by the number of guilds still in them, which the current phase gives.
  const auto bracket = war.Kept.mutable_bracket()->find(phase.GuildCount);
  const int index = request.index();
  // The phase named has to be the current one, so a late request can't land in the next. The index
  // counts from 1, and the bracket is checked here because it is dereferenced below.
  if (request.progress() != phase.Id || bracket == war.Kept.mutable_bracket()->end() ||
      game::TimeUtils::GetTimeMS() >= war.GuessingEnds() || index < 1 || index > phase.GuildCount)
    throw Refusal(Gone);
  auto& guesses = *game::GuessesThen(*WarriorOf(player, war).mutable_guess(), phase.GuildCount);
  // Neighbours play each other: 1 and 2, 3 and 4. For index 3 this is (2 ^ 1) + 1 = 4, and for 4
  // it is (3 ^ 1) + 1 = 3.
  const int opponent = ((index - 1) ^ 1) + 1;
  // One guess for each pair: neither the same guild again nor its opponent.
  if (std::ranges::count(guesses, index) + std::ranges::count(guesses, opponent) > 0) throw Refusal(Gone);
  player.Pay(phase.PlayerPay, reply);
  guesses.Add(index);
  ::GuildPvpGuildRankInfo& guild = *bracket->second.mutable_guild(index - 1);
  // This counter is in the shared bracket and sums up the guesses of all players, while the list
  // above is the player's own.
  guild.set_guess(guild.guess() + 1);
  *reply.mutable_guessindex() = guesses;
  reply.set_guesscount(guild.guess());
});

// Inhabitants have beaten somebody, too.
template <class Entry>
void AddMembers(Player& player, const War& war, const ::KeptGuild& guild, game::Messages<Entry>& ranks) {
  auto countOf = [](const auto& counts, int64_t uid) {
    // Looked up with find because the maps are const; a member without an entry has 0.
    const auto found = counts.find(uid);
    return found == counts.end() ? 0 : found->second;
  };
  const ::GuildHallInfo hall = HallFor(player, guild);
  for (const ::GuildMemberInfo& member : hall.members()) {
    Entry& entry = *ranks.Add();
    entry.set_uid(member.uid());
    entry.set_name(member.name());
    entry.set_icon(member.icon());
    entry.set_avatarframeid(member.avatarframeid());
    // Two different counts: beaten goes into beatcount, everbeaten into the total.
    entry.set_beatcount(countOf(war.Kept.beaten(), member.uid()));
    entry.set_totalbeatcount(countOf(war.Kept.everbeaten(), member.uid()));
    // The two ranks have different entry types. A field is filled where the type has a setter for
    // it, so one template serves both, and a type without it still compiles.
    if constexpr (requires { entry.set_level(0); }) entry.set_level(member.level());
    if constexpr (requires { entry.set_guildname(""); }) {
      entry.set_guildname(hall.name());
      entry.set_guildicon(hall.icon());
      entry.set_guildiconbg(hall.iconbg());
    }
  }
}

const Answer ownRank(game::GvGPersonalRankMyGuildCommand, [](Player& player, const auto&, auto& reply) {
  AddMembers(player, War(player.Everybody), GuildOf(player), *reply.mutable_rank());
});

const Answer allRanks(game::GvGPersonalRankAllGuildCommand, [](Player& player, const auto&, auto& reply) {
  const War war(player.Everybody);
  // The entries are added guild after guild; nothing is sorted by victories here.
  for (const ::KeptGuild& guild : AllGuilds(player.Everybody))
    AddMembers(player, war, guild, *reply.mutable_rank());
});

// Without a number it is the last one.
::GuildPvpHallOfGloryResponse& GloryOf(War& war, int season) {
  auto& glory = *war.Kept.mutable_glory();
  if (season < 0 || season > glory.size()) throw Refusal(Gone);
  // Seasons are numbered from 1 and the list from 0: with 4 of them, 2 gives index 1, and 0 gives
  // index 3.
  return glory[(season == 0 ? glory.size() : season) - 1];
}

const Answer glory(game::GetGvGHallOfGloryCommand, [](Player& player, const auto& request, auto& reply) {
  War war(player.Everybody);
  reply = GloryOf(war, request.seasonid());
  // Set after the assignment, which would overwrite it. It is the number of seasons kept, not the
  // one asked for.
  reply.set_curseasonid(war.Kept.glory_size());
});

const Answer praise(game::GetGvGHallOfGloryThumbCommand,
                    [](Player& player, const auto& request, auto& reply) {
                      War war(player.Everybody);
                      GuildOf(player);  // or he is refused
                      ::GuildDay& today = GuildToday(player);
                      ::GuildPvpHallOfGloryResponse& season = GloryOf(war, request.seasonid());
                      // The place is found by its index field and not by its position in the list.
                      const auto place = std::ranges::find(*season.mutable_info(), request.index(),
                                                           &::GuildPvpHallOfGloryInfo::index);
                      // One praise a day, whatever the season: praised holds the index chosen
                      // today, and 0 means none yet.
                      if (place == season.info().end() || today.praised() != 0) throw Refusal(Gone);
                      constexpr int thanks = 29120;
                      today.set_praised(request.index());
                      place->set_thumbcount(place->thumbcount() + 1);
                      // Taken from the season found, since the request may have asked for the last
                      // one with 0.
                      reply.set_seasonid(season.seasonid());
                      reply.set_index(request.index());
                      reply.set_thumbcount(place->thumbcount());
                      player.GiveReward(thanks, reply);
                    });

}  // namespace

}  // namespace server
