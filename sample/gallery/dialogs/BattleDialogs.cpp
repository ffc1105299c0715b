#include "features/battleprep/BattleReadyDialog.h"
#include "features/battleprep/EditSquadView.h"
#include "gallery/DialogSample.h"

namespace gallery {

const DialogSample<game::BattleReadyDialog> ready([](game::BattleReadyDialog& dialog) {
  dialog.OnInit({game::BattleType::Story, 1, 1, 5});
});

const DialogSample<game::EditSquadView> squad([](game::EditSquadView& dialog) { dialog.OnInit({}, 1); });

}  // namespace gallery
