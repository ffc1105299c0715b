/*
 * Makes the floors of the stairs playable by registering a BattleMode whose functions look up the
 * floor of a battle and answer for its row, name, enemies, rewards and price. After a battle,
 * Update stores the progress that came with the reply. Return then enters by the same door that
 * opens the stairs, and the dialog draws its floors from that progress.
 */
#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "features/challenges/MonsterCards.h"
#include "features/stairs/ClimbingTowerDialog.h"
#include "features/stairs/PlayerTower.h"
#include "features/stairs/TowerChallengeBattlePrototype.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "tower.pb.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"

namespace game {

std::vector<StoryEnemy> TowerEnemies(const TowerChallengeBattlePrototype& floor) {
  std::vector<StoryEnemy> enemies;
  const PvEBattlePrototype* battle = PvEBattles.Find(floor.Battle);
  if (!battle) return enemies;
  // Entry i of each list belongs to the same enemy, and the shortest list decides. With 5 units, 5
  // levels and 4 stars, four enemies come, and nothing is read past an end.
  const size_t count =
      std::min({battle->Formation.size(), floor.BattleLevel.size(), floor.BattleStar.size()});
  for (size_t i = 0; i < count; ++i)
    enemies.push_back({battle->Formation[i], floor.BattleLevel[i], floor.BattleStar[i]});
  return enemies;
}

namespace {

void OpenStairs() {
  DialogManager::ForceDialog<ClimbingTowerDialog>()->OnInit();
}

// Nothing is known of them yet when the player has just won his way there.
const FeatureDoor door("TOWER", [] {
  if (PlayerData::Get().Record<PlayerTower>().TowerActivityData) return OpenStairs();
  // The dialog reads the progress as soon as it is opened, so it has to wait for the answer here.
  TowerInfoCommand.Send([](const ::TowerInfoResponse&) { OpenStairs(); });
});

// ChapterId holds the floor, numbered through from the tower into the cellar.
const TowerChallengeBattlePrototype& Floor(const BattleId& id) {
  return TowerChallengeBattleDatas[id.ChapterId];
}

const AbstractBattlePrototype* FindRow(const BattleId& id) {
  return PvEBattles.Find(Floor(id).Battle);
}

std::string FloorName(const BattleId& id) {
  return ClimbingTowerDialog::FloorName(id.ChapterId);
}

// Depends on the failures that the server has counted; while no progress is known there is no
// help.
int Help(const BattleId&) {
  const auto& stairs = PlayerData::Get().Record<PlayerTower>().TowerActivityData;
  return stairs ? ChallengeHelpAfter(stairs->failcount()) : 0;
}

std::vector<std::shared_ptr<HeroData>> Enemies(const BattleId& id) {
  const TowerChallengeBattlePrototype& floor = Floor(id);
  // The help weakens the bare list of enemies first. The floor's equipment and relic are passed on
  // as the table has them.
  return MonsterCards{Weakened(TowerEnemies(floor), Help(id)), floor.EquipIds, floor.EquipLevel,
                      floor.RelicId}
      .Make();
}

std::vector<int> MeantFor(const BattleId& id) {
  return Floor(id).MeantFor;
}

std::vector<RewardData> Rewards(const BattleId& id) {
  return RewardManager::GetRewardDatas(Floor(id).Rewards);
}

Price PriceOf(const BattleId& id) {
  return {PlayerDataKey::Physical, Floor(id).StaminaCost};
}

void Update(const ::BattleEndRequest&, const ::BattleEndResponse& reply) {
  // Without this, a reply that says nothing of the tower would replace the progress with an empty
  // one at level 0.
  if (!reply.has_towerinfo()) return;
  PlayerData& player = PlayerData::Get();
  player.Record<PlayerTower>().TowerActivityData = std::make_shared<::TowerInfoResponse>(reply.towerinfo());
  // The task is told the level from the reply, which is the next floor to fight, and not a number
  // of wins.
  player.OnUpdateTaskCount({ETaskType::BattleTowerSuccess, reply.towerinfo().level()});
}

const BattleMode tower(BattleType::Tower, {.Rules = {.Row = &FindRow, .TimeLimit = &BattleMode::FourMinutes},
                                           .Note = &FloorName,
                                           .Enemies = &Enemies,
                                           .Help = &Help,
                                           .MeantFor = &MeantFor,
                                           .Rewards = &Rewards,
                                           .Price = &PriceOf,
                                           .End = &Update,
                                           .Return = [](const BattleId&) { FeatureDoor::Enter("TOWER"); }});

}  // namespace

}  // namespace game
