#pragma once

#include "engine/scene/SceneObject.h"

namespace game {

class ActiveBuff;
class CompiledVfx;
class UnitInstance;
struct BattleSoundEvent;
struct PlayBuffVfxEvent;
struct DamageInstance;
struct DamageResult;
struct FlashUnitEvent;
struct PlayVfxEvent;
struct ShakeCameraEvent;
struct SpawnPickupEvent;
struct UnitDeadEvent;
struct UnitResistedEvent;
struct UnitSpawnedEvent;

// What is seen and heard of the fight, beside the fighters themselves: bars, numbers, sparks, flashes, dust.
// It only looks at the battle.
class BattleEffects final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> UnitBar, Pickup;  // templates
  FIELDS(Component, UnitBar, Pickup)

  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;

 private:
  void OnDamage(const DamageInstance& damage, const DamageResult& result);
  void ShowBlow(const DamageInstance& damage, const DamageResult& result);
  void OnUnitSpawned(const UnitSpawnedEvent& event);
  void OnUnitDead(const UnitDeadEvent& event);
  void OnUnitResisted(const UnitResistedEvent& event);
  void OnSpawnPickup(const SpawnPickupEvent& event);
  void OnPlayBuffVfx(const PlayBuffVfxEvent& event);
  // What abilities ask for.
  void OnPlayVfx(const PlayVfxEvent& event);
  void OnFlashUnit(const FlashUnitEvent& event);
  void OnShakeCamera(const ShakeCameraEvent& event);
  void OnSound(const BattleSoundEvent& event);

  // It ends with its owner: with a buff, or what an ability has left for that.
  struct OwnedEffect {
    engine::Ref<engine::Object> Owner;
    engine::Ref<CompiledVfx> Effect;
  };
  std::vector<OwnedEffect> m_OwnedEffects;
  bool m_HasTexts = true;  // as the player has set it
};

}  // namespace game
