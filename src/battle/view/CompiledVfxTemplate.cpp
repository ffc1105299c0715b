/*
 * Reads effect descriptions and placement configs from JSON, writes them back, and works out how a
 * part looks at a given moment. One Describe per type serves both directions: the constructors
 * hand it fields made from JSON, ToJson hands it empty ones. A flag therefore has to be described
 * before the branch that depends on it, since reading sets it there. The methods for what is seen
 * change nothing; PartOf turns their moment into a position on curves and gradients.
 */
#include "battle/view/CompiledVfxTemplate.h"

#include "data/JsonFields.h"

namespace game {

using engine::Json;
using engine::Vector2;

// --- Elements ---

static void DescribeElements(JsonFields& fields, const char* name, VfxElements& elements) {
  if (!fields.IsReading()) {
    if (elements.empty()) return;
    Json list = Json::NewList();
    for (const auto& element : elements) {
      JsonFields written;
      if (element) element->Describe(written);
      // An empty slot is written as null, which the reading loop skips as no object, so the slot
      // is gone after a round trip.
      list.Add(element ? written.Object : Json(nullptr));
    }
    fields.Object.Set(name, list);
    return;
  }
  elements.clear();
  for (const Json& object : fields.Object[name]) {
    if (!object.IsObject()) continue;
    std::string type = object.Text("type", "anim");
    std::shared_ptr<AbstractVfxElement> element;
    if (type == "anim") element = std::make_shared<VfxAnimation>();
    if (type == "sprite") element = std::make_shared<VfxSprite>();
    // An unknown type is dropped without an error, so it is also missing when the effect is
    // written again. No type at all means an animation.
    if (!element) continue;
    JsonFields read(object);
    element->Describe(read);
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
  // The old flag outranks the mode just described, so this has to come after it. The seconds are
  // written only for Value, yet read in any mode.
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
  // The key "scale" holds a curve when the transform is animated and a fixed vector otherwise, so
  // this flag decides how it is understood.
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
  // What reading puts into this local is thrown away, as DescribeElements has already chosen the
  // class. Writing needs it, so that the same class is built next time.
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
  // The floor keeps a period of zero from dividing by zero. With 0.5 s gone of 2 s the result is
  // 0.25; it is not capped, so 3 s give 1.5. AnimationLength without an animation falls back to
  // the lifespan.
  constexpr float shortest = 0.03f;
  float seconds = moment.Lifespan;
  if (mode == TimeScaleMode::Value) seconds = ownSeconds;
  if (mode == TimeScaleMode::AnimationLength && moment.AnimationLength > 0) seconds = moment.AnimationLength;
  return moment.Time / std::max(seconds, shortest);
}

// A part with negative time has not come yet and stays hidden. With ScaleEnabledCurveToLifespan
// off and EnabledScalar 2, the curve is read at 0.5 after 1 s.
bool AbstractVfxElement::IsShown(const VfxMoment& moment) const {
  if (!Enabled || moment.Time < 0) return false;
  if (!AnimateEnabled) return true;
  auto mode = ScaleEnabledCurveToLifespan ? TimeScaleMode::VfxLifespan : TimeScaleMode::Value;
  return EnabledCurve.Evaluate(PartOf(moment, mode, EnabledScalar)) >= 0.5f;
}

engine::Color AbstractVfxElement::Tint(const CompiledVfxTemplate& effect, const VfxMoment& moment,
                                       engine::Gradient VfxPalette::*tint) const {
  auto effectMode = effect.ScalePaletteTimeToLifespan ? TimeScaleMode::VfxLifespan : TimeScaleMode::Value;
  const VfxPalette& palette = OverridePalette ? *this : static_cast<const VfxPalette&>(effect);
  float part = PartOf(moment, OverridePalette ? PaletteTimeScaleMode : effectMode, palette.PaletteTime);
  // Wrapping keeps the fraction: 2.25 becomes 0.25, and exactly 1 goes back to the start of the
  // gradient.
  engine::Color color = (palette.*tint).Evaluate(palette.PaletteWrap ? part - std::floor(part) : part);
  // Both alphas count even when the part has its own palette: 0.5 and 0.5 leave a quarter of the
  // colour's alpha.
  color.A *= effect.AlphaScale * AlphaScale;
  return color;
}

VfxPlacement AbstractVfxElement::Placement(const VfxMoment& moment) const {
  if (!AnimateTransform) return {StaticOffset, StaticScale, StaticRotation};
  float part = PartOf(moment, TransformTimeScaleMode, TransormTimeScale);
  // ScaleScalar reaches y only with UniformScale; otherwise y comes from ScaleY and ScaleYScalar
  // alone.
  float scale = Scale.Evaluate(part) * ScaleScalar;
  return {{OffsetX.Evaluate(part) * XScalar, OffsetY.Evaluate(part) * YScalar},
          {scale, UniformScale ? scale : ScaleY.Evaluate(part) * ScaleYScalar},
          Angle.Evaluate(part) * AngleScalar};
}

Vector2 AbstractVfxElement::Unfrozen(engine::Vector3 effectScale) const {
  auto inverse = [](float scale) { return engine::Approximately(scale, 0) ? 1 : 1 / scale; };
  // UniformScale makes FreezeScale cover y as well. An effect scaled (2, 4) then yields (0.5,
  // 0.25), but (0.5, 1) when not uniform and FreezeYScale is off. A scale near zero yields 1
  // instead of being divided by.
  bool isYFrozen = FreezeYScale || (FreezeScale && UniformScale);
  return {FreezeScale ? inverse(effectScale.x) : 1, isYFrozen ? inverse(effectScale.y) : 1};
}

// --- Effects, and their places ---

CompiledVfxTemplate::CompiledVfxTemplate(std::string name, const Json& json) : Name(std::move(name)) {
  JsonFields fields(json);
  Describe(fields);
}

Json CompiledVfxTemplate::ToJson() const {
  JsonFields fields;
  // Describe can change its object, so a const effect is written from a copy. The copy shares its
  // elements with the original, so writing must leave them as they are.
  CompiledVfxTemplate(*this).Describe(fields);
  return fields.Object;
}

void CompiledVfxTemplate::Describe(JsonFields& fields) {
  fields.Add("lifespan", Lifespan, 1);
  fields.Add("category", Category, VfxCategory::GroundedEffect);
  fields.Add("scalePaletteTimeToLifespan", ScalePaletteTimeToLifespan, false);
  if (fields.IsReading() || !ScalePaletteTimeToLifespan) fields.Add("paletteTime", PaletteTime, 1);
  fields.Add("alphaScale", AlphaScale, 1);
  fields.AddUnless("paletteWrap", PaletteWrap, false);
  DescribeTints(fields, *this);
  DescribeElements(fields, "bgAnimations", BGElements);
  DescribeElements(fields, "fgAnimations", FGElements);
  fields.Add("maximumSpawned", MaximumSpawned, 4);
  fields.Add("important", Important, false);
  fields.AddUnless("sound", Sound, "");
}

CompiledVfxConfig::CompiledVfxConfig(const Json& json) {
  JsonFields fields(json);
  Describe(fields);
}

Json CompiledVfxConfig::ToJson() const {
  JsonFields fields;
  CompiledVfxConfig(*this).Describe(fields);
  return fields.Object;
}

// Offset, LifespanOverride, BaseSortOrder and FlipHorizontal are not described, so a config read
// from JSON has their defaults.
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
