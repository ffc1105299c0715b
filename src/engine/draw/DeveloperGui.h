#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

namespace engine {

// Plain labels and buttons above everything else, for developer builds. They are not kept: a handler of
// Drawing puts them there anew in each frame.
//   DeveloperGui::Drawing() += Bind<&CheatConsole::DrawButtons>(this);
//   …
//   DeveloperGui::Row row;
//   {
//     DeveloperGui::Column column;
//     if (DeveloperGui::Button("Kill All", style, height)) KillAll();
//   }
class DeveloperGui {
 public:
  struct Style {
    int FontSize = 16;
    Color Text;
    Color Background;
  };
  static Style LabelStyle() { return {16, {1, 1, 1}, {0, 0, 0, 0}}; }
  static Style ButtonStyle() { return {16, {1, 1, 1}, {0.18f, 0.22f, 0.3f, 0.9f}}; }

  static Event<>& Drawing();

  // At a place in pixels, from the lower left of the screen.
  static void LabelAt(const Rect& area, const std::string& text, const Style& style = LabelStyle());
  static bool ButtonAt(const Rect& area, const std::string& text, const Style& style = ButtonStyle());

  // The next one in the row or column, which begins at the upper left of the screen. Without a height it is
  // as high as its text. A button is true in the frame in which it was pressed and let go.
  static void Label(const std::string& text, const Style& style = LabelStyle(), float height = 0);
  static bool Button(const std::string& text, const Style& style = ButtonStyle(), float height = 0);

  class Group {
   public:
    Group(const Group&) = delete;
    ~Group();

   protected:
    explicit Group(bool isRow);
  };
  struct Row : Group {
    Row() : Group(true) {}
  };
  struct Column : Group {
    Column() : Group(false) {}
  };
};

}  // namespace engine
