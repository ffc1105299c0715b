#pragma once

#include "net/Command.h"
#include "tower.names.h"

namespace game {

// How high the player has climbed: PlayerData::Get().Record<PlayerTower>().
struct PlayerTower {
  // The floors are numbered through: those above this one lead down into the cellar.
  static int TopFloor();
  static int FloorThatOpensTheCamps();

  // None until the server has told.
  std::shared_ptr<::TowerInfoResponse> TowerActivityData;
};

extern const Command<Nothing, TowerInfoResponse> TowerInfoCommand;
// For having climbed so far in time.
extern const Command<ReceiveTowerLevelRewardRequest, ReceiveTowerLevelRewardResponse>
    ReceiveTowerLevelRewardCommand;

}  // namespace game
