#pragma once

namespace engine {

class Texture;

// The graphics card's copy of the glyph atlas, with all glyphs that texts have asked for so far.
Texture* GlyphTexture();

}  // namespace engine
