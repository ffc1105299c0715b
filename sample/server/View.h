#pragma once

#include "init.pb.h"
#include "server/Players.h"

namespace server {

// Enters into a message what others see of a player, as far as it has fields for that: friends, opponents,
// ranks.
template <class View>
void Describe(Player& player, View& view) {
  const Init& state = player.Kept<Init>();
  view.set_uid(player.Uid());
  view.set_name(state.name());
  view.set_icon(state.icon());
  view.set_avatarframeid(state.avatarframeid());
  if constexpr (requires { view.set_aid(0); }) view.set_aid(player.Aid());
  if constexpr (requires { view.set_level(0); }) view.set_level(state.playerlevel());
  if constexpr (requires { view.set_isonline(true); }) view.set_isonline(player.IsOnline());
}

}  // namespace server
