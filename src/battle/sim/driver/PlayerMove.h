#pragma once

#include "engine/core/EnumTable.h"

namespace game {

ENUM(PlayerMoveKind, SpawnUnit, FireTower, UpgradeMana, AutoPlayOn, AutoPlayOff, UseEquipSkill, PickUp,
     FillMana, GiveUp, Revive, Restart, TakePickup, TakeCard, IgnoreCosts, IgnoreUnitCooldown, Cheat);

// What the player does in a battle. Together with the seed, all his moves give the same battle again.
struct PlayerMove {
  PlayerMoveKind Kind;
  float Value;  // the card's place in its army; where on the road the tower aims; PickupType; BattleCheat
  int Step;     // of the battle, before which it counted
};

}  // namespace game
