/*
 * Recognises colour and icon marks in UTF-8 text. MarkAt decides what counts as a mark, and the
 * three public functions build on it: one splits a text into characters, places and colours, one
 * drops the marks, and one lists the icons. Places count code points of the text with its marks,
 * while the length of a mark is in bytes; the two agree because marks are plain ASCII.
 */
#include "engine/text/Markup.h"

#include "engine/core/Text.h"

namespace engine {

namespace {

constexpr std::string_view EndMark = "[-]", IconMark = "[icon-";
constexpr char32_t IconRoom = U'—';

int HexDigit(char digit) {
  if (digit >= '0' && digit <= '9') return digit - '0';
  if (digit >= 'a' && digit <= 'f') return digit - 'a' + 10;
  if (digit >= 'A' && digit <= 'F') return digit - 'A' + 10;
  return -1;
}

struct Mark {
  size_t Length = 0;  // 0: there is none
  std::optional<Color32> Color;
  bool IsIcon = false;
};

// The scan passes "icon-" as well, as its characters are allowed in names. In "[icon-gold]" it
// stops at 10, so the length is 11; stopping at 6 means an empty name.
Mark IconAt(std::string_view text) {
  auto isOfName = [](char c) { return c == '-' || (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9'); };
  size_t end = std::find_if_not(text.begin() + 1, text.end(), isOfName) - text.begin();
  if (end == IconMark.size() || end == text.size() || text[end] != ']') return {};
  return {end + 1, {}, true};
}

Mark MarkAt(std::string_view text) {
  if (text.empty() || text[0] != '[') return {};
  if (text.starts_with(EndMark)) return {EndMark.size(), {}};
  if (text.starts_with(IconMark)) return IconAt(text);
  // The closing bracket of "[RRGGBB]" is at 7 and that of "[RRGGBBAA]" at 9, so ten characters are
  // enough to look at.
  size_t end = text.substr(0, 10).find(']');
  if (end != 7 && end != 9) return {};
  // Opaque unless the mark has a fourth pair of digits.
  uint8_t channels[4] = {0, 0, 0, 255};
  for (size_t i = 1; i < end; i += 2) {
    int high = HexDigit(text[i]), low = HexDigit(text[i + 1]);
    if (high < 0 || low < 0) return {};
    channels[i / 2] = high * 16 + low;
  }
  return {end + 1, Color32{channels[0], channels[1], channels[2], channels[3]}};
}

// A tab is a space, and other control characters show nothing.
char32_t Printable(char32_t character) {
  constexpr char32_t ZeroWidthSpace = 0x200B;
  if (character == '\t') return ' ';
  return character < ' ' && character != '\n' ? ZeroWidthSpace : character;
}

}  // namespace

MarkedText::MarkedText(std::string_view text, Marks marks) {
  Characters.reserve(text.size());
  Places.reserve(text.size() + 1);
  std::vector<Color32> open;
  CodePoints codePoints(text);
  int place = 0;
  int endOfMark = 0;
  for (auto next = codePoints.begin(); next != codePoints.end(); ++next, ++place) {
    if (place < endOfMark) continue;
    if (Mark mark = marks == Marks::Read ? MarkAt(text.substr(next.Position())) : Mark(); mark.Length > 0) {
      endOfMark = place + static_cast<int>(mark.Length);
      if (mark.IsIcon) {
        // Colors stays empty until a mark needs it; the characters before that are then filled in
        // as having none.
        Colors.resize(Characters.size());
        Colors.push_back(Color32{0, 0, 0, 0});
        Characters.push_back(IconRoom);
        Places.push_back(place);
        continue;
      }
      if (mark.Color)
        open.push_back(*mark.Color);
      else if (!open.empty())
        open.pop_back();
      if (Colors.empty()) Colors.resize(Characters.size());
      continue;
    }
    if (!open.empty() || !Colors.empty())
      Colors.push_back(open.empty() ? std::nullopt : std::optional(open.back()));
    Characters.push_back(Printable(*next));
    Places.push_back(place);
  }
  Places.push_back(place);
}

std::string StripMarkup(std::string_view text) {
  std::string stripped;
  while (!text.empty()) {
    // Going byte by byte is fine in UTF-8, where no byte of a longer character equals '['.
    if (size_t length = MarkAt(text).Length) {
      text.remove_prefix(length);
    } else {
      stripped += text[0];
      text.remove_prefix(1);
    }
  }
  return stripped;
}

std::vector<TextIcon> FindIcons(std::string_view text) {
  std::vector<TextIcon> icons;
  for (size_t at = text.find(IconMark); at != text.npos; at = text.find(IconMark, at + 1)) {
    size_t length = MarkAt(text.substr(at)).Length;
    if (length == 0) continue;
    int begin = static_cast<int>(CountCodePoints(text.substr(0, at)));
    // Leaves out the brackets only, so the drawing of "[icon-gold]" is "icon-gold".
    icons.push_back({std::string(text.substr(at + 1, length - 2)), begin, begin + static_cast<int>(length)});
  }
  return icons;
}

}  // namespace engine
