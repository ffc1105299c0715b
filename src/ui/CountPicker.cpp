/*
 * Keeps a count in whole steps, at least one, and tells Calls of each setting, the first one in
 * SetRange included.
 */
#include "ui/CountPicker.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"

namespace game {

void CountPicker::SetRange(int64_t most, int step) {
  constexpr int64_t highest = std::numeric_limits<int>::max();
  m_Step = std::max(step, 1);
  Least->SetText(engine::ToText(m_Step));
  // Rounded down to whole steps: 23 with step 5 gives 23 / 5 * 5 = 20.
  m_Most = static_cast<int>(std::min(most, highest)) / m_Step * m_Step;
  SetCount(0);
}

void CountPicker::SetCount(int64_t count) {
  m_Count = std::max(static_cast<int>(std::min<int64_t>(count, m_Most)), m_Step);
  CountText->SetText(engine::Format("{0:n0}", m_Count));
  CallAll(this, Calls, m_Count);
}

REGISTER(CountPicker)

}  // namespace game
