#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ADPrototype : engine::Row {
  int Id = Read("Id");
  int AdId = Read("AdId");              // by which features and the server know it, in each store
  int PlatformId = Read("PlatformId");  // a PlatformChannelType
  int ChannelId = Read("ChannelId");    // the network that shows it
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

// None when the present store does not show it.
const ADPrototype* FindADPrototypeByAdId(int adId);

}  // namespace game
