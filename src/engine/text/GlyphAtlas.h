#pragma once

#include <cstdint>

#include "engine/core/Event.h"

namespace engine {

// The one texture that all glyphs are drawn from: one byte of coverage for each pixel, the top row first.
class GlyphAtlas {
 public:
  static GlyphAtlas& Get();

  // Texture coordinates given before are void: the atlas has grown or begun anew. Every text that stays on
  // screen asks for its mesh again.
  Event<> Moved;
};

}  // namespace engine
