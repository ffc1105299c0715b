#include "features/battleprep/FormationCommands.h"
#include "formation.pb.h"
#include "init.pb.h"
#include "server/Answer.h"

namespace server {

const Answer setFormations(game::SetAllFormationCommand, [](Player& player, const auto& request, auto&) {
  *player.Kept<Init>().mutable_formation() = request.formation();
});

}  // namespace server
