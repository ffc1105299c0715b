#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "engine/core/Object.h"

namespace engine {

class Typeface;
struct GlyphPicture;

// A font asset: a font file, or a ".font" that names installed ones:
//   { "regular": "Andika-Regular", "bold": "Andika-Bold", "otherScripts": 0.94 }
// One without a bold face is heavy as it is. What its own typefaces lack comes, glyph by glyph, from the
// fonts of the other scripts, in the size given there.
class Font final : public Object {
 public:
  // A packaged font ("Fonts/Title"), or an installed one by family or file name ("NotoSerif"). A missing font
  // is logged once, and the default font takes its place.
  static Font* Find(const std::string& name);
  static Font* Default();
  static Object* FromAsset(std::span<const uint8_t> file, const std::string& path);
  static Object* FromNames(std::span<const uint8_t> file, const std::string& path);
  // Of pictures that all lie in one texture. It shows no other letters.
  static Font* FromPictures(std::vector<GlyphPicture> pictures, Object* texture);
  // None for other fonts.
  Object* PictureTexture() const { return m_PictureTexture; }

  // The typeface that draws a character, and how large beside the font's own. Where no font has it
  // (the latest emoji), it is left out.
  const Typeface* FaceFor(char32_t character, bool bold) const;
  float ScaleOf(const Typeface* face, bool bold) const;

 private:
  friend class FontLibrary;
  Font(const Typeface* regular, const Typeface* bold) : m_Regular(regular), m_Bold(bold) {}

  const Typeface* m_Regular;
  const Typeface* m_Bold;
  float m_ScaleOfOthers = 1;
  Ref<Object> m_PictureTexture;
};

}  // namespace engine
