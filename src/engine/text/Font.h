#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "engine/core/Object.h"

namespace engine {

class Typeface;
struct GlyphPicture;

// A font asset. What its own typeface lacks comes, glyph by glyph, from the fonts of the other scripts.
class Font final : public Object {
 public:
  // A packaged font ("Fonts/Title"), or an installed one by family or file name ("NotoSerif"). A missing font
  // is logged once, and the default font takes its place.
  static Font* Find(const std::string& name);
  static Font* Default();
  static Object* FromAsset(std::span<const uint8_t> file, const std::string& path);
  // Of pictures that all lie in one texture. It shows no other letters.
  static Font* FromPictures(std::vector<GlyphPicture> pictures, Object* texture);
  // None for other fonts.
  Object* PictureTexture() const { return m_PictureTexture; }

  // The typeface that draws a character.
  const Typeface* FaceFor(char32_t character, bool bold) const;

 private:
  friend class FontLibrary;
  Font(const Typeface* regular, const Typeface* bold) : m_Regular(regular), m_Bold(bold) {}

  const Typeface* m_Regular;
  const Typeface* m_Bold;
  Ref<Object> m_PictureTexture;
};

}  // namespace engine
