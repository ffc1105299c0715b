/*
 * Turns what happens in the battle into things to see and hear. While it is enabled it listens to
 * applied damage and to battle events, and each handler starts effects, flashes, gestures, sounds
 * or texts on the figure concerned. Damage goes from OnDamage, which filters it, to ShowBlow,
 * which does the showing. Effects that belong to a buff or to something an ability has left are
 * kept in m_OwnedEffects, and OnLateUpdate ends them once the owner is gone. The wear of the
 * towers is not told by an event but looked up each frame.
 */
#include "battle/view/BattleEffects.h"

#include "battle/actions/ActiveBuff.h"
#include "battle/sim/Stage.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/factory/UnitFactory.h"
#include "battle/sim/factory/UnitViewData.h"
#include "battle/sim/unit/SkeletonUtils.h"
#include "battle/view/AbstractPickupWidget.h"
#include "battle/view/CameraShake.h"
#include "battle/view/CompiledVfx.h"
#include "battle/view/CompiledVfxFactory.h"
#include "battle/view/DamageNumbers.h"
#include "battle/view/FigureGesture.h"
#include "battle/view/FigureSounds.h"
#include "battle/view/FloatingTextManager.h"
#include "battle/view/FoleyImpactData.h"
#include "battle/view/HitReaction.h"
#include "battle/view/InGameHpBar.h"
#include "battle/view/UnitHitFlasher.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/io/Resources.h"
#include "engine/pool/ObjectPool.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "foundation/EventManager.h"
#include "foundation/ScreenUtils.h"
#include "settings/CheatsData.h"
#include "settings/SettingUtil.h"

namespace game {

namespace {

// Damage can come without an attacker, and then it counts as small. Heroes and towers both count
// as large.
bool IsLarge(const UnitInstance* unit) {
  return unit && unit->Prototype->UnitType != UnitType::Unit;
}

// Without a unit or its view data the tag is Unknown, so callers needn't check the attacker first.
AttackTag WeaponOf(const UnitInstance* unit) {
  const UnitViewData* view = unit ? UnitFactory::GetViewData(*unit->Prototype) : nullptr;
  return view ? view->AttackTag : AttackTag::Unknown;
}

MaterialTag MaterialOf(const UnitInstance& unit) {
  const UnitViewData* view = UnitFactory::GetViewData(*unit.Prototype);
  return view ? view->MaterialTag : MaterialTag::Unknown;
}

FoleyImpactData::Sounds SoundsOf(const DamageInstance& blow) {
  auto* foleys = engine::Resources::Find<engine::SceneObject>("AudioWells/Foleys/ImpactFoleys");
  // No foleys mean an empty set of sounds; Hit is still called with it.
  if (!foleys) return {};
  return foleys->Get<FoleyImpactData>()->FindFoley(WeaponOf(blow.Attacker), MaterialOf(*blow.Target),
                                                   blow.IsCritical);
}

// The first match wins, so the order is the ranking: a critical blow on a tower gives
// hit-critical, and fire on a tower gives hit-stone. The target's material matters at the end, for
// large attackers that use neither fire nor magic.
const char* EffectOf(const DamageInstance& damage, const DamageResult& result) {
  if (result.IsCritical) return "hit-critical";
  if (damage.Target->Prototype->UnitType == UnitType::Tower) return "hit-stone";
  if (WeaponOf(damage.Attacker) == AttackTag::Fire) return "hit-fire";
  if (damage.Type == DamageType::magic) return "hit-magic";
  if (!IsLarge(damage.Attacker)) return "hit-light";
  return MaterialOf(*damage.Target) == MaterialTag::Wood ? "hit-wood" : "hit-heavy";
}

// Bends a figure that was hit. One that attacks goes on undisturbed, unless a hero has hit it.
void Bend(const UnitInstance& unit, bool isHeros) {
  bool isFree =
      unit.SkeletonAnim && (isHeros || SkeletonUtils::IsCurrentAnimation(AnimationType::Idle, unit));
  // The figure may have died from this very blow, and then it is left to its death.
  if (isFree && unit.IsAliveAndViewable())
    unit.SkeletonPoolRef->GetOrAdd<FigureGesture>()->Play("Knockback_01");
}

// A tower shows how much it has taken, and is whole again when the player buys another try.
void ShowWear(const UnitInstance* tower) {
  if (!tower || !tower->IsAliveAndViewable() || !tower->SkeletonAnim) return;
  engine::SkeletonRenderer* renderer = tower->SkeletonAnim->Renderer();
  static const std::string Looks[] = {"default", "cracked", "breaking"};
  if (std::ranges::count(Looks, renderer->Skin()) == 0) return;  // somebody in clothes stands in its place
  float life = tower->LifeAsPercent();
  // A life of 0.5 gives cracked and 0.2 gives breaking; exactly a third is still cracked, and
  // exactly two thirds is still default.
  const std::string& look = Looks[life < 1 / 3.f ? 2 : life < 2 / 3.f ? 1 : 0];
  // This runs each frame, so the comparison with the present skin lets the effect play once per
  // change. Going back to default, as after a revival, shows no effect, and neither does a skin
  // that can't be set.
  if (renderer->Skin() != look && renderer->SetSkin(look) && look != Looks[0])
    CompiledVfxFactory::PlayOn(tower->SkeletonPoolRef, "tower-" + look);
}

void ShakeCamera(float duration = 10 / 60.f, float intensity = 0.35f, float period = 0.08f) {
  engine::Camera* camera = ScreenUtils::ParallaxCamera();
  if (auto* shake = camera ? camera->Find<CameraShake>() : nullptr) shake->Shake(duration, intensity, period);
}

// The event is taken by value, because the routine goes on after the handler has returned and a
// reference would then be dangling.
engine::Routine PlayLater(BattleSoundEvent event) {
  if (event.IsDelayInRealTime)
    co_await engine::RealSeconds(event.Delay);
  else
    co_await engine::Seconds(event.Delay);
  engine::PlaySound(event.Sound, event.Source, event.Decibels);
}

}  // namespace

void BattleEffects::OnEnable() {
  // The setting is read here once, so a change by the player counts from the next time this is
  // enabled.
  m_HasTexts = SettingUtil::GetShowDamageText();
  DamageUtils::OnApplied() += engine::Bind<&BattleEffects::OnDamage>(this);
  EventManager::AddListener<&BattleEffects::OnUnitSpawned>(this);
  EventManager::AddListener<&BattleEffects::OnUnitDead>(this);
  EventManager::AddListener<&BattleEffects::OnUnitResisted>(this);
  EventManager::AddListener<&BattleEffects::OnSpawnPickup>(this);
  EventManager::AddListener<&BattleEffects::OnPlayBuffVfx>(this);
  EventManager::AddListener<&BattleEffects::OnPlayVfx>(this);
  EventManager::AddListener<&BattleEffects::OnFlashUnit>(this);
  EventManager::AddListener<&BattleEffects::OnShakeCamera>(this);
  EventManager::AddListener<&BattleEffects::OnSound>(this);
}

// Mirrors OnEnable one to one. A handler added there must be removed here too, or it would be
// called on an object that is switched off or gone.
void BattleEffects::OnDisable() {
  DamageUtils::OnApplied() -= engine::Bind<&BattleEffects::OnDamage>(this);
  EventManager::RemoveListener<&BattleEffects::OnUnitSpawned>(this);
  EventManager::RemoveListener<&BattleEffects::OnUnitDead>(this);
  EventManager::RemoveListener<&BattleEffects::OnUnitResisted>(this);
  EventManager::RemoveListener<&BattleEffects::OnSpawnPickup>(this);
  EventManager::RemoveListener<&BattleEffects::OnPlayBuffVfx>(this);
  EventManager::RemoveListener<&BattleEffects::OnPlayVfx>(this);
  EventManager::RemoveListener<&BattleEffects::OnFlashUnit>(this);
  EventManager::RemoveListener<&BattleEffects::OnShakeCamera>(this);
  EventManager::RemoveListener<&BattleEffects::OnSound>(this);
}

void BattleEffects::OnDamage(const DamageInstance& damage, const DamageResult& result) {
  const UnitInstance* target = damage.Target;
  // The damage may arrive when the target has no figure any more, and all that follows hangs on
  // one.
  if (!target || !target->View() || !target->SkeletonPoolRef) return;
  if (result.Reflected > 0)
    FloatingTextManager::Float("BattleUI/Refelt", DamageNumbers::AboveHead(*target), TextType::Text);
  // Done is rounded first, so a blow of 0.4 shows nothing. Damage over time and reflected damage
  // do hurt, but they aren't strokes of a weapon, so they cause no flash, recoil or impact sound.
  if (engine::RoundToInt(result.Done) > 0 && !damage.IsOverTime && !damage.IsReflected)
    ShowBlow(damage, result);
}

void BattleEffects::ShowBlow(const DamageInstance& damage, const DamageResult& result) {
  engine::SceneObject* figure = damage.Target->SkeletonPoolRef;
  const bool isTower = damage.Target->Prototype->UnitType == UnitType::Tower;
  // Towers flash weakly, as many units hit them at once.
  const float flash = isTower ? 0.25f : 1;
  figure->GetOrAdd<UnitHitFlasher>()->PushColor({flash, flash, flash}, 2 / 60.f);
  CompiledVfxFactory::PlayOn(figure, EffectOf(damage, result));
  // The attacker can be missing, or have lost its figure before its blow lands. The target's side
  // is shown all the same.
  engine::SceneObject* attacker = damage.Attacker ? damage.Attacker->SkeletonPoolRef.Get() : nullptr;
  bool isHeros = IsLarge(damage.Attacker);
  // A large attacker holds for 5/60 of a second and a small one for 2/60. Attacker and target get
  // the same time, so that both stop together, except that a tower isn't held.
  float hold = (isHeros ? 5 : 2) / 60.f;
  if (attacker) attacker->GetOrAdd<HitReaction>()->Strike(hold);
  const float recoil = isTower ? 0.05f : isHeros ? 0.5f : 0.15f;
  // The minus sends the target against its own Direction: by 0.5 when a large attacker hits it, by
  // 0.15 when a small one does, and a tower by 0.05 whoever hits it.
  figure->GetOrAdd<HitReaction>()->Recoil(isTower ? 0 : hold, -recoil * damage.Target->Direction());
  Bend(*damage.Target, isHeros);
  auto *weapon = attacker ? attacker->Find<FigureSounds>() : nullptr, *victim = figure->Find<FigureSounds>();
  constexpr float criticalIsLouder = 4;
  // The sound needs both sides, the weapon that hits and the body that is hit; if either figure
  // has no FigureSounds, the blow is silent. A critical one is passed on with 4 more.
  if (weapon && victim) weapon->Hit(*victim, SoundsOf(damage), result.IsCritical ? criticalIsLouder : 0);
  // Here a hero is meant strictly: isHeros above is true for a tower as well, and a tower's shots
  // don't shake the picture.
  if (damage.Attacker && damage.Attacker->Prototype->UnitType == UnitType::Hero) ShakeCamera();
}

void BattleEffects::OnUnitSpawned(const UnitSpawnedEvent& event) {
  UnitInstance* unit = event.Unit;
  // Towers get neither a bar nor a spawn effect here; they take part further down, when one of
  // their units arrives.
  if (!unit || !unit->View() || unit->Prototype->UnitType == UnitType::Tower) return;
  // The figure's sounds must know the ground of the current stage, so it is handed over as soon as
  // the unit appears.
  if (auto* sounds = unit->SkeletonPoolRef->Find<FigureSounds>())
    sounds->Ground = StageManager::Instance()->CurrentStage->Ground;
  // The bars come from a pool on this object and are bound to their unit anew by Init.
  if (SettingUtil::GetShowHPBarsAboveUnits())
    Get<engine::ObjectPool>()->Spawn(UnitBar, Host())->Get<InGameHpBar>()->Init(unit);
  // The tower of the unit's army makes the gesture too, as if it sent the unit out. Either may
  // lack a figure.
  for (const UnitInstance* arriving : {unit, unit->Army()->TowerUnit()})
    if (arriving && arriving->SkeletonPoolRef)
      arriving->SkeletonPoolRef->GetOrAdd<FigureGesture>()->Play("Spawn_01");
  CompiledVfxFactory::PlayOn(unit->SkeletonPoolRef, unit->Army()->IsPlayer ? "spawn-own" : "spawn-enemy");
}

void BattleEffects::OnUnitDead(const UnitDeadEvent& event) {
  const UnitInstance* unit = event.Unit;
  if (!unit || !unit->SkeletonPoolRef) return;
  bool isTower = unit->Prototype->UnitType == UnitType::Tower;
  // A gesture still under way is stopped before the death is shown. Find is used, since a figure
  // that never had one needs none added now.
  if (auto* gesture = unit->SkeletonPoolRef->Find<FigureGesture>()) gesture->Stop();
  // For the other units the name is built from the race, in the same way as in
  // CompiledVfxFactory::GetDeathTemplate, so each race needs an effect called OnDeath_ and its
  // name.
  CompiledVfxFactory::PlayOn(unit->SkeletonPoolRef,
                             isTower ? "tower-fall" : "OnDeath_" + engine::NameOf(unit->Prototype->Race));
  if (isTower) unit->SkeletonPoolRef->GetOrAdd<UnitHitFlasher>()->PushColor({1, 1, 1}, 2 / 60.f);
}

void BattleEffects::OnUnitResisted(const UnitResistedEvent& event) {
  if (m_HasTexts && event.Unit && event.Unit->View())
    FloatingTextManager::Float("BattleUI/Resist", DamageNumbers::AboveHead(*event.Unit), TextType::Text);
}

void BattleEffects::OnSpawnPickup(const SpawnPickupEvent& event) {
  // Other types of pickup show nothing here.
  if (event.Type == PickupType::UnitFragment)
    engine::Instantiate(Pickup.Get(), Host())->Get<UnitFragmentPickupWidget>()->Init(event);
}

// --- States: they are seen as long as their buff lasts ---

void BattleEffects::OnPlayBuffVfx(const PlayBuffVfxEvent& event) {
  // The buff can be over by the time its event is handled, and then nothing is started.
  if (event.Buff->IsDestroyed()) return;
  const UnitInstance* unit = event.Buff->EffectedUnit();
  // The effect is listed with its buff as owner, so nobody has to end it by hand.
  if (unit && unit->SkeletonPoolRef)
    m_OwnedEffects.push_back(
        {event.Buff, CompiledVfxFactory::PlayOn(unit->SkeletonPoolRef, event.Buff->AttachedVfx)});
}

void BattleEffects::OnLateUpdate() {
  // Life can go up as well as down, so the look is compared afresh each frame. An army may not be
  // there yet.
  for (const auto& army : {StageManager::Instance()->PlayerArmy, StageManager::Instance()->EnemyArmy})
    if (army) ShowWear(army->TowerUnit());
  // An entry stays while owner and effect both exist. If the owner is gone, the effect is ended
  // early; if the effect has run out by itself, just the entry is dropped.
  std::erase_if(m_OwnedEffects, [](const OwnedEffect& shown) {
    if (shown.Owner && shown.Effect) return false;
    if (shown.Effect) shown.Effect->End();
    return true;
  });
}

// --- What abilities ask for ---

void BattleEffects::OnPlayVfx(const PlayVfxEvent& event) {
  // This switch stops what abilities ask for. Sparks of blows, spawns and deaths go straight to
  // the factory and are still shown.
  if (CheatsData::IsOn(CheatFlag::DisableVfx)) return;
  // A carrier that was named but is gone cancels the effect. Without this test Play would take it
  // for one without a carrier and put it at event.Place.
  if (event.Carrier.IsSet() && !event.Carrier) return;
  CompiledVfx* effect = CompiledVfxFactory::Play(event);
  // An effect without an owner isn't listed and lives out its own time.
  if (event.Owner.IsSet()) m_OwnedEffects.push_back({event.Owner, effect});
}

void BattleEffects::OnFlashUnit(const FlashUnitEvent& event) {
  if (event.Unit && event.Unit->SkeletonPoolRef)
    event.Unit->SkeletonPoolRef->GetOrAdd<UnitHitFlasher>()->PushColor(event.Color, event.Seconds);
}

void BattleEffects::OnShakeCamera(const ShakeCameraEvent& event) {
  float beyond = std::abs(event.X - ScreenUtils::GetCenterX()) - event.FallOffStartAt;
  // Up to FallOffStartAt from the middle of the picture the shake is full, then it fades evenly.
  // With a start of 2 and a width of 4, something 5 away is 3 beyond, so a quarter of the
  // intensity is left; past 6 there is no shake.
  if (beyond <= event.FallOffWidth)
    ShakeCamera(event.Duration, event.Intensity * (1 - std::max(beyond, 0.f) / event.FallOffWidth),
                event.Period);
}

void BattleEffects::OnSound(const BattleSoundEvent& event) {
  StartRoutine(PlayLater(event));
}

REGISTER(BattleEffects)

}  // namespace game
