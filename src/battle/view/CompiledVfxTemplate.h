#pragma once

#include <string>
#include <vector>

#include "engine/core/Curve.h"

namespace engine {
class Json;
}

namespace game {

// A picture of an effect. What changes does so over a period, in seconds since the picture came.
struct VfxSprite {
  std::string ImageName;
  float Delay = 0;  // seconds after the effect began

  engine::Curve Enabled;  // visible from 0.5 up; without keys always
  float EnabledPeriod = 1;

  engine::Curve OffsetX, OffsetY, Angle, ScaleX, ScaleY;
  float TransformPeriod = 1;
  bool FreezesScaleX = false, FreezesScaleY = false;  // the size of the effect does not count for it

  engine::Gradient Tint;
  float AlphaScale = 1;
  float PalettePeriod = 1;
  bool PaletteWraps = false;
};

// An effect as its file describes it.
struct CompiledVfxTemplate {
  // What is no effect throws.
  CompiledVfxTemplate(std::string name, const engine::Json& json);

  std::string Name;
  float Lifespan;                                 // in seconds; above 998 it lasts until somebody ends it
  int MaximumSpawned;                             // at once
  std::string Sound;                              // of its beginning: a moment of the style, or none
  bool Important;                                 // the limit for all effects together does not count for it
  std::vector<VfxSprite> Background, Foreground;  // behind and before whoever has it
};

ENUM(VfxScaleMode, MatchUnitHeight, MatchUnitWidth, MatchUnitSize, UseProvidedXYScales);
ENUM(VfxAlignment, Root, AboveHealthBar, Center, NamedBone, Ground, Sky);

// Where an effect sits on its target, and how large it is.
struct CompiledVfxConfig {
  CompiledVfxConfig() = default;
  explicit CompiledVfxConfig(const engine::Json& json);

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
};

}  // namespace game
