/*
 * Draws several images of an effect as one mesh with one texture. Add() looks each image up in the
 * atlas and keeps a pointer to its description; OnDraw() then builds all quads anew from the
 * effect's present moment. Show() has to come before the first drawing, because each picture asks
 * the effect for its time.
 */
#include "battle/view/VfxPictures.h"

#include "battle/view/CompiledVfx.h"
#include "engine/core/Console.h"
#include "engine/io/Resources.h"

namespace game {

using engine::Vector2;

void VfxPictures::Add(const VfxSprite& picture) {
  m_Atlas = engine::Resources::Find<engine::Atlas>("art/battle/effects");
  std::string name = picture.ImageName.substr(0, picture.ImageName.rfind('.'));
  if (engine::Sprite* image = m_Atlas ? m_Atlas->Find(name) : nullptr)
    m_Pictures.push_back({&picture, image});
  else
    engine::Console::Mistake("an effect has no image '" + name + "'");
}

void VfxPictures::OnDraw() {
  Item().Geometry.Clear();
  // One texture serves all quads, so every picture must come from the same atlas page as the
  // first.
  if (!m_Pictures.empty()) Item().Texture = m_Pictures.front().Image->Texture();
  for (const Picture& picture : m_Pictures) AddPicture(picture);
}

void VfxPictures::AddPicture(const Picture& picture) {
  const VfxSprite& look = *picture.Description;
  VfxMoment moment = m_Effect->MomentOf(look);
  if (!look.IsShown(moment)) return;
  engine::Color color = look.Tint(m_Effect->Description(), moment);
  if (color.A <= 0) return;
  engine::Geometry& geometry = Item().Geometry;
  geometry.AddQuad(picture.Image->Area(), picture.Image->UV(), color.ToBytes());

  VfxPlacement place = look.Placement(moment);
  // The axes of the turned picture: at 0 degrees x is (1, 0) and y is (0, 1). y is taken before
  // scaling, so that each axis gets its own factor only.
  Vector2 x = engine::Direction(place.Angle), y(-x.y, x.x);
  x *= place.Scale.x, y *= place.Scale.y;
  Vector2 unfrozen = look.Unfrozen(Host()->WorldScale());
  // AddQuad() has just appended these four corners; those of earlier pictures are placed already.
  for (auto corner = geometry.Vertices.end() - 4; corner != geometry.Vertices.end(); ++corner)
    corner->Position =
        engine::Vector3(unfrozen * (place.Offset + x * corner->Position.x + y * corner->Position.y), 0);
}

}  // namespace game
