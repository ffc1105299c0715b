#include "formation.pb.h"
#include "init.pb.h"
#include "model/FormationCommands.h"
#include "server/Answer.h"
#include "server/BattleMode.h"

namespace server {

// The first one defends the player's places as long as he has chosen no other.
const Answer setFormations(game::SetAllFormationCommand, [](Player& player, const auto& request, auto&) {
  for (const HeroFormation& squad : request.formation())
    if (!squad.herouuid().empty() && !CanDefend(player, squad.herouuid())) throw Refusal(NotEnough);
  *player.Kept<Init>().mutable_formation() = request.formation();
});

// The game keeps the squads for other modes itself; the server needs them for players who look at this one's
// profile.
const Answer setFormation(game::SetFormationCommand, [](Player& player, const auto& request, auto&) {
  if (request.formationtype() == ARENA_FORMATION) {
    if (!CanDefend(player, request.formation().herouuid())) throw Refusal(NotEnough);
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
