/*
 * Moves a number and a bar together from an old place to a new one, and shows the gain meanwhile.
 * The time in m_Seconds drives it all: below 0 it waits, until GrowSeconds the bar moves, and at
 * GainSeconds it is over. Grow has to be called before Show brings the new data, because it takes
 * the present place as the start.
 */
#include "features/heroes/StrengthLine.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "foundation/NumberTexts.h"
#include "ui/ToolTipHandler.h"

namespace game {

namespace {

constexpr float GrowSeconds = 0.15f, GainSeconds = 0.6f;

}  // namespace

void StrengthLine::Show(const Data& data) {
  m_Data = data;
  LineName->SetTerm(data.NameTerm);
  Draw();
}

void StrengthLine::Grow(float delay) {
  // Growing again keeps the first value: from 100 to 150 and on to 180 shows +80.
  if (!IsGrowing()) m_Before = static_cast<float>(m_Data.Value);
  // Must come before the time is set back, since Present reads it.
  m_From = Present();
  m_Seconds = -delay;
}

void StrengthLine::Rest() {
  m_Seconds = GainSeconds;
}

bool StrengthLine::IsGrowing() const {
  return m_Seconds < GainSeconds;
}

void StrengthLine::OnUpdate() {
  if (!IsGrowing()) return;
  m_Seconds += engine::Clock::RealFrameTime();
  // Also draws in the frame in which the time runs out, which removes the gain and brings Extra
  // back.
  Draw();
}

StrengthLine::Place StrengthLine::Present() const {
  const float part = engine::Clamp(m_Seconds / GrowSeconds, 0, 1);
  const auto value = static_cast<float>(m_Data.Value);
  return {m_From.Value + (value - m_From.Value) * part,
          m_From.PartOfBar + (m_Data.PartOfBar - m_From.PartOfBar) * part};
}

void StrengthLine::Draw() {
  const Place place = Present();
  Value->SetText(ShowBallteNum(engine::RoundToInt(place.Value)));
  Bar->SetValue(place.PartOfBar);
  const int gain = engine::RoundToInt(static_cast<float>(m_Data.Value) - m_Before);
  const bool showsGain = IsGrowing() && m_Seconds >= 0 && gain > 0;
  Extra->SetText(m_Data.Extra > 0 && !showsGain ? "+" + ShowBallteNum(m_Data.Extra) : "");
  Gain->SetText(showsGain ? "+" + ShowBallteNum(gain) : "");
  BarEnd->SetAlpha(showsGain ? 1 - m_Seconds / GainSeconds : 0);
  if (!showsGain) return;
  constexpr float largest = 1.7f, landing = 0.1f;
  // Shrinks from 1.7 to 1: after 0.05 seconds it is 1.35, from 0.1 on it stays 1.
  const float size = std::max(largest - (largest - 1) * m_Seconds / landing, 1.f);
  Gain->Host()->SetLocalScale({size, size, 1});
  const engine::Rect bar = Bar->Foreground->Area();
  BarEnd->Host()->SetLocalPosition({bar.X + bar.Width * place.PartOfBar, 0, 0});
}

REGISTER(StrengthLine)

}  // namespace game
