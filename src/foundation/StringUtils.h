#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace game {

class StringUtils {
 public:
  using KeyValues = std::vector<std::pair<std::string, std::vector<std::string>>>;

  // "race=1,2&star=5": pieces that are no pair are left out.
  static KeyValues ParseKeyValues(std::string_view text);

  static bool AnyMatching(const std::vector<std::string>& texts, std::string_view text, bool caseSensitive);
  static bool AnyMatching(const std::vector<std::string>& a, const std::vector<std::string>& b);

  // Without white space around them, empty ones, and comments: lines that start with "#".
  static std::vector<std::string> ContentLines(std::string_view text);
};

}  // namespace game
