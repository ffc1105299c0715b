/*
 * Cuts texts into trimmed pieces and looks for matches in lists of texts.
 */
#include "foundation/StringUtils.h"

#include "engine/core/Text.h"

namespace game {

StringUtils::KeyValues StringUtils::ParseKeyValues(std::string_view text) {
  KeyValues pairs;
  for (const std::string& piece : engine::Split(text, "&")) {
    std::vector<std::string> parts = engine::Split(piece, "=");
    // "a" has one part and "a=1=2" has three, so both are left out. "race=1, 2" gives the key
    // "race" with the values "1" and "2".
    if (parts.size() != 2) continue;
    std::vector<std::string> values = engine::Split(parts[1], ",");
    for (std::string& value : values) value = engine::Trim(value);
    // A key that comes twice gives two pairs, in the order of the text.
    pairs.emplace_back(engine::Trim(parts[0]), std::move(values));
  }
  return pairs;
}

bool StringUtils::AnyMatching(const std::vector<std::string>& texts, std::string_view text,
                              bool caseSensitive) {
  auto letters = caseSensitive ? engine::Case::Exact : engine::Case::Ignored;
  return std::any_of(texts.begin(), texts.end(),
                     [&](const std::string& each) { return engine::Equals(each, text, letters); });
}

// Upper and lower case differ here. One common text is enough; an empty list on either side gives
// false.
bool StringUtils::AnyMatching(const std::vector<std::string>& a, const std::vector<std::string>& b) {
  return std::any_of(a.begin(), a.end(), [&](const std::string& text) { return AnyMatching(b, text, true); });
}

std::vector<std::string> StringUtils::ContentLines(std::string_view text) {
  std::vector<std::string> lines;
  for (const std::string& piece : engine::Split(text, "\n")) {
    // Trimmed before the test, so an indented "#" starts a comment too. One further on in a line
    // stays part of it.
    std::string line = engine::Trim(piece);
    if (!line.empty() && line[0] != '#') lines.push_back(std::move(line));
  }
  return lines;
}

}  // namespace game
