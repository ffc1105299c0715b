/*
 * Measures a repeating period from a stored time stamp against the server's clock. The stamp is
 * saved as ticks and moved only by RollTimerForward or the cheat; the remaining time and the
 * progress are computed from it on each call.
 */
#include "foundation/older/GlobalTimer.h"

#include "data/GameConfig.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "foundation/TimeUtils.h"
#include "foundation/older/OriginalTimeUtils.h"
#include "settings/CheatsData.h"

namespace game {

using engine::DateKind;
using engine::DateTime;

GlobalTimer::GlobalTimer(const engine::Json& saved)
    : m_TimeStamp(engine::ParseNumber<int64_t>(saved.Text("Dmts"), 0), DateKind::Utc) {}

engine::Json GlobalTimer::ToJson() const {
  // As text, the 64-bit count keeps all its digits; a double is exact only up to 2^53.
  return engine::Json::NewObject({{"Dmts", std::to_string(m_TimeStamp.Ticks())}});
}

double GlobalTimer::TimeUntilReset() const {
  // With a period of 86400 and a stamp 3600 seconds old, 82800 remain.
  return GameConfig::Get().GlobalTimer.ResetTimer -
         (TimeUtils::GetServerDateTime() - m_TimeStamp).TotalSeconds();
}

float GlobalTimer::NormalizedTime() const {
  double period = GameConfig::Get().GlobalTimer.ResetTimer;
  return static_cast<float>(engine::Clamp((period - TimeUntilReset()) / period, 0, 1));
}

void GlobalTimer::RollTimerForward() {
  m_TimeStamp = PickTimeStampBeforeNow(GameConfig::Get().GlobalTimer.ResetTimer);
}

DateTime GlobalTimer::PickTimeStampBeforeNow(double interval) {
  const auto& settings = GameConfig::Get().GlobalTimer;
  DateTime start(settings.StartYear, settings.StartMonth, settings.StartDay, settings.StartHour, 0, 0,
                 DateKind::Local);
  start = start.ToUtc();
  // Before the configured start, the stamp lies in the future: more than a period remains, and
  // NormalizedTime clamps to 0.
  if (start > TimeUtils::GetServerDateTime()) return start;
  return OriginalTimeUtils::PickTimeStampBeforeNow(start, interval);
}

void GlobalTimer::DEBUG_ZeroTimeStamp() {
  if (CheatsData::IsCheatable()) *this = {};
}

}  // namespace game
