/*
 * Converts places, colours, curves and gradients between JSON and engine values for JsonFields.
 * Each Read has a matching Written, and IsSame tells AddUnless whether a value may be left out.
 * Curve and gradient keys leave out parts equal to a default, so the default a reader assumes and
 * the one its writer skips must change together.
 */
#include "data/JsonFields.h"

#include "engine/core/Numbers.h"

namespace game {

using engine::Color;
using engine::Curve;
using engine::Gradient;
using engine::Vector2;

// Compared with squared distances, so places or colours less than about 0.032 apart count as the
// same.
static constexpr float Near = 0.001f;  // nobody sees that

// --- Places: { "x": 1, "y": 2 } ---

Vector2 JsonFields::Read(const Json& json, const char* name, Vector2 absent) {
  // Only a missing object gives the absent value: { "x": 3 } is read as (3, 0), whatever absent.y
  // is.
  Json value = json.StrictObject(name);
  return value ? Vector2(value.Float("x"), value.Float("y")) : absent;
}

engine::Json JsonFields::Written(Vector2 value) {
  return Json::NewObject({{"x", value.x}, {"y", value.y}});
}

bool JsonFields::IsSame(float a, float b) {
  return engine::Approximately(a, b);
}

bool JsonFields::IsSame(Vector2 a, Vector2 b) {
  return glm::dot(a - b, a - b) < Near;
}

// --- Colours: { "r": 1, "g": 0.5, "b": 0, "a": 1 } ---

Color JsonFields::Read(const Json& json, const char* name, const Color& absent) {
  Json value = json.StrictObject(name);
  return value ? Color(value.Float("r"), value.Float("g"), value.Float("b"), value.Float("a")) : absent;
}

engine::Json JsonFields::Written(const Color& color) {
  return Json::NewObject({{"r", color.R}, {"g", color.G}, {"b", color.B}, {"a", color.A}});
}

bool JsonFields::IsSame(const Color& a, const Color& b) {
  // Alpha counts like the other channels. A difference of 0.03 in one channel gives 0.0009 and is
  // the same; 0.04 gives 0.0016 and is not.
  engine::Vector4 way(a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A);
  return glm::dot(way, way) < Near;
}

// --- What changes over time ---

static float ReadTangent(const engine::Json& key, const char* name) {
  // JSON has no numbers for infinity or NaN, so such tangents are stored as the words that
  // WriteNumber writes. Other content is read as a number.
  constexpr float infinity = std::numeric_limits<float>::infinity();
  std::string text = key.Text(name);
  if (text == "PosInf") return infinity;
  if (text == "NegInf") return -infinity;
  if (text == "NaN") return std::numeric_limits<float>::quiet_NaN();
  return key.Float(name);
}

// Leaves out a value that is about equal to absent, so absent must be what the reader takes for a
// missing member: 0 for curve values and tangents, 1 for the alpha of a gradient.
static void WriteNumber(engine::Json& key, const char* name, float value, float absent = 0) {
  // NaN and the infinities are turned into words before the comparison with absent, so they are
  // never written as bare numbers.
  if (std::isnan(value))
    key.Set(name, "NaN");
  else if (std::isinf(value))
    key.Set(name, value > 0 ? "PosInf" : "NegInf");
  else if (!engine::Approximately(value, absent))
    key.Set(name, value);
}

Curve JsonFields::Read(const Json& json, const char* name, const Curve& absent) {
  Json curve = json.StrictObject(name);
  if (!curve) return absent;
  std::vector<engine::CurveKey> keys;
  for (const Json& key : curve["keys"])
    keys.push_back(
        {key.Float("time"), key.Float("value"), ReadTangent(key, "inTan"), ReadTangent(key, "outTan")});
  using engine::WrapMode;
  // A curve without modes runs as Once on both sides. Written always names both modes, so this
  // matters for documents that lack them.
  return Curve(std::move(keys), Read(curve, "preMode", WrapMode::Once),
               Read(curve, "postMode", WrapMode::Once));
}

engine::Json JsonFields::Written(const Curve& curve) {
  Json keys = Json::NewList();
  for (const engine::CurveKey& key : curve.Keys()) {
    // The time is written even when it is 0, unlike the value and the tangents.
    Json written = Json::NewObject({{"time", key.Time}});
    WriteNumber(written, "value", key.Value);
    WriteNumber(written, "inTan", key.InTangent);
    WriteNumber(written, "outTan", key.OutTangent);
    keys.Add(written);
  }
  return Json::NewObject(
      {{"postMode", Written(curve.After)}, {"preMode", Written(curve.Before)}, {"keys", keys}});
}

Gradient JsonFields::Read(const Json& json, const char* name, const Gradient& absent) {
  Json gradient = json.StrictObject(name);
  if (!gradient) return absent;
  std::vector<engine::ColorKey> colors;
  for (const Json& key : gradient["colors"])
    colors.push_back({key.Float("time"), Read(key, "value", Color())});
  std::vector<engine::AlphaKey> alphas;
  // A key without a value is opaque; the writer below leaves out an alpha of 1 for this reason.
  for (const Json& key : gradient["alphas"]) alphas.push_back({key.Float("time"), key.Float("value", 1)});
  return {std::move(colors), std::move(alphas)};
}

engine::Json JsonFields::Written(const Gradient& gradient) {
  Json colors = Json::NewList(), alphas = Json::NewList();
  for (const engine::ColorKey& key : gradient.Colors()) {
    Json written = Json::NewObject({{"time", key.Time}});
    // A colour near Color() is left out, because Read puts Color() in its place.
    if (!IsSame(key.Value, Color())) written.Set("value", Written(key.Value));
    colors.Add(written);
  }
  for (const engine::AlphaKey& key : gradient.Alphas()) {
    Json written = Json::NewObject({{"time", key.Time}});
    WriteNumber(written, "value", key.Value, 1);
    alphas.Add(written);
  }
  return Json::NewObject({{"colors", colors}, {"alphas", alphas}});
}

}  // namespace game
