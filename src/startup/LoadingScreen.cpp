#include "startup/LoadingScreen.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "net/SessionManager.h"
#include "startup/LoadingManager.h"

namespace game {

namespace {

constexpr double DegreesPerSecond = 120;
// Most losses are over before anybody notices.
constexpr float SecondsUntilReconnectingShows = 1;

}  // namespace

void LoadingScreen::OnCreate() {
  LoadingManager::Instance()->Changed += engine::Bind<&LoadingScreen::SetJobs>(this);
  SetJobs();
}

void LoadingScreen::SetJobs() {
  const auto& jobs = LoadingManager::Instance()->GetLoading();
  Glass->SetActive(!jobs.empty());
  if (jobs.empty())
    smallLoading->SetActive(false);
  else
    m_DelayTime = engine::Clock::RealTime() + jobs.front().Delay;
}

void LoadingScreen::OnUpdate() {
  double now = engine::Clock::RealTime();
  if (Glass->IsActive() && now >= m_DelayTime) smallLoading->SetActive(true);
  smallLoadingObject->SetLocalEuler({0, 0, -std::fmod(now * DegreesPerSecond, 360)});

  SessionManager* session = SessionManager::Instance();
  bool isAway = session && session->IsReconnecting();
  m_SecondsAway = isAway ? m_SecondsAway + engine::Clock::RealFrameTime() : 0;
  Reconnecting->SetActive(m_SecondsAway > SecondsUntilReconnectingShows);
}

REGISTER(LoadingScreen)

}  // namespace game
