/*
 * Writes the time left until a server time and calls back once when it is over. OnUpdate calls
 * Write in each frame while the countdown runs, but the text changes only when the whole second
 * does. ShowUntil may be called again to start over.
 */
#include "ui/Countdown.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "foundation/TimeUtils.h"

namespace game {

std::string DurationText(int64_t milliseconds) {
  constexpr int hour = 3600, day = 24 * hour;
  const int seconds = static_cast<int>(std::max<int64_t>(milliseconds, 0) / 1000);
  if (seconds < hour) return TimeUtils::FormatShotTime(seconds);
  if (seconds < 2 * day) return TimeUtils::FormatTime(seconds);
  // Whole days, the rest cut off: 200,000 seconds / 86,400 gives 2.
  return engine::Language::Text("Common/Days", {{"Value", engine::ToText(seconds / day)}});
}

void Countdown::ShowUntil(int64_t serverTime, engine::Callback<> whenOver) {
  m_End = serverTime;
  m_WhenOver = std::move(whenOver);
  m_IsRunning = TimeUtils::IsAhead(serverTime);
  // No time left is ever -1 second, so Write can't skip the first text.
  m_SecondsLeft = -1;
  Write();
}

void Countdown::OnUpdate() {
  if (!m_IsRunning) return;
  Write();
  if (TimeUtils::IsAhead(m_End)) return;
  m_IsRunning = false;
  // Taken out before the call, so that a callback may call ShowUntil and keep the new one it sets.
  if (auto whenOver = std::exchange(m_WhenOver, {})) whenOver();
}

void Countdown::Write() {
  const int64_t left = TimeUtils::GetLeftTimeFromServer(m_End);
  const int seconds = static_cast<int>(std::max<int64_t>(left, 0) / 1000);
  if (std::exchange(m_SecondsLeft, seconds) == seconds) return;
  auto* text = Host()->Find<engine::Localizer>();
  if (text && !text->Term.empty()) return text->SetParameter(Parameter, DurationText(left));
  Get<engine::ui::Label>()->SetText(DurationText(left));
}

REGISTER(Countdown)

}  // namespace game
