#pragma once

#include <memory>

#include "engine/scene/Component.h"

namespace game {

struct CompiledVfxTemplate;

// An effect that plays. It goes when its time is over, when its object is switched off, or when the battle
// begins anew.
class CompiledVfx : public engine::Component {
 public:
  // Before its time.
  void End() { Host()->SetActive(false); }
  // Seconds since it began.
  float Time() const { return m_Time; }

  void OnStart() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  friend class CompiledVfxFactory;

  std::shared_ptr<const CompiledVfxTemplate> m_Template;
  float m_Time = 0, m_Lifespan = 0;
};

}  // namespace game
