#include "ui/WindowMotion.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/draw/Input.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Afterimage.h"
#include "engine/ui/Root.h"
#include "engine/ui/TweenWidget.h"

namespace game {

using engine::SceneObject;
using engine::ui::Afterimage;
using engine::ui::TweenAlpha;

namespace {

constexpr float CurtainSeconds = 0.16f;
constexpr float FallSeconds = 0.32f, SwingSeconds = 0.4f, SwingDegrees = 1.2f;
constexpr float PopSeconds = 0.18f, PopScale = 0.86f;
constexpr float LeaveSeconds = 0.2f;

float ScreenHeight(const SceneObject* object) {
  auto* root = object->FindInParents<engine::ui::Root>();
  return root ? root->ActiveHeight() : 0;
}

void DestroyLater(SceneObject* object, engine::Tween* tween) {
  tween->OnFinished += {object, [object] { Destroy(object); }};
}

}  // namespace

float WindowMotion::Duration() const {
  return Entry == WindowEntry::Falls ? FallSeconds + SwingSeconds : PopSeconds;
}

void WindowMotion::Enter() {
  const char* usual = Entry == WindowEntry::Falls ? "window.open" : "question.open";
  engine::PlaySound(OpenSound.empty() ? usual : OpenSound);
  if (Curtain) {
    auto* element = Curtain->Get<engine::ui::Element>();
    if (m_CurtainAlpha < 0) m_CurtainAlpha = element->Alpha();
    element->SetAlpha(0);
    TweenAlpha::Begin(Curtain, CurtainSeconds, m_CurtainAlpha);
  }
  if (m_Seconds < 0) m_Place = Board->LocalPosition();
  m_Seconds = 0;
  Show(0);
}

void WindowMotion::OnUpdate() {
  if (m_Seconds < 0) return;
  const bool isTouched = std::ranges::any_of(engine::Input::Touches(),
                                             [](const engine::Touch& touch) { return !touch.IsOver(); });
  const bool wasTouched = std::exchange(m_IsTouched, isTouched);
  if (isTouched) return;
  m_Seconds = wasTouched ? Duration() : std::min(m_Seconds + engine::Clock::RealFrameTime(), Duration());
  Show(m_Seconds);
  if (m_Seconds == Duration()) m_Seconds = -1;
}

void WindowMotion::Show(float seconds) {
  if (Entry == WindowEntry::Pops) {
    float size = PopScale + (1 - PopScale) * Ease(engine::Easing::BackOut, seconds / PopSeconds);
    Board->SetLocalScale({size, size, 1});
    return;
  }
  float fallen = Ease(engine::Easing::BackOut, std::min(seconds / FallSeconds, 1.f));
  Board->SetLocalPosition(m_Place + engine::Vector3(0, (1 - fallen) * ScreenHeight(Host()), 0));
  float swung = std::max(seconds - FallSeconds, 0.f) / SwingSeconds;
  float angle = SwingDegrees * std::sin(swung * 2 * std::numbers::pi_v<float>) * (1 - swung);
  Board->SetLocalEuler({0, 0, angle});
}

void WindowMotion::Leave() {
  engine::PlaySound(CloseSound);
  if (Afterimage* curtain = Curtain ? Afterimage::Of(Curtain) : nullptr)
    DestroyLater(curtain->Host(), TweenAlpha::Begin(curtain->Host(), LeaveSeconds, 0));
  Afterimage* board = Afterimage::Of(Board);
  if (!board) return;
  auto* way = engine::TweenPosition::Begin(board->Host(), LeaveSeconds, {0, ScreenHeight(Host()), 0});
  way->Easing = engine::Easing::EaseIn;
  DestroyLater(board->Host(), way);
}

REGISTER(WindowMotion)

}  // namespace game
