#pragma once

#include "battle/sim/driver/PickupType.h"
#include "features/older/onboarding/OnboardScript.h"
#include "settings/LocKey.h"

namespace game {

// Each of these watches a battle, and speaks only when the moment has come.

// Points at the cards that the player can play, the first so many of them.
class HighlightCards final : public OnboardScript {
 public:
  HighlightCards(int count, float patience, const char* reports)
      : m_Count(count), m_Patience(patience), m_Reports(reports) {}

 private:
  engine::Routine OnExecute() override;

  const int m_Count;
  const float m_Patience;  // seconds for which a card lies ready
  const std::string m_Reports;
};

// The next enemy who falls leaves one of these, and the battle waits until the player has it.
class RequireClickPickup final : public OnboardScript {
 public:
  RequireClickPickup(std::vector<PickupType> kinds, LocKey text, const char* reports = "")
      : m_Kinds(std::move(kinds)), m_Text(text), m_Reports(reports) {}

 private:
  engine::Routine OnExecute() override;

  const std::vector<PickupType> m_Kinds;
  const LocKey m_Text;
  const std::string m_Reports;
};

// Who still has the smallest pot after so many seconds is told that there are larger ones.
class ResourceUpgradeReminder final : public OnboardScript {
 public:
  explicit ResourceUpgradeReminder(float timeLimit = 15) : m_TimeLimit(timeLimit) {}

 private:
  engine::Routine OnExecute() override;

  const float m_TimeLimit;
};

}  // namespace game
