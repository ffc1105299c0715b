#include "features/draws/DrawCardDialog.h"
#include "features/draws/TenHeroGetDialog.h"
#include "features/draws/WishSelectDialog.h"
#include "features/wheels/TurntableBookMainDialog.h"
#include "features/wheels/TurntableBookManager.h"
#include "gallery/DialogSample.h"
#include "model/Price.h"
#include "reward.pb.h"

namespace gallery {

using namespace game;

const DialogSample<DrawCardDialog> draw([](DrawCardDialog& dialog) { dialog.Show(); });

const DialogSample<WishSelectDialog> wish([](WishSelectDialog& dialog) {
  dialog.SetData({1001, 1002, 1003, 1004, 1005, 1006}, 1006, {engine::Nobody, [](int) {}});
});

const DialogSample<TenHeroGetDialog> whoCame([](TenHeroGetDialog& dialog) {
  RewardList cards;
  for (int unit : {3002, 3001, 3005, 1006, 3004, 3009, 2002, 3003, 3008, 3002}) {
    Reward& card = *cards.add_reward();
    card.set_type(HeroType);
    card.set_id(unit);
    card.set_rewardcount(1);
  }
  dialog.SetData(cards);
  dialog.OfferAgain({game::ERewardType::ItemType, 4001, 10}, {engine::Nobody, [] {}});
});

const DialogSample<TurntableBookMainDialog> wheels([](TurntableBookMainDialog& dialog) {
  GetTurntableInfoCommand.Send({&dialog, [&dialog](const TurntableInfoResponse&) { dialog.OnInit(); }});
});

}  // namespace gallery
