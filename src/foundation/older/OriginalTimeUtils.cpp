/*
 * Passes pause and speed on to TimeManager, converts server time and dates, writes durations as
 * text, and keeps named timers. The speed factor is read and set under one requester object, so
 * both calls concern the same request. Timers live in one map from name to expiry; starting a
 * timer also clears out expired ones, while asking about one changes nothing.
 */
#include "foundation/older/OriginalTimeUtils.h"

#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Static.h"
#include "engine/core/Text.h"
#include "foundation/TimeManager.h"
#include "foundation/TimeUtils.h"
#include "settings/I18NManager.h"
#include "settings/LocKey.h"
#include "startup/GameManager.h"

namespace game {

using engine::DateTime;
using engine::TimeSpan;

namespace {

// Who asks for the speed.
struct Speed {
  // It holds no data and serves only as an identity: setting and reading the factor must pass this
  // same object.
  engine::Pin<engine::Counted> Requester = engine::Make<engine::Counted>();
};
engine::Static<Speed> speed;

// Names with the real time at which they expire.
engine::Static<std::unordered_map<std::string, double>> timers;

}  // namespace

// --- Pause and speed ---

void OriginalTimeUtils::Pause() {
  TimeManager::PauseGame();
}

void OriginalTimeUtils::Resume() {
  if (!Paused()) return;
  TimeManager::ResumeGame();
  // Slow motion ends here but a faster speed stays: 0.5 becomes 1, 2 remains 2.
  SetTimeK(std::max(TimeK(), 1.f));
}

bool OriginalTimeUtils::Paused() {
  return TimeManager::IsGamePaused();
}

float OriginalTimeUtils::TimeK() {
  return TimeManager::RequestedTimeScale(speed->Requester.Get());
}

void OriginalTimeUtils::SetTimeK(float timeMult) {
  TimeManager::RequestTimeScale(speed->Requester.Get(), timeMult);
}

// --- Dates ---

int64_t OriginalTimeUtils::CurrentUTCTimestamp() {
  return TimeUtils::GetServerTimeMS() / 1000;
}

int64_t OriginalTimeUtils::ToUnixTimestamp(const DateTime& date) {
  return date.UnixSeconds();
}

DateTime OriginalTimeUtils::FromUnixTimestamp(int64_t seconds) {
  return UTCUnixTimeStampToDateTime(seconds).WithKind(engine::DateKind::Unspecified);
}

DateTime OriginalTimeUtils::UTCUnixTimeStampToDateTime(int64_t seconds) {
  return DateTime::FromUnixSeconds(seconds);
}

DateTime OriginalTimeUtils::UTCUnixTimeStampToLocalDateTime(int64_t milliseconds) {
  // Takes milliseconds, unlike the two conversions above, which take seconds.
  return DateTime::FromUnixMilliseconds(milliseconds).ToLocal();
}

DateTime OriginalTimeUtils::PickTimeStampBeforeNow(const DateTime& start, double interval) {
  // Written as a negation so that NaN is refused too.
  if (!(interval > 0)) throw engine::ArgumentError("an interval must be positive", "interval");
  DateTime now = TimeUtils::GetServerDateTime();
  double total = (now - start).TotalSeconds();
  // A start still to come gives the present moment, not the start.
  if (total <= 0) return now;
  if (interval > total) return start;
  // Steps back by the part of the interval that has begun: start 10:00, interval 3600, now 12:30
  // gives 9000 s in total, 1800 left over, and so 12:00.
  return now.AddSeconds(-std::fmod(total, interval));
}

std::string OriginalTimeUtils::TimeStringShort(int64_t seconds) {
  struct Unit {
    int64_t Seconds;
    char Letter;
  };
  static constexpr Unit units[] = {{SECS_PER_DAY, 'D'}, {SECS_PER_HOUR, 'H'}, {SECS_PER_MIN, 'M'}, {1, 'S'}};
  // Takes the first unit that the time exceeds, plus the next smaller one, and drops the rest:
  // 90061 gives "1D 1H". A time equal to a unit is written in the smaller one, so 60 gives "60S".
  for (int i = 0; i < 3; ++i) {
    const Unit &unit = units[i], &smaller = units[i + 1];
    if (seconds <= unit.Seconds) continue;
    std::string text = engine::Format("{0}{1}", seconds / unit.Seconds, unit.Letter);
    int64_t rest = seconds % unit.Seconds / smaller.Seconds;
    return rest == 0 ? text : text + engine::Format(" {0}{1}", rest, smaller.Letter);
  }
  return engine::Format("{0}S", seconds);
}

std::string OriginalTimeUtils::LocalizedRemainTime(engine::TimeSpan span, bool showDays, bool showHours,
                                                   bool showMinutes) {
  // A time already over counts as zero, and so shows as one minute.
  span = std::max(span, engine::TimeSpan());
  int minutes = span.Minutes() + 1;  // somebody who waits is never told too little, nor 0
  auto setToken = [](const std::string& token, int number, bool isShown, LocKey one, LocKey several) {
    // Hidden parts are set to empty text, so that no number from an earlier call remains in the
    // tokens. All tokens must be set before the format text is fetched below.
    I18NManager::SetToken(token, isShown ? std::to_string(number) : "");
    I18NManager::SetToken(token + "_text", isShown ? GameManager::GetText(number == 1 ? one : several) : "");
  };
  setToken("day", span.Days(), showDays && span.Days() != 0, LocKey::WORD_DAY, LocKey::WORD_DAYS);
  setToken("hr", span.Hours(), showHours && span.Hours() != 0, LocKey::WORD_HOUR, LocKey::WORD_HOURS);
  setToken("min", minutes, showMinutes, LocKey::WORD_MINUTE, LocKey::WORD_MINUTES);
  return engine::Trim(GameManager::GetText(LocKey::UI_TIME_FORMAT));
}

// --- Timers ---

void OriginalTimeUtils::StartTimer(const std::string& timerName, float seconds) {
  double now = engine::Clock::RealTime();
  (*timers)[timerName] = now + seconds;
  // Without this sweep, names used once would stay in the map for good. A name started again
  // simply gets a new expiry.
  std::erase_if(*timers, [&](const auto& timer) { return now > timer.second; });
}

bool OriginalTimeUtils::IsTimerRunning(const std::string& timerName) {
  auto timer = timers->find(timerName);
  return timer != timers->end() && engine::Clock::RealTime() <= timer->second;
}

}  // namespace game
