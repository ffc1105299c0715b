/*
 * Works out an army's mana: what it earns in a second, how much the present pot holds and when the
 * next pot can be bought. Update calls EarnMana and UpdateHacks in each step, while units and the
 * tower's ability are paid from the same CurrentResources in ArmySpawning.cpp. Rate, Cap and Cost
 * of the ResourceRate row are lists read with the same pot index, and without that row the rate is
 * 0 and the cap -1.
 */
#include "battle/sim/army/ArmyInstance.h"

#include "battle/actions/EnemyAiInstance.h"
#include "battle/sim/ResourceRatePrototype.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/BattleInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/core/Numbers.h"
#include "foundation/EventManager.h"

namespace game {

void ArmyInstance::SetResourceTier(int index) {
  // With an empty Cap list `last` is -1; the inner max keeps the upper bound at 0, so the index
  // can't become negative.
  int last = ResourceRate ? static_cast<int>(ResourceRate->Cap.size()) - 1 : 0;
  CurrentResourceIndex = engine::Clamp(index, 0, std::max(last, 0));
}

float ArmyInstance::ResourceRateOf(int pot) const {
  // A negative pot turns into a huge size_t, so one comparison rejects both ends of the range.
  const auto tier = static_cast<size_t>(pot);
  if (!ResourceRate || tier >= ResourceRate->Rate.size()) return 0;
  // The relic rates are added up before they multiply: 0.2 of its own and -0.5 from the opponent
  // give a factor of 0.7.
  float relics = ResourceRelicRate;
  if (const ArmyInstance* opponent = OppositeArmy()) relics += opponent->EnemyResourceRelicRate;
  return ResourceRate->Rate[tier] * (Ai ? Ai->ResourceRateK() : 1) * m_OverclockManaRate * m_ManaHackFactor *
         m_ManaBattleFactor * (1 + relics);
}

int ArmyInstance::CurrentResourceCap() const {
  const auto tier = static_cast<size_t>(CurrentResourceIndex);
  return ResourceRate && tier < ResourceRate->Cap.size() ? ResourceRate->Cap[tier] : -1;
}

float ArmyInstance::CurrentResourceFillRatio() const {
  const int cap = CurrentResourceCap();
  return cap > 0 ? CurrentResources / static_cast<float>(cap) : 0;
}

void ArmyInstance::EarnMana(float seconds) {
  if (!ResourceGenerationEnabled) return;
  if (CurrentResourceFillRatio() >= 1 && !StageManager::Instance()->CurrentBattle->IsDecided())
    SecondsWithFullPot += seconds;
  // A cap of -1 counts as 0 here, so an army without pots is held at no mana at all.
  CurrentResources = std::min(CurrentResources + CurrentResourceRate() * seconds,
                              static_cast<float>(std::max(CurrentResourceCap(), 0)));
}

void ArmyInstance::IncrementResources(float mana) {
  if (const int cap = CurrentResourceCap(); cap >= 0)
    CurrentResources = engine::Clamp(CurrentResources + mana, 0, static_cast<float>(cap));
}

int ArmyInstance::GetNextResourceIndexCost(float costScale) const {
  auto next = static_cast<size_t>(CurrentResourceIndex) + 1;
  if (!ResourceRate || next >= ResourceRate->Cost.size()) return -1;
  // The fraction is cut off after scaling: a cost of 75 at a scale of 0.9 is 67.5 and becomes 67.
  return engine::TruncateToInt(static_cast<float>(ResourceRate->Cost[next]) *
                               (costScale < 0 ? 1 : costScale));
}

bool ArmyInstance::CanAffordResourceUpgrade(float costScale, float inSeconds) const {
  int cost = GetNextResourceIndexCost(costScale);
  return cost >= 0 && CalcFutureResourceValue(inSeconds, false) >= static_cast<float>(cost);
}

bool ArmyInstance::UpgradeResourceTier(float costScale) {
  if (!CanAffordResourceUpgrade(costScale)) return false;
  // The cost has to be taken before the index moves on, because it is read from the pot behind the
  // present one.
  CurrentResources -= static_cast<float>(GetNextResourceIndexCost(costScale));
  ++CurrentResourceIndex;
  EventManager::QueueEvent(ManaUpgradedEvent{this, CurrentResourceIndex});
  TellAutoPlay(PlayerMoveKind::UpgradeMana);
  return true;
}

float ArmyInstance::CalcFutureResourceValue(float inSeconds, bool clamp) const {
  float mana = CurrentResources + CurrentResourceRate() * inSeconds;
  const int cap = CurrentResourceCap();
  return clamp && cap >= 0 ? std::min(mana, static_cast<float>(cap)) : mana;
}

float ArmyInstance::CalcTimeForResource(float mana) const {
  // With 30 mana, 80 wanted and 5 a second, this is (80 - 30) / 5 = 10 seconds.
  return CurrentResources >= mana ? 0 : (mana - CurrentResources) / CurrentResourceRate();
}

float ArmyInstance::CalcTimeToResourceUpgrade(float costScale) const {
  return CalcTimeForResource(static_cast<float>(GetNextResourceIndexCost(costScale)));
}

void ArmyInstance::UpdateHacks(float seconds) {
  const GameConfig& config = GameConfig::Get();
  m_ManaHackFactor = engine::Clamp(m_ManaHackFactor + config.HackResourceRateFactorAccel * seconds,
                                   config.HackResourceRateFactorMin, config.HackResourceRateFactorMax);
  m_CooldownHackFactor = engine::Clamp(m_CooldownHackFactor + config.HackCooldownFactorAccel * seconds,
                                       config.HackCooldownFactorMin, config.HackCooldownFactorMax);
}

}  // namespace game
