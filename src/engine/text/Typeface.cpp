/*
 * Opens a font through HarfBuzz, which answers for characters and widths, and draws glyphs through
 * FreeType, which opens the same bytes at the first Draw. A face made of pictures has no bytes;
 * callbacks answer HarfBuzz from m_Pictures instead. All faces share one FreeType library and one
 * stroker, which is set anew for each outline, so two threads must not draw at once.
 */
#include "engine/text/Typeface.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include <hb-ot.h>
#include <hb.h>

#include "engine/core/Console.h"

namespace engine {

namespace {

// FreeType counts in 1/64 of a pixel.
FT_Pos ToFixed(float pixels) {
  return std::lround(pixels * 64);
}

FT_Library Library() {
  static FT_Library library = [] {
    FT_Library made = nullptr;
    if (FT_Init_FreeType(&made)) throw EngineException("FreeType does not start");
    return made;
  }();
  return library;
}

// The width is a radius, so the border lies that far outside the letter on each side.
FT_Stroker Stroker(float width) {
  static FT_Stroker stroker = [] {
    FT_Stroker made = nullptr;
    if (FT_Stroker_New(Library(), &made)) throw EngineException("FreeType draws no outlines");
    return made;
  }();
  FT_Stroker_Set(stroker, ToFixed(width), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
  return stroker;
}

}  // namespace

// A file that can't be opened gives an empty blob, which FromData turns into none.
std::unique_ptr<Typeface> Typeface::FromFile(const std::string& path) {
  return FromData(hb_blob_create_from_file(path.c_str()));
}

std::unique_ptr<Typeface> Typeface::FromMemory(std::span<const uint8_t> file) {
  // The bytes are copied, so the caller may free them afterwards.
  return FromData(hb_blob_create(reinterpret_cast<const char*>(file.data()), file.size(),
                                 HB_MEMORY_MODE_DUPLICATE, nullptr, nullptr));
}

// Takes over the reference to the blob. The Typeface is made even when the data has no glyphs, so
// that its destructor gives back blob and shaper.
std::unique_ptr<Typeface> Typeface::FromData(hb_blob_t* file) {
  hb_face_t* face = hb_face_create(file, 0);
  hb_font_t* shaper = hb_font_create(face);
  hb_font_set_scale(shaper, UnitsPerEm, UnitsPerEm);
  bool isFont = hb_face_get_glyph_count(face) > 0;
  hb_face_destroy(face);
  std::unique_ptr<Typeface> made(new Typeface(file, shaper));
  return isFont ? std::move(made) : nullptr;
}

std::unique_ptr<Typeface> Typeface::FromPictures(std::vector<GlyphPicture> pictures) {
  static hb_font_funcs_t* functions = [] {
    hb_font_funcs_t* made = hb_font_funcs_create();
    hb_font_funcs_set_nominal_glyph_func(
        made,
        [](hb_font_t*, void* face, hb_codepoint_t character, hb_codepoint_t* glyph, void*) -> hb_bool_t {
          const auto& known = static_cast<const Typeface*>(face)->m_Pictures;
          // Glyph numbers begin at 1, since 0 is Missing: the third picture is glyph 3.
          auto found = std::ranges::find(known, character, &GlyphPicture::Character);
          *glyph = found == known.end() ? Missing : static_cast<hb_codepoint_t>(found - known.begin() + 1);
          return *glyph != Missing;
        },
        nullptr, nullptr);
    hb_font_funcs_set_glyph_h_advance_func(
        made,
        [](hb_font_t*, void* face, hb_codepoint_t glyph, void*) -> hb_position_t {
          const GlyphPicture* picture = static_cast<const Typeface*>(face)->Picture(glyph);
          return picture ? static_cast<hb_position_t>(picture->Advance * UnitsPerEm) : 0;
        },
        nullptr, nullptr);
    return made;
  }();
  // The face has no tables, so characters and widths come from the two functions above.
  hb_face_t* face = hb_face_create_for_tables(
      [](hb_face_t*, hb_tag_t, void*) -> hb_blob_t* { return nullptr; }, nullptr, nullptr);
  hb_font_t* shaper = hb_font_create(face);
  hb_face_destroy(face);
  std::unique_ptr<Typeface> made(new Typeface(hb_blob_get_empty(), shaper));
  made->m_Pictures = std::move(pictures);
  // The callbacks get this address as their face, while the table of functions is shared by all
  // picture faces.
  hb_font_set_funcs(shaper, functions, made.get(), nullptr);
  return made;
}

const GlyphPicture* Typeface::Picture(uint32_t glyph) const {
  return glyph >= 1 && glyph <= m_Pictures.size() ? &m_Pictures[glyph - 1] : nullptr;
}

std::unique_ptr<Typeface> Typeface::Emboldened() const {
  // Adds a reference to each, as the destructor drops one. With the same shaper the widths stay
  // those of the regular letters.
  std::unique_ptr<Typeface> made(new Typeface(hb_blob_reference(m_File), hb_font_reference(m_Shaper)));
  made->m_IsEmboldened = true;
  return made;
}

Typeface::~Typeface() {
  // FreeType reads from the blob without a copy, so its face must go first.
  if (m_Face) FT_Done_Face(m_Face);
  hb_font_destroy(m_Shaper);
  hb_blob_destroy(m_File);
}

bool Typeface::Has(char32_t character) const {
  hb_codepoint_t glyph;
  return hb_font_get_nominal_glyph(m_Shaper, character, &glyph);
}

FT_FaceRec_* Typeface::Face() const {
  if (m_Face) return m_Face;
  unsigned size = 0;
  const char* data = hb_blob_get_data(m_File, &size);
  if (FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(data), size, 0, &m_Face))
    throw EngineException("FreeType can't read a font file that HarfBuzz has read");
  return m_Face;
}

// Gives an empty image for a glyph without an outline, such as a space, and when FreeType fails to
// load or render it. At 72 dpi a point is a pixel, so the size goes in as it is.
GlyphImage Typeface::Draw(uint32_t index, float pixelSize, float shift, float outlineWidth) const {
  GlyphImage image;
  if (index == Missing) return image;
  FT_Face face = Face();
  // Light hinting moves edges up and down only, so that widths stay those of the layout.
  FT_Set_Char_Size(face, 0, ToFixed(pixelSize), 72, 72);
  if (FT_Load_Glyph(face, index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) return image;
  if (face->glyph->format != FT_GLYPH_FORMAT_OUTLINE || face->glyph->outline.n_points == 0) return image;
  // At 48 pixels the strength is 2. This comes before the stroking, so that the outline follows
  // the thick letter.
  if (m_IsEmboldened) FT_Outline_Embolden(&face->glyph->outline, ToFixed(pixelSize / 24));
  FT_Outline_Translate(&face->glyph->outline, ToFixed(shift), 0);

  // A copy taken out of the face; the stroking and the rendering replace it, and FT_Done_Glyph
  // frees what is left.
  FT_Glyph glyph = nullptr;
  if (FT_Get_Glyph(face->glyph, &glyph)) return image;
  // FreeType returns 0 for success. The outer border is rendered as a filled shape, so an outline
  // is the whole letter made thicker, not a ring.
  if ((outlineWidth <= 0 || !FT_Glyph_StrokeBorder(&glyph, Stroker(outlineWidth), 0, 1)) &&
      !FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, 1)) {
    auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
    const FT_Bitmap& bitmap = drawn->bitmap;
    image = {static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), drawn->left, drawn->top, {}};
    for (int row = 0; row < image.Height; ++row) {
      // The pitch may be larger than the width; the padding is left out.
      const uint8_t* pixels = bitmap.buffer + row * bitmap.pitch;
      image.Pixels.insert(image.Pixels.end(), pixels, pixels + image.Width);
    }
  }
  FT_Done_Glyph(glyph);
  return image;
}

}  // namespace engine
