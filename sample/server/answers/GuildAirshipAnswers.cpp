#include "data/RewardPrototype.h"
#include "features/guild/GuildAirship.h"
#include "features/guild/GuildAirshipPrototype.h"
#include "features/guild/GuildTechs.h"
#include "foundation/TimeUtils.h"
#include "guildAirship.pb.h"
#include "guildWork.pb.h"
#include "model/PlayerDataKey.h"
#include "model/Price.h"
#include "server/Answer.h"
#include "server/Guilds.h"
#include "server/NewDay.h"
#include "server/View.h"
#include "server/Visit.h"

namespace server {

namespace {

using game::FuelPaidWith;
using game::GuildAirshipPrototype;

constexpr int BunkerFull = 159, EnoughForToday = 166;

// --- The trade ---

void Share(Player& player, int64_t fuel, const GuildAirshipPrototype& row, ::GuildAirshipRecord& record) {
  Describe(player, record);
  record.set_fuel(fuel);
  for (int id : row.Reward) {
    player.Kept<::GuildTradeShare>().add_rewardid(id);
    for (const game::RewardParam& part : game::RewardDatas[id].RewardParams) {
      ::AirshipReward& reward = *record.add_reward();
      reward.set_type(part.RewardType);
      reward.set_id(part.RewardId);
      reward.set_count(part.RewardNum);
    }
  }
}

// Each member who has fuelled the airship gets the same reward. If the guild can't pay the trade, it comes on
// the next day.
void Trade(Players& players, ::KeptGuild& guild) {
  ::GuildWork& work = *guild.mutable_work();
  const game::GuildAirship ship{.Level = work.ship().level(), .TotalFuel = work.ship().totalfuel()};
  ::GuildResource& gold = ResourceOf(guild, static_cast<int>(game::PlayerDataKey::GuildCoin));
  const int64_t price = ship.PriceOfTrade(TechsOf(guild));
  if (ship.TotalFuel == 0 || gold.count() < price) return;
  gold.set_count(gold.count() - price);
  work.clear_trade();
  for (const auto& [uid, fuel] : work.fuel())
    if (FindMember(guild, uid)) Share(*players.FindByUid(uid), fuel, ship.Row(), *work.add_trade());
  work.clear_fuel();
  work.mutable_ship()->clear_totalfuel();
}

// As it is after the trade of this morning.
::GuildWork& WorkOf(Players& players, ::KeptGuild& guild) {
  constexpr int64_t morning = Day / 6;
  ::GuildWork& work = *guild.mutable_work();
  ::Airship& ship = *work.mutable_ship();
  ship.set_level(std::max(ship.level(), 1));
  const auto materials = game::GuildAirshipPrototypeDatas[ship.level()].CostPara.size();
  ship.mutable_exp()->Resize(static_cast<int>(materials), 0);
  const int64_t now = game::TimeUtils::GetTimeMS();
  if (now < work.tradesat()) return work;
  if (work.tradesat() > 0) Trade(players, guild);
  work.set_tradesat(((now - morning) / Day + 1) * Day + morning);
  return work;
}

::Airship ShipFor(Player& player, ::KeptGuild& guild) {
  const ::GuildWork& work = WorkOf(player.Everybody, guild);
  ::Airship ship = work.ship();
  const auto own = work.fuel().find(player.Uid());
  if (own != work.fuel().end()) ship.set_myaddfuel(own->second);
  return ship;
}

::GuildAirshipInfoResponse& FuelToday(Player& player) {
  return *GuildToday(player).mutable_fuel();
}

const Answer tell(game::GetGuildAirShipInfoCommand, [](Player& player, const auto& request, auto& reply) {
  ::KeptGuild& guild = GuildOf(player);
  reply = FuelToday(player);
  *reply.mutable_ship() = ShipFor(player, guild);
  if (!request.isreward()) return;
  const ::GuildTradeShare share = std::exchange(player.Kept<::GuildTradeShare>(), {});
  for (int reward : share.rewardid()) player.GiveReward(reward, reply);
});

const Answer trades(game::GuildAirshipRecordListCommand, [](Player& player, const auto&, auto& reply) {
  *reply.mutable_record() = WorkOf(player.Everybody, GuildOf(player)).trade();
});

// --- Fuel ---

void AddFuel(int64_t uid, int64_t amount, ::GuildWork& work) {
  work.mutable_ship()->set_totalfuel(work.ship().totalfuel() + amount);
  (*work.mutable_fuel())[uid] += amount;
}

const Answer fuel(game::GuildAirshipAddFuelCommand, [](Player& player, const auto& request, auto& reply) {
  ::KeptGuild& guild = GuildOf(player);
  ::GuildWork& work = WorkOf(player.Everybody, guild);
  ::GuildAirshipInfoResponse& today = FuelToday(player);
  game::GuildAirship ship{.Level = work.ship().level(),
                          .TotalFuel = work.ship().totalfuel(),
                          .PeatToday = today.dailyfuelcount(),
                          .DiamondsToday = today.dailydiamondfuelcount()};
  const auto what = request.isdiamond() ? FuelPaidWith::Diamonds : FuelPaidWith::Peat;
  if (ship.TotalFuel >= ship.Row().ShipDonateNum) throw Refusal(BunkerFull);
  if (request.count() != 1 || ship.FuelsToday(what) >= ship.FuelsADay(what)) throw Refusal(EnoughForToday);
  player.Pay(ship.PriceOfFuel(what), reply);
  if (what == FuelPaidWith::Peat)
    today.set_dailyfuelcount(ship.PeatToday + 1);
  else
    today.set_dailydiamondfuelcount(ship.DiamondsToday + 1);
  AddFuel(player.Uid(), ship.Row().MinDonateNum[2], work);
  *reply.mutable_ship() = ShipFor(player, guild);
});

// --- A larger one ---

int Missing(const ::Airship& ship, int material) {
  const auto& needed = game::GuildAirshipPrototypeDatas[ship.level()].MaxProgress;
  return needed[material] - ship.exp(material);
}

void AddMaterial(int material, int units, ::Airship& ship) {
  ship.set_exp(material, ship.exp(material) + units);
  for (int i = 0; i < ship.exp_size(); ++i)
    if (Missing(ship, i) > 0) return;
  ship.set_level(ship.level() + 1);
  ship.clear_exp();
}

bool IsBest(const ::Airship& ship) {
  return !game::GuildAirshipPrototypeDatas.Contains(ship.level() + 1);
}

const Answer rebuild(game::GuildAirshipDonationsCommand, [](Player& player, const auto& request,
                                                            auto& reply) {
  ::KeptGuild& guild = GuildOf(player);
  ::Airship& ship = *WorkOf(player.Everybody, guild).mutable_ship();
  const int material = request.index();
  if (IsBest(ship) || material < 0 || material >= ship.exp_size()) throw Refusal(Gone);
  const int units = std::min(request.count(), Missing(ship, material));
  if (units <= 0) throw Refusal(Gone);
  const game::GuildCostParam& cost = game::GuildAirshipPrototypeDatas[ship.level()].CostPara[material];
  player.Pay({cost.Type, cost.Id, cost.Num}, reply, units);
  AddMaterial(material, units, ship);
  *reply.mutable_ship() = ShipFor(player, guild);
});

// Inhabitants fuel it once a day, when they are awake. Those who give much bring material, too.
const Visit help([](Player& player, int64_t) {
  constexpr int peat = 10, much = 2;
  ::KeptGuild* guild = FindGuildOf(player);
  if (!guild) return;
  ::GuildWork& work = WorkOf(player.Everybody, *guild);
  const int64_t today = game::TimeUtils::GetTimeMS() / Day;
  for (const auto& [aid, person] : Inhabitant::All()) {
    const int64_t uid = Player::UidOf(aid);
    int64_t& helpedOn = (*work.mutable_helpedon())[aid];
    if (helpedOn == today || !person.IsAwake() || !FindMember(*guild, uid)) continue;
    helpedOn = today;
    const int gifts = person.Row.Int("giftsADay");
    if (work.ship().totalfuel() < game::GuildAirshipPrototypeDatas[work.ship().level()].ShipDonateNum)
      AddFuel(uid, gifts * peat, work);
    ::Airship& ship = *WorkOf(player.Everybody, *guild).mutable_ship();
    const auto material = static_cast<int>((aid + today) % ship.exp_size());
    if (gifts >= much && !IsBest(ship) && Missing(ship, material) > 0) AddMaterial(material, 1, ship);
  }
});

}  // namespace

}  // namespace server
