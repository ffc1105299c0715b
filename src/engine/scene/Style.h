#pragma once

#include <optional>
#include <string>

#include "engine/core/Math.h"
#include "engine/io/Json.h"

namespace engine {

// The look of the game, each thing named once, in the asset "UI/Style":
//   { "colors": { "OnPaper": "33204a" },
//     "styles": { "Title46": { "Font": "Fonts/Title", "FontSize": 46, "Color": "Cream" } },
//     "sounds": { "window.open": "window-falls", "unit.slowed": { "Sound": "frozen", "Decibels": -3 } } }
// A style is a set of field values. A component of a template gets them by "Style": "Title46"; its other
// fields change single ones. Code gives them by ApplyStyle.
class Style {
 public:
  // None when there is no style, or no colour, of that name.
  static Json Find(const std::string& name);
  static std::optional<Color> FindColor(const std::string& name);
  // By moment: see PlaySound.
  static Json Sounds();
};

}  // namespace engine
