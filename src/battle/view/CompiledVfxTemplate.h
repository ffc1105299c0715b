#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/sim/driver/PlayVfxEvent.h"
#include "engine/core/Curve.h"

namespace engine {
class Json;
}

namespace game {

class JsonFields;
struct CompiledVfxTemplate;

ENUM(VfxCategory, StatusEffect, ImpactTell, Projectile, GroundedEffect);
// What a part's curves go by: the time of the whole effect, that of its own animation, or seconds of their
// own.
ENUM(TimeScaleMode, VfxLifespan, AnimationLength, Value);

// Colours over time. Images show the first one, figures all three: in their bright, middle and dark parts.
struct VfxPalette {
  engine::Gradient PrimaryTint, SecondaryTint, TertiaryTint;
  bool PaletteWrap = true;
  float PaletteTime = 1;  // seconds, where it has its own
};

// In seconds.
struct VfxMoment {
  float Time;                 // since the part came
  float Lifespan;             // of the whole effect
  float AnimationLength = 0;  // of the part's own animation; 0 for none
};

struct VfxPlacement {
  engine::Vector2 Offset{0}, Scale{1};
  float Angle = 0;
};

// A part of an effect: an image or an animated model that moves, changes its colour, and blinks.
struct AbstractVfxElement : VfxPalette {
  virtual ~AbstractVfxElement() = default;

  bool Enabled = true;
  std::string Name = "element";

  bool AnimateEnabled = false;  // it is seen while the curve is at 0.5 or more
  bool ScaleEnabledCurveToLifespan = true;
  float EnabledScalar = 1;  // else so many seconds
  engine::Curve EnabledCurve;

  bool DelayConstruction = false;
  float DelayConstructionTime = 0;

  bool OverridePalette = false;  // else it has that of the effect
  TimeScaleMode PaletteTimeScaleMode = TimeScaleMode::VfxLifespan;
  float AlphaScale = 1;

  bool AnimateTransform = false;  // by the curves; else it keeps its place
  engine::Vector2 StaticOffset{0}, StaticScale{1};
  float StaticRotation = 0;
  TimeScaleMode TransformTimeScaleMode = TimeScaleMode::VfxLifespan;
  float TransormTimeScale = 1;
  float XScalar = 1, YScalar = 1, AngleScalar = 180, ScaleScalar = 1, ScaleYScalar = 1;
  engine::Curve OffsetX = Constant(0), OffsetY = Constant(0), Angle = Constant(0);
  engine::Curve Scale = Constant(1), ScaleY = Constant(1);
  bool UniformScale = true;
  bool FreezeScale = false, FreezeYScale = false;  // the size of the effect does not count for it

  // --- What is seen of it ---
  float Delay() const { return DelayConstruction ? std::max(DelayConstructionTime, 0.f) : 0; }
  bool IsShown(const VfxMoment& moment) const;
  engine::Color Tint(const CompiledVfxTemplate& effect, const VfxMoment& moment,
                     engine::Gradient VfxPalette::*tint = &VfxPalette::PrimaryTint) const;
  VfxPlacement Placement(const VfxMoment& moment) const;
  // Takes back the size of the effect where that does not count.
  engine::Vector2 Unfrozen(engine::Vector3 effectScale) const;

  virtual void Describe(JsonFields& fields);

 private:
  static engine::Curve Constant(float value) { return engine::Curve({{0, value}}); }
};

struct VfxAnimation final : AbstractVfxElement {
  std::string AnimTemplateName;  // with the ending of a file
  bool OverideAnimationParams = false;
  bool Looping = true;
  bool ScaleAnimScaleToLifespan = false;
  float AnimScale = 1;

  void Describe(JsonFields& fields) override;
};

struct VfxSprite final : AbstractVfxElement {
  std::string ImageName;  // with the ending of a file

  void Describe(JsonFields& fields) override;
};

using VfxElements = std::vector<std::shared_ptr<AbstractVfxElement>>;

// An effect as its file describes it.
struct CompiledVfxTemplate : VfxPalette {
  CompiledVfxTemplate() = default;
  // What is no effect throws.
  CompiledVfxTemplate(std::string name, const engine::Json& json);
  engine::Json ToJson() const;

  std::string Name = "unnamed";
  float Lifespan = 1;  // in seconds; above 998 it lasts until somebody ends it
  VfxCategory Category = VfxCategory::GroundedEffect;
  float AlphaScale = 1;
  bool ScalePaletteTimeToLifespan = true;
  int MaximumSpawned = 4;              // at once
  bool Important = false;              // the limit for all effects together does not count for it
  std::string Sound;                   // of its beginning: a moment of the style, or none
  VfxElements BGElements, FGElements;  // behind and before whoever has it

 private:
  void Describe(JsonFields& fields);
};

// Where an effect sits on its target, and how large it is.
struct CompiledVfxConfig {
  CompiledVfxConfig() = default;
  explicit CompiledVfxConfig(const engine::Json& json);
  engine::Json ToJson() const;

  bool AttachToUnit = true;
  VfxScaleMode ScaleMode = VfxScaleMode::UseProvidedXYScales;
  engine::Vector2 Scale{1}, Offset{0};
  VfxAlignment Align = VfxAlignment::Root;
  std::string BoneAlignName;
  bool AlignBoneRotation = false, FollowBoneOverTime = false;
  bool AlwaysOnTop = false;
  float LifespanOverride = -1;
  int BaseSortOrder = 500;  // the effect lies right behind and right before it
  bool FlipHorizontal = false;

 private:
  void Describe(JsonFields& fields);
};

}  // namespace game
