#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ADPrototype : engine::Row {
  int Id = Read("Id");
  int AdId = Read("AdId");
  int PlatformId = Read("PlatformId");
  int ChannelId = Read("ChannelId");
  std::string PlacementId = Read("PlacementId");
  int RewardType = Read("RewardType");
  std::vector<int> RewardParams = Read("RewardParams");
  int MaxTimes = Read("MaxTimes");    // views allowed per day; 0 means no limit
  int CD = Read("CD");                // cooldown between views in seconds; 0 means none
  int Available = Read("Available");  // greater than 0 switches the placement on
  int RequestTiming = Read("RequestTiming");
  std::vector<int> RequestParams = Read("RequestParams");
  int FirstFree = Read("firstFree");  // 1 makes the player's first view of this ad free of watching
};

extern Table<ADPrototype> AdDatas;

const ADPrototype* FindADPrototypeByAdId(int adId);

}  // namespace game
