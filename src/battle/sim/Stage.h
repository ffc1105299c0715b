#pragma once

#include <string>
#include <vector>

#include "foundation/Drift.h"

namespace engine {
class BoxCollider2D;
class Json;
}  // namespace engine

namespace game {

class JsonFields;

// What every part of a stage has. Places are in world units, around what holds the part.
struct AbstractStageElement {
  engine::Vector2 Offset{0}, Scale{1};
  float Rotation = 0;  // degrees
  bool Enabled = true;

  // It may move on and on: see the components of these names.
  bool Drift = false;
  engine::Vector2 DriftSpeed{0};
  float DriftRange = 80, DriftStart = 40;
  game::DriftWrapMode DriftWrapMode = game::DriftWrapMode::Wrap;

  bool Rotate = false;
  float RotateSpeed = 0, RotateRange = 90, RotateStart = 45;
  game::DriftWrapMode RotateWrapMode = game::DriftWrapMode::PingPong;

  bool DoScale = false;
  float ScaleXSpeed = 0, ScaleXRange = 1, ScaleXStart = 0.5f;
  game::DriftWrapMode ScaleXWrapMode = game::DriftWrapMode::PingPong;
  float ScaleYSpeed = 0, ScaleYRange = 1, ScaleYStart = 0.5f;
  game::DriftWrapMode ScaleYWrapMode = game::DriftWrapMode::PingPong;

  bool DelayConstruction = false;
  float DelayConstructionTime = 0;  // seconds

  // The qualities of the graphics that show it, as Screen::QualityLevel has them.
  int MinimumQuality = 0, MaximumQuality = 3;
  bool PassesQualityTest(int quality) const { return MinimumQuality <= quality && quality <= MaximumQuality; }

  // Puts an object there, and lets it move.
  void Place(engine::SceneObject* object) const;

 protected:
  void Describe(JsonFields& fields);
};

struct LayerSprite : AbstractStageElement {
  // A picture of an atlas, or without one the picture of that path below BGSprites.
  std::string SpriteAtlas, SpriteName;
  engine::Color Tint;

  // Copies stand side by side: the first in the middle, the next to its right, then to its left, and so on.
  bool Tiled = false;
  int TileCountX = 1;
  float TileMarginX = 0;
  bool MirrorWrapX = false;  // those to the right are mirrored

  void Describe(JsonFields& fields);
};

// Something that moves by itself: a template with a skeleton.
struct LayerAnimation : AbstractStageElement {
  std::string AnimTemplateName;
  engine::Color Tint;
  // It plays otherwise than its template says.
  bool OverideAnimationParams = false;
  bool Looping = true;
  float AnimScale = 1;

  void Describe(JsonFields& fields);
};

struct StageLayer : AbstractStageElement {
  std::string Name = "Layer";
  float ParallaxSpeed = 0.5f;  // 0 stands in the world, 1 goes with the camera
  engine::Color LayerTint;
  std::vector<LayerSprite> Sprites;
  std::vector<LayerAnimation> Animations;

  void Describe(JsonFields& fields);
};

// A place on the battlefield that the battle's machines know by name. Its scale is its size.
struct ActiveArea : AbstractStageElement {
  std::string Id;
  engine::Ref<engine::SceneObject> SceneObject;
  // None before the areas were built.
  engine::BoxCollider2D* Collider() const;

  void Describe(JsonFields& fields);
};

// A sound that is heard again and again.
struct StageAmbientSfx : AbstractStageElement {
  std::string WellName;
  float MinTimeBetweenPlay = 5, MaxTimeBetweenPlay = 10;  // seconds

  void Describe(JsonFields& fields);
};

// Where a battle takes place: what the rules ask for, and the scenery around it, which the StageFactory
// builds for who watches.
struct Stage {
  // One screen of the battle, in world units.
  static constexpr float ScreenWidth = 19.2f, ScreenHeight = 10.8f;

  Stage() = default;
  // One of those in the folder "Stages". If it is missing or faulty, this throws.
  static Stage Load(const std::string& name);
  explicit Stage(const engine::Json& json);
  engine::Json ToJson() const;

  std::string Name = "unnamed stage";
  engine::Vector2 LeftTowerLoc{-7, -1.8f}, RightTowerLoc{7, -1.8f};
  float LeftEdge = 0, RightEdge = 0;  // of the way of the camera's centre
  std::string Ground;                 // what steps sound like: "planks", "snow", or else earth

  // How far units get, a screen's half beyond what can be seen.
  engine::Rect Bounds() const;
  // Beyond the first.
  float ScreensWide() const { return (Bounds().Width - ScreenWidth) / ScreenWidth; }

  std::vector<ActiveArea> ActiveAreas;
  // They belong to the rules, so a battle that nobody watches has them too.
  void BuildActiveAreas(engine::SceneObject* parent);
  // The first of that name, or none.
  const ActiveArea* FindAreaById(const std::string& id) const;

  std::vector<StageLayer> BGLayers, FGLayers;  // behind and before the units, each from back to front
  std::vector<StageAmbientSfx> AmbientSfx;

 private:
  void Describe(JsonFields& fields);
};

}  // namespace game
