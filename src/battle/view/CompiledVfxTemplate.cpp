#include "battle/view/CompiledVfxTemplate.h"

#include "data/JsonValues.h"

namespace game {

using engine::Curve;
using engine::Json;

namespace {

ENUM(TimeScaleMode, VfxLifespan, AnimationLength, Value);

template <class T>
T ReadEnum(const Json& json, const char* name, T absent) {
  return json.Has(name) ? engine::ParseEnum<T>(json.Text(name)) : absent;
}

float ReadTangent(const Json& key, const char* name) {
  std::string text = key.Text(name);
  constexpr float Infinity = std::numeric_limits<float>::infinity();
  if (text == "PosInf") return Infinity;
  if (text == "NegInf") return -Infinity;
  if (text == "NaN") return std::numeric_limits<float>::quiet_NaN();
  return key.Float(name);
}

// Without a curve, the value.
Curve ReadCurve(const Json& json, float absent, float scale = 1) {
  if (!json) return Curve({{0, absent * scale}});
  std::vector<engine::CurveKey> keys;
  for (Json key : json["keys"])
    keys.push_back({key.Float("time"), key.Float("value") * scale, ReadTangent(key, "inTan") * scale,
                    ReadTangent(key, "outTan") * scale});
  using engine::WrapMode;
  return Curve(std::move(keys), ReadEnum(json, "preMode", WrapMode::Once),
               ReadEnum(json, "postMode", WrapMode::Once));
}

engine::Gradient ReadGradient(const Json& json) {
  std::vector<engine::ColorKey> colors;
  for (Json key : json["colors"]) colors.push_back({key.Float("time"), ReadColor(key, "value")});
  std::vector<engine::AlphaKey> alphas;
  for (Json key : json["alphas"]) alphas.push_back({key.Float("time"), key.Float("value", 1)});
  return {std::move(colors), std::move(alphas)};
}

float Period(float seconds) {
  constexpr float Shortest = 0.03f;
  return std::max(seconds, Shortest);
}

// The period of an element's movement or palette.
float ReadPeriod(const Json& json, const char* mode, const char* value, float lifespan) {
  bool isOwn = ReadEnum(json, mode, TimeScaleMode::VfxLifespan) == TimeScaleMode::Value;
  return Period(isOwn ? json.Float(value, 1) : lifespan);
}

void ReadMovement(VfxSprite& sprite, const Json& json, float lifespan) {
  if (!json.Bool("animateTransform")) {
    engine::Vector2 offset = ReadVector(json, "offset", {0, 0}), scale = ReadVector(json, "scale", {1, 1});
    auto constant = [](float value) { return Curve({{0, value}}); };
    sprite.OffsetX = constant(offset.x), sprite.OffsetY = constant(offset.y);
    sprite.ScaleX = constant(scale.x), sprite.ScaleY = constant(scale.y);
    sprite.Angle = constant(json.Float("rotation"));
    return;
  }
  sprite.TransformPeriod = ReadPeriod(json, "transformTimeScaleMode", "transormTimeScale", lifespan);
  sprite.OffsetX = ReadCurve(json["offsetX"], 0, json.Float("xScalar", 1));
  sprite.OffsetY = ReadCurve(json["offsetY"], 0, json.Float("yScalar", 1));
  sprite.Angle = ReadCurve(json["angle"], 0, json.Float("angleScalar", 180));
  sprite.ScaleX = ReadCurve(json["scale"], 1, json.Float("scaleScalar", 1));
  sprite.ScaleY = json.Bool("uniformScale", true)
                      ? sprite.ScaleX
                      : ReadCurve(json["scaleY"], 1, json.Float("scaleYScalar", 1));
}

// The element's own palette, or that of the whole effect.
void ReadPalette(VfxSprite& sprite, const Json& json, const Json& effect, float lifespan) {
  sprite.AlphaScale = effect.Float("alphaScale", 1) * json.Float("alphaScale", 1);
  if (json.Bool("overridePalette")) {
    sprite.Tint = ReadGradient(json["primaryTint"]);
    sprite.PaletteWraps = json.Bool("paletteWrap");
    sprite.PalettePeriod = ReadPeriod(json, "paletteTimeScaleMode", "paletteTime", lifespan);
  } else {
    sprite.Tint = ReadGradient(effect["primaryTint"]);
    sprite.PaletteWraps = effect.Bool("paletteWrap");
    sprite.PalettePeriod =
        Period(effect.Bool("scalePaletteTimeToLifespan") ? lifespan : effect.Float("paletteTime", 1));
  }
}

VfxSprite ReadSprite(const Json& json, const Json& effect, float lifespan) {
  VfxSprite sprite;
  sprite.ImageName = json.Text("imageName");
  if (json.Bool("delay")) sprite.Delay = json.Float("delayTime");
  if (json.Bool("animateEnabled")) {
    sprite.Enabled = ReadCurve(json["enabledCurve"], 0);
    sprite.EnabledPeriod =
        Period(json.Bool("scaleEnabledCurveToLifespan", true) ? lifespan : json.Float("enabledScalar", 1));
  }
  sprite.FreezesScaleX = json.Bool("freezeScale");
  sprite.FreezesScaleY =
      json.Bool("freezeYScale") || (sprite.FreezesScaleX && json.Bool("uniformScale", true));
  ReadMovement(sprite, json, lifespan);
  ReadPalette(sprite, json, effect, lifespan);
  return sprite;
}

}  // namespace

CompiledVfxTemplate::CompiledVfxTemplate(std::string name, const Json& json) : Name(std::move(name)) {
  Lifespan = json.Float("lifespan", 1);
  MaximumSpawned = json.Int("maximumSpawned", 4);
  Sound = json.Text("sound");
  Important = json.Bool("important");
  for (auto [list, sprites] :
       {std::pair("bgAnimations", &Background), std::pair("fgAnimations", &Foreground)})
    for (Json element : json[list])
      if (element.Bool("enabled", true) && element.Text("type", "anim") == "sprite")
        sprites->push_back(ReadSprite(element, json, Lifespan));
}

CompiledVfxConfig::CompiledVfxConfig(const Json& json)
    : AttachToUnit(json.Bool("attachToUnit", true)),
      ScaleMode(ReadEnum(json, "scaleMode", VfxScaleMode::UseProvidedXYScales)),
      Scale(ReadVector(json, "scale", {1, 1})),
      Align(ReadEnum(json, "align", VfxAlignment::Root)),
      BoneAlignName(json.Text("boneAlignName")),
      AlignBoneRotation(json.Bool("alignBoneRotation")),
      FollowBoneOverTime(json.Bool("followBone")),
      AlwaysOnTop(json.Bool("alwaysOnTop")) {}

}  // namespace game
