#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <variant>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace engine {

struct Picture;

// The value is the number of bytes of a pixel.
enum class TextureFormat { Alpha8 = 1, RGB24 = 3, RGBA32 = 4 };
enum class TextureFilter { Point, Bilinear };
// What lies beyond the edges: the outermost pixels, or the picture once more.
enum class TextureWrap { Clamp, Repeat };

// An image for drawing. It can be made on any machine; the graphics card has it while it is drawn, and as
// long as there is room. Rows go from the bottom up.
class Texture final : public Object {
 public:
  // Transparent, or black.
  Texture(int width, int height, TextureFormat format = TextureFormat::RGBA32);
  // From a PNG; what is none throws InputOutputError with the name. The pixels are read on other cores until
  // somebody asks for them or draws something.
  static Texture* FromPng(std::span<const uint8_t> file, std::string name);
  static Texture* FromFile(const std::string& path);
  // For a camera to draw into.
  static Texture* CreateTarget(int width, int height, TextureFormat format = TextureFormat::RGBA32);
  static Texture* White();
  // Pink: in place of one that content names and that doesn't exist.
  static Texture* Missing();

  int Width() const { return m_Width; }
  int Height() const { return m_Height; }
  TextureFormat Format() const { return m_Format; }
  int MipCount() const;

  // Replaces a part, row by row in this texture's format.
  void SetPixels(int x, int y, int width, int height, const uint8_t* pixels);
  // Slow once the graphics card has it.
  Picture ReadPixels() const;

  // For one that is drawn smaller than it is, down to an eighth. Counts before it is first drawn.
  void MakeMipmaps();
  void SetFilter(TextureFilter filter);
  void SetWrap(TextureWrap wrap);

  // Whether other cores still read pictures. Who draws now waits for them.
  static bool AreFilesBeingRead();

  // What all textures together take on the graphics card.
  static int64_t BytesOnCard();

  // For drawing: the names by which OpenGL knows it, its content up to date.
  uint32_t Prepare();
  uint32_t PrepareTarget();

 private:
  ~Texture() override;
  int64_t Bytes() const;
  static void ReadNewFiles();
  bool HasFile() const { return m_File.index() > 0; }
  // Not read yet, or it has left the card since.
  bool IsOnlyInFile() const { return !m_GlTexture && m_Pixels.empty() && HasFile(); }
  void ReadFile();
  void ReadFileInto(void* pixels) const;
  // Of those that nobody draws any more, until there is room for others.
  static void MakeRoomOnCard();
  // With all that was drawn together with it, and so will be needed, too.
  void BringBack(int lastDrawnIn);
  void CreateOnCard();
  void Upload();
  void ApplySettings();

  int m_Width, m_Height;
  TextureFormat m_Format;
  TextureFilter m_Filter = TextureFilter::Bilinear;
  TextureWrap m_Wrap = TextureWrap::Clamp;
  bool m_IsTarget = false;
  bool m_HasMipmaps = false;
  std::variant<std::monostate, std::vector<uint8_t>, std::string> m_File;  // a PNG or its path
  // Empty once uploaded, unless parts are replaced from time to time.
  std::vector<uint8_t> m_Pixels;
  bool m_IsWrittenTo = false;
  int m_ChangedFrom = 0, m_ChangedTo = 0;  // rows that differ from what the graphics card has
  bool m_AreSettingsChanged = true;
  uint32_t m_GlTexture = 0, m_GlFramebuffer = 0;
};

}  // namespace engine
