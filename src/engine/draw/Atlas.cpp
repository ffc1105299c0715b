/*
 * Cuts textures into named sprites and finds the atlas that holds a drawing. An atlas owns the
 * sprites it makes and destroys them when they are replaced or when it goes itself. The search by
 * drawing goes through an index built from the build's list, which knows a drawing by its name and
 * by its folder and name.
 */
#include "engine/draw/Atlas.h"

#include "engine/core/Static.h"
#include "engine/core/Text.h"
#include "engine/io/Asset.h"
#include "engine/io/Resources.h"

namespace engine {

Sprite::Sprite(engine::Texture* texture, Rect pixels, Vector2 pivot)
    : m_Texture(texture), m_Pixels(pixels), m_Pivot(pivot) {
  float width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
  // The same rectangle as fractions of the texture: 32 pixels from X 64 in a width of 256 give X
  // 0.25 and Width 0.125.
  m_UV = {pixels.X / width, pixels.Y / height, pixels.Width / width, pixels.Height / height};
}

Sprite* Sprite::Of(engine::Texture* texture) {
  auto* sprite = new Sprite(
      texture, {0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())});
  sprite->SetName(texture->Name());
  return sprite;
}

Rect Sprite::Area() const {
  Vector2 size = Size() / PointsPerUnit;
  // Places the pivot at the origin: a size of 2 by 1 with the pivot at (0.5, 0.5) starts at (-1,
  // -0.5).
  return {-m_Pivot.x * size.x, -m_Pivot.y * size.y, size.x, size.y};
}

engine::Bounds Sprite::Bounds() const {
  Rect area = Area();
  // The second vector holds half the size; a sprite is flat, so its depth is 0.
  return {Vector3(area.Center(), 0), Vector3(area.Width / 2, area.Height / 2, 0)};
}

namespace {

// A name that several folders have is found with the folder's only.
struct AtlasesByDrawing {
  std::unordered_map<std::string, std::string> Atlases;

  AtlasesByDrawing() {
    for (const auto& [name, atlas] : Atlas::Drawings()) {
      auto [place, isNew] = Atlases.emplace(name, atlas);
      // The entry is emptied, not removed, so that a third atlas with this name finds it taken
      // too. With "icon" in "ui/shop" and "ui/map", only "shop/icon" and "map/icon" lead to an
      // atlas name.
      if (!isNew) place->second.clear();
      // Without a slash rfind gives npos, and adding 1 wraps to 0, so the whole atlas name serves
      // as the folder.
      Atlases[atlas.substr(atlas.rfind('/') + 1) + "/" + name] = atlas;
    }
  }
};
Static<AtlasesByDrawing> drawings;

}  // namespace

// As the build lists them, one on each line.
std::vector<std::pair<std::string, std::string>> Atlas::Drawings() {
  auto* list = Resources::Find<TextAsset>("art/drawings");
  std::vector<std::pair<std::string, std::string>> drawings;
  // Without the list there are no drawings. A line is split at its first space, so a drawing's
  // name can't contain one, and lines without a space are skipped.
  for (const std::string& line : Split(list ? list->Text() : "", "\n"))
    if (size_t space = line.find(' '); space != line.npos)
      drawings.emplace_back(line.substr(0, space), line.substr(space + 1));
  return drawings;
}

Atlas* Atlas::WithDrawing(const std::string& name) {
  auto found = drawings->Atlases.find(name);
  return found == drawings->Atlases.end() ? nullptr : Resources::Find<Atlas>(found->second);
}

Atlas::~Atlas() {
  for (auto& [name, sprite] : m_Sprites) DestroyNow(sprite);
}

Sprite* Atlas::Add(std::string name, Rect pixels, Vector4 border, Vector4 padding) {
  auto* sprite = new Sprite(m_Texture, pixels);
  // Must come before the name is moved into the map below.
  sprite->SetName(name);
  sprite->Border = border;
  sprite->Padding = padding;
  Ref<Sprite>& place = m_Sprites[std::move(name)];
  // A second sprite of the same name destroys the first, so pointers to that one must not be used
  // any more.
  DestroyNow(place);
  place = sprite;
  return sprite;
}

Sprite* Atlas::Find(const std::string& name) const {
  auto found = m_Sprites.find(name);
  return found == m_Sprites.end() ? nullptr : found->second.Get();
}

std::vector<Sprite*> Atlas::Sprites() const {
  std::vector<Sprite*> sprites;
  for (const auto& [name, sprite] : m_Sprites) sprites.push_back(sprite);
  return sprites;
}

}  // namespace engine
