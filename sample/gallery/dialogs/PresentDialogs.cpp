#include "activity.pb.h"
#include "features/signin/PlayerSignIn.h"
#include "features/signin/SignInDialog.h"
#include "gallery/DialogSample.h"
#include "model/PlayerData.h"

namespace gallery {

using namespace game;

const DialogSample<SignInDialog> mornings([](SignInDialog& dialog) {
  SevenDayInfoResponse week;
  week.set_round(1);
  week.set_loginday(8);
  for (int day : {1, 2, 3, 4, 6, 7}) week.add_receiveday(day);
  PlayerData::Get().Record<PlayerSignIn>().HandleSignInInfo(week);
  dialog.ShowContent();
});

}  // namespace gallery
