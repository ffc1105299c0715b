#include "battle/actions/UnitAction.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/PlayVfxEvent.h"
#include "engine/core/Class.h"
#include "engine/core/Random.h"
#include "engine/scene/Battle.h"
#include "foundation/EventManager.h"

// What abilities let be seen and heard. They only say so: a battle without a screen goes on in the same way.
namespace game {
namespace {

// --- Effects: CompiledVfx/NAME.json ---

class VfxAction : public AbstractAbilityAction {
 public:
  Float XScale = 1, YScale = 1;  // of its usual size
  Bool AlwaysOnTop;
  Float OverideLifespan = -1;  // seconds; below 0 its own
  // An object that the effect ends with. ApplyPassiveBuff destroys it when its buff is over.
  Store<engine::Ref<engine::SceneObject>> VfxStore;
  FIELDS(AbstractAbilityAction, XScale, YScale, AlwaysOnTop, OverideLifespan, VfxStore)

 protected:
  void Play(PlayVfxEvent event) {
    if (!event.Vfx.empty()) {
      event.Scale = {XScale, YScale};
      event.IsOnTop = AlwaysOnTop;
      event.Seconds = OverideLifespan;
      if (VfxStore.Bound()) {
        event.Owner = engine::SceneObject::Create(
            event.Vfx, event.Carrier ? event.Carrier->Parent() : engine::Battle::Current()->Host());
        VfxStore = event.Owner;
      }
      EventManager::QueueEvent(event);
    }
    Finish();
  }
};

// The rarities of units, from 1 on, may have effects of their own.
std::string ChooseVfx(const std::string& usual, const std::vector<std::string>& byRarity,
                      const UnitInstance* caster) {
  size_t rarity = caster ? static_cast<size_t>(caster->Prototype->Rarity) : 0;
  return rarity >= 1 && rarity <= byRarity.size() ? byRarity[rarity - 1] : usual;
}

// Without a scale mode or an alignment, the effect's own (places.json) count.
class VfxOnUnitAction : public VfxAction {
 public:
  VfxScaleMode ScaleMode = VfxScaleMode::AsUsual;
  VfxAlignment Align = VfxAlignment::AsUsual;
  std::string BoneAlignName;
  Bool AlignBoneRotation, FollowBoneOverTime;
  FIELDS(VfxAction, ScaleMode, Align, BoneAlignName, AlignBoneRotation, FollowBoneOverTime)

 protected:
  void PlayOn(engine::Ref<engine::SceneObject> carrier, PlayVfxEvent event) {
    event.Carrier = std::move(carrier);
    event.ScaleMode = ScaleMode;
    event.Align = Align;
    event.Bone = BoneAlignName;
    event.TurnsWithBone = AlignBoneRotation;
    event.FollowsBone = FollowBoneOverTime;
    Play(std::move(event));
  }
};

// On a unit; or on what carries the machine.
class PlayCompiledVfx : public VfxOnUnitAction {
 public:
  Text CompiledVfx;
  std::vector<std::string> CompiledVfxByRarity;
  Bool PlayOnCaster, PlayLocallyIfNoTarget;
  Bool Attach;  // it moves along
  Bool RandomizeOffset;
  Float XOffset = 0, YOffset = 0;  // up to so much to each side, if it is random
  Bool IgnoreFsmRotation;          // of what carries the machine
  FIELDS(VfxOnUnitAction, CompiledVfx, CompiledVfxByRarity, PlayOnCaster, PlayLocallyIfNoTarget, Attach,
         RandomizeOffset, XOffset, YOffset, IgnoreFsmRotation)

  PlayCompiledVfx() { Attach.SetNone(); }

  void OnEnter() override {
    const UnitInstance* unit = ActorOrTarget(PlayOnCaster);
    if (!unit && !PlayLocallyIfNoTarget) return Finish();
    PlayVfxEvent event{.Vfx = ChooseVfx(CompiledVfx, CompiledVfxByRarity, Actor()), .Offset = Offset()};
    if (!Attach.IsNone()) event.StaysWithCarrier = Attach;
    event.IsUpright = !unit && IgnoreFsmRotation;
    PlayOn(unit ? unit->SkeletonPoolRef : engine::Ref(Owner()), std::move(event));
  }

 private:
  engine::Vector2 Offset() const {
    if (!RandomizeOffset) return {XOffset, YOffset};
    engine::Random& random = engine::Random::Shared();
    const float x = random.Range(-XOffset, XOffset);
    return {x, random.Range(-YOffset, YOffset)};
  }
};
REGISTER(PlayCompiledVfx)

class PlayCompiledVfxAt : public VfxAction {
 public:
  Text CompiledVfx;
  std::vector<std::string> CompiledVfxByRarity;
  Float XPosition = 0, HeightOffset = 0;  // above the road
  FIELDS(VfxAction, CompiledVfx, CompiledVfxByRarity, XPosition, HeightOffset)

  void OnEnter() override {
    constexpr float road = -1.8f;
    Play({.Vfx = ChooseVfx(CompiledVfx, CompiledVfxByRarity, Actor()),
          .Place = {XPosition, road + HeightOffset}});
  }
};
REGISTER(PlayCompiledVfxAt)

class ShowRacialDeath : public VfxOnUnitAction {
 public:
  void OnEnter() override {
    const UnitInstance* actor = Actor();
    if (!actor) return Finish();
    PlayOn(actor->SkeletonPoolRef, {.Vfx = "OnDeath_" + engine::NameOf(actor->Prototype->Race)});
  }
};
REGISTER(ShowRacialDeath)

class FlashUnitColor : public AbstractAbilityAction {
 public:
  engine::Color FlashColor;
  Float FlashTime = 0;
  Bool ApplyToCaster;
  FIELDS(AbstractAbilityAction, FlashColor, FlashTime, ApplyToCaster)

  void OnEnter() override {
    if (UnitInstance* unit = ActorOrTarget(ApplyToCaster))
      EventManager::QueueEvent(FlashUnitEvent{unit, FlashColor, std::max(FlashTime.Get(), 0.f)});
    Finish();
  }
};
REGISTER(FlashUnitColor)

// Less, the farther away it is.
class ShakeCameraAction : public AbstractAbilityAction {
 public:
  Float Duration = 1, Intensity = 0.5f, Period = 0.01f;
  Float FallOffStartAt = 9.6f, FallOffWidth = 9.6f;
  FIELDS(AbstractAbilityAction, Duration, Intensity, Period, FallOffStartAt, FallOffWidth)

  void OnEnter() override {
    EventManager::QueueEvent(
        ShakeCameraEvent{Owner()->Position().x, Duration, Intensity, Period, FallOffStartAt, FallOffWidth});
    Finish();
  }
};
REGISTER(ShakeCameraAction)

// --- Sounds: the style names them ---

class PlaySFX : public AbstractAbilityAction {
 public:
  Text Sound;
  Float Decibels = 0, Delay = 0;  // more or less than recorded; seconds
  Bool ScaledDelay = true;        // of the game's time, else of real time
  Bool EmitFromCaster = true;
  SceneObjectParameter SfxTargetOverride;  // from where it sounds, in place of a unit
  FIELDS(AbstractAbilityAction, Sound, Decibels, Delay, ScaledDelay, EmitFromCaster, SfxTargetOverride)

  void OnEnter() override {
    EventManager::QueueEvent(BattleSoundEvent{Sound, Source(), Decibels, Delay, !ScaledDelay});
    Finish();
  }

 private:
  engine::SceneObject* Source() {
    if (engine::SceneObject* other = SfxTargetOverride.Get()) return other;
    const UnitInstance* unit = ActorOrTarget(EmitFromCaster);
    return unit ? unit->View() : Owner();
  }
};
REGISTER(PlaySFX)

}  // namespace
}  // namespace game
