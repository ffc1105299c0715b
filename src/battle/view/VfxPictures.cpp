#include "battle/view/VfxPictures.h"

#include "battle/view/CompiledVfx.h"
#include "engine/core/Console.h"
#include "engine/io/Resources.h"

namespace game {

using engine::Vector2;

void VfxPictures::Show(const CompiledVfx* effect, const std::vector<VfxSprite>& pictures) {
  m_Effect = effect;
  auto* atlas = engine::Resources::Find<engine::Atlas>("art/battle/effects");
  for (const VfxSprite& picture : pictures) {
    std::string name = picture.ImageName.substr(0, picture.ImageName.rfind('.'));
    if (engine::Sprite* image = atlas ? atlas->Find(name) : nullptr)
      m_Pictures.push_back({&picture, image});
    else
      engine::Console::Error("an effect has no image '" + name + "'");
  }
}

void VfxPictures::OnDraw() {
  Item().Geometry.Clear();
  if (!m_Pictures.empty()) Item().Texture = m_Pictures.front().Image->Texture();
  for (const Picture& picture : m_Pictures)
    AddPicture(picture, m_Effect->Time() - picture.Description->Delay);
}

void VfxPictures::AddPicture(const Picture& picture, float time) {
  const VfxSprite& look = *picture.Description;
  if (time < 0 || (!look.Enabled.Keys().empty() && look.Enabled.Evaluate(time / look.EnabledPeriod) < 0.5f))
    return;
  float palette = time / look.PalettePeriod;
  engine::Color color = look.Tint.Evaluate(look.PaletteWraps ? palette - std::floor(palette) : palette);
  color.A *= look.AlphaScale;
  if (color.A <= 0) return;
  engine::Geometry& geometry = Item().Geometry;
  geometry.AddQuad(picture.Image->Area(), picture.Image->UV(), color.ToBytes());

  float moment = time / look.TransformPeriod;
  Vector2 place(look.OffsetX.Evaluate(moment), look.OffsetY.Evaluate(moment));
  Vector2 x = engine::Direction(look.Angle.Evaluate(moment)), y(-x.y, x.x);
  x *= look.ScaleX.Evaluate(moment), y *= look.ScaleY.Evaluate(moment);
  Vector2 frozen(1);
  if (look.FreezesScaleX || look.FreezesScaleY) {
    engine::Vector3 scale = Host()->WorldScale();
    if (look.FreezesScaleX && scale.x != 0) frozen.x /= scale.x;
    if (look.FreezesScaleY && scale.y != 0) frozen.y /= scale.y;
  }
  for (auto corner = geometry.Vertices.end() - 4; corner != geometry.Vertices.end(); ++corner)
    corner->Position = engine::Vector3(frozen * (place + x * corner->Position.x + y * corner->Position.y), 0);
}

}  // namespace game
