#include "features/invites/PlayerServeCode.h"
#include "features/invites/ServeCodeMainDialog.h"
#include "features/profile/ChangePlayerNameDialog.h"
#include "features/profile/PlayerInfoDialog.h"
#include "gallery/DialogSample.h"
#include "model/PlayerData.h"
#include "player.pb.h"
#include "serveCode.pb.h"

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

const DialogSample<ServeCodeMainDialog> invites([](ServeCodeMainDialog& dialog) {
  ServeCodeResponse invites;
  invites.set_writecode("FROGLY");
  for (int id : {1, 2, 3, 4}) {
    ServeCodeTask& task = *invites.add_newtask();
    task.set_id(id);
    task.set_schedule(id < 3);
    task.set_over(id == 1);
  }
  PlayerData::Get().Record<PlayerServeCode>().Load(invites);
  dialog.OnInit();
});

}  // namespace gallery
