/*
 * Reads stages from JSON, writes them back and sets their parts into the scene. One Describe per
 * type serves both directions: JsonFields knows whether it reads or writes, and DescribeList
 * carries it on from the stage to its layers and from there to their sprites and animations.
 * Loading yields data only; BuildActiveAreas then creates the scene objects of the areas. A new
 * member needs its line in Describe, or it is lost both ways.
 */
#include "battle/sim/Stage.h"

#include "data/JsonFields.h"
#include "engine/io/Asset.h"
#include "engine/io/Resources.h"
#include "engine/scene/BoxCollider.h"

namespace game {

using engine::Json;

// --- Descriptions ---

template <class Element>
static void DescribeList(JsonFields& fields, const char* name, std::vector<Element>& elements) {
  // New elements are appended, so the vector has to be empty before reading, as it is in a Stage
  // under construction.
  if (fields.IsReading()) {
    for (const Json& object : fields.Object.StrictList(name)) {
      if (!object.IsObject()) throw engine::JsonError(std::string(name) + " has an element without members");
      JsonFields read(object);
      // The element starts with its struct's own initial values, and its type's Describe is chosen
      // at compile time, as it isn't virtual.
      elements.emplace_back().Describe(read);
    }
  } else if (!elements.empty()) {
    // Reached only with elements, so an empty list leaves no key in the output.
    Json list = Json::NewList();
    for (Element& element : elements) {
      JsonFields written;
      element.Describe(written);
      list.Add(written.Object);
    }
    fields.Object.Set(name, list);
  }
}

void AbstractStageElement::Describe(JsonFields& fields) {
  fields.AddUnless("offset", Offset, {0, 0});
  fields.AddUnless("scale", Scale, {1, 1});
  fields.AddUnless("rotation", Rotation, 0);
  fields.AddUnless("enabled", Enabled, true);
  fields.AddUnless("drift", Drift, false);
  // The flag has to be described first, because reading fills it just above. While it is false the
  // details are neither read nor written, so a DriftSpeed set without Drift is gone after ToJson.
  // The same goes for Rotate, DoScale and DelayConstruction below.
  if (Drift) {
    fields.AddUnless("driftSpeed", DriftSpeed, {0, 0});
    fields.AddUnless("driftRange", DriftRange, 0);
    fields.AddUnless("driftStart", DriftStart, 0);
    fields.AddUnless("driftWrap", DriftWrapMode, game::DriftWrapMode::Wrap);
  }
  fields.AddUnless("rotate", Rotate, false);
  if (Rotate) {
    fields.AddUnless("rotateSpeed", RotateSpeed, 0);
    fields.AddUnless("rotateRange", RotateRange, 0);
    fields.AddUnless("rotateStart", RotateStart, 0);
    fields.AddUnless("rotateWrap", RotateWrapMode, game::DriftWrapMode::PingPong);
  }
  fields.AddUnless("doScale", DoScale, false);
  if (DoScale) {
    fields.AddUnless("scaleXSpeed", ScaleXSpeed, 0);
    fields.AddUnless("scaleXRange", ScaleXRange, 0);
    fields.AddUnless("scaleXStart", ScaleXStart, 0);
    fields.AddUnless("scaleXWrap", ScaleXWrapMode, game::DriftWrapMode::PingPong);
    fields.AddUnless("scaleYSpeed", ScaleYSpeed, 0);
    fields.AddUnless("scaleYRange", ScaleYRange, 0);
    fields.AddUnless("scaleYStart", ScaleYStart, 0);
    fields.AddUnless("scaleYWrap", ScaleYWrapMode, game::DriftWrapMode::PingPong);
  }
  fields.AddUnless("delay", DelayConstruction, false);
  if (DelayConstruction) fields.AddUnless("delayTime", DelayConstructionTime, 0);
  // Both ends count in PassesQualityTest: 0 and 3 admit the qualities 0, 1, 2 and 3.
  fields.AddUnless("minimumQuality", MinimumQuality, 0);
  fields.AddUnless("maximumQuality", MaximumQuality, 3);
}

void LayerSprite::Describe(JsonFields& fields) {
  AbstractStageElement::Describe(fields);
  fields.AddUnless("spriteAtlas", SpriteAtlas, "");
  fields.AddUnless("spriteName", SpriteName, "");
  fields.AddUnless("tiled", Tiled, false);
  if (Tiled) {
    fields.AddUnless("tileCountX", TileCountX, 1);
    fields.AddUnless("tileMarginX", TileMarginX, 0);
    fields.AddUnless("mirrorWrapX", MirrorWrapX, false);
  }
  fields.AddUnless("tint", Tint, {});
}

void LayerAnimation::Describe(JsonFields& fields) {
  AbstractStageElement::Describe(fields);
  fields.AddUnless("templateName", AnimTemplateName, "");
  fields.AddUnless("tint", Tint, {});
  fields.AddUnless("overrideAnimParms", OverideAnimationParams, false);
  fields.AddUnless("loop", Looping, true);
  fields.AddUnless("animScale", AnimScale, 1);
}

void StageLayer::Describe(JsonFields& fields) {
  AbstractStageElement::Describe(fields);
  fields.AddUnless("name", Name, "");
  fields.AddUnless("parallaxSpeed", ParallaxSpeed, 0.5f);
  fields.AddUnless("layerTint", LayerTint, {});
  DescribeList(fields, "sprites", Sprites);
  DescribeList(fields, "animations", Animations);
}

void ActiveArea::Describe(JsonFields& fields) {
  AbstractStageElement::Describe(fields);
  fields.AddUnless("Id", Id, "");
}

void StageAmbientSfx::Describe(JsonFields& fields) {
  AbstractStageElement::Describe(fields);
  fields.AddUnless("well", WellName, "");
  fields.AddUnless("minTime", MinTimeBetweenPlay, 0);
  fields.AddUnless("maxTime", MaxTimeBetweenPlay, 0);
}

void Stage::Describe(JsonFields& fields) {
  fields.AddUnless("name", Name, "");
  fields.AddUnless("leftTower", LeftTowerLoc, {0, 0});
  fields.AddUnless("rightTower", RightTowerLoc, {0, 0});
  fields.AddUnless("leftEdge", LeftEdge, 0);
  fields.AddUnless("rightEdge", RightEdge, 0);
  fields.AddUnless("ground", Ground, "");
  DescribeList(fields, "bgLayers", BGLayers);
  DescribeList(fields, "fgLayers", FGLayers);
  DescribeList(fields, "activeAreas", ActiveAreas);
  DescribeList(fields, "ambientSfx", AmbientSfx);
}

Stage Stage::Load(const std::string& name) {
  // The name is a path below the folder: "forest" looks for "Stages/forest".
  auto* description = engine::Resources::Find<engine::TextAsset>("Stages/" + name);
  if (!description) throw engine::EngineException("Stage not found: " + name);
  return Stage(Json::Parse(description->Text()));
}

Stage::Stage(const Json& json) {
  JsonFields fields(json);
  Describe(fields);
}

Json Stage::ToJson() const {
  JsonFields fields;
  // Describe can change the members it works on, so a const stage is written from a copy.
  Stage(*this).Describe(fields);
  return fields.Object;
}

// --- Places ---

void AbstractStageElement::Place(engine::SceneObject* object) const {
  // Delay and quality aren't looked at here, so heeding them is left to the caller.
  object->SetLocalPosition({Offset, 0});
  // Depth takes the horizontal scale: {2, 3} becomes 2, 3, 2.
  object->SetLocalScale({Scale, Scale.x});
  object->SetLocalEuler({0, 0, Rotation});
  object->SetActive(Enabled);
  if (Drift) {
    // Each call adds components, so an object is to be placed only once.
    auto* drift = object->Add<DriftTransform>();
    drift->DriftSpeed = DriftSpeed;
    drift->DriftRange = DriftRange;
    drift->DriftStart = DriftStart;
    drift->DriftWrapMode = DriftWrapMode;
  }
  if (Rotate) {
    auto* drift = object->Add<DriftAngle>();
    drift->RotateSpeed = RotateSpeed;
    drift->RotateRange = RotateRange;
    drift->RotateStart = RotateStart;
    drift->DriftWrapMode = RotateWrapMode;
  }
  if (DoScale) {
    auto* drift = object->Add<DriftScale>();
    drift->ScaleXSpeed = ScaleXSpeed;
    drift->ScaleXRange = ScaleXRange;
    drift->ScaleXStart = ScaleXStart;
    drift->ScaleXWrapMode = ScaleXWrapMode;
    drift->ScaleYSpeed = ScaleYSpeed;
    drift->ScaleYRange = ScaleYRange;
    drift->ScaleYStart = ScaleYStart;
    drift->ScaleYWrapMode = ScaleYWrapMode;
  }
}

engine::Rect Stage::Bounds() const {
  // The edges limit the camera's centre; half a screen beyond them can still be seen, and another
  // half is added. Edges of -10 and 10 give x from -29.2 to 29.2, a width of 20 + 38.4 = 58.4.
  return {LeftEdge - ScreenWidth, -ScreenHeight / 2, RightEdge - LeftEdge + 2 * ScreenWidth, ScreenHeight};
}

// --- Areas ---

engine::BoxCollider2D* ActiveArea::Collider() const {
  return SceneObject ? SceneObject->Find<engine::BoxCollider2D>() : nullptr;
}

void Stage::BuildActiveAreas(engine::SceneObject* parent) {
  for (ActiveArea& area : ActiveAreas) {
    // A second call would create further objects and point the areas at those.
    area.SceneObject = engine::SceneObject::Create(area.Id, parent);
    // No size is set on the collider, so it is the area's scale, applied by Place, that stretches
    // it.
    area.SceneObject->Add<engine::BoxCollider2D>();
    area.Place(area.SceneObject);
  }
}

const ActiveArea* Stage::FindAreaById(const std::string& id) const {
  auto area = std::find_if(ActiveAreas.begin(), ActiveAreas.end(),
                           [&id](const ActiveArea& area) { return area.Id == id; });
  // Points into ActiveAreas, so it holds only until that vector is changed or its stage is gone.
  return area == ActiveAreas.end() ? nullptr : &*area;
}

}  // namespace game
