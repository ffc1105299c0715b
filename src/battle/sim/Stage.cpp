#include "battle/sim/Stage.h"

#include "data/JsonValues.h"

namespace game {

using engine::Json;

AbstractStageElement::AbstractStageElement(const Json& json)
    : Offset(ReadVector(json, "offset", {0, 0})),
      Scale(ReadVector(json, "scale", {1, 1})),
      Rotation(json.Float("rotation")),
      Enabled(json.Bool("enabled", true)),
      Drift(json.Bool("drift")),
      DriftSpeed(ReadVector(json, "driftSpeed", {0, 0})),
      DriftRange(json.Float("driftRange")),
      DriftStart(json.Float("driftStart")),
      DriftWrap(engine::ParseEnum<DriftWrapMode>(json.Text("driftWrap", "Wrap"))) {}

LayerSprite::LayerSprite(const Json& json)
    : AbstractStageElement(json),
      SpriteAtlas(json.Text("spriteAtlas")),
      SpriteName(json.Text("spriteName")),
      Tint(ReadColor(json, "tint")) {}

LayerAnimation::LayerAnimation(const Json& json)
    : AbstractStageElement(json),
      AnimTemplateName(json.Text("templateName")),
      Tint(ReadColor(json, "tint")) {}

StageLayer::StageLayer(const Json& json)
    : AbstractStageElement(json),
      Name(json.Text("name")),
      ParallaxSpeed(json.Float("parallaxSpeed", 0.5f)),
      LayerTint(ReadColor(json, "layerTint")),
      Sprites(json.ListOf<LayerSprite>("sprites")),
      Animations(json.ListOf<LayerAnimation>("animations")) {}

Stage::Stage(const Json& json)
    : Name(json.Text("name")),
      BGLayers(json.ListOf<StageLayer>("bgLayers")),
      FGLayers(json.ListOf<StageLayer>("fgLayers")),
      LeftTowerLoc(ReadVector(json, "leftTower", {0, 0})),
      RightTowerLoc(ReadVector(json, "rightTower", {0, 0})),
      LeftEdge(json.Float("leftEdge")),
      RightEdge(json.Float("rightEdge")) {}

}  // namespace game
