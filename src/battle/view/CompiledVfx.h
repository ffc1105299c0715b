#pragma once

#include <memory>

#include "engine/scene/Component.h"

namespace engine {
class SkeletonRenderer;
}

namespace game {

struct AbstractVfxElement;
struct CompiledVfxTemplate;
struct VfxMoment;

// An effect that plays. It goes when its time is over, when its object is switched off, or when the battle
// begins anew.
class CompiledVfx : public engine::Component {
 public:
  // Before its time.
  void End() { Host()->SetActive(false); }
  // For those who show its parts.
  const CompiledVfxTemplate& Description() const { return *m_Template; }
  VfxMoment MomentOf(const AbstractVfxElement& part) const;

  // It begins where the carrier is seen, who may stand aside.
  void StandWith(engine::SkeletonRenderer* carrier, bool followsHim);

  void OnStart() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  friend class CompiledVfxFactory;

  std::shared_ptr<const CompiledVfxTemplate> m_Template;  // none when it was refused
  float m_Time = 0, m_Lifespan = 0;
  engine::Ref<engine::SkeletonRenderer> m_Carrier;
  engine::Vector2 m_Aside{0};  // as it is placed now
};

}  // namespace game
