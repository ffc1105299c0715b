/*
 * Converts the engine's value types from JSON and back, and handles object references and field
 * names for the templates in the header. Each ReadField checks or converts a value and tells the
 * FieldReader what is wrong with it, so that one bad value need not end the reading of a whole
 * template. Compound types build on simpler ones: a gradient reads its colours through the colour
 * reader, and a rotation goes through a Vector3.
 */
#include "engine/core/FieldType.h"

#include "engine/core/Curve.h"

namespace engine {

namespace {

// Runs a typed read; a value of a wrong kind is reported and changes nothing.
template <class F>
void Try(FieldReader& reader, F read) {
  // The conversion throws before the assignment in read() happens, which is how the field keeps
  // its old value. Only engine exceptions are caught; others pass through.
  try {
    read();
  } catch (const Exception& e) {
    reader.Report(e.Message());
  }
}

// Fills N floats from the address of the first one, so the members of the target must lie next to
// each other in memory, in the order of the list.
template <int N>
void ReadNumbers(float* numbers, const Json& value, FieldReader& reader) {
  if (value.Size() != N || !value.IsList())
    return reader.Report("a list of " + std::to_string(N) + " numbers is expected");
  Try(reader, [&] {
    // Collected aside first: if the third number fails, the first two have not yet reached the
    // field.
    std::array<float, N> read;
    for (int i = 0; i < N; ++i) read[i] = value.At(i).AsFloat();
    std::copy(read.begin(), read.end(), numbers);
  });
}

// "FF8000" gives 255, 128, 0 with alpha 255; "FF800080" has alpha 128. No result means the text
// isn't in this form and may still be a colour's name.
std::optional<Color> ParseColor(const std::string& text) {
  if (text.size() != 6 && text.size() != 8) return std::nullopt;
  // Checked beforehand because stoi throws on text without digits and would accept "1G" as 1.
  if (text.find_first_not_of("0123456789ABCDEFabcdef") != std::string::npos) return std::nullopt;
  auto byte = [&](size_t at) { return static_cast<uint8_t>(std::stoi(text.substr(at, 2), nullptr, 16)); };
  return Color(Color32{byte(0), byte(2), byte(4), text.size() == 8 ? byte(6) : uint8_t{255}});
}

}  // namespace

void ReadField(bool& field, const Json& value, FieldReader& reader) {
  Try(reader, [&] { field = value.AsBool(); });
}
void ReadField(int& field, const Json& value, FieldReader& reader) {
  Try(reader, [&] { field = value.AsInt(); });
}
void ReadField(int64_t& field, const Json& value, FieldReader& reader) {
  Try(reader, [&] { field = value.AsLong(); });
}
void ReadField(float& field, const Json& value, FieldReader& reader) {
  Try(reader, [&] { field = value.AsFloat(); });
}
void ReadField(double& field, const Json& value, FieldReader& reader) {
  Try(reader, [&] { field = value.AsDouble(); });
}
void ReadField(std::string& field, const Json& value, FieldReader& reader) {
  Try(reader, [&] { field = value.AsText(); });
}
void ReadField(Vector2& field, const Json& value, FieldReader& reader) {
  ReadNumbers<2>(&field.x, value, reader);
}
void ReadField(Vector3& field, const Json& value, FieldReader& reader) {
  ReadNumbers<3>(&field.x, value, reader);
}
void ReadField(Vector4& field, const Json& value, FieldReader& reader) {
  ReadNumbers<4>(&field.x, value, reader);
}
void ReadField(Rect& field, const Json& value, FieldReader& reader) {
  ReadNumbers<4>(&field.X, value, reader);
}

void ReadField(Quaternion& field, const Json& value, FieldReader& reader) {
  Vector3 degrees{0};
  if (value.IsNumber())
    degrees.z = value.AsFloat();
  else
    ReadField(degrees, value, reader);
  field = FromEuler(degrees);
}

void ReadField(Color& field, const Json& value, FieldReader& reader) {
  if (value.IsList()) return ReadNumbers<4>(&field.R, value, reader);
  auto color = ParseColor(value.AsText());
  // Digits are tried first, so a name made of six or eight hex digits, such as "facade", never
  // reaches the lookup by name.
  if (!color) color = reader.FindColor(value.AsText());
  if (color)
    field = *color;
  else
    reader.Report("'" + value.AsText() + "' is no colour");
}

void ReadField(Curve& field, const Json& value, FieldReader& reader) {
  Try(reader, [&] {
    if (value.IsNumber()) {
      // A plain number becomes a single key at time 0.
      field = Curve({{0, value.AsFloat()}});
      return;
    }
    std::vector<CurveKey> keys;
    for (const Json& key : value.StrictList("keys")) {
      // Numbers left off the end count as 0: [0.5, 2] is a key at time 0.5 with value 2 and both
      // tangents 0.
      auto number = [&](int index) { return index < key.Size() ? key.At(index).AsFloat() : 0; };
      keys.push_back({number(0), number(1), number(2), number(3)});
    }
    // This replaces the whole curve, Before and After included, so those two must be read after
    // it. The keys are complete by now; a key that throws leaves the old curve in place.
    field = Curve(std::move(keys));
    if (Json before = value["before"]) ReadField(field.Before, before, reader);
    if (Json after = value["after"]) ReadField(field.After, after, reader);
  });
}

void ReadField(Gradient& field, const Json& value, FieldReader& reader) {
  Try(reader, [&] {
    if (value.IsText()) {
      Color color;
      ReadField(color, value, reader);
      // Colour and alpha have separate keys in a gradient, so the alpha of the single colour is
      // put into a key of its own.
      field.SetKeys({{0, color}}, {{0, color.A}});
      return;
    }
    std::vector<ColorKey> colors;
    for (const Json& key : value["colors"]) {
      colors.push_back({key.At(0).AsFloat()});
      // Going through the colour reader allows every form of a colour here: digits, a list or a
      // name.
      ReadField(colors.back().Value, key.At(1), reader);
    }
    std::vector<AlphaKey> alphas;
    for (const Json& key : value["alphas"]) alphas.push_back({key.At(0).AsFloat(), key.At(1).AsFloat()});
    field.SetKeys(std::move(colors), std::move(alphas));
  });
}

Json WriteField(const Vector2& field) {
  return Json::NewList({field.x, field.y});
}
Json WriteField(const Vector3& field) {
  return Json::NewList({field.x, field.y, field.z});
}
Json WriteField(const Vector4& field) {
  return Json::NewList({field.x, field.y, field.z, field.w});
}
Json WriteField(const Rect& field) {
  return Json::NewList({field.X, field.Y, field.Width, field.Height});
}
Json WriteField(const Quaternion& field) {
  // Written as a list of three angles, also when the rotation was read from a single number.
  return WriteField(ToEuler(field));
}
Json WriteField(const Color& field) {
  return Json::NewList({field.R, field.G, field.B, field.A});
}

Json WriteField(const Curve& field) {
  Json keys = Json::NewList();
  for (const CurveKey& key : field.Keys())
    keys.Add(Json::NewList({key.Time, key.Value, key.InTangent, key.OutTangent}));
  // The modes go out by name, the form in which they are looked up when read. A curve read from a
  // plain number is written in this long form too.
  return Json::NewObject({{"keys", keys}, {"before", NameOf(field.Before)}, {"after", NameOf(field.After)}});
}

Json WriteField(const Gradient& field) {
  Json colors = Json::NewList(), alphas = Json::NewList();
  for (const ColorKey& key : field.Colors()) colors.Add(Json::NewList({key.Time, WriteField(key.Value)}));
  for (const AlphaKey& key : field.Alphas()) alphas.Add(Json::NewList({key.Time, key.Value}));
  return Json::NewObject({{"colors", colors}, {"alphas", alphas}});
}

namespace detail {

Object* ReadReference(const Json& value, const std::type_info& wanted, FieldReader& reader) {
  std::string reference = value.AsText();
  // An empty text means that no object is wanted, so the reader isn't asked to find one.
  return reference.empty() ? nullptr : reader.FindObject(reference, wanted);
}

Json WriteReference(const Object* object) {
  return object ? Json(object->Name()) : Json(nullptr);
}

// Moves names on to the next field, so it must be called once for each field, in order. From
// "m_Icon, MAYBE(m_Body)" the first call returns Icon, the second Body with MayBeUnset set.
FieldName NextFieldName(const char*& names) {
  constexpr std::string_view maybe = "MAYBE(";
  const char* end = names;
  while (*end && *end != ',') ++end;
  std::string_view name(names, end);
  // At the end the pointer stays on the terminating zero, so a further call gives an empty name
  // and doesn't run past the text.
  names = *end ? end + 1 : end;
  while (*names == ' ') ++names;

  bool mayBeUnset = name.starts_with(maybe);
  // For "MAYBE(m_Body)" this keeps 13 - 6 - 1 = 6 characters, "m_Body". It must come before the
  // prefix is removed, since the prefix stands inside the parentheses.
  if (mayBeUnset) name = name.substr(maybe.size(), name.size() - maybe.size() - 1);
  if (name.starts_with("m_")) name.remove_prefix(2);
  return {std::string(name), mayBeUnset};
}

}  // namespace detail

}  // namespace engine
