#include "features/campaign/DailyBattleDialog.h"
#include "features/campaign/MainStageOtherPlayerInfoDialog.h"
#include "features/campaign/PlayerStoryMap.h"
#include "features/campaign/StarRewardNewDialog.h"
#include "features/playtime/OnLineRewardDialog.h"
#include "features/profile/PlayerLevelUpDialog.h"
#include "gallery/DialogSample.h"
#include "model/PlayerData.h"

namespace gallery {

using namespace game;

const DialogSample<DailyBattleDialog> daily([](DailyBattleDialog& dialog) { dialog.OnInit(); });
const DialogSample<MainStageOtherPlayerInfoDialog> others([](MainStageOtherPlayerInfoDialog& dialog) {
  dialog.OnInit(PlayerData::Get().Record<PlayerStoryMap>().GetOhterPlayerInfo(1, 2, 3));
});
const DialogSample<StarRewardNewDialog> stars([](StarRewardNewDialog& dialog) { dialog.SetData(); });
const DialogSample<OnLineRewardDialog> online([](OnLineRewardDialog& dialog) { dialog.SetData(); });
const DialogSample<PlayerLevelUpDialog> level([](PlayerLevelUpDialog& dialog) { dialog.Show(2); });

}  // namespace gallery
