#pragma once

#include "battle/view/CompiledVfxTemplate.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Renderer.h"

namespace game {

class CompiledVfx;

// Draws those pictures of an effect that lie on one side of its fighter.
class VfxPictures : public engine::Renderer {
 public:
  // The pictures must live as long as the effect.
  void Show(const CompiledVfx* effect, const std::vector<VfxSprite>& pictures);

 protected:
  void OnDraw() override;

 private:
  struct Picture {
    const VfxSprite* Description;
    engine::Ref<engine::Sprite> Image;
  };
  void AddPicture(const Picture& picture, float time);

  engine::Ref<const CompiledVfx> m_Effect;
  std::vector<Picture> m_Pictures;
};

}  // namespace game
