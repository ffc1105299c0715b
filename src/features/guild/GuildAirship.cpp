/*
 * Keeps the player's view of the guild airship in step with the server and works out from it what
 * fuelling and trading cost. The replies to the info, donation and fuel commands write into the
 * one record that Get() finds in PlayerData, and the ship part of each goes through
 * OnUpdateGuildAirShipInfo. Limits and prices are not stored: they are read from the table row of
 * the current Level whenever they are asked for, so they change as soon as a reply brings a new
 * level.
 */
#include "features/guild/GuildAirship.h"

#include "data/CostPrototype.h"
#include "data/SystemPrototype.h"
#include "engine/core/Numbers.h"
#include "features/guild/GuildAirshipPrototype.h"
#include "features/guild/GuildTechs.h"
#include "guildAirship.pb.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardManager.h"

namespace game {

const Command<GuildAirshipInfoRequest, GuildAirshipInfoResponse> GetGuildAirShipInfoCommand(
    "guildAirship.info", [](const auto&, const auto& reply, const auto& tellSender) {
      GuildAirship& ship = GuildAirship::Get();
      // The day's counts are set only here. Between two such replies the fuel command counts on by
      // itself, and the next one overwrites what it has counted.
      ship.PeatToday = reply.dailyfuelcount();
      ship.DiamondsToday = reply.dailydiamondfuelcount();
      ship.OnUpdateGuildAirShipInfo(reply.ship());
      tellSender(reply);  // what it has brought lies over its window
      RewardManager::HandleRewardList(reply.reward());
    });
const Command<GuildAirshipDonationsRequest, GuildAirshipDonationsResponse> GuildAirshipDonationsCommand(
    "guildAirship.donations", [](const auto& reply) {
      if (reply.has_ship()) GuildAirship::Get().OnUpdateGuildAirShipInfo(reply.ship());
      RewardManager::HandleRewardList(reply.reward());
    });
const Command<GuildAirshipAddFuelRequest, GuildAirshipAddFuelResponse> GuildAirshipAddFuelCommand(
    "guildAirship.addFuel", [](const auto& request, const auto& reply) {
      GuildAirship& ship = GuildAirship::Get();
      if (reply.has_ship()) ship.OnUpdateGuildAirShipInfo(reply.ship());
      (request.isdiamond() ? ship.DiamondsToday : ship.PeatToday) += request.count();
    });
const Command<Nothing, GuildAirshipRecordListResponse> GuildAirshipRecordListCommand(
    "guildAirship.recordList");

GuildAirship& GuildAirship::Get() {
  return PlayerData::Get().Record<GuildAirship>();
}

const GuildAirshipPrototype& GuildAirship::Row() const {
  return GuildAirshipPrototypeDatas[Level];
}

const GuildAirshipPrototype* GuildAirship::NextRow() const {
  return GuildAirshipPrototypeDatas.Find(Level + 1);
}

float GuildAirship::Load() const {
  // At least 1 below the line, so that a row with 0 does not divide by zero. With 300 of 1200 the
  // load is 0.25.
  return static_cast<float>(TotalFuel) / static_cast<float>(std::max(Row().ShipDonateNum, 1));
}

int GuildAirship::HoursOfVoyage() {
  constexpr int row = 81;
  return SystemPara(row, 1);
}

int64_t GuildAirship::PriceOfTrade(const GuildTechs& techs) const {
  // The two discounts are added, not multiplied. A TradeDiscount of 50 is 0.05, so without the
  // recipe a half full bunker and a CostGuildgold of 1000 give 0.5 * 1000 * 0.95 = 475.
  const float discount =
      static_cast<float>(Row().TradeDiscount) / 1000 + techs.GetTechDesParam(CaptainsLunch) / 100;
  return engine::RoundToInt(Load() * static_cast<float>(Row().CostGuildgold) * (1 - discount));
}

int GuildAirship::FuelsADay(FuelPaidWith what) const {
  // For diamonds the limit is the length of the price list: a row with five costs allows five
  // fuellings a day.
  return what == FuelPaidWith::Peat ? Row().MaxDonateNum
                                    : static_cast<int>(CostDatas[Row().DonateByDiamonds].cost.size());
}

Price GuildAirship::PriceOfFuel(FuelPaidWith what) const {
  if (what == FuelPaidWith::Peat) return Row().MinDonateNum;
  // The price depends on how often he has paid with diamonds today, so DiamondsToday must be
  // current before this is shown or checked.
  return {PlayerDataKey::Diamond, Price::Rising(Row().DonateByDiamonds, DiamondsToday).Amount};
}

Refusal GuildAirship::WhyNoMoreFuel(FuelPaidWith what) const {
  // The order matters: a full bunker is reported before a used up day, and the price is asked for
  // last, when today's count is known to be below the length of the price list.
  if (TotalFuel >= Row().ShipDonateNum) return "Error/159";
  if (FuelsToday(what) >= FuelsADay(what)) return "Error/166";
  return PriceOfFuel(what).WhyNotPay(WhenShort::OfferShop);
}

void GuildAirship::OnUpdateGuildAirShipInfo(const ::Airship& ship) {
  Level = ship.level();
  // Replaced as a whole. ProgressOf gives 0 for a material that the new list does not reach.
  Progress.assign(ship.exp().begin(), ship.exp().end());
  TotalFuel = ship.totalfuel();
  MyFuel = ship.myaddfuel();
}

}  // namespace game
