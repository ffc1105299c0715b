#pragma once

#include "battle/view/CompiledVfxTemplate.h"
#include "engine/scene/SceneObject.h"

namespace game {

class CompiledVfx;

// An animated model that belongs to an effect. It comes when its time has come.
class VfxModel final : public engine::Component {
 public:
  // The effect's description must live as long as this.
  void Show(const CompiledVfx* effect, const VfxAnimation& element, int sortingOrder);

  void OnLateUpdate() override;

 private:
  void AddModel();
  void Colour(const VfxMoment& moment);
  // So many seconds it takes; 0 for none.
  float Begin(engine::SceneObject* model) const;

  engine::Ref<const CompiledVfx> m_Effect;
  const VfxAnimation* m_Element = nullptr;
  int m_SortingOrder = 0;
  engine::Ref<engine::SceneObject> m_Model;
  float m_Length = 0;
};

}  // namespace game
