#include "ui/LoadingScreen.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "engine/ui/TweenWidget.h"
#include "net/SessionManager.h"
#include "ui/LoadingManager.h"

namespace game {

namespace {

constexpr double SecondsForLamp = 0.11;
constexpr double DegreesForLamp = 45;
constexpr double SecondsUntilLineShows = 10;
// Most losses are over before anybody notices.
constexpr float SecondsUntilReconnectingShows = 1;
constexpr float FadeSeconds = 0.35f;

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
  auto isSceneChange = [](const auto& job) { return job.Type == LoadingType::CHANGE_SCENE; };
  if (std::ranges::any_of(jobs, isSceneChange) && !m_KeepingPicture.IsRunning())
    m_KeepingPicture = StartRoutine(KeepPicture());
}

engine::Routine LoadingScreen::KeepPicture() {
  co_await engine::EndOfFrame();
  bgImage->SetTexture(engine::Screen::Capture());
  bigLoading->Get<engine::ui::Panel>()->SetAlpha(1);
  bigLoading->SetActive(true);
  while (LoadingManager::Instance()->IsLoading()) co_await engine::NextFrame();
  engine::ui::TweenAlpha::Begin(bigLoading, FadeSeconds, 0);
  co_await engine::RealSeconds(FadeSeconds);
  bigLoading->SetActive(false);
  DropPicture();
}

void LoadingScreen::DropPicture() {
  if (engine::Texture* picture = bgImage->Texture()) Destroy(picture);
}

void LoadingScreen::OnUpdate() {
  double now = engine::Clock::RealTime();
  if (Glass->IsActive() && now >= m_DelayTime) smallLoading->SetActive(true);
  Line->SetActive(now >= m_DelayTime + SecondsUntilLineShows);
  double lamp = std::floor(now / SecondsForLamp);
  smallLoadingObject->SetLocalEuler({0, 0, static_cast<float>(-std::fmod(lamp * DegreesForLamp, 360))});

  SessionManager* session = SessionManager::Instance();
  bool isAway = session && session->IsReconnecting();
  m_SecondsAway = isAway ? m_SecondsAway + engine::Clock::RealFrameTime() : 0;
  Reconnecting->SetActive(m_SecondsAway > SecondsUntilReconnectingShows);
}

REGISTER(LoadingScreen)

}  // namespace game
