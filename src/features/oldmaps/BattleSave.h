#pragma once

#include <array>

#include "features/campaign/StoryStages.h"

namespace engine {
class Json;
}

namespace game {

struct PvEBattlePrototype;

// What there is to reach in each battle, and so before each gate.
ENUM(GateObjective, Victory, Unharmed, TimeLimit);
// Whether each of them is reached. As a number they have a bit each.
using GateGoals = std::array<bool, 3>;
GateGoals GoalsFrom(int bits);
int BitsOf(const GateGoals& goals);

// A battle on an old map: what the player has reached in it, and who waits there.
struct BattleSave {
  BattleSave(const BattleId& id, std::string_view battle);
  // Its Prototype is none when the tables don't have the battle any more.
  explicit BattleSave(const engine::Json& saved);
  engine::Json ToJson() const;

  BattleId Id;
  const PvEBattlePrototype* Prototype;
  std::vector<StoryEnemy> Enemies;  // in the order of its row
  float BaseLevel = 0;              // of the strongest of them, before they were adjusted

  bool Unlocked = false;    // he may fight here
  bool IsOpen() const;      // unlocked, or he is a developer
  bool UnlockSeen = false;  // he knows that it is
  GateGoals Objectives{};
  bool Has(GateObjective objective) const { return Objectives[static_cast<size_t>(objective)]; }
  int TimesPlayed = 0, TimesWon = 0;

  // How hard it is, from 0 to 1: it rises when the player reaches all there is, and falls otherwise.
  float SmartDifficulty() const;

  // Those of the story come as the player knows them, others at the given level. Then all of them are some
  // levels higher or lower.
  void AdjustEnemies(float level, float levelDelta);
  // What was reached once stays.
  void UpdateBattleObjectives(bool victory, bool unharmed, bool timeLimit);

 private:
  float m_SmartDifficulty;
  float m_SmartDifficultyDNA = -1;  // after the first battle; below 0 until then
};

}  // namespace game
