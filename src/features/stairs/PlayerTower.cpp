/*
 * Fetches the player's climb, keeps the server's whole answer in PlayerTower, and notes claimed
 * rewards there without asking again.
 */
#include "features/stairs/PlayerTower.h"

#include "data/SystemPrototype.h"
#include "features/familymatters/PlayerCamps.h"
#include "model/FeatureFetch.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "tower.pb.h"

namespace game {

namespace {

PlayerTower& Stairs() {
  return PlayerData::Get().Record<PlayerTower>();
}

const FeatureFetch today(
    FunctionType::TOWER, [] { TowerInfoCommand.Fetch(); }, FeatureFetch::AtLoginAndEachDay);

}  // namespace

const Command<Nothing, TowerInfoResponse> TowerInfoCommand("tower.info", [](const auto& reply) {
  Stairs().TowerActivityData = std::make_shared<::TowerInfoResponse>(reply);
  // The camps are asked for only from their floor on, so this answer may set off a second request.
  if (reply.level() >= PlayerTower::FloorThatOpensTheCamps()) CampInfoCommand.Fetch();
});
const Command<ReceiveTowerLevelRewardRequest, ReceiveTowerLevelRewardResponse> ReceiveTowerLevelRewardCommand(
    "tower.receiveLevelReward", [](const auto& request, const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      // FindGoal skips the ids listed here. Without this entry the claimed reward would stay on
      // show until new progress arrives.
      if (auto& climbed = Stairs().TowerActivityData) climbed->add_receiveid(request.index());
    });

int PlayerTower::TopFloor() {
  constexpr int row = 73;
  return SystemPara(row);
}

int PlayerTower::FloorThatOpensTheCamps() {
  constexpr int row = 39;
  return SystemPara(row);
}

}  // namespace game
