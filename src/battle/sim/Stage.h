#pragma once

#include <string>
#include <vector>

#include "engine/core/EnumTable.h"
#include "engine/core/Math.h"

namespace engine {
class Json;
}

namespace game {

ENUM(DriftWrapMode, Wrap, PingPong, Clamp);

// What every part of a stage has. Places are in world units, around what holds the part.
struct AbstractStageElement {
  explicit AbstractStageElement(const engine::Json& json);

  engine::Vector2 Offset, Scale;
  float Rotation;  // degrees
  bool Enabled;

  // It slides on and on: `DriftStart` of the range lies behind its place, the rest before it.
  bool Drift;
  engine::Vector2 DriftSpeed;
  float DriftRange, DriftStart;
  DriftWrapMode DriftWrap;
};

struct LayerSprite : AbstractStageElement {
  explicit LayerSprite(const engine::Json& json);

  std::string SpriteAtlas, SpriteName;
  engine::Color Tint;
};

// Something that moves by itself: a template with a skeleton.
struct LayerAnimation : AbstractStageElement {
  explicit LayerAnimation(const engine::Json& json);

  std::string AnimTemplateName;
  engine::Color Tint;
};

struct StageLayer : AbstractStageElement {
  explicit StageLayer(const engine::Json& json);

  std::string Name;
  float ParallaxSpeed;  // 0 stands in the world, 1 goes with the camera
  engine::Color LayerTint;
  std::vector<LayerSprite> Sprites;
  std::vector<LayerAnimation> Animations;
};

// The scenery of a battlefield, and where on it the battle takes place.
struct Stage {
  // A faulty description throws.
  explicit Stage(const engine::Json& json);

  std::string Name;
  std::vector<StageLayer> BGLayers, FGLayers;  // behind and before the units, each from back to front
  engine::Vector2 LeftTowerLoc, RightTowerLoc;
  float LeftEdge, RightEdge;  // of the way of the camera's centre
};

}  // namespace game
