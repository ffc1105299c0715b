#include "battle/actions/UnitAction.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleEvents.h"
#include "engine/core/Class.h"
#include "foundation/EventManager.h"

// What abilities let be seen and heard. They only say so: a battle without a screen goes on in the same way.
namespace game {
namespace {

// --- Effects: CompiledVfx/NAME.json ---

class VfxAction : public AbstractAbilityAction {
 public:
  Text CompiledVfx;
  std::vector<std::string> CompiledVfxByRarity;  // others for the rarities of the caster, from 1 on
  Float OverideLifespan = -1;                    // seconds; below 0 its own
  FIELDS(AbstractAbilityAction, CompiledVfx, CompiledVfxByRarity, OverideLifespan)

 protected:
  void Play(PlayVfxEvent event) {
    const UnitInstance* caster = Actor();
    size_t rarity = caster ? static_cast<size_t>(caster->Prototype->Rarity) : 0;
    event.Vfx = rarity >= 1 && rarity <= CompiledVfxByRarity.size() ? CompiledVfxByRarity[rarity - 1]
                                                                    : CompiledVfx.Get();
    event.Seconds = OverideLifespan;
    if (!event.Vfx.empty()) EventManager::QueueEvent(event);
    Finish();
  }
};

// On a unit; or on what carries the machine.
class PlayCompiledVfx : public VfxAction {
 public:
  Bool PlayOnCaster;
  std::string BoneAlignName;  // in place of where it sits usually
  Bool PlayLocallyIfNoTarget;
  FIELDS(VfxAction, PlayOnCaster, BoneAlignName, PlayLocallyIfNoTarget)

  void OnEnter() override {
    const UnitInstance* unit = ActorOrTarget(PlayOnCaster);
    if (unit)
      Play({.Carrier = unit->SkeletonPoolRef, .Bone = BoneAlignName});
    else if (PlayLocallyIfNoTarget)
      Play({.Carrier = Owner()});
    else
      Finish();
  }
};
REGISTER(PlayCompiledVfx)

class PlayCompiledVfxAt : public VfxAction {
 public:
  Float XPosition = 0, HeightOffset = 0;  // above the road
  FIELDS(VfxAction, XPosition, HeightOffset)

  void OnEnter() override {
    constexpr float road = -1.8f;
    Play({.Place = {XPosition, road + HeightOffset}});
  }
};
REGISTER(PlayCompiledVfxAt)

class ShowRacialDeath : public AbstractUnitAction {
 public:
  void OnEnter() override {
    if (const UnitInstance* actor = Actor())
      EventManager::QueueEvent(PlayVfxEvent{.Vfx = "OnDeath_" + engine::NameOf(actor->Prototype->Race),
                                            .Carrier = actor->SkeletonPoolRef});
    Finish();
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
  Bool EmitFromCaster = true;
  FIELDS(AbstractAbilityAction, Sound, Decibels, Delay, EmitFromCaster)

  void OnEnter() override {
    const UnitInstance* unit = ActorOrTarget(EmitFromCaster);
    EventManager::QueueEvent(BattleSoundEvent{Sound, unit ? unit->View() : Owner(), Decibels, Delay});
    Finish();
  }
};
REGISTER(PlaySFX)

}  // namespace
}  // namespace game
