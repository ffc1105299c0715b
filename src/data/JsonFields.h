#pragma once

#include "engine/core/Curve.h"
#include "engine/io/Json.h"

namespace game {

// The members of a JSON object, as stages and effects have them, to be read or to be written: a record names
// them once for both. An absent part of a value is 0; another kind of value throws.
//   void Reed::Describe(JsonFields& fields) { fields.AddUnless("height", Height, 1); }
class JsonFields {
 public:
  // Reads this one.
  explicit JsonFields(const engine::Json& object) : Object(object), m_IsReading(true) {}
  // Writes a new one.
  JsonFields() : Object(engine::Json::NewObject()), m_IsReading(false) {}

  engine::Json Object;
  bool IsReading() const { return m_IsReading; }

  // Always written.
  template <class T>
  void Add(const char* name, T& value, const std::type_identity_t<T>& absent) {
    if (m_IsReading)
      value = Read(Object, name, absent);
    else
      Object.Set(name, Written(value));
  }
  template <class T>
  void Add(const char* name, T& value) {
    Add(name, value, value);
  }
  // Written where it is something else than what its absence means.
  template <class T>
  void AddUnless(const char* name, T& value, const std::type_identity_t<T>& absent) {
    if (m_IsReading || !IsSame(value, absent)) Add(name, value, absent);
  }
  // Of an older form: only read.
  bool HasFlag(const char* name) const { return m_IsReading && Object.Bool(name); }

 private:
  using Json = engine::Json;

  static bool Read(const Json& json, const char* name, bool absent) { return json.Bool(name, absent); }
  static int Read(const Json& json, const char* name, int absent) { return json.Int(name, absent); }
  static float Read(const Json& json, const char* name, float absent) { return json.Float(name, absent); }
  static std::string Read(const Json& json, const char* name, const std::string& absent) {
    return json.Text(name, absent);
  }
  template <engine::NamedEnum E>
  static E Read(const Json& json, const char* name, E absent) {
    return json.Has(name) ? engine::ParseEnum<E>(json.Text(name)) : absent;
  }
  static engine::Vector2 Read(const Json& json, const char* name, engine::Vector2 absent);
  static engine::Color Read(const Json& json, const char* name, const engine::Color& absent);
  static engine::Curve Read(const Json& json, const char* name, const engine::Curve& absent);
  static engine::Gradient Read(const Json& json, const char* name, const engine::Gradient& absent);

  template <class T>
  requires std::is_arithmetic_v<T>
  static Json Written(T value) { return value; }
  static Json Written(const std::string& text) { return text; }
  template <engine::NamedEnum E>
  static Json Written(E value) {
    return engine::NameOf(value);
  }
  static Json Written(engine::Vector2 value);
  static Json Written(const engine::Color& color);
  static Json Written(const engine::Curve& curve);
  static Json Written(const engine::Gradient& gradient);

  template <class T>
  static bool IsSame(const T& a, const T& b) {
    return a == b;
  }
  static bool IsSame(float a, float b);
  static bool IsSame(engine::Vector2 a, engine::Vector2 b);
  static bool IsSame(const engine::Color& a, const engine::Color& b);

  bool m_IsReading;
};

}  // namespace game
