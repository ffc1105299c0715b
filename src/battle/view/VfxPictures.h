#pragma once

#include "battle/view/CompiledVfxTemplate.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Renderer.h"

namespace game {

class CompiledVfx;

// Draws images of an effect that lie right above each other.
class VfxPictures : public engine::Renderer {
 public:
  // The effect's description must live as long as this.
  void Show(const CompiledVfx* effect) { m_Effect = effect; }
  void Add(const VfxSprite& picture);

 protected:
  void OnDraw() override;

 private:
  struct Picture {
    const VfxSprite* Description;
    engine::Ref<engine::Sprite> Image;
  };
  void AddPicture(const Picture& picture);

  engine::Ref<const CompiledVfx> m_Effect;
  engine::Ref<engine::Atlas> m_Atlas;  // stays loaded as long as it is drawn from
  std::vector<Picture> m_Pictures;
};

}  // namespace game
