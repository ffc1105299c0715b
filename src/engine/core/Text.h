#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Texts are UTF-8. `==` and `<` compare their bytes.

// Whether the case of the letters a to z matters. Other letters always do.
enum class Case { Exact, Ignored };

bool Equals(std::string_view a, std::string_view b, Case letters);
bool StartsWith(std::string_view text, std::string_view start, Case letters);

// The first changes the letters a to z only, the second those of all alphabets: it helps a search.
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);

// Without white space at both ends, that of other scripts included.
std::string Trim(std::string_view text);

// Keeps empty pieces: "a,,b" gives three, "" gives one.
std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::string Join(const std::vector<std::string>& pieces, std::string_view separator);
std::string Replace(std::string_view text, std::string_view old, std::string_view replacement);

// For links: all but letters, digits and "-_.~" becomes %XX.
std::string UrlEscape(std::string_view text);

// Goes through the characters of a text: `for (char32_t character : CodePoints(text))`. Bytes that are not
// valid UTF-8 read as U+FFFD.
class CodePoints {
 public:
  class Iterator {
   public:
    char32_t operator*() const { return m_Character; }
    Iterator& operator++();
    bool operator==(const Iterator& other) const { return m_Position == other.m_Position; }
    // The byte at which the character starts.
    size_t Position() const { return m_Position; }

   private:
    friend class CodePoints;
    Iterator(std::string_view text, size_t position);
    void Read();

    std::string_view m_Text;
    size_t m_Position, m_Length = 0;
    char32_t m_Character = 0;
  };

  explicit CodePoints(std::string_view text) : m_Text(text) {}
  Iterator begin() const { return {m_Text, 0}; }
  Iterator end() const { return {m_Text, m_Text.size()}; }

 private:
  std::string_view m_Text;
};

int CountCodePoints(std::string_view text);
// The first so many characters, or the whole text when it is shorter.
std::string CutCodePoints(std::string_view text, int count);
void AppendCodePoint(std::string& text, char32_t character);

}  // namespace engine
