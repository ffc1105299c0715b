#pragma once

#include "battle/sim/BattleId.h"

namespace game {

// No battle of the server: see BattleMode::Traits::IsPractice.
inline constexpr BattleType GateMapType = static_cast<BattleType>(100);

// A map that was unfolded for the player, or the gate behind some maps. They are numbered together.
struct MapId {
  int ChapterId = 0, AreaId = 0;

  bool operator==(const MapId&) const = default;

  // The battles on it have its numbers, too.
  static MapId Of(const BattleId& battle) { return {battle.ChapterId, battle.AreaId}; }
  BattleId Battle(int index) const { return {GateMapType, ChapterId, AreaId, index}; }

  // Its saved form. A chapter has 100 areas, so 150 comes back as area 50 of chapter 1.
  int Number() const { return ChapterId * 100 + AreaId; }
  static MapId FromNumber(int number) { return {number / 100, number % 100}; }
};

}  // namespace game
