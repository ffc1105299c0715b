#pragma once

#include "engine/core/EnumTable.h"
#include "engine/core/Math.h"
#include "engine/text/Font.h"

namespace engine {

// Automatic puts each paragraph on the side where its script begins.
ENUM(TextAlignment, Automatic, Left, Center, Right);

// Free size breaks lines only where the text says so. Shrink to fit wraps them, in the largest size up to the
// style's that fits the box. Grow height wraps them at the box's width, as high as they get.
ENUM(TextOverflow, FreeSize, ShrinkToFit, GrowHeight);

// All that decides where the glyphs of a text stand.
struct TextStyle {
  Ref<engine::Font> Font;  // none is the default font
  float Size = 30;
  bool Bold = false;
  TextAlignment Alignment = TextAlignment::Automatic;
  TextOverflow Overflow = TextOverflow::FreeSize;
  int MaxLines = 0;    // 0: any number
  Vector2 Spacing{0};  // added between letters and between lines
  bool Markup = true;  // off for texts that players write

  bool operator==(const TextStyle& other) const = default;
};

// How the glyphs are painted; changing it costs no new layout.
struct TextPaint {
  Color Top, Bottom;  // a vertical gradient over each line
  Color Outline;
  float OutlineWidth = 0;
};

}  // namespace engine
