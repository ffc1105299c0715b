/*
 * Runs a pickup from the moment it pops up until it is taken or fades away. Init throws it upwards
 * and starts Wait, which counts down its lifetime while OnUpdate lets it drift. A tap, or Wait
 * itself for a pickup that is taken automatically, leads to OnClick, which credits the pickup and
 * hands over to Collect for the burst and the flight. m_IsCollected is shared by all of them and
 * marks the end of the waiting, whether it was taken or came too late. The subclasses supply the
 * type, icon, sound, text and destination.
 */
#include "battle/view/AbstractPickupWidget.h"

#include "battle/screen/GameStageView.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/view/CompiledVfxFactory.h"
#include "battle/view/FloatingTextManager.h"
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
#include "model/PrivilegeData.h"

namespace game {

using engine::SceneObject;
using engine::TweenScale;

// Unit and UnitFragment have no case of their own and share the default.
static float LifetimeOf(PickupType type) {
  const auto& settings = GameConfig::Get();
  switch (type) {
    case PickupType::Mana:
      return settings.ManaPickupLifetime;
    case PickupType::Frenzy:
      return settings.FrenzyPickupLifetime;
    case PickupType::Charm:
      return settings.CharmPickupLifetime;
    case PickupType::Repulse:
      return settings.RepulsePickupLifetime;
    case PickupType::Freeze:
      return settings.FreezePickupLifetime;
    case PickupType::Gold:
      return settings.GoldPickupLifetime;
    case PickupType::TimeBonus:
      return settings.TimePickupLifetime;
    case PickupType::ScoreMult:
      return settings.ScorePickupLifetime;
    default:
      return settings.UnitPickupLifetime;
  }
}

// Subclasses set their icons first and then call this, as it starts the countdown.
void AbstractPickupWidget::Init(const SpawnPickupEvent& event) {
  m_Uuid = event.Uuid;
  Host()->SetPosition(event.Position);
  engine::Random& random = engine::Random::Shared();
  float angle = glm::radians(random.Range(MinAngle, MaxAngle));
  // The angle is measured from straight up, hence sine for x and cosine for y: 0 degrees gives (0,
  // 1), and 45 gives about (0.71, 0.71), up and to the right.
  m_Velocity = engine::Vector3(std::sin(angle), std::cos(angle), 0) * random.Range(MinVelocity, MaxVelocity);
  auto* pop = TweenScale::Begin(Bubble->Host(), 0.3f, engine::Vector3(1));
  pop->From = engine::Vector3(0.1f);
  pop->Easing = engine::Easing::BackOut;
  StartRoutine(Wait());
}

void AbstractPickupWidget::OnUpdate() {
  // From here on the drift must not pull against the flight of FlyToPlayer.
  if (m_IsCollected) return;
  float seconds = engine::Clock::FrameTime();
  m_Time += seconds;
  Host()->Move(m_Velocity * seconds);
  // With a friction of 0.2, a frame of 0.05 seconds leaves 99 % of the speed. The floor of 0 keeps
  // a very long frame from turning the motion round.
  m_Velocity *= std::max(1 - FrictionK * seconds, 0.f);
  constexpr float height = 8, pace = 3;
  // Only the bubble bobs, 8 units up and down about every 2.1 seconds; the path of the host stays
  // smooth.
  Bubble->Host()->SetLocalPosition({0, height * std::sin(m_Time * pace), 0});
}

// Checks once a frame, so a change in IsAutoPicked counts while the pickup is still waiting. The
// age comes from m_Time, which OnUpdate advances.
engine::Routine AbstractPickupWidget::Wait() {
  constexpr float handComesAfter = 0.2f, reaching = 0.3f, blinking = 1, blink = 0.1f, vanishing = 0.2f;
  // PickupType() calls the virtual method here; it does not make a default value of the enum.
  for (float left; (left = LifetimeOf(PickupType()) - m_Time) > 0; co_await engine::NextFrame()) {
    if (m_Time > handComesAfter && IsAutoPicked()) {
      if (Hand) Hand->SetActive(true);
      // A tap by the player in this pause stops the routine through OnClick, so the pickup is not
      // taken twice.
      co_await engine::Seconds(reaching);
      OnClick();
      co_return;
    }
    // Blinks in the last second: with 0.95 seconds left the remainder is 0.15 and the bubble is
    // opaque, with 0.85 it is 0.05 and the bubble is dim.
    Bubble->SetAlpha(left < blinking && std::fmod(left, 2 * blink) < blink ? 0.4f : 1);
  }
  // Taps are refused while it shrinks.
  m_IsCollected = true;  // too late
  TweenScale::Begin(Bubble->Host(), vanishing, engine::Vector3(0));
  co_await engine::Seconds(vanishing);
  Destroy(Host());
}

// Credits the pickup at once, not when it lands. Wait has to be stopped first, or it could let the
// pickup expire and destroy it in mid-flight; Collect has to start after that, or it would be
// stopped as well.
void AbstractPickupWidget::OnClick() {
  if (m_IsCollected) return;
  m_IsCollected = true;
  StopAllRoutines();
  StageManager::Instance()->PickUp(PickupType(), m_Uuid);
  EventManager::QueueEvent(PickupCollectedEvent{PickupType()});
  StartRoutine(Collect());
}

// The bubble bursts, and what was in it flies away.
engine::Routine AbstractPickupWidget::Collect() {
  constexpr float growing = 0.15f, flying = 0.45f;
  engine::PlaySound("reward.lands");
  engine::PlaySound(OwnSound());
  CompiledVfxFactory::Play(Burst(), Host()->Position());
  if (std::string text = GainText(); !text.empty())
    FloatingTextManager::Float(text, Host()->Position(), TextType::Gained);
  // The tap may have come while the blinking had the bubble at 0.4.
  Bubble->SetAlpha(1);
  Bubble->SetSpriteName("");
  TweenScale::Begin(Bubble->Host(), growing, engine::Vector3(1.2f));
  co_await engine::Seconds(growing);
  if (Hand) Hand->SetActive(false);
  // Flight and shrinking run side by side for the same 0.45 seconds; without a destination the
  // pickup just shrinks where it is.
  FlyToPlayer(flying);
  TweenScale::Begin(Bubble->Host(), flying, engine::Vector3(0.4f));
  co_await engine::Seconds(flying);
  Destroy(Host());
}

// To where the battle's camera sees that part of the screen.
void AbstractPickupWidget::FlyToPlayer(float seconds) {
  auto* view = dynamic_cast<GameStageView*>(GameStateManager::GetCurrentView());
  const engine::Camera* camera = ScreenUtils::ParallaxCamera();
  const SceneObject* destination = view ? Destination(*view) : nullptr;
  if (!destination || !camera) return;
  // The destination lies in the space of the UI, the pickup in that of the battle, so the place
  // goes through screen coordinates. It is worked out once: a camera that moves later does not
  // bend the flight.
  engine::Vector3 goal = ScreenUtils::GetUIScreenPosition(destination->Position());
  engine::Vector3 place = camera->ScreenToWorld({goal.x, goal.y, 0});
  auto* flight = engine::TweenPosition::Begin(Host(), seconds, Host()->LocalPosition());
  // From and To are world positions, so they replace the local one given to Begin.
  flight->IsWorldSpace = true;
  flight->From = Host()->Position();
  flight->To = {place.x, place.y, 0};
  flight->Easing = engine::Easing::CubicIn;
}

// Also counts those that came too late and are still shrinking, as they exist until their host is
// destroyed.
bool AbstractPickupWidget::IsAnyLeft() {
  auto pickups = engine::World::FindAll<AbstractPickupWidget>();
  return std::any_of(pickups.begin(), pickups.end(), [](const auto* pickup) { return pickup->IsOn(); });
}

// --- What there is to pick up ---

void UnitFragmentPickupWidget::Init(const SpawnPickupEvent& event) {
  const ItemPrototype& splinter = ItemDatas[event.PieceId];
  // At most one of the three effects is on; a quality outside 2 to 4 shows none.
  Icon->SetSpriteName(splinter.Icon);
  Q2Vfx->SetActive(splinter.Quality == 2);
  Q3Vfx->SetActive(splinter.Quality == 3);
  Q4Vfx->SetActive(splinter.Quality == 4);
  AbstractPickupWidget::Init(event);
}

bool UnitFragmentPickupWidget::IsAutoPicked() const {
  return IsAutoPick || PrivilegeData::MayPlayByItself();
}

SceneObject* UnitFragmentPickupWidget::Destination(const GameStageView& screen) const {
  return screen.PlayerTowerBar->Host();
}

REGISTER(UnitFragmentPickupWidget)

namespace {

// Fixes the type at compile time, which in turn selects the lifetime and what StageManager
// credits. Kinds that need nothing more, such as Charm, have an empty body.
template <PickupType Type>
class PickupWidgetOf : public AbstractPickupWidget {
 public:
  // The return type is qualified because the method has the same name as the enum.
  game::PickupType PickupType() const override { return Type; }
};

class ManaPickupWidget final : public PickupWidgetOf<PickupType::Mana> {
  SceneObject* Destination(const GameStageView& screen) const override {
    // The path must match the tree of the battle screen.
    return screen.Host()->Find("LowerPart/ManaBar");
  }
  std::string GainText() const override { return "+" + std::to_string(GameConfig::Get().ManaPickupValue); }
};
class GoldPickupWidget final : public PickupWidgetOf<PickupType::Gold> {
  std::string GainText() const override {
    // Asked for in Collect, thus after PickUp has already run.
    return "+" + std::to_string(StageManager::Instance()->GoldPickupValue());
  }
};
class TimePickupWidget final : public PickupWidgetOf<PickupType::TimeBonus> {
  SceneObject* Destination(const GameStageView& screen) const override {
    return screen.Host()->Find("UpperPart/Objectives/TimerLabel");
  }
};
class ScorePickupWidget final : public PickupWidgetOf<PickupType::ScoreMult> {
  SceneObject* Destination(const GameStageView& screen) const override {
    return screen.Host()->Find("UpperPart/Objectives/ProgressPlate");
  }
};
// Shows whose card it is.
class UnitPickupWidget final : public PickupWidgetOf<PickupType::Unit> {
 public:
  engine::Ref<engine::ui::Sprite> Icon;
  FIELDS(AbstractPickupWidget, Icon)

  void Init(const SpawnPickupEvent& event) override {
    // Without a unit the icon stays as it was set up.
    if (event.Unit) Icon->SetSpriteName(event.Unit->HeadIcon);
    AbstractPickupWidget::Init(event);
  }
};
class FrenzyPickupWidget final : public PickupWidgetOf<PickupType::Frenzy> {
 public:
  std::string FrenzyPickupSFX;
  FIELDS(AbstractPickupWidget, FrenzyPickupSFX)

 protected:
  // Played on top of the common sound in Collect.
  std::string OwnSound() const override { return FrenzyPickupSFX; }
};
class CharmPickupWidget final : public PickupWidgetOf<PickupType::Charm> {};
class RepulsePickupWidget final : public PickupWidgetOf<PickupType::Repulse> {
 public:
  std::string RepulsePickupSFX;
  FIELDS(AbstractPickupWidget, RepulsePickupSFX)

 protected:
  std::string OwnSound() const override { return RepulsePickupSFX; }
};
class FreezePickupWidget final : public PickupWidgetOf<PickupType::Freeze> {};

// The classes above sit in an unnamed namespace, so other sources cannot refer to them directly.
REGISTER(ManaPickupWidget)
REGISTER(GoldPickupWidget)
REGISTER(TimePickupWidget)
REGISTER(ScorePickupWidget)
REGISTER(UnitPickupWidget)
REGISTER(FrenzyPickupWidget)
REGISTER(CharmPickupWidget)
REGISTER(RepulsePickupWidget)
REGISTER(FreezePickupWidget)

}  // namespace

}  // namespace game
