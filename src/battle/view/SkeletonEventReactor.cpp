#include "battle/view/SkeletonEventReactor.h"

#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/PlayVfxEvent.h"
#include "battle/sim/unit/UnitReference.h"
#include "engine/core/Class.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "foundation/EventManager.h"
#include "foundation/ServiceLocator.h"
#include "foundation/StepRoutineManager.h"

namespace game {

// --- Those who tell ---

void SkeletonEventReactor::OnEnable() {
  Get<engine::SkeletonAnimation>()->OnEvent += engine::Bind<&SkeletonEventReactor::Tell>(this);
  for (const EventTarget& target : EventTargets)
    if (target.Target)
      for (auto* reactor : target.Target->GetAll<AbstractEventReactor>()) reactor->Reset();
}

void SkeletonEventReactor::OnDisable() {
  Get<engine::SkeletonAnimation>()->OnEvent -= engine::Bind<&SkeletonEventReactor::Tell>(this);
}

void SkeletonEventReactor::Tell(const engine::SkeletonEvent& event) {
  for (const EventTarget& target : EventTargets)
    if (target.Event == event.Name && target.Target)
      for (auto* reactor : target.Target->GetAll<AbstractEventReactor>()) reactor->OnSkeletonEvent(event);
}

REGISTER(SkeletonEventReactor)

// --- Those who react ---

void AbstractEventReactor::OnSkeletonEvent(const engine::SkeletonEvent& event) {
  m_Event = event;
  if (engine::Approximately(Delay, 0))
    ReactToEvent();
  else if (Host()->IsActive())
    StartRoutine(ReactLater(this));
  else  // what is hidden reacts too
    ServiceLocator::GetService<IStepRoutineService>()->Process(ReactLater(this));
}

engine::Routine AbstractEventReactor::ReactLater(engine::Ref<AbstractEventReactor> reactor) {
  co_await engine::Seconds(reactor->Delay);
  if (reactor) reactor->ReactToEvent();
}

UnitInstance* AbstractEventReactor::ActingUnit() const {
  auto* reference = Host()->FindInParents<UnitReference>();
  return reference ? reference->ActingUnit.Get() : nullptr;
}

namespace {

// Of one that is for certain rarities only.
class RarityReactor : public AbstractEventReactor {
 public:
  std::vector<bool> AllowRarity;  // from 1 on; what is not named is allowed
  FIELDS(AbstractEventReactor, AllowRarity)

 protected:
  bool IsAllowed() const {
    const UnitInstance* unit = ActingUnit();
    auto rarity = static_cast<size_t>(unit ? unit->Prototype->Rarity : 0);
    return rarity < 1 || rarity > AllowRarity.size() || AllowRarity[rarity - 1];
  }
};

// An effect at its object: CompiledVfx/NAME.json.
class ER_SpawnCompiledVFX final : public RarityReactor {
 public:
  std::string CompiledVfxFile;
  bool Attach = true;  // it moves along with its object, if its kind does
  engine::Vector2 Scale{1};
  float OverideLifespan = -1;  // seconds; below 0 its own
  FIELDS(RarityReactor, CompiledVfxFile, Attach, Scale, OverideLifespan)

 protected:
  void ReactToEvent() override {
    if (!IsAllowed()) return;
    PlayVfxEvent effect{
        .Vfx = CompiledVfxFile, .Seconds = OverideLifespan, .Carrier = Host(), .Scale = Scale};
    if (!Attach) effect.StaysWithCarrier = false;
    EventManager::QueueEvent(effect);
  }
};
REGISTER(ER_SpawnCompiledVFX)

class ER_PlaySFX final : public RarityReactor {
 public:
  std::string Sound;   // the style names it
  float Decibels = 0;  // more or less than recorded
  FIELDS(RarityReactor, Sound, Decibels)

 protected:
  void ReactToEvent() override {
    if (IsAllowed()) EventManager::QueueEvent(BattleSoundEvent{Sound, Host(), Decibels, 0});
  }
};
REGISTER(ER_PlaySFX)

// Shows its object from an event with a number on, until one with 0.
class ER_ToggleSceneObject final : public AbstractEventReactor {
 public:
  bool DefaultActive = false;
  FIELDS(AbstractEventReactor, DefaultActive)

  void Reset() override { Host()->SetActive(DefaultActive); }

 protected:
  void ReactToEvent() override { Host()->SetActive(Event().Int != 0); }
};
REGISTER(ER_ToggleSceneObject)

}  // namespace
}  // namespace game
