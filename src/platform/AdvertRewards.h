#pragma once

#include <string>

#include "advert.names.h"
#include "net/Command.h"

class RewardList;

namespace game {

struct RewardDisplay;

struct AdvertReward {
  int AdId;
  std::string Parameter;  // what it was for, as whoever offered it said: a stage, a day of the sign-in
  const ::RewardList& Goods;
  RewardDisplay& Window;  // it opens afterwards
};

// The player has got an advert's reward.
struct WatchADEvent {};

// An advert's reward without the advert: the first one of its kind is free, others cost a ticket.
extern const Command<SkipAdvertRequest, SkipAdvertResponse> SkipAdCommand;
// The reward of an advert that was watched. The server may not have heard of it yet: then it refuses with
// this code, which the player is not told.
extern const Command<GetAdvertPushInfo, LookAdvertInfo> PullAdAwardCommand;
constexpr int AdvertNotReady = 10003;
// The parameter of an advert that needs none.
constexpr const char* NoParameter = "td";

// What else an advert's reward changes, in the .cpp file of the feature that offers the advert:
//   const AdvertFollowUp newGoods({5, 9}, [](const AdvertReward&) { ShopManager::ReFreshAll(); });
class AdvertFollowUp {
 public:
  using Steps = void (*)(const AdvertReward& reward);
  AdvertFollowUp(std::initializer_list<int> adIds, Steps steps);
  AdvertFollowUp(const AdvertFollowUp&) = delete;
};

}  // namespace game
