/*
 * Keeps a table of shaders as pieces of GLSL and turns each into a linked OpenGL program when it
 * is first asked for. Find and Plain hand out entries of the table; Of keeps one program with
 * clipping and one without for each entry it is given. The constructor sets the shader's
 * declarations and body between shared sources, switches parts of these on by #define, and then
 * asks the driver for the uniforms. Building needs a current OpenGL context and leaves the new
 * program in use.
 */
#include "engine/draw/Shader.h"

#include <GLES3/gl3.h>

#include "engine/core/Exceptions.h"
#include "engine/draw/Material.h"

namespace engine {

namespace {

// Plain answers the first entry. The addresses of entries serve as keys for the compiled programs,
// so the vector must not change once it is built.
const std::vector<Shader>& Shaders() {
  // In Skeleton, light picks between neighbouring colours: 0.75 is halfway from secondary to
  // primary, 0.25 halfway from tertiary to secondary.
  static const std::vector<Shader> shaders{
      // Of a picture that is drawn smaller, the larger copy is taken a little longer: it is sharper.
      {"Unlit/Transparent Colored", "", "return texture(_MainTex, v_UV, -0.5) * v_Color;", {}},

      // Light adds to what lies behind it: it has colour, but covers nothing.
      {"Unlit/Additive", "", "return vec4((texture(_MainTex, v_UV) * v_Color).rgb, 0.0);", {}},

      // The palette colours bright, middle and dark parts. In a flash all but the contours glares.
      {"Skeleton",
       "uniform vec4 _Rect;\n"
       "flat in vec4 v_Primary; flat in vec4 v_Secondary; flat in vec4 v_Tertiary;\n"
       "flat in int v_IsSilhouette;\n",
       R"(
  if (v_Viewport.x < _Rect.x || v_Viewport.x > _Rect.y || v_Viewport.y < _Rect.z || v_Viewport.y > _Rect.w)
    discard;
  vec4 image = texture(_MainTex, v_UV);
  if (v_IsSilhouette != 0) return image.a * v_Color;
  float light = max(image.r, max(image.g, image.b)) / max(image.a, 0.004);
  vec3 color = image.rgb;
  if (v_Flash != vec3(0.0)) {
    const mat3 glare = mat3(1.7, 0.7, 0.5, 0.7, 1.6, 0.6, 0.3, 0.3, 1.1);
    vec3 lit = min(glare * color - 0.12 * image.a, image.a);
    color += max(lit - color, 0.0) * v_Flash;
  }
  vec4 tint = light > 0.5 ? mix(v_Secondary, v_Primary, light * 2.0 - 1.0)
                          : mix(v_Tertiary, v_Secondary, light * 2.0);
  return vec4(color * tint.rgb, image.a) * tint.a * v_Color;)",
       {{"_Rect", {0, 1, 0, 1}}},
       true},

      // Spreads the alpha of the image, within its own part of the texture.
      {"Image/GlowShader",
       "uniform vec4 _GlowColor; uniform float _GlowStrength; uniform float _GlowSize;\n"
       "in vec4 v_UVLimits;\n",
       R"(
  vec2 texel = 1.0 / vec2(textureSize(_MainTex, 0));
  float sum = 0.0;
  for (int ring = 1; ring <= 4; ++ring)
    for (int spoke = 0; spoke < 12; ++spoke) {
      float angle = (float(spoke) + 0.5 * float(ring)) * 0.5235988;
      vec2 uv = v_UV + vec2(cos(angle), sin(angle)) * texel * _GlowSize * float(ring) * 0.25;
      vec2 inside = step(v_UVLimits.xy, uv) * step(uv, v_UVLimits.zw);
      sum += texture(_MainTex, uv).a * inside.x * inside.y * (1.25 - float(ring) * 0.25);
    }
  float alpha = clamp(sum * _GlowStrength * 2.0, 0.0, 1.0) * _GlowColor.a * v_Color.a;
  return vec4(_GlowColor.rgb * alpha, alpha);)",
       {{"_GlowColor", Vector4(1)}}},

      {"Loading/Picture",
       "uniform float _ShadowIntensity;\n",
       R"(
  vec4 image = texture(_MainTex, v_UV) * v_Color;
  return vec4(image.rgb * (1.0 - clamp(_ShadowIntensity, 0.0, 1.0)), image.a);)",
       {}},

      // _MaskType: 0 no hole, 1 a box, 2 an ellipse. The hole's edge is one pixel soft.
      {"Tutorial/Mask",
       "uniform float _X; uniform float _Y; uniform float _Width; uniform float _Height;\n"
       "uniform float _MaskType;\n",
       R"(
  vec2 way = abs(v_Viewport - vec2(_X, _Y)) / max(vec2(_Width, _Height) * 0.5, vec2(0.00001));
  float distance = _MaskType > 1.5 ? length(way) : max(way.x, way.y);
  float cover = _MaskType < 0.5 ? 1.0 : clamp((distance - 1.0) / max(fwidth(distance), 0.00001) + 0.5, 0.0, 1.0);
  return texture(_MainTex, v_UV) * v_Color * cover;)",
       {}},

      // What was drawn into a texture of the view's size, as a whole.
      {"Fade",
       "uniform float _Opacity;\n",
       "return texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0) * _Opacity;",
       {},
       false,
       true},
  };
  return shaders;
}

// The array sizes 4 and 3 * 48 have to agree with MaxClipRegions, PaletteColors and MaxPalettes in
// the header. The alpha of a_Flash carries two things: 130 of 255 means palette 2, whose colours
// start at index 6, and the bit 128 for a silhouette. A shader that fills the view gets its
// corners from gl_VertexID and must not read the other outputs, as main returns before they are
// set.
constexpr char VertexSource[] = R"(
layout(location = 0) in vec3 a_Position;
layout(location = 1) in vec2 a_UV;
layout(location = 2) in vec4 a_Color;
layout(location = 3) in vec4 a_Flash;
layout(location = 4) in vec4 a_UVLimits;
uniform mat4 u_WorldToClip;
out vec2 v_UV;
out vec4 v_Color;
out vec2 v_Viewport;
#ifdef CLIPPED
uniform mat4 u_ClipMatrices[4];
out vec4 v_Clip01;
out vec4 v_Clip23;
#endif
#ifdef PALETTE
uniform vec4 u_Palette[3 * 48];
out vec3 v_Flash;
flat out vec4 v_Primary;
flat out vec4 v_Secondary;
flat out vec4 v_Tertiary;
flat out int v_IsSilhouette;
#endif
#ifdef LIMITED
out vec4 v_UVLimits;
#endif
void main() {
#ifdef FILLS_VIEW
  gl_Position = vec4(gl_VertexID & 1, gl_VertexID >> 1, 0.5, 1.0) * vec4(2, 2, 1, 1) - vec4(1, 1, 0, 0);
  return;
#endif
  vec4 position = vec4(a_Position, 1.0);
  gl_Position = u_WorldToClip * position;
  v_UV = a_UV;
  v_Color = vec4(a_Color.rgb * a_Color.a, a_Color.a);
  v_Viewport = gl_Position.xy * 0.5 + 0.5;
#ifdef CLIPPED
  v_Clip01 = vec4((u_ClipMatrices[0] * position).xy, (u_ClipMatrices[1] * position).xy);
  v_Clip23 = vec4((u_ClipMatrices[2] * position).xy, (u_ClipMatrices[3] * position).xy);
#endif
#ifdef PALETTE
  int marks = int(a_Flash.a * 255.0 + 0.5);
  int palette = (marks & 127) * 3;
  v_IsSilhouette = marks & 128;
  v_Flash = a_Flash.rgb;
  v_Primary = u_Palette[palette];
  v_Secondary = u_Palette[palette + 1];
  v_Tertiary = u_Palette[palette + 2];
#endif
#ifdef LIMITED
  v_UVLimits = a_UVLimits;
#endif
}
)";

// A clip matrix takes its region to -1..1, and each vec4 holds two regions. With a sharpness of
// 10, a pixel at 0.95 gets (1 - 0.95) * 10 = 0.5, and one beyond 1 gets 0. All four regions count
// in the product, so a slot without a region needs values that give 1, for instance a matrix of
// zeros and a sharpness of 1.
constexpr char FragmentStart[] = R"(
precision highp float;
uniform sampler2D _MainTex;
in vec2 v_UV;
in vec4 v_Color;
in vec2 v_Viewport;
out vec4 o_Color;
#ifdef PALETTE
in vec3 v_Flash;
#endif
#ifdef CLIPPED
in vec4 v_Clip01;
in vec4 v_Clip23;
uniform vec4 u_ClipSharpness[2];
float Inside() {
  vec4 a = clamp((1.0 - abs(v_Clip01)) * u_ClipSharpness[0], 0.0, 1.0);
  vec4 b = clamp((1.0 - abs(v_Clip23)) * u_ClipSharpness[1], 0.0, 1.0);
  return a.x * a.y * a.z * a.w * b.x * b.y * b.z * b.w;
}
#endif
)";

// Clipping scales alpha along with the colour, since Shade answers a colour already multiplied by
// it.
constexpr char FragmentEnd[] = R"(
void main() {
  o_Color = Shade();
#ifdef CLIPPED
  o_Color *= Inside();
#endif
}
)";

// The caller owns the result. The name serves only the message, which carries up to 1999
// characters of the driver's log.
GLuint Compile(GLenum stage, const std::string& source, const std::string& name) {
  GLuint shader = glCreateShader(stage);
  const char* text = source.c_str();
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  GLint isCompiled = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
  if (isCompiled) return shader;
  char reason[2000] = "";
  glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
  throw EngineException("the graphics driver refuses the shader '" + name + "': " + reason);
}

}  // namespace

const Shader* Shader::Find(const std::string& name) {
  for (const Shader& shader : Shaders())
    if (shader.Name == name) return &shader;
  return nullptr;
}

const Shader& Shader::Plain() {
  return Shaders().front();
}

const ShaderProgram& ShaderProgram::Of(const Shader& shader, bool isClipped) {
  // As long-lived as the window, which is opened once.
  static std::map<std::pair<const Shader*, bool>, std::unique_ptr<ShaderProgram>> programs;
  // A new key starts with an empty pointer. If the constructor throws, it stays empty, and the
  // next call tries again.
  auto& program = programs[{&shader, isClipped}];
  if (!program) program.reset(new ShaderProgram(shader, isClipped));
  return *program;
}

ShaderProgram::ShaderProgram(const Shader& shader, bool isClipped) {
  std::string start = "#version 300 es\n";
  if (isClipped) start += "#define CLIPPED\n";
  if (shader.HasPalette) start += "#define PALETTE\n";
  if (shader.FillsView) start += "#define FILLS_VIEW\n";
  // The name in the declarations is enough to switch the output on; without it the fragment stage
  // would read an input that the vertex stage doesn't write.
  if (std::strstr(shader.Declarations, "v_UVLimits")) start += "#define LIMITED\n";
  std::string fragment =
      start + FragmentStart + shader.Declarations + "vec4 Shade() {" + shader.Body + "}" + FragmentEnd;
  GLuint stages[] = {Compile(GL_VERTEX_SHADER, start + VertexSource, shader.Name),
                     Compile(GL_FRAGMENT_SHADER, fragment, shader.Name)};
  Id = glCreateProgram();
  for (GLuint stage : stages) {
    glAttachShader(Id, stage);
    // This only marks the stage: it lives on while it is attached, and goes with the program.
    glDeleteShader(stage);
  }
  glLinkProgram(Id);
  GLint isLinked = 0;
  glGetProgramiv(Id, GL_LINK_STATUS, &isLinked);
  if (!isLinked) throw EngineException("the graphics driver can't link the shader '" + shader.Name + "'");
  FindUniforms(shader);
}

// The four uniforms of the shared sources have fields of their own; those that begin with an
// underscore are listed under the number of their name. One that the program doesn't use has the
// location -1, which OpenGL ignores when it is set.
void ShaderProgram::FindUniforms(const Shader& shader) {
  WorldToClip = glGetUniformLocation(Id, "u_WorldToClip");
  ClipMatrices = glGetUniformLocation(Id, "u_ClipMatrices");
  ClipSharpness = glGetUniformLocation(Id, "u_ClipSharpness");
  Palette = glGetUniformLocation(Id, "u_Palette");

  // glUniform1i below writes to the program in use.
  glUseProgram(Id);
  GLint count = 0;
  glGetProgramiv(Id, GL_ACTIVE_UNIFORMS, &count);
  int textures = 0;
  for (int i = 0; i < count; ++i) {
    char name[100];
    GLint size;
    GLenum type;
    glGetActiveUniform(Id, i, sizeof name, nullptr, &size, &type, name);
    if (name[0] != '_') continue;
    Uniform uniform{PropertyBlock::NumberOf(name), glGetUniformLocation(Id, name), type == GL_FLOAT, -1, {}};
    if (type == GL_SAMPLER_2D) {
      // The main texture is unit 0.
      uniform.TextureUnit = std::strcmp(name, "_MainTex") == 0 ? 0 : ++textures;
      // The sampler keeps this unit from here on; those besides the main texture get 1, 2 and so
      // on in the driver's order.
      glUniform1i(uniform.Location, uniform.TextureUnit);
    }
    // _Rect, for one, starts as 0, 1, 0, 1, which is the whole view; a name that isn't in the list
    // keeps the zeros from above.
    for (const Shader::Parameter& parameter : shader.Defaults)
      if (std::strcmp(parameter.Name, name) == 0) uniform.Default = parameter.Default;
    Uniforms.push_back(uniform);
  }
}

}  // namespace engine
