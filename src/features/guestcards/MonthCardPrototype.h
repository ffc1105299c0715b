/*
 * Describes one guest-card row, with each member initialised from the column named beside it.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct MonthCardPrototype : engine::Row {
  int ID = Read("id");  // card (tab) id; 4 is the battle privilege
  std::vector<int> DailyReward = Read("dailyReward");
  std::vector<int> PrivilegeIDS = Read("privilege");
  int BuyLimit = Read("buyLimit");
  std::string CardNamekey = Read("cardnameKey");
  // Also picks the tab's sprite, except for card 4.
  int LastTime = Read("lastTime");
  int Sort = Read("sort");
  // Key into RechargeDatas, separate from ID.
  int RechargeId = Read("rechargeId");
  int Type = Read("type");
};

extern Table<MonthCardPrototype> MonthCardDatas;

}  // namespace game
