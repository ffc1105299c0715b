#include "auto.pb.h"
#include "features/toll/OnHookRewardInfoDialog.h"
#include "features/toll/OnHookRewardMainDialog.h"
#include "features/toll/OnHookRewardUpgradeAirshipDialog.h"
#include "features/toll/PlayerOfflineReward.h"
#include "foundation/TimeUtils.h"
#include "gallery/DialogSample.h"
#include "model/PlayerData.h"

namespace gallery {

using namespace game;

namespace {

void CollectFor31Hours() {
  constexpr int64_t hour = 3'600'000, oda = 2;
  ::AutoInfo toll;
  toll.set_autoid(3);
  toll.set_battleshiplevel(3);
  toll.set_starttime(TimeUtils::GetServerTimeMS() - 31 * hour);
  toll.add_herouuid(oda);
  PlayerData::Get().Record<PlayerOfflineReward>().OnUpdateOfflineInfo(toll);
}

const DialogSample<OnHookRewardMainDialog> toll([](OnHookRewardMainDialog& dialog) {
  CollectFor31Hours();
  dialog.OnInit();
});
const DialogSample<OnHookRewardUpgradeAirshipDialog> ships([](OnHookRewardUpgradeAirshipDialog& dialog) {
  CollectFor31Hours();
  dialog.OnInit();
});
const DialogSample<OnHookRewardInfoDialog> rounds([](OnHookRewardInfoDialog& dialog) {
  CollectFor31Hours();
  dialog.RefreshSoon();
});

}  // namespace

}  // namespace gallery
