#pragma once

#include <cstdint>
#include <vector>

#include "guildAirship.names.h"
#include "model/Refusal.h"
#include "net/Command.h"

namespace game {

class GuildTechs;
struct GuildAirshipPrototype;
struct Price;

extern const Command<GuildAirshipInfoRequest, GuildAirshipInfoResponse> GetGuildAirShipInfoCommand;
extern const Command<GuildAirshipDonationsRequest, GuildAirshipDonationsResponse>
    GuildAirshipDonationsCommand;
extern const Command<GuildAirshipAddFuelRequest, GuildAirshipAddFuelResponse> GuildAirshipAddFuelCommand;
extern const Command<Nothing, GuildAirshipRecordListResponse> GuildAirshipRecordListCommand;

enum class FuelPaidWith { Peat, Diamonds };

// The airship of the player's guild, and what he has put into it.
struct GuildAirship {
  static GuildAirship& Get();

  int Level = 1;
  std::vector<int> Progress;  // towards the next one, by material
  int64_t TotalFuel = 0, MyFuel = 0;
  int PeatToday = 0, DiamondsToday = 0;  // how often he has fuelled it

  const GuildAirshipPrototype& Row() const;
  const GuildAirshipPrototype* NextRow() const;  // none for the best one
  int ProgressOf(size_t material) const { return material < Progress.size() ? Progress[material] : 0; }
  // How full its bunker is, from 0 to 1.
  float Load() const;
  static int HoursOfVoyage();
  // What the trade takes of the guild's gold, with what is in the bunker now.
  int64_t PriceOfTrade(const GuildTechs& techs) const;
  static constexpr int CaptainsLunch = 12;  // a recipe that makes it cheaper

  int FuelsToday(FuelPaidWith what) const { return what == FuelPaidWith::Peat ? PeatToday : DiamondsToday; }
  int FuelsADay(FuelPaidWith what) const;
  Price PriceOfFuel(FuelPaidWith what) const;
  Refusal WhyNoMoreFuel(FuelPaidWith what) const;

  void OnUpdateGuildAirShipInfo(const ::Airship& ship);
};

}  // namespace game
