#pragma once

#include <vector>

#include "battle/sim/UnitEnums.h"
#include "features/older/onboarding/OBStepConditionMetEvent.h"

namespace game {

// Which of the older cards, or units, a condition asks for.
struct UnitQuery {
  UnitSelectorType Selector = UnitSelectorType::AnyUnit;
  std::string Id{};  // of the race, the role … that the selector means
  int MinRarity = -1, MinLevel = -1;
};

// What a step waits for. Some conditions can be asked at any time, of others only the news tells.
class OBCondition {
 public:
  // With the id of a widget, a step or a battle, or with the class of a screen or a dialog.
  OBCondition(OBConditionType type, const char* id = "") : m_Type(type), m_Id(id) {}
  // How much of something there must be.
  OBCondition(OBConditionType type, float amount, UnitQuery units = {})
      : m_Type(type), m_Amount(amount), m_Units(std::move(units)) {}
  OBCondition(OBConditionType type, UnitQuery units) : m_Type(type), m_Units(std::move(units)) {}
  // LogicalOr and LogicalNot.
  OBCondition(OBConditionType type, std::vector<OBCondition> parts)
      : m_Type(type), m_Parts(std::move(parts)) {}
  explicit OBCondition(bool (*test)()) : m_Type(OBConditionType::GenericStateCondition), m_Test(test) {}

  bool Met() const { return m_IsMet; }
  // Hears the news: what it does not mean leaves it as it was.
  void Check(const OBStepConditionMetEvent& news);
  // Also asks how things are, where the news does not mean it.
  void CheckOrAsk(const OBStepConditionMetEvent& news);
  void Reset();

 private:
  void Ask();

  OBConditionType m_Type;
  std::string m_Id;
  float m_Amount = 0;
  UnitQuery m_Units;
  std::vector<OBCondition> m_Parts;
  bool (*m_Test)() = nullptr;
  bool m_IsMet = false;
};

}  // namespace game
