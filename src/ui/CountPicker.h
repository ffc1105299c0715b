#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Widgets.h"

namespace game {

// Asks for a number: one, fewer, more, or as many as there can be. Its template is UI/CountPicker; each
// change calls OnCount(int count).
class CountPicker final : public engine::Component {
 public:
  // Begins with one step. All numbers are steps: with 5, they are 5, 10, 15 …
  void SetRange(int64_t most, int step = 1);
  int Count() const { return m_Count; }
  int Steps() const { return m_Count / m_Step; }

  engine::Ref<engine::ui::Label> CountText;
  engine::Ref<engine::ui::Label> Least;  // on the button for one step
  std::vector<engine::MethodCall> Calls;
  FIELDS(Component, CountText, Least, Calls)

  void OnMin() { SetCount(0); }
  void OnMinus() { SetCount(m_Count - m_Step); }
  void OnPlus() { SetCount(int64_t{m_Count} + m_Step); }
  void OnMax() { SetCount(m_Most); }
  METHODS(Component, OnMin, OnMinus, OnPlus, OnMax)

 private:
  // The nearest number that it can be.
  void SetCount(int64_t count);

  int m_Count = 1, m_Most = 1, m_Step = 1;
};

}  // namespace game
