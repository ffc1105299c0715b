/*
 * Fills the grid with one cell for each player, made from PlayerTemplate, and then scrolls the
 * list back to its start.
 */
#include "features/campaign/MainStageOtherPlayerInfoDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "player.pb.h"
#include "ui/PlayerIconCell.h"

namespace game {

void MainStageOtherPlayerInfoDialog::OnInit(
    const std::vector<std::shared_ptr<const ::OtherPlayerInfo>>& players) {
  Players->Show(players, PlayerTemplate, [](PlayerIconCell& cell, const auto& player) {
    cell.SetData(player->icon(), player->avatarframeid(), player->uid());
    cell.SetNameAndLevel(player->name(), player->level());
  });
  // Otherwise a scroll position left from earlier players could hide the first ones.
  Host()->GetInTree<engine::ui::ScrollView>()->ReturnToStart();
}

REGISTER(MainStageOtherPlayerInfoDialog)

}  // namespace game
