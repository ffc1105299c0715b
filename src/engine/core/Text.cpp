/*
 * Takes UTF-8 text apart and puts it together again. Comparing, upper case and URL escaping look
 * at single bytes and know the ASCII letters only. Trimming, lower case, counting and cutting go
 * by whole characters through Decode, which gives a character and the bytes it took. A broken byte
 * counts as one character of length 1, so these loops move on whatever the input. Replace is Split
 * followed by Join and takes over how they treat empty input.
 */
#include "engine/core/Text.h"

#include <locale.h>
#include <wctype.h>

namespace engine {

namespace {

// The bytes of a longer character lie outside both letter ranges, whether char is signed or not,
// and stay as they are.
char Lower(char c) {
  return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
}
char Upper(char c) {
  return c >= 'a' && c <= 'z' ? static_cast<char>(c - 32) : c;
}

// The defaults stand for a broken byte: with `return {}` the reader goes on at the very next one.
struct Decoded {
  char32_t Character = 0xFFFD;
  size_t Length = 1;
};

// The character at the start of a text that is not empty.
Decoded Decode(std::string_view text) {
  auto first = static_cast<uint8_t>(text[0]);
  if (first < 0x80) return {first, 1};
  size_t length = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
  // The bytes 0x80 to 0xC1 can't begin a character, and those above 0xF4 would lead beyond
  // U+10FFFF. The size is checked before the loop reads on.
  if (first < 0xC2 || first > 0xF4 || text.size() < length) return {};
  // Drops the length marks of the first byte: E6 97 A5 begins with 6, becomes 0x197 and then
  // U+65E5.
  char32_t character = first & (0x7F >> length);
  for (size_t i = 1; i < length; ++i) {
    auto next = static_cast<uint8_t>(text[i]);
    if ((next & 0xC0) != 0x80) return {};
    character = character << 6 | (next & 0x3F);
  }
  // Indexed by length. A smaller character is an overlong form, such as E0 80 AF for a slash.
  static constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
  bool isSurrogate = character >= 0xD800 && character < 0xE000;
  if (character < smallest[length] || character > 0x10FFFF || isSurrogate) return {};
  return {character, length};
}

bool IsWhiteSpace(char32_t c) {
  return c == ' ' || (c >= '\t' && c <= '\r') || c == 0x85 || c == 0xA0 || c == 0x1680 ||
         (c >= 0x2000 && c <= 0x200A) || c == 0x2028 || c == 0x2029 || c == 0x202F || c == 0x205F ||
         c == 0x3000;
}

}  // namespace

bool Equals(std::string_view a, std::string_view b, Case letters) {
  if (letters == Case::Exact) return a == b;
  return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                    [](char x, char y) { return Lower(x) == Lower(y); });
}

bool StartsWith(std::string_view text, std::string_view start, Case letters) {
  return Equals(text.substr(0, start.size()), start, letters);
}

std::string ToUpper(std::string_view text) {
  std::string result(text);
  std::transform(result.begin(), result.end(), result.begin(), Upper);
  return result;
}

std::string ToLower(std::string_view text) {
  // A locale of its own, made once, keeps the result independent of the one the process has set.
  static const locale_t everybodys = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  std::string result;
  for (char32_t character : CodePoints(text))
    AppendCodePoint(result, static_cast<char32_t>(towlower_l(static_cast<wint_t>(character), everybodys)));
  return result;
}

std::string Trim(std::string_view text) {
  // Starting both at the end makes a text of white space only come out empty. For " a b " they
  // become 1 and 4.
  size_t start = text.size(), end = text.size(), position = 0;
  while (position < text.size()) {
    Decoded next = Decode(text.substr(position));
    if (!IsWhiteSpace(next.Character)) {
      start = std::min(start, position);
      end = position + next.Length;
    }
    position += next.Length;
  }
  return std::string(text.substr(start, end - start));
}

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
  std::vector<std::string> pieces;
  size_t start = 0, end;
  // An empty separator would be found again and again at the same place, so the text then stays
  // whole.
  while (!separator.empty() && (end = text.find(separator, start)) != text.npos) {
    pieces.emplace_back(text.substr(start, end - start));
    start = end + separator.size();
  }
  pieces.emplace_back(text.substr(start));
  return pieces;
}

std::string Join(const std::vector<std::string>& pieces, std::string_view separator) {
  std::string text;
  for (size_t i = 0; i < pieces.size(); ++i) {
    if (i > 0) text += separator;
    text += pieces[i];
  }
  return text;
}

std::string Replace(std::string_view text, std::string_view old, std::string_view replacement) {
  return Join(Split(text, old), replacement);
}

std::string UrlEscape(std::string_view text) {
  std::string escaped;
  for (char c : text) {
    char lower = Lower(c);
    // strchr also finds the zero that ends its list, hence the test of c first: a zero byte
    // becomes %00.
    if ((lower >= 'a' && lower <= 'z') || (c >= '0' && c <= '9') || (c && std::strchr("-_.~", c))) {
      escaped += c;
    } else {
      static constexpr char digits[] = "0123456789ABCDEF";
      auto byte = static_cast<uint8_t>(c);
      escaped += {'%', digits[byte >> 4], digits[byte & 15]};
    }
  }
  return escaped;
}

CodePoints::Iterator::Iterator(std::string_view text, size_t position) : m_Text(text), m_Position(position) {
  Read();
}

CodePoints::Iterator& CodePoints::Iterator::operator++() {
  m_Position += m_Length;
  Read();
  return *this;
}

void CodePoints::Iterator::Read() {
  // Decode never reaches beyond the text, so the last step lands exactly on the position of end().
  if (m_Position >= m_Text.size()) return;
  Decoded next = Decode(m_Text.substr(m_Position));
  m_Character = next.Character;
  m_Length = next.Length;
}

int CountCodePoints(std::string_view text) {
  int count = 0;
  for ([[maybe_unused]] char32_t character : CodePoints(text)) ++count;
  return count;
}

std::string CutCodePoints(std::string_view text, int count) {
  CodePoints characters(text);
  auto end = characters.begin();
  for (; count > 0 && end != characters.end(); --count) ++end;
  return std::string(text.substr(0, end.Position()));
}

void AppendCodePoint(std::string& text, char32_t character) {
  if (character > 0x10FFFF || (character >= 0xD800 && character < 0xE000)) character = 0xFFFD;
  if (character < 0x80) {
    text += static_cast<char>(character);
    return;
  }
  int following = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
  // The shift makes the first byte's marks: 0xC0, 0xE0 or 0xF0 for one, two or three bytes to
  // follow. U+00E4 gives C3 A4.
  text += static_cast<char>((0xFF00 >> (following + 1) & 0xFF) | character >> (6 * following));
  while (following-- > 0) text += static_cast<char>(0x80 | (character >> (6 * following) & 0x3F));
}

}  // namespace engine
