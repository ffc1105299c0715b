/*
 * Runs a collectable bubble from its spawning to its end. Init sets it up and starts Wait, which
 * ends in one of two ways: the time runs out and the bubble vanishes, or OnClick, called from
 * outside or by Wait itself, hands over to Collect. Both ways set m_IsCollected, which stops the
 * drifting in OnUpdate and makes later clicks do nothing, and both destroy the host at their end.
 */
#include "battle/view/UnitFragmentPickupWidget.h"

#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/view/CompiledVfxFactory.h"
#include "battle/view/GameStageView.h"
#include "battle/view/SyncHPBar.h"
#include "data/GameConfig.h"
#include "data/ItemPrototype.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/draw/Camera.h"
#include "engine/scene/World.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Sprite.h"
#include "foundation/EventManager.h"
#include "foundation/ScreenUtils.h"

namespace game {

using engine::TweenScale;

void UnitFragmentPickupWidget::Init(const SpawnPickupEvent& event) {
  m_Uuid = event.Uuid;
  const ItemPrototype& splinter = ItemDatas[event.PieceId];
  Icon->SetSpriteName(splinter.Icon);
  Q2Vfx->SetActive(splinter.Quality == 2);
  Q3Vfx->SetActive(splinter.Quality == 3);
  Q4Vfx->SetActive(splinter.Quality == 4);
  Host()->SetPosition(event.Position);
  engine::Random& random = engine::Random::Shared();
  float angle = glm::radians(random.Range(MinAngle, MaxAngle));
  // The angle is measured from straight up: 0 flies up, 90 degrees to the right.
  m_Velocity = engine::Vector3(std::sin(angle), std::cos(angle), 0) * random.Range(MinVelocity, MaxVelocity);
  auto* pop = TweenScale::Begin(Bubble->Host(), 0.3f, engine::Vector3(1));
  pop->From = engine::Vector3(0.1f);
  pop->Easing = engine::Easing::BackOut;
  StartRoutine(Wait());
}

void UnitFragmentPickupWidget::OnUpdate() {
  if (m_IsCollected) return;
  float seconds = engine::Clock::FrameTime();
  m_Time += seconds;
  Host()->Move(m_Velocity * seconds);
  // Held at 0 so that a long frame can't turn the flight round; with a FrictionK of 2, a frame of
  // 0.1 seconds leaves 0.8 of the speed.
  m_Velocity *= std::max(1 - FrictionK * seconds, 0.f);
  constexpr float height = 8, pace = 3;
  // Only the bubble bobs, 8 units up and down, so the host's drift isn't disturbed.
  Bubble->Host()->SetLocalPosition({0, height * std::sin(m_Time * pace), 0});
}

static bool IsPlayingByItself() {
  auto* view = dynamic_cast<const GameStageView*>(GameStateManager::GetCurrentView());
  return view && view->IsPlayingByItself();
}

engine::Routine UnitFragmentPickupWidget::Wait() {
  constexpr float handComesAfter = 0.2f, reaching = 0.3f, blinking = 1, blink = 0.1f, vanishing = 0.2f;
  for (float left; (left = GameConfig::Get().UnitPickupLifetime - m_Time) > 0; co_await engine::NextFrame()) {
    if (m_Time > handComesAfter && IsPlayingByItself()) {
      Hand->SetActive(true);
      co_await engine::Seconds(reaching);
      OnClick();
      co_return;
    }
    // In the last second it changes every 0.1 seconds: with 0.55 left fmod gives 0.15 and the
    // bubble is at full strength, with 0.45 left it gives 0.05 and the bubble is pale.
    Bubble->SetAlpha(left < blinking && std::fmod(left, 2 * blink) < blink ? 0.4f : 1);
  }
  m_IsCollected = true;  // too late
  TweenScale::Begin(Bubble->Host(), vanishing, engine::Vector3(0));
  co_await engine::Seconds(vanishing);
  Destroy(Host());
}

void UnitFragmentPickupWidget::OnClick() {
  if (m_IsCollected) return;
  m_IsCollected = true;
  // Otherwise Wait would go on setting the bubble's alpha while Collect plays.
  StopAllRoutines();
  StageManager::Instance()->PickUp(m_Uuid);
  EventManager::QueueEvent(PickupCollectedEvent{PickupType::UnitFragment});
  StartRoutine(Collect());
}

// The bubble bursts, and what was in it flies away.
engine::Routine UnitFragmentPickupWidget::Collect() {
  constexpr float growing = 0.15f, flying = 0.45f;
  engine::PlaySound("reward.lands");
  CompiledVfxFactory::Play("pickup-fragment", Host()->Position());
  // Wait may have been stopped in a pale moment of the blinking.
  Bubble->SetAlpha(1);
  Bubble->SetSpriteName("");
  TweenScale::Begin(Bubble->Host(), growing, engine::Vector3(1.2f));
  co_await engine::Seconds(growing);
  Hand->SetActive(false);
  FlyToTowerBar(flying);
  TweenScale::Begin(Bubble->Host(), flying, engine::Vector3(0.4f));
  co_await engine::Seconds(flying);
  Destroy(Host());
}

// To where the battle's camera sees it.
void UnitFragmentPickupWidget::FlyToTowerBar(float seconds) {
  auto* view = dynamic_cast<GameStageView*>(GameStateManager::GetCurrentView());
  const engine::Camera* camera = ScreenUtils::ParallaxCamera();
  // Without a flight the bubble just shrinks where it is, as Collect goes on.
  if (!view || !camera) return;
  engine::Vector3 bar = ScreenUtils::GetUIScreenPosition(view->PlayerTowerBar->Host()->Position());
  engine::Vector3 place = camera->ScreenToWorld({bar.x, bar.y, 0});
  // The end given here is only a filler: both ends are set below, in world space.
  auto* flight = engine::TweenPosition::Begin(Host(), seconds, Host()->LocalPosition());
  flight->IsWorldSpace = true;
  flight->From = Host()->Position();
  flight->To = {place.x, place.y, 0};
  flight->Easing = engine::Easing::CubicIn;
}

bool UnitFragmentPickupWidget::IsAnyLeft() {
  auto pickups = engine::World::FindAll<UnitFragmentPickupWidget>();
  // m_IsCollected isn't asked, so one that is still flying off can count too.
  return std::any_of(pickups.begin(), pickups.end(), [](const auto* pickup) { return pickup->IsOn(); });
}

REGISTER(UnitFragmentPickupWidget)

}  // namespace game
