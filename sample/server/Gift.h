#pragma once

#include "reward.pb.h"
#include "server/Player.h"

namespace server {

// How players get one kind of thing, in one entry of any .cpp file of the server. The reward says what and
// how many; the steps change the player, and enter the new state:
//   const Gift frames(AvatarFrame, [](Player& player, Reward& reward) {
//     reward.mutable_avatarframe()->set_id(reward.id());
//     *player.Kept<Init>().add_avatarframe() = reward.avatarframe();
//   });
class Gift {
 public:
  using Steps = void (*)(Player& player, ::Reward& reward);
  Gift(::ERewardType kind, Steps steps);

  static void Give(Player& player, ::Reward& reward);
};

}  // namespace server
