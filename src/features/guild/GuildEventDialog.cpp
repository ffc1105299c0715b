#include "features/guild/GuildEventDialog.h"

#include "engine/core/Class.h"

namespace game {

REGISTER(GuildEventDialog)

}  // namespace game
