#pragma once

#include <array>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace game {

class ArmyInstance;
class BattleInstance;
struct EnemyAiPrototype;
struct UnitPrototype;

// The mind of an army that plays by itself: what it remembers between the decisions of its machine. The
// player's army has one, too, which sleeps until he lets it play.
class EnemyAiInstance final : public engine::Counted {
 public:
  // Becomes the mind of the army. Without a row it decides nothing.
  EnemyAiInstance(const EnemyAiPrototype* row, BattleInstance* battle, ArmyInstance* army, float difficulty);

  const EnemyAiPrototype* const Prototype;
  BattleInstance* const Battle;
  ArmyInstance* Army;  // none after Cleanup
  const float Difficulty;

  bool Enable() const;  // it decides
  void Pause();
  void Resume();
  engine::Ref<engine::SceneObject> FSM;
  void ReplaceFSM(const engine::SceneObject* machine);
  void Cleanup();

  // Factors on this army's mana and waits, which depend on how long the battle has lasted.
  float ResourceRateK() const;
  float CooldownK() const;

  // What it will call next, the first one first.
  std::vector<const UnitPrototype*> UnitsToSpawn;
  // By place in the army; the hero stands behind the soldiers.
  void EnableSpawnUnit(int index) { SetSpawnable(index, true); }
  void DisableSpawnUnit(int index) { SetSpawnable(index, false); }
  bool CanSpawnUnit(int index) const;
  bool CanSpawnUnit(const UnitPrototype* unit) const;

  double ThinkTimeStamp = 0, SpawnUnitTimeStamp, UpgradeManaTimeStamp;

  // Scores of a unit. `rangeK` is the weight of its reach, `aiK` that of the factors in its row, both from 0
  // to 1.
  float CalcUnitRangeLife(const UnitPrototype& unit, float rangeK, float aiK) const;
  float CalcUnitRangeDPS(const UnitPrototype& unit, float rangeK, float aiK) const;
  float CalcUnitRangeHPS(const UnitPrototype& unit, float rangeK, float aiK) const;

 private:
  ~EnemyAiInstance() override = default;
  void SetSpawnable(int index, bool isSpawnable);
  float AtThisTime(const std::vector<float>& factors) const;

  std::vector<float> m_ResourceRates, m_Cooldowns;  // for each 15 seconds
  std::array<bool, 5> m_SpawnableUnits;
};

}  // namespace game
