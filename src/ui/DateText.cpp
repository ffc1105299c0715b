#include "ui/DateText.h"

#include "engine/core/DateTime.h"
#include "engine/text/Language.h"

namespace game {

std::string DayText(const engine::DateTime& date) {
  return date.ToText(engine::Language::Text("Common/DayAndMonth"));
}

std::string DateAndTimeText(const engine::DateTime& date) {
  return date.ToText(engine::Language::Text("Common/DateAndTime"));
}

}  // namespace game
