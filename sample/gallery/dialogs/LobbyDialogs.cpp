#include "features/campaign/DailyBattleDialog.h"
#include "features/campaign/StarRewardNewDialog.h"
#include "features/lobby/OnLineRewardDialog.h"
#include "features/lobby/PlayerLevelUpDialog.h"
#include "gallery/DialogSample.h"

namespace gallery {

using namespace game;

const DialogSample<DailyBattleDialog> daily([](DailyBattleDialog& dialog) { dialog.OnInit(); });
const DialogSample<StarRewardNewDialog> stars([](StarRewardNewDialog& dialog) { dialog.SetData(); });
const DialogSample<OnLineRewardDialog> online([](OnLineRewardDialog& dialog) { dialog.SetData(); });
const DialogSample<PlayerLevelUpDialog> level([](PlayerLevelUpDialog& dialog) { dialog.Show(2); });

}  // namespace gallery
