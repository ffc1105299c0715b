#include "engine/core/FieldType.h"
#include "engine/core/Text.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Material.h"
#include "engine/io/Asset.h"
#include "engine/io/Resources.h"
#include "engine/text/Font.h"
#include "engine/text/Typeface.h"

namespace engine {

namespace {

const AssetLoader textures(
    typeid(Texture), ".png",
    [](std::span<const uint8_t> file, const std::string& path) -> Object* {
      return Texture::FromPng(file, path);
    },
    [](const std::string& file, const std::string& path) -> Object* {
      Texture* texture = Texture::FromFile(file);
      texture->SetName(path);
      return texture;
    });

constexpr auto wholePicture = [](auto, const std::string& path) -> Object* {
  return Sprite::Of(Resources::Find<Texture>(path));
};
const AssetLoader sprites(typeid(Sprite), ".png", wholePicture, wholePicture);

Vector4 FourOf(const Json& numbers) {
  std::vector<float> values;
  for (const Json& number : numbers) values.push_back(number.AsFloat());
  values.resize(4);
  return {values[0], values[1], values[2], values[3]};
}

// { "texture": "UI/Common", "zoom": 1.5, "sprites": { "Button": { "pixels": [x, y, width, height],
// "border": [left, bottom, right, top], "bordersGrow": true, "padding": [ … ] } } }, counted from the lower
// left. Without a texture it is the picture of the same name.
Object* LoadAtlas(std::span<const uint8_t> file, const std::string& path) {
  Json atlas = Json::Parse({reinterpret_cast<const char*>(file.data()), file.size()});
  auto* texture = Resources::Find<Texture>(atlas.Text("texture", path));
  if (!texture) throw InputOutputError("the picture of the atlas " + path + " is missing");
  const auto& sprites = atlas["sprites"].Members();
  // Icons are drawn in all sizes, inside texts too; a backdrop, which fills a texture, only about as large as
  // it is.
  constexpr size_t Backdrop = 1 << 20;
  if (static_cast<size_t>(texture->Width()) * texture->Height() < Backdrop * sprites.size())
    texture->MakeMipmaps();
  auto* made = new Atlas(texture);
  for (const auto& [name, sprite] : sprites) {
    Vector4 pixels = FourOf(sprite["pixels"]);
    Sprite* added = made->Add(name, {pixels.x, pixels.y, pixels.z, pixels.w}, FourOf(sprite["border"]),
                              FourOf(sprite["padding"]));
    added->Zoom = atlas.Float("zoom", 1);
    added->BordersGrow = sprite.Bool("bordersGrow");
  }
  return made;
}
const AssetLoader atlases(typeid(Atlas), ".atlas", &LoadAtlas);

// Pictures as letters: { "atlas": "art/battle/effects", "em": 70, "baseLine": 9, "overlap": 17, "letters": {
// "0": "digit-0", … } }. Counted in their points: how many make an em, how high the letters stand in them,
// how much two of them share.
Object* LoadPictureFont(std::span<const uint8_t> file, const std::string& path) {
  Json json = Json::Parse({reinterpret_cast<const char*>(file.data()), file.size()});
  auto* atlas = Resources::Find<Atlas>(json.Text("atlas"));
  if (!atlas) throw InputOutputError("the font " + path + " has no atlas " + json.Text("atlas"));
  float em = json.Float("em", 1), baseLine = json.Float("baseLine"), overlap = json.Float("overlap");
  std::vector<GlyphPicture> pictures;
  for (const auto& [letter, name] : json["letters"].Members()) {
    const Sprite* sprite = atlas->Find(name.AsText());
    if (!sprite) throw InputOutputError("the font " + path + " has no picture " + name.AsText());
    Vector2 size = sprite->Size();
    const Vector4& padding = sprite->Padding;
    pictures.push_back(
        {.Character = *CodePoints(letter).begin(),
         .Area = {(padding.x - overlap / 2) / em, (padding.y - baseLine) / em, size.x / em, size.y / em},
         .UV = sprite->UV(),
         .Advance = (padding.x + size.x + padding.z - overlap) / em});
  }
  return Font::FromPictures(std::move(pictures), atlas->Texture());
}
const AssetLoader pictureFonts(typeid(Font), ".letters", &LoadPictureFont);

// { "shader": "Image/GlowShader", "values": { "_GlowSize": 10, "_GlowColor": [r, g, b, a], "_MainTex":
// "UI/Sun" } }
Object* LoadMaterial(std::span<const uint8_t> file, const std::string&) {
  Json json = Json::Parse({reinterpret_cast<const char*>(file.data()), file.size()});
  auto* material = new Material(json.Text("shader"));
  for (const auto& [name, value] : json["values"].Members()) {
    if (value.IsNumber())
      material->SetFloat(name, value.AsFloat());
    else if (value.IsText())
      material->SetTexture(name, Resources::Find<Texture>(value.AsText()));
    else
      material->SetVector(name, FourOf(value));
  }
  return material;
}
const AssetLoader materials(typeid(Material), ".material", &LoadMaterial);

}  // namespace

}  // namespace engine
