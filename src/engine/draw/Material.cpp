/*
 * Keeps shader values in a list sorted by the number of each name, and joins such a list to a
 * shader to make a material. Names get their numbers from one table that all blocks share, so two
 * blocks filled in different order still compare as equal. A material finds its shader by name and
 * falls back to the plain one, so its shader pointer is set once it is constructed. Shared
 * materials are made on first demand and kept by shader name.
 */
#include "engine/draw/Material.h"

#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "engine/draw/Shader.h"

namespace engine {

// --- PropertyBlock ---

int PropertyBlock::NumberOf(std::string_view name) {
  // Numbers count up from 0 in the order of first use and are not taken back. Even asking for an
  // unset name gives it one.
  static std::map<std::string, int, std::less<>> numbers;
  auto found = numbers.find(name);
  if (found == numbers.end()) found = numbers.emplace(name, static_cast<int>(numbers.size())).first;
  return found->second;
}

void PropertyBlock::Set(std::string_view name, ShaderValue value) {
  int number = NumberOf(name);
  // Finds the name itself or the first one with a larger number, which is where a new value goes:
  // with 1 and 4 present, 3 lands before 4.
  auto place = std::find_if(m_Values.begin(), m_Values.end(),
                            [number](const Value& present) { return present.Name >= number; });
  if (place != m_Values.end() && place->Name == number)
    place->Content = std::move(value);
  else
    m_Values.insert(place, {number, std::move(value)});
}

const ShaderValue* PropertyBlock::Find(int name) const {
  for (const Value& value : m_Values)
    if (value.Name == name) return &value.Content;
  return nullptr;
}

float PropertyBlock::GetFloat(std::string_view name) const {
  const ShaderValue* value = Find(name);
  // A value of another type reads like an unset one.
  const float* number = value ? std::get_if<float>(value) : nullptr;
  return number ? *number : 0;
}

Vector4 PropertyBlock::GetVector(std::string_view name) const {
  const ShaderValue* value = Find(name);
  const Vector4* vector = value ? std::get_if<Vector4>(value) : nullptr;
  return vector ? *vector : Vector4(0);
}

Color PropertyBlock::GetColor(std::string_view name) const {
  // Without this an unset colour would come out as four zeros instead of the default colour.
  if (!Has(name)) return {};
  Vector4 value = GetVector(name);
  return {value.x, value.y, value.z, value.w};
}

Texture* PropertyBlock::GetTexture(std::string_view name) const {
  const ShaderValue* value = Find(name);
  const Ref<Texture>* texture = value ? std::get_if<Ref<Texture>>(value) : nullptr;
  return texture ? texture->Get() : nullptr;
}

// --- Material ---

namespace {

struct SharedMaterials {
  std::map<std::string, Ref<Material>> ByShader;
  ~SharedMaterials() {
    for (auto& [shader, material] : ByShader) DestroyNow(material);
  }
};
Static<SharedMaterials> sharedMaterials;

}  // namespace

Material::Material(const std::string& shader) {
  SetShader(shader);
}

Material* Material::Copy() const {
  auto* copy = new Material(ShaderName());
  copy->SetName(Name());
  // Copies the values alone, so the new material keeps its own Object part. Textures are held by
  // reference and stay common to both.
  static_cast<PropertyBlock&>(*copy) = *this;
  return copy;
}

Material* Material::Shared(const std::string& shader) {
  // An unknown shader gets an entry under its own name too, with the plain shader in it.
  Ref<Material>& material = sharedMaterials->ByShader[shader];
  if (!material) material = new Material(shader);
  return material;
}

const std::string& Material::ShaderName() const {
  return m_Shader->Name;
}

void Material::SetShader(const std::string& shader) {
  m_Shader = engine::Shader::Find(shader);
  if (m_Shader) return;
  Console::Mistake("there is no shader '" + shader + "'");
  m_Shader = &engine::Shader::Plain();
}

}  // namespace engine
