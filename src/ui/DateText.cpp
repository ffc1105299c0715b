/*
 * Turns stamps into text with patterns that come from the language's texts; only the hour of today
 * has a fixed one.
 */
#include "ui/DateText.h"

#include "engine/text/Language.h"
#include "foundation/TimeUtils.h"

namespace game {

std::string DayText(int64_t stamp) {
  return TimeUtils::GetTimeByStamp(stamp, engine::Language::Text("Common/DayAndMonth"));
}

std::string DateAndTimeText(int64_t stamp) {
  return TimeUtils::GetTimeByStamp(stamp, engine::Language::Text("Common/DateAndTime"));
}

std::string TimeText(int64_t stamp) {
  return TimeUtils::IsOneDay(stamp) ? TimeUtils::GetTimeByStamp(stamp, "HH:mm") : DateAndTimeText(stamp);
}

}  // namespace game
