/*
 * Draws the state of the update and never steers it. OnUpdate changes the hint on its own clock
 * and calls ShowProgress at most five times a second. ShowProgress asks VersionManager for its
 * state and counts, sets the texts, the bar and the boat, and hands the bytes to ShowSpeed, which
 * keeps a short row of looks and reckons speed and time left from its two ends.
 */
#include "startup/update/VersionUpBehaviour.h"

#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "foundation/RandomUtil.h"
#include "startup/update/VersionManager.h"

namespace game {

using engine::Clock;
using engine::ToText;

namespace {

constexpr double SecondsForHint = 8;
constexpr double SecondsBetweenLooks = 0.2;
constexpr double SecondsForSpeed = 3;
constexpr int Hints = 16;

const char* TermOf(VersionState state) {
  switch (state) {
    case VersionState::RELEASE_INTERNAL_RES:
      return "RELEASE_INTERNAL_RES";
    case VersionState::WAIT_SERVER_UPDATE:
      return "ServerUpdate_Content";
    case VersionState::DOWNLOAD_NECESSARY:
    case VersionState::DOWNLOAD_NECESSARY_LOOP:
      return "Start/Update/Loading";
    default:
      return "VERSION_MSG_VERSION_LOADING_INIT";
  }
}

}  // namespace

// The first picture of it may stay for a while.
void VersionUpBehaviour::OnCreate() {
  m_Hint = RandomUtil::Range(0, Hints);
  OnNextHint();
  ShowProgress();
}

void VersionUpBehaviour::OnNextHint() {
  // Runs from 1 to 16 and round again: 15 gives 16, and 16 gives 1.
  m_Hint = m_Hint % Hints + 1;
  Speech->SetTerm("LS_HINT_T" + ToText(m_Hint, "00"));
  m_NextHint = Clock::RealTime() + SecondsForHint;
}

void VersionUpBehaviour::OnUpdate() {
  double now = Clock::RealTime();
  if (now >= m_NextHint) OnNextHint();
  if (now < m_NextLook) return;
  m_NextLook = now + SecondsBetweenLooks;
  ShowProgress();
}

void VersionUpBehaviour::ShowProgress() {
  std::string_view step = TermOf(VersionManager::Instance()->State());
  VersionManager::Progress progress = VersionManager::Instance()->GetProgress();
  // A file that begins anew does not pull the bar back.
  bool hasBegun = step == m_Step && (progress.Files > 0 || progress.Bytes > 0);
  // Once a step has counted something the bar does not fall: at 0.40 it stays there when the part
  // is 0.35. Steps are compared by term, so DOWNLOAD_NECESSARY and its loop, which share one,
  // count as the same.
  float part = hasBegun ? std::max(progress.Part(), Bar->Value()) : progress.Part();
  m_Step = step;
  What->SetTerm(std::string(step));
  Bar->SetValue(part);
  float width = Bar->Get<engine::ui::Widget>()->Width();
  // The middle of the bar is 0: with a width of 400, a part of 0.25 puts the boat at -100.
  Boat->SetLocalPosition({(part - 0.5f) * width, Boat->LocalPosition().y, 0});
  Percent->SetText(ToText(part, "0%"));

  bool hasBytes = progress.TotalBytes > 0;
  Bytes->SetText(hasBytes ? engine::Format(engine::Language::Text("VERSION_MSG_VERSION_LOADING"),
                                           VersionManager::Megabytes(progress.Bytes),
                                           VersionManager::Megabytes(progress.TotalBytes))
                          : "");
  Files->Host()->SetActive(progress.TotalFiles > 0);
  // With 3 of 8 files counted this shows 4, and with all 8 it stays at 8.
  Files->SetParameter("A1", ToText(std::min(progress.Files + 1, progress.TotalFiles)));
  Files->SetParameter("A2", ToText(progress.TotalFiles));
  ShowSpeed(progress.Bytes, progress.TotalBytes);
}

void VersionUpBehaviour::ShowSpeed(int64_t bytes, int64_t totalBytes) {
  double now = Clock::RealTime();
  // A file that has begun anew takes some of them back.
  if (!m_Looks.empty() && bytes < m_Looks.back().Bytes) m_Looks.clear();
  // Goes in before old looks are dropped. Its time is now, so the loop below stops at it at the
  // latest and never meets an empty queue.
  m_Looks.push_back({now, bytes});
  while (m_Looks.front().Time < now - SecondsForSpeed) m_Looks.pop_front();
  double seconds = now - m_Looks.front().Time;
  double speed = seconds > 0 ? double(bytes - m_Looks.front().Bytes) / seconds : 0;

  // At least half the span, 1.5 seconds, must be covered. The speed above 0 also guards the
  // division below.
  bool isKnown = speed > 0 && seconds > SecondsForSpeed / 2;
  Speed->Host()->SetActive(isKnown);
  TimeLeft->Host()->SetActive(isKnown);
  if (!isKnown) return;
  Speed->SetParameter("Value", VersionManager::Megabytes(static_cast<int64_t>(speed)));
  constexpr double secondsOfMinute = 60, longestInSeconds = 99;
  const double left = double(totalBytes - bytes) / speed;
  // Up to 99 seconds are shown as seconds; 150 become 2.5 minutes, rounded up to 3.
  const bool isLong = left > longestInSeconds;
  TimeLeft->SetTerm(isLong ? "Start/Update/MinutesLeft" : "Start/Update/TimeLeft");
  TimeLeft->SetParameter("Value", ToText(engine::CeilToInt(isLong ? left / secondsOfMinute : left)));
}

REGISTER(VersionUpBehaviour)

}  // namespace game
