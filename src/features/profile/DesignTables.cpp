/*
 * Defines the two tables behind the profile's frames and faces, both keyed by Id.
 */
#include "data/DesignTable.h"
#include "features/profile/PlayerAvatarIconPrototype.h"
#include "features/profile/PlayerIconPrototype.h"

namespace game {

DESIGN_TABLE(PlayerAvatarIconDatas, "td_avatar_frame_data", Id, Refuse)
DESIGN_TABLE(PlayerIconDatas, "td_player_icon_data", Id, Refuse)

}  // namespace game
