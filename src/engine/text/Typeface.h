#pragma once

#include <cstdint>
#include <string>
#include <vector>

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

// One font file: which characters it has, how they are shaped, what they look like.
class Typeface {
 public:
  enum class Weight { AsDrawn, Emboldened };

  explicit Typeface(const std::string& path, Weight weight = Weight::AsDrawn);
  ~Typeface();
  Typeface(const Typeface&) = delete;
  Typeface& operator=(const Typeface&) = delete;

  bool IsValid() const { return m_Shaper != nullptr; }
  bool Has(char32_t character) const;
  hb_font_t* Shaper() const { return m_Shaper; }  // in units of 1 / UnitsPerEm
  static constexpr int UnitsPerEm = 1 << 16;

  // `shift` moves the glyph to the right by a part of a pixel. With an outline width, only the outline.
  GlyphImage Draw(uint32_t glyph, float pixelSize, float shift, float outlineWidth) const;

 private:
  FT_FaceRec_* Face() const;

  hb_blob_t* m_File;
  hb_font_t* m_Shaper = nullptr;
  mutable FT_FaceRec_* m_Face = nullptr;
  Weight m_Weight;
};

}  // namespace engine
