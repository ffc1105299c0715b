#pragma once

#include "engine/scene/SceneObject.h"

namespace game {

class ActiveBuff;
class CompiledVfx;
class UnitInstance;
struct DamageInstance;
struct DamageResult;
struct PlayBuffVfxEvent;
struct PlayVfxEvent;
struct UnitDeadEvent;
struct UnitResistedEvent;
struct UnitSpawnedEvent;

// What is seen and heard of the fight, beside the fighters themselves: bars, numbers, sparks, flashes, dust.
// It only looks at the battle.
class BattleEffects final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> UnitBar;  // template
  FIELDS(Component, UnitBar)

  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;

 private:
  void OnDamage(const DamageInstance& damage, const DamageResult& result);
  void ShowBlow(const DamageInstance& damage, const DamageResult& result);
  void OnUnitSpawned(const UnitSpawnedEvent& event);
  void OnUnitDead(const UnitDeadEvent& event);
  void OnUnitResisted(const UnitResistedEvent& event);
  void OnPlayVfx(const PlayVfxEvent& event);
  void OnPlayBuffVfx(const PlayBuffVfxEvent& event);

  struct BuffEffect {
    engine::Ref<ActiveBuff> Buff;
    engine::Ref<CompiledVfx> Effect;
  };
  std::vector<BuffEffect> m_BuffEffects;
};

}  // namespace game
