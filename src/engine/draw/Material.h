#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "engine/draw/Texture.h"

namespace engine {

struct Shader;

using ShaderValue = std::variant<float, Vector4, Ref<Texture>>;

// Values for a shader by name: "_Color", "_MainTex". A renderer's own block wins over its material.
class PropertyBlock {
 public:
  void SetFloat(std::string_view name, float value) { Set(name, value); }
  void SetColor(std::string_view name, Color value) {
    Set(name, Vector4(value.R, value.G, value.B, value.A));
  }
  void SetVector(std::string_view name, Vector4 value) { Set(name, value); }
  void SetTexture(std::string_view name, Texture* value) { Set(name, Ref<Texture>(value)); }

  // Unset ones read as 0, white, zero and none.
  float GetFloat(std::string_view name) const;
  Color GetColor(std::string_view name) const;
  Vector4 GetVector(std::string_view name) const;
  Texture* GetTexture(std::string_view name) const;
  bool Has(std::string_view name) const { return Find(name) != nullptr; }

  void Clear() { m_Values.clear(); }
  bool IsEmpty() const { return m_Values.empty(); }
  bool operator==(const PropertyBlock&) const = default;

  struct Value {
    int Name;  // see NumberOf
    ShaderValue Content;
    bool operator==(const Value&) const = default;
  };
  const std::vector<Value>& Values() const { return m_Values; }
  const ShaderValue* Find(int name) const;

  // Names are compared as numbers; this is the one of a name.
  static int NumberOf(std::string_view name);

 private:
  void Set(std::string_view name, ShaderValue value);
  const ShaderValue* Find(std::string_view name) const { return Find(NumberOf(name)); }

  std::vector<Value> m_Values;  // by name
};

// A shader with its parameters. Shaders by name:
//   "Unlit/Transparent Colored"  images, widgets and texts: texture times colour
//   "Unlit/Additive"             lights and sparks
//   "Skeleton"                   mixes "_PrimaryColor", "_SecondaryColor", "_TertiaryColor"; clips to "_Rect"
//   "Image/GlowShader"           "_GlowStrength", "_GlowSize", "_GlowColor"
//   "Loading/Picture"            darkens by "_ShadowIntensity" 0..1
//   "Tutorial/Mask"              darkens all but a hole: "_X", "_Y", "_Width", "_Height", "_MaskType"
class Material final : public Object, public PropertyBlock {
 public:
  // An unknown shader is an error in the console and draws like a plain image.
  explicit Material(const std::string& shader);
  Material* Copy() const;

  // The one that all users of a shader share.
  static Material* Shared(const std::string& shader);

  const std::string& ShaderName() const;
  void SetShader(const std::string& shader);
  const engine::Shader& Shader() const { return *m_Shader; }
  engine::Texture* MainTexture() const { return GetTexture("_MainTex"); }

 private:
  const engine::Shader* m_Shader;
};

}  // namespace engine
