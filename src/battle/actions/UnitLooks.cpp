/*
 * Reads and changes how a unit is shown: its animations, skin, transparency, facing, model and
 * drawing order. Most actions do their work on entering and finish; GetNumSkeletonHits waits for
 * its actor, and SetUnitFlip can keep running. Pausing is shared through the unit's animation time
 * scale, which FreezeAnimation sets to 0, IsAnimPaused asks about, and ResumePausedAnim and
 * EnableTarget clear. Changes aren't taken back when an action ends, so a machine needs the
 * opposite action for that.
 */
#include "battle/actions/UnitAction.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/factory/UnitFactory.h"
#include "battle/sim/unit/SkeletonUtils.h"
#include "engine/core/Class.h"
#include "engine/draw/Layers.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "foundation/LoggerHelper.h"

// How a unit's model plays, looks, and lies among the others.
namespace game {
namespace {

// --- Its animations ---

class GetAnimationLength : public AbstractUnitAction {
 public:
  Store<float> FloatStore;
  AnimationType Type = AnimationType::Attack;
  FIELDS(AbstractUnitAction, FloatStore, Type)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    const auto* animation =
        actor && actor->SkeletonAnim
            ? actor->SkeletonAnim->Skeleton()->Data().FindAnimation(SkeletonUtils::GetAnimName(Type))
            : nullptr;
    // A missing actor, skeleton or animation gives a short length instead of 0, so whatever waits
    // for it or divides by it still gets a positive number.
    FloatStore = animation ? animation->Duration : 0.01f;
    Finish();
  }
};
REGISTER(GetAnimationLength)

class GetNumSkeletonHits : public AbstractUnitAction {
 public:
  AnimationType Anim = AnimationType::Attack;
  Text EventName = "AttackContinue";
  Store<int> NumHits;  // at least 1
  FIELDS(AbstractUnitAction, Anim, EventName, NumHits)

  void OnEnter() override { OnUpdate(); }
  void OnUpdate() override {
    UnitInstance* actor = Actor();
    // Not finished yet: without an actor the action tries again on the next update.
    if (!actor) return;
    // An animation without such an event still counts as one hit: 0 becomes 1, while 3 stays 3.
    NumHits = std::max(SkeletonUtils::CountEvents(Anim, *actor, EventName), 1);
    Finish();
  }
};
REGISTER(GetNumSkeletonHits)

class ChangeUnitAnimationModifiers : public AbstractUnitAction {
 public:
  Bool ForceLocomotion;
  Float MoveXScaleMultiplier = 1, PlaybackSpeedMultiplier = 1;
  FIELDS(AbstractUnitAction, ForceLocomotion, MoveXScaleMultiplier, PlaybackSpeedMultiplier)

  void OnEnter() override {
    if (UnitInstance* actor = Actor()) {
      // The three values replace those on the unit and aren't multiplied with them, so the last
      // change counts.
      actor->AnimModifier.ForceLocomotion = ForceLocomotion;
      actor->AnimModifier.MoveXScaleMultiplier = MoveXScaleMultiplier;
      actor->AnimModifier.PlaybackSpeedMultiplier = PlaybackSpeedMultiplier;
    }
    Finish();
  }
};
// Back to what is usual: its defaults.
using ResetUnitAnimationModifiers = ChangeUnitAnimationModifiers;
// Both names stand for the same class. The reset therefore works through the default values of the
// fields, and changing a default changes what a reset does.
REGISTER(ChangeUnitAnimationModifiers)
REGISTER(ResetUnitAnimationModifiers)

class FreezeAnimation : public AbstractUnitAction {
 public:
  Bool EffectCaster, ShouldFreeze = true;
  FIELDS(AbstractUnitAction, EffectCaster, ShouldFreeze)

  void OnEnter() override {
    if (UnitInstance* unit = ActorOrTarget(EffectCaster))
      ShouldFreeze ? unit->SetAnimTimeScale(0) : unit->ClearAnimTimeScale();
    Finish();
  }
};
REGISTER(FreezeAnimation)

class IsAnimPaused : public AbstractAbilityAction {
 public:
  Store<bool> BoolStore;
  Bool UseCaster;
  FIELDS(AbstractAbilityAction, BoolStore, UseCaster)

  void OnEnter() override {
    UnitInstance* unit = ActorOrTarget(UseCaster);
    // A missing unit is reported as not paused.
    BoolStore = unit && unit->IsAnimTimeScalePaused();
    Finish();
  }
};
REGISTER(IsAnimPaused)

void Unfreeze(UnitInstance& unit) {
  // A time scale that doesn't pause the animation is left alone, so a unit that is merely slowed
  // or sped up stays so.
  if (unit.IsAnimTimeScalePaused()) unit.ClearAnimTimeScale();
}

class ResumePausedAnim : public AbstractAbilityAction {
 public:
  Bool UseCaster;
  FIELDS(AbstractAbilityAction, UseCaster)

  void OnEnter() override {
    if (UnitInstance* unit = ActorOrTarget(UseCaster)) Unfreeze(*unit);
    Finish();
  }
};
REGISTER(ResumePausedAnim)

class EnableTarget : public AbstractAbilityAction {
 public:
  void OnEnter() override {
    if (UnitInstance* target = Target()) {
      // Released before the event is sent, so that the logic machine finds the unit no longer
      // paused when it reacts.
      Unfreeze(*target);
      target->SendLogicEvent("ENABLE_UNIT");
    }
    Finish();
  }
};
REGISTER(EnableTarget)

// --- Its look ---

class GetUnitSkin : public AbstractUnitAction {
 public:
  Store<std::string> SkinNameResult;
  FIELDS(AbstractUnitAction, SkinNameResult)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    if (actor && actor->SkeletonAnim) SkinNameResult = actor->SkeletonAnim->Renderer()->Skin();
    Finish();
  }
};
REGISTER(GetUnitSkin)

class SetUnitSkin : public AbstractAbilityAction {
 public:
  Text SkinId;
  FIELDS(AbstractAbilityAction, SkinId)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    // The skin is set inside the condition, after the tests for actor and skeleton. An unknown
    // skin is only logged, and the action finishes all the same.
    if (actor && actor->SkeletonAnim && !actor->SkeletonAnim->Renderer()->SetSkin(SkinId))
      LoggerHelper::Error("skin is null  name ==" + SkinId.Get());
    Finish();
  }
};
REGISTER(SetUnitSkin)

class SetUnitAlpha : public AbstractUnitAction {
 public:
  Float AlphaValue = 1;
  Bool ApplyToCaster = true;
  FIELDS(AbstractUnitAction, AlphaValue, ApplyToCaster)

  void OnEnter() override {
    UnitInstance* unit = ActorOrTarget(ApplyToCaster);
    // Only the transparency of the tint changes; its colour stays as it is.
    if (unit && unit->SkeletonAnim) unit->SkeletonAnim->Skeleton()->Tint.A = AlphaValue;
    Finish();
  }
};
REGISTER(SetUnitAlpha)

class SetUnitFlip : public AbstractAbilityAction {
 public:
  Bool EffectTargetUnit = true;
  Bool FlipOppositeToArmy = true;  // it looks back
  Bool KeepUpdate;
  FIELDS(AbstractAbilityAction, EffectTargetUnit, FlipOppositeToArmy, KeepUpdate)

  void OnEnter() override {
    OnUpdate();
    // Goes on only with KeepUpdate and a unit to turn. After that OnUpdate never finishes the
    // action, so it lasts until the machine leaves the state.
    if (!KeepUpdate || !ActorOrTarget(!EffectTargetUnit)) Finish();
  }
  void OnUpdate() override {
    UnitInstance* unit = ActorOrTarget(!EffectTargetUnit);
    // Towers are never turned. For others the flip is true when the two values differ: with
    // FlipOppositeToArmy, a unit of an army whose Flip is true gets false, and one of an army
    // whose Flip is false gets true.
    if (unit && unit->Prototype->UnitType != UnitType::Tower)
      unit->ForceFlip(FlipOppositeToArmy != unit->Army()->Flip);
  }
};
REGISTER(SetUnitFlip)

// Shows the unit's other model. A unit without one leaves the battle.
class SwapModelForAltVersion : public AbstractAbilityAction {
 public:
  void OnEnter() override {
    UnitInstance* actor = Actor();
    // The actor is fetched and the action finished first, so nothing of this action is used after
    // the model is exchanged or the unit cleaned up.
    Finish();
    if (actor && !UnitFactory::SwapModelForAltVersion(actor)) actor->Cleanup();
  }
};
REGISTER(SwapModelForAltVersion)

// --- Before or behind the others ---

ENUM(UnitLayer, Characters, ParallaxFG, ParallaxBG);
// The names of these values are looked up as names of the engine's layers, so renaming one here
// means renaming the layer too.
class SetUnitLayer : public AbstractUnitAction {
 public:
  UnitLayer Layer = UnitLayer::Characters;
  Bool ApplyToCaster;
  FIELDS(AbstractUnitAction, Layer, ApplyToCaster)

  void OnEnter() override {
    if (UnitInstance* unit = ActorOrTarget(ApplyToCaster))
      unit->View()->SetLayerOfTree(engine::Layers::Number(engine::NameOf(Layer)));
    Finish();
  }
};
REGISTER(SetUnitLayer)

class SetRenderSortingOrder : public AbstractAbilityAction {
 public:
  Int SortingOrder = 3000;
  Bool UseCaster;
  FIELDS(AbstractAbilityAction, SortingOrder, UseCaster)

  void OnEnter() override {
    if (UnitInstance* unit = ActorOrTarget(UseCaster)) unit->SetRendererSortingOrder(SortingOrder);
    Finish();
  }
};
REGISTER(SetRenderSortingOrder)

class GetRenderMinSortingOrder : public AbstractAbilityAction {
 public:
  Store<int> IntStore;
  Bool UseCaster;
  FIELDS(AbstractAbilityAction, IntStore, UseCaster)

  void OnEnter() override {
    UnitInstance* unit = ActorOrTarget(UseCaster);
    // The same number that SetRenderSortingOrder has as its default, so that a missing unit still
    // gives a usable order.
    IntStore = unit ? unit->GetRendererMinSortingOrder() : 3000;
    Finish();
  }
};
REGISTER(GetRenderMinSortingOrder)

class ClearRenderSortingOrder : public AbstractAbilityAction {
 public:
  Bool UseCaster;
  FIELDS(AbstractAbilityAction, UseCaster)

  void OnEnter() override {
    // An order given by SetRenderSortingOrder isn't taken back when its state is left; this action
    // does it.
    if (UnitInstance* unit = ActorOrTarget(UseCaster)) unit->ClearRendererSortingOrder();
    Finish();
  }
};
REGISTER(ClearRenderSortingOrder)

}  // namespace
}  // namespace game
