/*
 * Keeps a texture in step with the glyph atlas by uploading the rows that changed since the last
 * call.
 */
#include "engine/draw/GlyphTexture.h"

#include "engine/core/Static.h"
#include "engine/draw/Texture.h"
#include "engine/text/GlyphAtlas.h"

namespace engine {

namespace {

struct State {
  Ref<Texture> Copy;
  ~State() { DestroyNow(Copy); }
};
Static<State> glyphs;

}  // namespace

Texture* GlyphTexture() {
  GlyphAtlas& atlas = GlyphAtlas::Get();
  int size = atlas.Size();
  auto [first, end] = atlas.TakeChangedRows();
  if (!glyphs->Copy || glyphs->Copy->Width() != size) {
    DestroyNow(glyphs->Copy);
    glyphs->Copy = new Texture(size, size, TextureFormat::Alpha8);
    // A new texture has no content yet, so all rows go up, not just the changed ones.
    first = 0, end = size;
  }
  if (first < end) glyphs->Copy->SetPixels(0, first, size, end - first, &atlas.Pixels()[first * size]);
  return glyphs->Copy;
}

}  // namespace engine
