/*
 * Defines the two commands that send squads to the server; the first one's handler also notes in
 * FormationsOnServer which cards each squad of the request holds, under the squad's number.
 */
#include "model/FormationCommands.h"

#include "formation.pb.h"
#include "model/FormationData.h"
#include "model/FormationsOnServer.h"
#include "model/PlayerData.h"

namespace game {

// The player has them already, and perhaps others by now.
const Command<SetAllFormationRequest> SetAllFormationCommand("formation.setAll", [](const auto& request,
                                                                                    const auto&) {
  auto& known = PlayerData::Get().Record<FormationsOnServer>().Cards;
  // Squads that the request leaves out keep their earlier entry.
  for (const ::HeroFormation& squad : request.formation())
    known[squad.index()] = FormationData(squad).HeroIDS;
});
const Command<SetFormationRequest> SetFormationCommand("formation.set", {.HasSpinner = false});

}  // namespace game
