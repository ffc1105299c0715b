#include "battle.pb.h"
#include "battle/screen/BattleFailDialog.h"
#include "battle/screen/BattleReadyDialog.h"
#include "battle/screen/BattleWinDialog.h"
#include "features/squad/EditSquadView.h"
#include "gallery/DialogSample.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"

namespace gallery {

const DialogSample<game::BattleReadyDialog> ready([](game::BattleReadyDialog& dialog) {
  dialog.OnInit({game::BattleType::Story, 1, 1, 5});
});

const DialogSample<game::EditSquadView> squad([](game::EditSquadView& dialog) { dialog.OnInit({}, 1); });

::RewardList Gold(int64_t count) {
  ::RewardList rewards;
  ::Reward& gold = *rewards.add_reward();
  gold.set_type(::ResourceType);
  gold.set_id(2);
  gold.set_rewardcount(count);
  return rewards;
}

const DialogSample<game::BattleWinDialog> victory([](game::BattleWinDialog& dialog) {
  ::BattleUpdate report;
  report.add_herobattleinfo()->set_herouuid(game::PlayerData::Get().Formation().begin()->second->HeroIDS[0]);
  dialog.SetData(report, Gold(240));
});

const DialogSample<game::BattleFailDialog> defeat([](game::BattleFailDialog& dialog) {
  ::BattleUpdate report;
  report.set_monstertowertotalhp(1000);
  report.set_monstertowerhp(180);
  dialog.SetData(report, Gold(40));
});

}  // namespace gallery
