#include "battle.pb.h"
#include "battle/screen/BattleFailDialog.h"
#include "battle/screen/BattleReadyDialog.h"
#include "battle/screen/BattleWinDialog.h"
#include "battle/sim/driver/StageManager.h"
#include "features/squad/EditSquadView.h"
#include "gallery/DialogSample.h"
#include "model/ChapterData.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "model/UnitInventoryItem.h"
#include "reward.pb.h"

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

// Who is in an army has hit somebody.
void Fight(const game::ArmyInstance& army, engine::OrderedMap<const game::UnitPrototype*, int64_t>& damage) {
  int64_t dealt = 2400;
  for (const auto& card : army.UnitsDatas()) damage[card->Prototype()] = dealt = dealt * 2 / 3;
}

const DialogSample<game::BattleWinDialog> victory([](game::BattleWinDialog& dialog) {
  ::BattleUpdate report;
  report.add_herobattleinfo()->set_herouuid(
      game::PlayerData::Get().Formation().begin()->second->HeroIDS.at(0));
  report.set_towertotalhp(1000);
  report.set_towerhp(930);
  game::StageManager& stage = *game::StageManager::Instance();
  Fight(*stage.PlayerArmy, stage.CurrentBattle->PlayerUnitWoundCountMap);
  const game::BattleId& id = stage.CurrentBattle->Id;
  if (auto level = game::PlayerData::Get().GetLevelById(id.ChapterId, id.AreaId, id.StageId))
    level->Star = {1, 0, 1};
  ::RewardList rewards = Gold(240);
  ::Reward& somebody = *rewards.add_reward();
  somebody.set_type(::HeroType);
  somebody.set_id(1002);
  // The first victory over a large stage brings more.
  for (int item : {2001, 2002, 2003, 2004}) {
    ::Reward& thing = *rewards.add_reward();
    thing.set_type(::ItemType);
    thing.set_id(item);
    thing.set_rewardcount(5);
  }
  dialog.SetData(report, rewards);
});

const DialogSample<game::BattleFailDialog> defeat([](game::BattleFailDialog& dialog) {
  ::BattleUpdate report;
  report.set_monstertowertotalhp(1000);
  report.set_monstertowerhp(180);
  game::StageManager& stage = *game::StageManager::Instance();
  Fight(*stage.EnemyArmy, stage.CurrentBattle->EnemyUnitWoundCountMap);
  dialog.SetData(report, Gold(40));
});

}  // namespace gallery
