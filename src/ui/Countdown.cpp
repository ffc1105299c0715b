#include "ui/Countdown.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "foundation/TimeUtils.h"

namespace game {

std::string RoughTime(int64_t milliseconds) {
  constexpr int64_t minute = 60'000, hour = 60 * minute, day = 24 * hour;
  auto text = [milliseconds](const char* term, int64_t unit) {
    return engine::Replace(engine::Language::Text(term), "{[Timer]}", engine::ToText(milliseconds / unit));
  };
  if (milliseconds > day) return text("Arena/SeasonLeft/Day", day);
  if (milliseconds > hour) return text("Arena/SeasonLeft/Hour", hour);
  return text("Arena/SeasonLeft/Minute", minute);
}

static std::string TextOf(CountdownFormat format, int seconds) {
  constexpr int hour = 3600;
  if (format == CountdownFormat::Rough) return RoughTime(int64_t{seconds} * 1000);
  if (format == CountdownFormat::Days) return TimeUtils::GetCountDownTime(int64_t{seconds} * 1000);
  const bool isShort = format == CountdownFormat::Short && seconds < hour;
  return isShort ? TimeUtils::FormatShotTime(seconds) : TimeUtils::FormatTime(seconds);
}

void Countdown::ShowUntil(int64_t serverTime, engine::Callback<> whenOver) {
  m_End = serverTime;
  m_WhenOver = std::move(whenOver);
  m_IsRunning = TimeUtils::GetLeftTimeFromServer(serverTime) > 0;
  m_SecondsLeft = -1;
  Write();
}

void Countdown::OnUpdate() {
  if (!m_IsRunning) return;
  Write();
  if (TimeUtils::GetLeftTimeFromServer(m_End) > 0) return;
  m_IsRunning = false;
  if (auto whenOver = std::exchange(m_WhenOver, {})) whenOver();
}

void Countdown::Write() {
  const int64_t left = std::max<int64_t>(TimeUtils::GetLeftTimeFromServer(m_End), 0);
  const int seconds = static_cast<int>(left / 1000);
  if (std::exchange(m_SecondsLeft, seconds) == seconds) return;
  auto* text = Host()->Find<engine::Localizer>();
  if (!text || text->Term.empty()) return Get<engine::ui::Label>()->SetText(TextOf(Format, seconds));
  if (Format != CountdownFormat::DayAndTimer) return text->SetParameter(Parameter, TextOf(Format, seconds));
  constexpr int day = 86400;
  text->SetParameter("Day", std::to_string(seconds / day));
  text->SetParameter("Timer", TimeUtils::FormatTime(seconds % day));
}

REGISTER(Countdown)

}  // namespace game
