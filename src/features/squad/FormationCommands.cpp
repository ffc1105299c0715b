/*
 * Defines the requests that change squads on the server; the reply to the one for all of them
 * wraps what was sent in an Init message, so that LoadPlayerFormation can read it.
 */
#include "features/squad/FormationCommands.h"

#include "formation.pb.h"
#include "init.pb.h"
#include "model/PlayerData.h"

namespace game {

const Command<SetAllFormationRequest> SetAllFormationCommand("formation.setAll", [](const auto& request,
                                                                                    const auto&) {
  ::Init saved;
  *saved.mutable_formation() = request.formation();
  PlayerData::Get().LoadPlayerFormation(saved);
});
const Command<SetFormationRequest> SetFormationCommand("formation.set", {.HasSpinner = false});

}  // namespace game
