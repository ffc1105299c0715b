#include "features/challenges/ClimbingTowerDialog.h"
#include "features/challenges/PlayerModes.h"
#include "features/challenges/RaceBattleRankDialog.h"
#include "foundation/TimeUtils.h"
#include "gallery/DialogSample.h"
#include "model/PlayerData.h"
#include "rank.pb.h"
#include "tower.pb.h"

namespace gallery {

using namespace game;

const DialogSample<ClimbingTowerDialog> stairs([](ClimbingTowerDialog& dialog) {
  auto progress = std::make_shared<::TowerInfoResponse>();
  progress->set_level(13);
  progress->set_starttime(TimeUtils::GetServerTimeMS());
  progress->add_receiveid(1);
  progress->add_receiveid(2);
  PlayerData::Get().Record<PlayerModes>().TowerActivityData = progress;
  dialog.OnInit();
});
const DialogSample<RaceBattleRankDialog> ranks([](RaceBattleRankDialog& dialog) {
  dialog.OnInit(::TOWER_RANK);
});

}  // namespace gallery
