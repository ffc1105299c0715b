#include "formation.pb.h"
#include "init.pb.h"
#include "model/FormationCommands.h"
#include "server/Answer.h"

namespace server {

const Answer setFormations(game::SetAllFormationCommand, [](Player& player, const auto& request, auto&) {
  *player.Kept<Init>().mutable_formation() = request.formation();
});

// The game keeps the squads for other modes itself; the server needs them for players who look at this one's
// profile.
const Answer setFormation(game::SetFormationCommand, [](Player& player, const auto& request, auto&) {
  if (request.formationtype() == ARENA_FORMATION) {
    *player.Kept<Init>().mutable_arenadefensivehero() = request.formation().herouuid();
    return;
  }
  auto& squads = *player.Kept<GetFormationResponse>().mutable_formation();
  const auto known = std::ranges::find(squads, request.formationtype(), &HeroFormation::index);
  HeroFormation& squad = known == squads.end() ? *squads.Add() : *known;
  squad = request.formation();
  squad.set_index(request.formationtype());
});

}  // namespace server
