#include "features/battleprep/FormationCommands.h"

#include "formation.pb.h"

namespace game {

const Command<SetAllFormationRequest> SetAllFormationCommand("formation.setAll");

}  // namespace game
