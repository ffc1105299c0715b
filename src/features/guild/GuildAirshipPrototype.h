#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GuildCostParam : engine::Row {
  int Type = Read("type");
  int Id = Read("id");
  int Num = Read("num");
};

struct GuildRewardListParam : engine::Row {
  int Reward1 = Read("reward1");
  int Reward2 = Read("reward2");
  int Reward3 = Read("reward3");
};

struct GuildAirshipPrototype : engine::Row {
  int Id = Read("id");
  std::vector<GuildCostParam> CostPara = Read("costPara");
  std::vector<int> MaxProgress = Read("maxProgress");
  std::vector<GuildRewardListParam> RewardList = Read("rewardList");
  std::vector<int> Reward = Read("reward");
  std::vector<int> Reward1 = Read("reward1");
  int MaxDonateNum = Read("maxDonateNum");
  // The cost of one such fuelling, a triple [kind, id, amount] (kind 1 a currency, 2 an item).
  std::vector<int> MinDonateNum = Read("minDonateNum");
  int ShipDonateNum = Read("shipDonateNum");
  int Distance = Read("distance");
  int CostGuildgold = Read("costGuildgold");
  int TradeDiscount = Read("tradeDiscount");  // the trade discount of this level, in tenths of a percent
  std::string DonateByDiamonds = Read("donateByDiamonds");
  std::string Animation = Read("animation");
};

extern Table<GuildAirshipPrototype> GuildAirshipPrototypeDatas;

}  // namespace game
