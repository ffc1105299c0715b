#include "features/profile/ChangePlayerNameDialog.h"
#include "features/profile/PlayerInfoDialog.h"
#include "gallery/DialogSample.h"
#include "player.pb.h"

namespace gallery {

using namespace game;

const DialogSample<PlayerInfoDialog> profile([](PlayerInfoDialog& dialog) {
  MyInfoResponse statistics;
  statistics.set_wincount(7);
  statistics.set_fastestbattletime(84'000);
  statistics.set_killcount(212);
  statistics.set_deathcount(96);
  statistics.set_mvpheroid("oda_01");
  statistics.set_rankwin(4711);
  statistics.set_pictorialbook(8);
  dialog.Show(statistics, PlayerInfoPage::You);
});
const DialogSample<ChangePlayerNameDialog> rename([](ChangePlayerNameDialog& dialog) { dialog.SetData(); });

}  // namespace gallery
