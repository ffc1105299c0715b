#pragma once

#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

// How pixels are computed, in OpenGL's language. The names are listed at Material.
struct Shader {
  struct Parameter {
    const char* Name;
    Vector4 Default;
  };

  std::string Name;
  // The body of `vec4 Shade()`, which answers a colour multiplied by its alpha, and what it needs before it.
  const char* Declarations;
  const char* Body;
  // Those whose value is not 0 when nobody sets them.
  std::vector<Parameter> Defaults;
  // Neighbours may differ in the three palette colours and still share a draw call.
  bool HasPalette = false;
  // It fills the view: a strip of four vertices, without any data.
  bool FillsView = false;

  // None when there is none.
  static const Shader* Find(const std::string& name);
  static const Shader& Plain();
};

// A shader as the graphics card runs it.
class ShaderProgram {
 public:
  // Made when first needed, and kept while the program runs.
  static const ShaderProgram& Of(const Shader& shader, bool isClipped);

  struct Uniform {
    int Name;  // see PropertyBlock::NumberOf
    int Location;
    bool IsFloat;
    int TextureUnit;  // or -1
    Vector4 Default;
  };
  uint32_t Id = 0;
  std::vector<Uniform> Uniforms;
  int WorldToClip = -1, ClipMatrices = -1, ClipSharpness = -1, Palette = -1;

 private:
  ShaderProgram(const Shader& shader, bool isClipped);
  void FindUniforms(const Shader& shader);
};

// Limits that the shaders are compiled with.
constexpr int MaxClipRegions = 4;
constexpr int MaxPalettes = 48;
constexpr int PaletteColors = 3;

}  // namespace engine
