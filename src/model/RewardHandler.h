#pragma once

#include <string>

#include "model/ERewardType.h"

class Reward;

namespace game {

class PlayerData;
struct RewardData;

// How cells show a reward.
struct RewardLook {
  enum Rarity { Common = 1, Rare, Epic, Mascot };

  std::string Icon;               // a thing, or empty
  std::string Portrait;           // somebody who looks out of the frame
  std::string Race;               // the sign of whom it belongs to
  std::string Name, Description;  // terms
  int Quality = Common;
  int Stars = 0;
  bool IsCounted = true;
  bool IsFragment = false;
};

// All that the game knows of a kind of reward. It stands in the .cpp file of its feature:
//   const RewardHandler auras(ERewardType::AuraType, {.Add = &AddAura, .Look = &LookOfAura});
class RewardHandler {
 public:
  struct Rules {
    // Brings what the server gave to the player's model.
    void (*Add)(PlayerData& player, const ::Reward& reward) = nullptr;
    // Tables can only promise what has a look.
    RewardLook (*Look)(const RewardData& reward) = nullptr;
    // Its row, where that isn't the number of the message.
    int (*Row)(const ::Reward& reward) = nullptr;
    // Whether the player is shown that he has got it; without this he is.
    bool (*IsShown)(const ::Reward& reward) = nullptr;
    // Before this one is open, nobody is told of such rewards; they wait there.
    const char* Feature = nullptr;
  };
  RewardHandler(ERewardType type, const Rules& rules);
  RewardHandler(const RewardHandler&) = delete;

  // Without any rule for a kind that nobody knows.
  static const Rules& Of(ERewardType type);
  static RewardLook LookOf(const RewardData& reward);
  // Of a row in the table of currencies, which has more than those.
  static RewardLook LookOfResource(int id);
};

}  // namespace game
