#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace engine {

enum class TextureFormat { Alpha8 = 1, RGB24 = 3, RGBA32 = 4 };
enum class TextureFilter { Point, Bilinear };
enum class TextureWrap { Clamp, Repeat };

// An image for drawing. It can be made on any machine; the graphics card gets it when it is first drawn.
// Rows go from the bottom up.
class Texture final : public Object {
 public:
  Texture(int width, int height, TextureFormat format = TextureFormat::RGBA32);
  // Reads a PNG. One that is damaged throws InputOutputError with the name.
  static Texture* FromPng(std::span<const uint8_t> file, std::string name);
  static Texture* FromFile(const std::string& path);
  static Texture* White();

  int Width() const { return m_Width; }
  int Height() const { return m_Height; }
  TextureFormat Format() const { return m_Format; }
  int MipCount() const { return m_MipCount; }

  // Replaces a part, row by row in this texture's format.
  void SetPixels(int x, int y, int width, int height, const uint8_t* pixels);
  // All pixels as RGBA. Slow for a texture that is drawn into.
  std::vector<Color32> ReadPixels() const;
  std::vector<uint8_t> ToPng() const;

  // Sharper when drawn smaller than it is.
  void MakeMipmaps();
  void SetFilter(TextureFilter filter);
  void SetWrap(TextureWrap wrap);

  // For a camera to draw into.
  static Texture* CreateTarget(int width, int height);
  bool IsTarget() const { return m_IsTarget; }

  // For the renderer: the name that OpenGL knows it by, up to date.
  uint32_t Prepare();

 private:
  ~Texture() override;
  void Upload();

  int m_Width, m_Height;
  TextureFormat m_Format;
  int m_MipCount = 1;
  TextureFilter m_Filter = TextureFilter::Bilinear;
  TextureWrap m_Wrap = TextureWrap::Clamp;
  bool m_IsTarget = false;
  std::vector<uint8_t> m_Pixels;
  int m_ChangedFrom = 0, m_ChangedTo = 0;  // rows to upload
  bool m_AreSettingsChanged = true;
  uint32_t m_Gl = 0;
};

}  // namespace engine
