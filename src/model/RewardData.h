#pragma once

#include "model/BaseData.h"
#include "model/ERewardType.h"
#include "model/PlayerDataKey.h"

class Reward;

namespace game {

struct RewardParam;

// A reward as cells show it: from a table's preview, or from what the server gave.
struct RewardData : BaseData {
  RewardData(ERewardType type, int id, int64_t count);
  RewardData(PlayerDataKey currency, int64_t count);
  explicit RewardData(const RewardParam& param);
  explicit RewardData(const ::Reward& reward);
  // {kind, id, amount}, as tables have it.
  explicit RewardData(const std::vector<int>& triple);

  ERewardType RewardType;
  int RewardId;  // the row in the table of its kind; 0 for a card of the player's
  int64_t Count;
  int64_t HeroUUID = 0;     // of a card that was given
  int Level = 0, Star = 0;  // of a card made to measure, or a piece of equipment
};

}  // namespace game
