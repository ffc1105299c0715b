/*
 * Switches a figure's speech between two states: the line of the day under a running TweenAlpha,
 * and a greeting that stands still at full alpha. OnEnable begins with the line and sets the
 * earliest time for a greeting; from then on OnUpdate lets GreetIfDue compare today with the kept
 * day of the last visit. m_NextAt has two meanings, the earliest start before a greeting and its
 * end during one.
 */
#include "features/campaign/SpeechOnMap.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/text/Localizer.h"
#include "engine/ui/TweenWidget.h"
#include "engine/ui/Widget.h"
#include "features/chat/GameNoticeManager.h"
#include "features/mainscreen/NotifWidget.h"
#include "features/tutorials/TutorialsManager.h"
#include "foundation/TimeUtils.h"
#include "model/KeptOnDevice.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

// The last day on which the player was on the main screen, counted from 1970; 0 before the first.
struct LastVisit {
  int64_t Day = 0;
  static LastVisit FromJson(const engine::Json& saved) { return {saved.Long("day")}; }
  engine::Json ToJson() const { return engine::Json::NewObject({{"day", Day}}); }
};
const KeptRecord<LastVisit> kept("LastVisit");

int64_t Today() {
  constexpr int64_t day = 24 * 3'600'000;
  return TimeUtils::GetServerTimeMS() / day;
}

}  // namespace

bool SpeechOnMap::IsGreeting() {
  const auto* speech = engine::World::Find<SpeechOnMap>();
  return speech && speech->m_IsGreeting;
}

void SpeechOnMap::OnEnable() {
  constexpr double untilMarksAreSet = 1.2;
  EndGreeting();
  // Has to follow EndGreeting, which sets m_NextAt to 0.
  m_NextAt = engine::Clock::RealTime() + untilMarksAreSet;
}

void SpeechOnMap::OnUpdate() {
  const bool isLesson = TutorialsManager::IsSpeaking();
  if (m_IsGreeting) {
    // A touch that was already there when the greeting began does not count, only a later one.
    const bool isHeard = engine::ui::TouchRouter::Get().Current() != m_LastTouch;
    if (isLesson || isHeard || engine::Clock::RealTime() >= m_NextAt) EndGreeting();
  } else if (isLesson || PlayerData::Get().Record<GameNoticeManager>().Newest()) {
    // Done at each update, this holds the tween at its start until the others have finished.
    Get<engine::ui::TweenAlpha>()->ResetToStart();
  }
  if (!isLesson && !DialogManager::IsDialogShowing() && engine::Clock::RealTime() >= m_NextAt) GreetIfDue();
}

void SpeechOnMap::Say(const std::vector<std::string>& lines) {
  // Day 20000 with three lines gives 20000 % 3 = 2, the third line. An empty list keeps the text
  // as it is and would otherwise mean a division by zero.
  if (!lines.empty()) Host()->FindInTree<engine::Localizer>()->SetTerm(lines[Today() % lines.size()]);
}

void SpeechOnMap::GreetIfDue() {
  constexpr int64_t daysToBeMissed = 3;
  constexpr double reading = 8;
  // Today is noted before any of the returns, so a day without a place to name is used up without
  // a greeting.
  const int64_t last = std::exchange(PlayerData::Get().Record<LastVisit>().Day, Today());
  if (last == 0 || last >= Today()) return;
  const auto* marks = engine::World::Find<NotifVoices>();
  const std::string place = marks ? marks->LoudPlace() : "";
  if (place.empty()) return;
  m_IsGreeting = true;
  m_NextAt = engine::Clock::RealTime() + reading;
  m_LastTouch = engine::ui::TouchRouter::Get().Current();
  // The place is set before the term that uses it, and its refresh is put off, since Say sets the
  // term right after.
  Host()->FindInTree<engine::Localizer>()->SetParameter("Place", place, engine::Localizer::Refresh::Later);
  // After a visit on day 100, day 102 still takes Greetings, and day 103 takes GreetingsAfterDays.
  Say(Today() - last < daysToBeMissed ? Greetings : GreetingsAfterDays);
  // A running tween would go on changing the alpha that is set next.
  Get<engine::ui::TweenAlpha>()->SetEnabled(false);
  Get<engine::ui::Widget>()->SetAlpha(1);
}

void SpeechOnMap::EndGreeting() {
  m_IsGreeting = false;
  m_NextAt = 0;
  Say(Lines);
  Get<engine::ui::TweenAlpha>()->SetEnabled(true);
  Get<engine::ui::TweenAlpha>()->ResetToStart();
}

REGISTER(SpeechOnMap)

}  // namespace game
