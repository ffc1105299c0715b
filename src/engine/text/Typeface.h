#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Math.h"

struct FT_FaceRec_;
struct hb_blob_t;
struct hb_font_t;

namespace engine {

// One byte of coverage for each pixel, the top row first.
struct GlyphImage {
  int Width = 0, Height = 0;
  int Left = 0, Top = 0;  // from the glyph's origin on the base line to the upper left corner, y up
  std::vector<uint8_t> Pixels;
};

// A letter that is a picture. Sizes are in ems, from where it stands on the base line.
struct GlyphPicture {
  char32_t Character = 0;
  Rect Area, UV;
  float Advance = 0;
};

// One font file: which characters it has, how they are shaped, what they look like.
class Typeface {
 public:
  // None when it is no font file.
  static std::unique_ptr<Typeface> FromFile(const std::string& path);
  static std::unique_ptr<Typeface> FromMemory(std::span<const uint8_t> file);
  // Pictures in place of a file.
  static std::unique_ptr<Typeface> FromPictures(std::vector<GlyphPicture> pictures);
  bool HasPictures() const { return !m_Pictures.empty(); }
  // None for a letter that Draw knows.
  const GlyphPicture* Picture(uint32_t glyph) const;
  // The same file with thicker letters.
  std::unique_ptr<Typeface> Emboldened() const;
  ~Typeface();
  Typeface(const Typeface&) = delete;
  Typeface& operator=(const Typeface&) = delete;

  bool Has(char32_t character) const;
  hb_font_t* Shaper() const { return m_Shaper; }  // in units of 1 / UnitsPerEm
  static constexpr int UnitsPerEm = 1 << 16;

  // The glyph of characters that the file lacks. It would be a box; it shows nothing.
  static constexpr uint32_t Missing = 0;

  // `shift` moves the glyph to the right by a part of a pixel. With an outline width it is thicker by as much
  // on all sides.
  GlyphImage Draw(uint32_t glyph, float pixelSize, float shift, float outlineWidth) const;

 private:
  Typeface(hb_blob_t* file, hb_font_t* shaper) : m_File(file), m_Shaper(shaper) {}
  static std::unique_ptr<Typeface> FromData(hb_blob_t* file);
  FT_FaceRec_* Face() const;

  hb_blob_t* m_File;
  hb_font_t* m_Shaper;
  mutable FT_FaceRec_* m_Face = nullptr;  // opened when it first draws
  bool m_IsEmboldened = false;
  std::vector<GlyphPicture> m_Pictures;  // that of glyph 1 first
};

}  // namespace engine
