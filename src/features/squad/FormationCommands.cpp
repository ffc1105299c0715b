#include "features/squad/FormationCommands.h"

#include "formation.pb.h"

namespace game {

const Command<SetAllFormationRequest> SetAllFormationCommand("formation.setAll");
const Command<SetFormationRequest> SetFormationCommand("formation.set", {.HasSpinner = false});

}  // namespace game
