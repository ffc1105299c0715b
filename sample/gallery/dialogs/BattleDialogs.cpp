#include "features/battleprep/BattleReadyDialog.h"
#include "gallery/DialogSample.h"

namespace gallery {

const DialogSample<game::BattleReadyDialog> ready([](game::BattleReadyDialog& dialog) {
  dialog.OnInit({game::BattleType::Story, 1, 1, 5});
});

}  // namespace gallery
