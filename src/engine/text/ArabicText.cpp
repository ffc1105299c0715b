/*
 * Copies UTF-8 text byte by byte, but decodes the two-byte characters U+0600 to U+06FF to drop
 * vowel marks and turn both Arabic rows of digits into ASCII. Bytes of other scripts pass
 * unchanged.
 */
#include "engine/text/ArabicText.h"

namespace engine {

namespace {

bool IsVowelMark(int character) {
  return (character >= 0x610 && character <= 0x61A) || (character >= 0x64B && character <= 0x65F) ||
         character == 0x670;
}

}  // namespace

std::string SimplifyArabic(std::string_view text) {
  std::string simple;
  for (size_t i = 0; i < text.size(); ++i) {
    unsigned char first = text[i];
    bool isArabic = first >= 0xD8 && first <= 0xDB && i + 1 < text.size();  // two bytes for each character
    if (!isArabic) {
      simple += text[i];
      continue;
    }
    // The bytes D9 A3 give 0x640 | 0x23 = 0x663, which becomes "3". Here i moves on to the second
    // byte.
    int character = (first & 0x1F) << 6 | (text[++i] & 0x3F);
    if (IsVowelMark(character)) continue;
    if (character >= 0x660 && character <= 0x669)
      simple += static_cast<char>('0' + character - 0x660);
    else if (character >= 0x6F0 && character <= 0x6F9)
      simple += static_cast<char>('0' + character - 0x6F0);
    else
      simple.append(text, i - 1, 2);
  }
  return simple;
}

}  // namespace engine
