#include "features/invites/PlayerServeCode.h"
#include "features/invites/ServeCodeMainDialog.h"
#include "features/profile/ChangePlayerIconDialog.h"
#include "features/profile/ChangePlayerNameDialog.h"
#include "features/profile/OtherPlayerInfoDialog.h"
#include "features/profile/PlayerInfoDialog.h"
#include "gallery/DialogSample.h"
#include "model/FormationData.h"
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
const DialogSample<ChangePlayerIconDialog> portrait([](ChangePlayerIconDialog& dialog) {
  dialog.SetData({1, 2, 3, 4, 5, 6, 11});
});
const DialogSample<OtherPlayerInfoDialog> visit([](OtherPlayerInfoDialog& dialog) {
  PlayerInfoResponse player;
  player.set_aid(103);
  player.set_name("Fenja Lamp");
  player.set_icon(6);
  player.set_avatarframeid(2);
  player.set_level(15);
  player.set_relic(7);
  player.set_relictotalstar(14);
  player.set_relictotallevel(45);
  player.set_pictorialbook(18);
  player.set_wincount(239);
  player.set_fastestbattletime(72'760);
  player.set_mvpheroid("ingra_01");
  player.set_guildname("The Leaky Bucket");
  player.set_guildforeiconid(1);
  player.set_guildbackiconid(1);
  for (const char* card :
       {"lanternkeep_01", "ingra_01", "gatewarden_01", "slinger_01", "lamplighter_01", "reedarcher_01"}) {
    ShowHero& hero = *player.add_hero();
    hero.set_configid(card);
    hero.set_herolevel(18);
    hero.set_star(1);
  }
  dialog.Show(player, game::FormationType::ArenaFormation);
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
