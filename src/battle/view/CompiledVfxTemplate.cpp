#include "battle/view/CompiledVfxTemplate.h"

#include "data/JsonValues.h"

namespace game {

using engine::Curve;
using engine::Gradient;
using engine::Json;
using engine::Vector2;

namespace {

// --- Values: each kind is read and written ---

constexpr float Infinity = std::numeric_limits<float>::infinity();

bool Read(const Json& json, const char* name, bool absent) {
  return json.Bool(name, absent);
}
int Read(const Json& json, const char* name, int absent) {
  return json.Int(name, absent);
}
float Read(const Json& json, const char* name, float absent) {
  return json.Float(name, absent);
}
std::string Read(const Json& json, const char* name, const std::string& absent) {
  return json.Text(name, absent);
}
Vector2 Read(const Json& json, const char* name, Vector2 absent) {
  return ReadVector(json, name, absent);
}
template <engine::NamedEnum E>
E Read(const Json& json, const char* name, E absent) {
  return json.Has(name) ? engine::ParseEnum<E>(json.Text(name)) : absent;
}

float ReadTangent(const Json& key, const char* name) {
  std::string text = key.Text(name);
  if (text == "PosInf") return Infinity;
  if (text == "NegInf") return -Infinity;
  if (text == "NaN") return std::numeric_limits<float>::quiet_NaN();
  return key.Float(name);
}

Curve Read(const Json& json, const char* name, const Curve& absent) {
  Json curve = json.StrictObject(name);
  if (!curve) return absent;
  std::vector<engine::CurveKey> keys;
  for (const Json& key : curve["keys"])
    keys.push_back(
        {key.Float("time"), key.Float("value"), ReadTangent(key, "inTan"), ReadTangent(key, "outTan")});
  using engine::WrapMode;
  return Curve(std::move(keys), Read(curve, "preMode", WrapMode::Once),
               Read(curve, "postMode", WrapMode::Once));
}

Gradient Read(const Json& json, const char* name, const Gradient& absent) {
  Json gradient = json.StrictObject(name);
  if (!gradient) return absent;
  std::vector<engine::ColorKey> colors;
  for (const Json& key : gradient["colors"]) colors.push_back({key.Float("time"), ReadColor(key, "value")});
  std::vector<engine::AlphaKey> alphas;
  for (const Json& key : gradient["alphas"]) alphas.push_back({key.Float("time"), key.Float("value", 1)});
  return {std::move(colors), std::move(alphas)};
}

template <class T>
requires std::is_arithmetic_v<T> Json Written(T value) {
  return value;
}
Json Written(const std::string& text) {
  return text;
}
template <engine::NamedEnum E>
Json Written(E value) {
  return engine::NameOf(value);
}
Json Written(Vector2 value) {
  return Json::NewObject({{"x", value.x}, {"y", value.y}});
}

void WriteNumber(Json& key, const char* name, float value, float absent = 0) {
  if (std::isnan(value))
    key.Set(name, "NaN");
  else if (std::isinf(value))
    key.Set(name, value > 0 ? "PosInf" : "NegInf");
  else if (!engine::Approximately(value, absent))
    key.Set(name, value);
}

Json Written(const Curve& curve) {
  Json keys = Json::NewList();
  for (const engine::CurveKey& key : curve.Keys()) {
    Json written = Json::NewObject({{"time", key.Time}});
    WriteNumber(written, "value", key.Value);
    WriteNumber(written, "inTan", key.InTangent);
    WriteNumber(written, "outTan", key.OutTangent);
    keys.Add(written);
  }
  return Json::NewObject(
      {{"postMode", Written(curve.After)}, {"preMode", Written(curve.Before)}, {"keys", keys}});
}

Json Written(const Gradient& gradient) {
  Json colors = Json::NewList(), alphas = Json::NewList();
  for (const engine::ColorKey& key : gradient.Colors()) {
    Json written = Json::NewObject({{"time", key.Time}});
    const engine::Color& color = key.Value;
    constexpr float near = 0.001f;
    engine::Vector4 way(color.R - 1, color.G - 1, color.B - 1, color.A - 1);
    if (glm::dot(way, way) >= near)
      written.Set("value", Json::NewObject({{"r", color.R}, {"g", color.G}, {"b", color.B}, {"a", color.A}}));
    colors.Add(written);
  }
  for (const engine::AlphaKey& key : gradient.Alphas()) {
    Json written = Json::NewObject({{"time", key.Time}});
    WriteNumber(written, "value", key.Value, 1);
    alphas.Add(written);
  }
  return Json::NewObject({{"colors", colors}, {"alphas", alphas}});
}

template <class T>
bool IsSame(const T& a, const T& b) {
  return a == b;
}
bool IsSame(float a, float b) {
  return engine::Approximately(a, b);
}
bool IsSame(Vector2 a, Vector2 b) {
  constexpr float near = 0.001f;
  return glm::dot(a - b, a - b) < near;
}

}  // namespace

// The members of a JSON object, to be read or to be written: a record names them once for both.
class JsonFields {
 public:
  JsonFields(Json object, bool isWriting) : m_Object(std::move(object)), m_IsWriting(isWriting) {}

  bool IsReading() const { return !m_IsWriting; }

  // Always written.
  template <class T>
  void Add(const char* name, T& value, const std::type_identity_t<T>& absent) {
    if (m_IsWriting)
      m_Object.Set(name, Written(value));
    else
      value = Read(m_Object, name, absent);
  }
  template <class T>
  void Add(const char* name, T& value) {
    Add(name, value, value);
  }
  // Written where it is something else than what its absence means.
  template <class T>
  void AddUnless(const char* name, T& value, const std::type_identity_t<T>& absent) {
    if (IsReading() || !IsSame(value, absent)) Add(name, value, absent);
  }
  // Of an older form: only read.
  bool HasFlag(const char* name) const { return IsReading() && m_Object.Bool(name); }

  void AddList(const char* name, VfxElements& elements);

 private:
  Json m_Object;
  bool m_IsWriting;
};

// --- Elements ---

void JsonFields::AddList(const char* name, VfxElements& elements) {
  if (m_IsWriting) {
    if (elements.empty()) return;
    Json list = Json::NewList();
    for (const auto& element : elements) {
      Json object = element ? Json::NewObject() : Json(nullptr);
      JsonFields fields(object, true);
      if (element) element->Describe(fields);
      list.Add(object);
    }
    m_Object.Set(name, list);
    return;
  }
  elements.clear();
  for (const Json& object : m_Object[name]) {
    if (!object.IsObject()) continue;
    std::string type = object.Text("type", "anim");
    std::shared_ptr<AbstractVfxElement> element;
    if (type == "anim") element = std::make_shared<VfxAnimation>();
    if (type == "sprite") element = std::make_shared<VfxSprite>();
    if (!element) continue;
    JsonFields fields(object, false);
    element->Describe(fields);
    elements.push_back(std::move(element));
  }
}

static void DescribeTints(JsonFields& fields, VfxPalette& palette) {
  fields.Add("primaryTint", palette.PrimaryTint);
  fields.Add("secondaryTint", palette.SecondaryTint);
  fields.Add("tertiaryTint", palette.TertiaryTint);
}

// A mode, and the seconds that only one of the modes needs.
static void DescribePeriod(JsonFields& fields, const char* modeName, TimeScaleMode& mode,
                           const char* secondsName, float& seconds, const char* oldName) {
  fields.Add(modeName, mode, TimeScaleMode::VfxLifespan);
  if (fields.HasFlag(oldName)) mode = TimeScaleMode::VfxLifespan;
  if (fields.IsReading() || mode == TimeScaleMode::Value) fields.AddUnless(secondsName, seconds, 1);
}

void AbstractVfxElement::Describe(JsonFields& fields) {
  fields.AddUnless("enabled", Enabled, true);
  fields.Add("name", Name, "element");
  fields.AddUnless("animateEnabled", AnimateEnabled, false);
  if (AnimateEnabled) {
    fields.AddUnless("scaleEnabledCurveToLifespan", ScaleEnabledCurveToLifespan, true);
    fields.AddUnless("enabledScalar", EnabledScalar, 1);
    fields.Add("enabledCurve", EnabledCurve);
  }
  fields.AddUnless("delay", DelayConstruction, false);
  if (DelayConstruction) fields.AddUnless("delayTime", DelayConstructionTime, 0);

  fields.AddUnless("alphaScale", AlphaScale, 1);
  fields.AddUnless("paletteWrap", PaletteWrap, false);
  fields.AddUnless("overridePalette", OverridePalette, false);
  if (OverridePalette) {
    DescribePeriod(fields, "paletteTimeScaleMode", PaletteTimeScaleMode, "paletteTime", PaletteTime,
                   "scalePaletteTimeToLifespan");
    DescribeTints(fields, *this);
  }

  fields.AddUnless("animateTransform", AnimateTransform, false);
  if (AnimateTransform) {
    DescribePeriod(fields, "transformTimeScaleMode", TransformTimeScaleMode, "transormTimeScale",
                   TransormTimeScale, "scaleTransformTimeToLifespan");
    fields.Add("offsetX", OffsetX);
    fields.AddUnless("xScalar", XScalar, 1);
    fields.Add("offsetY", OffsetY);
    fields.AddUnless("yScalar", YScalar, 1);
    fields.Add("angle", Angle);
    fields.AddUnless("angleScalar", AngleScalar, 180);
    fields.Add("scale", Scale);
    fields.AddUnless("scaleScalar", ScaleScalar, 1);
    fields.AddUnless("uniformScale", UniformScale, true);
    if (fields.IsReading() || !UniformScale) fields.Add("scaleY", ScaleY);
    fields.AddUnless("scaleYScalar", ScaleYScalar, 1);
  } else {
    fields.AddUnless("offset", StaticOffset, {0, 0});
    fields.AddUnless("scale", StaticScale, {1, 1});
    fields.AddUnless("rotation", StaticRotation, 0);
  }
  fields.AddUnless("freezeScale", FreezeScale, false);
  fields.AddUnless("freezeYScale", FreezeYScale, false);
}

void VfxAnimation::Describe(JsonFields& fields) {
  std::string type = "anim";
  fields.Add("type", type);
  AbstractVfxElement::Describe(fields);
  fields.AddUnless("prefabName", AnimTemplateName, "");
  fields.AddUnless("overrideAnimParms", OverideAnimationParams, false);
  if (!fields.IsReading() && !OverideAnimationParams) return;
  fields.AddUnless("loop", Looping, true);
  fields.AddUnless("scaleAnimScaleToLifespan", ScaleAnimScaleToLifespan, false);
  if (fields.IsReading() || !ScaleAnimScaleToLifespan) fields.AddUnless("animScale", AnimScale, 1);
}

void VfxSprite::Describe(JsonFields& fields) {
  std::string type = "sprite";
  fields.Add("type", type);
  AbstractVfxElement::Describe(fields);
  fields.AddUnless("imageName", ImageName, "");
}

// --- What is seen of an element ---

// How far a moment lies in a period: 1 is its end.
static float PartOf(const VfxMoment& moment, TimeScaleMode mode, float ownSeconds) {
  constexpr float shortest = 0.03f;
  float seconds = moment.Lifespan;
  if (mode == TimeScaleMode::Value) seconds = ownSeconds;
  if (mode == TimeScaleMode::AnimationLength && moment.AnimationLength > 0) seconds = moment.AnimationLength;
  return moment.Time / std::max(seconds, shortest);
}

bool AbstractVfxElement::IsShown(const VfxMoment& moment) const {
  if (!Enabled || moment.Time < 0) return false;
  if (!AnimateEnabled) return true;
  auto mode = ScaleEnabledCurveToLifespan ? TimeScaleMode::VfxLifespan : TimeScaleMode::Value;
  return EnabledCurve.Evaluate(PartOf(moment, mode, EnabledScalar)) >= 0.5f;
}

engine::Color AbstractVfxElement::Tint(const CompiledVfxTemplate& effect, const VfxMoment& moment) const {
  auto effectMode = effect.ScalePaletteTimeToLifespan ? TimeScaleMode::VfxLifespan : TimeScaleMode::Value;
  const VfxPalette& palette = OverridePalette ? *this : static_cast<const VfxPalette&>(effect);
  float part = PartOf(moment, OverridePalette ? PaletteTimeScaleMode : effectMode, palette.PaletteTime);
  engine::Color color = palette.PrimaryTint.Evaluate(palette.PaletteWrap ? part - std::floor(part) : part);
  color.A *= effect.AlphaScale * AlphaScale;
  return color;
}

VfxPlacement AbstractVfxElement::Placement(const VfxMoment& moment) const {
  if (!AnimateTransform) return {StaticOffset, StaticScale, StaticRotation};
  float part = PartOf(moment, TransformTimeScaleMode, TransormTimeScale);
  float scale = Scale.Evaluate(part) * ScaleScalar;
  return {{OffsetX.Evaluate(part) * XScalar, OffsetY.Evaluate(part) * YScalar},
          {scale, UniformScale ? scale : ScaleY.Evaluate(part) * ScaleYScalar},
          Angle.Evaluate(part) * AngleScalar};
}

Vector2 AbstractVfxElement::Unfrozen(engine::Vector3 effectScale) const {
  auto inverse = [](float scale) { return engine::Approximately(scale, 0) ? 1 : 1 / scale; };
  bool isYFrozen = FreezeYScale || (FreezeScale && UniformScale);
  return {FreezeScale ? inverse(effectScale.x) : 1, isYFrozen ? inverse(effectScale.y) : 1};
}

// --- Effects, and their places ---

CompiledVfxTemplate::CompiledVfxTemplate(std::string name, const Json& json) : Name(std::move(name)) {
  JsonFields fields(json, false);
  Describe(fields);
}

Json CompiledVfxTemplate::ToJson() const {
  Json json = Json::NewObject();
  JsonFields fields(json, true);
  CompiledVfxTemplate(*this).Describe(fields);
  return json;
}

void CompiledVfxTemplate::Describe(JsonFields& fields) {
  fields.Add("lifespan", Lifespan, 1);
  fields.Add("category", Category, VfxCategory::GroundedEffect);
  fields.Add("scalePaletteTimeToLifespan", ScalePaletteTimeToLifespan, false);
  if (fields.IsReading() || !ScalePaletteTimeToLifespan) fields.Add("paletteTime", PaletteTime, 1);
  fields.Add("alphaScale", AlphaScale, 1);
  fields.AddUnless("paletteWrap", PaletteWrap, false);
  DescribeTints(fields, *this);
  fields.AddList("bgAnimations", BGElements);
  fields.AddList("fgAnimations", FGElements);
  fields.Add("maximumSpawned", MaximumSpawned, 4);
  fields.Add("important", Important, false);
  fields.AddUnless("sound", Sound, "");
}

CompiledVfxConfig::CompiledVfxConfig(const Json& json) {
  JsonFields fields(json, false);
  Describe(fields);
}

Json CompiledVfxConfig::ToJson() const {
  Json json = Json::NewObject();
  JsonFields fields(json, true);
  CompiledVfxConfig(*this).Describe(fields);
  return json;
}

void CompiledVfxConfig::Describe(JsonFields& fields) {
  fields.AddUnless("attachToUnit", AttachToUnit, true);
  fields.Add("scaleMode", ScaleMode, VfxScaleMode::UseProvidedXYScales);
  fields.Add("scale", Scale, {1, 1});
  fields.Add("align", Align, VfxAlignment::Root);
  if (fields.IsReading() || Align == VfxAlignment::NamedBone) {
    fields.Add("boneAlignName", BoneAlignName, "");
    fields.AddUnless("alignBoneRotation", AlignBoneRotation, false);
    fields.AddUnless("followBone", FollowBoneOverTime, false);
  }
  fields.AddUnless("alwaysOnTop", AlwaysOnTop, false);
}

}  // namespace game
