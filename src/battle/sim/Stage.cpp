#include "battle/sim/Stage.h"

#include "data/JsonValues.h"
#include "engine/scene/BoxCollider.h"

namespace game {

using engine::Color;
using engine::Json;
using engine::Vector2;
using engine::Vector4;

// --- Descriptions: what an element lists in Describe is both read and written ---

namespace {

struct Reader {
  const Json& From;

  bool operator()(const char* name, bool& field, bool absent = false) {
    return field = From.Bool(name, absent);
  }
  void operator()(const char* name, int& field, int absent = 0) { field = From.Int(name, absent); }
  void operator()(const char* name, float& field, float absent = 0) { field = From.Float(name, absent); }
  void operator()(const char* name, std::string& field) { field = From.Text(name); }
  void operator()(const char* name, Vector2& field, Vector2 absent = {0, 0}) {
    field = ReadVector(From, name, absent);
  }
  void operator()(const char* name, Color& field) { field = ReadColor(From, name); }
  void operator()(const char* name, DriftWrapMode& field, DriftWrapMode absent) {
    field = From.Has(name) ? engine::ParseEnum<DriftWrapMode>(From.Text(name)) : absent;
  }
  template <class Element>
  void operator()(const char* name, std::vector<Element>& field) {
    for (const Json& description : From.StrictList(name)) {
      if (!description.IsObject())
        throw engine::JsonError(std::string(name) + " has an element without members");
      Reader reader{description};
      field.emplace_back().Describe(reader);
    }
  }
};

// Leaves out what reads the same without being there.
struct Writer {
  Json To = Json::NewObject();

  bool operator()(const char* name, bool field, bool absent = false) {
    if (field != absent) To.Set(name, field);
    return field;
  }
  void operator()(const char* name, int field, int absent = 0) {
    if (field != absent) To.Set(name, field);
  }
  void operator()(const char* name, float field, float absent = 0) {
    if (!engine::Approximately(field, absent)) To.Set(name, field);
  }
  void operator()(const char* name, const std::string& field) {
    if (!field.empty()) To.Set(name, field);
  }
  void operator()(const char* name, Vector2 field, Vector2 absent = {0, 0}) {
    if (!IsAlmost(Vector4(field, 0, 0), Vector4(absent, 0, 0)))
      To.Set(name, Json::NewObject({{"x", field.x}, {"y", field.y}}));
  }
  void operator()(const char* name, Color field) {
    if (!IsAlmost({field.R, field.G, field.B, field.A}, Vector4(1)))
      To.Set(name, Json::NewObject({{"r", field.R}, {"g", field.G}, {"b", field.B}, {"a", field.A}}));
  }
  void operator()(const char* name, DriftWrapMode field, DriftWrapMode absent) {
    if (field != absent) To.Set(name, engine::NameOf(field));
  }
  template <class Element>
  void operator()(const char* name, std::vector<Element>& field) {
    if (field.empty()) return;
    Json list = Json::NewList();
    for (Element& element : field) {
      Writer writer;
      element.Describe(writer);
      list.Add(writer.To);
    }
    To.Set(name, list);
  }

 private:
  static bool IsAlmost(Vector4 a, Vector4 b) { return glm::dot(a - b, a - b) < 0.001f; }
};

}  // namespace

template <class Form>
void AbstractStageElement::Describe(Form& form) {
  form("offset", Offset);
  form("scale", Scale, {1, 1});
  form("rotation", Rotation);
  form("enabled", Enabled, true);
  if (form("drift", Drift)) {
    form("driftSpeed", DriftSpeed);
    form("driftRange", DriftRange);
    form("driftStart", DriftStart);
    form("driftWrap", DriftWrapMode, game::DriftWrapMode::Wrap);
  }
  if (form("rotate", Rotate)) {
    form("rotateSpeed", RotateSpeed);
    form("rotateRange", RotateRange);
    form("rotateStart", RotateStart);
    form("rotateWrap", RotateWrapMode, game::DriftWrapMode::PingPong);
  }
  if (form("doScale", DoScale)) {
    form("scaleXSpeed", ScaleXSpeed);
    form("scaleXRange", ScaleXRange);
    form("scaleXStart", ScaleXStart);
    form("scaleXWrap", ScaleXWrapMode, game::DriftWrapMode::PingPong);
    form("scaleYSpeed", ScaleYSpeed);
    form("scaleYRange", ScaleYRange);
    form("scaleYStart", ScaleYStart);
    form("scaleYWrap", ScaleYWrapMode, game::DriftWrapMode::PingPong);
  }
  if (form("delay", DelayConstruction)) form("delayTime", DelayConstructionTime);
  form("minimumQuality", MinimumQuality, 0);
  form("maximumQuality", MaximumQuality, 3);
}

template <class Form>
void LayerSprite::Describe(Form& form) {
  AbstractStageElement::Describe(form);
  form("spriteAtlas", SpriteAtlas);
  form("spriteName", SpriteName);
  if (form("tiled", Tiled)) {
    form("tileCountX", TileCountX, 1);
    form("tileMarginX", TileMarginX);
    form("mirrorWrapX", MirrorWrapX);
  }
  form("tint", Tint);
}

template <class Form>
void LayerAnimation::Describe(Form& form) {
  AbstractStageElement::Describe(form);
  form("templateName", AnimTemplateName);
  form("tint", Tint);
  form("overrideAnimParms", OverideAnimationParams);
  form("loop", Looping, true);
  form("animScale", AnimScale, 1.f);
}

template <class Form>
void StageLayer::Describe(Form& form) {
  AbstractStageElement::Describe(form);
  form("name", Name);
  form("parallaxSpeed", ParallaxSpeed, 0.5f);
  form("layerTint", LayerTint);
  form("sprites", Sprites);
  form("animations", Animations);
}

template <class Form>
void ActiveArea::Describe(Form& form) {
  AbstractStageElement::Describe(form);
  form("Id", Id);
}

template <class Form>
void StageAmbientSfx::Describe(Form& form) {
  AbstractStageElement::Describe(form);
  form("well", WellName);
  form("minTime", MinTimeBetweenPlay);
  form("maxTime", MaxTimeBetweenPlay);
}

template <class Form>
void Stage::Describe(Form& form) {
  form("name", Name);
  form("leftTower", LeftTowerLoc);
  form("rightTower", RightTowerLoc);
  form("leftEdge", LeftEdge);
  form("rightEdge", RightEdge);
  form("ground", Ground);
  form("bgLayers", BGLayers);
  form("fgLayers", FGLayers);
  form("activeAreas", ActiveAreas);
  form("ambientSfx", AmbientSfx);
}

Stage::Stage(const Json& json) {
  Reader reader{json};
  Describe(reader);
}

Json Stage::ToJson() const {
  Writer writer;
  Stage(*this).Describe(writer);
  return writer.To;
}

// --- Places ---

void AbstractStageElement::Place(engine::SceneObject* object) const {
  object->SetLocalPosition({Offset, 0});
  object->SetLocalScale({Scale, Scale.x});
  object->SetLocalEuler({0, 0, Rotation});
  object->SetActive(Enabled);
  if (Drift) {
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
  return {LeftEdge - ScreenWidth, -ScreenHeight / 2, RightEdge - LeftEdge + 2 * ScreenWidth, ScreenHeight};
}

// --- Areas ---

engine::BoxCollider2D* ActiveArea::Collider() const {
  return SceneObject ? SceneObject->Find<engine::BoxCollider2D>() : nullptr;
}

void Stage::BuildActiveAreas(engine::SceneObject* parent) {
  for (ActiveArea& area : ActiveAreas) {
    area.SceneObject = engine::SceneObject::Create(area.Id, parent);
    area.SceneObject->Add<engine::BoxCollider2D>();
    area.Place(area.SceneObject);
  }
}

const ActiveArea* Stage::FindAreaById(const std::string& id) const {
  auto area = std::find_if(ActiveAreas.begin(), ActiveAreas.end(),
                           [&id](const ActiveArea& area) { return area.Id == id; });
  return area == ActiveAreas.end() ? nullptr : &*area;
}

}  // namespace game
