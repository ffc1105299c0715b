#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace engine {

class DateTime;
class EnumTable;

// A value to be put into a text: number, bool, text, date, or an enum declared with ENUM.
class FormatValue {
 public:
  // Exactly a bool: a pointer would turn into one.
  template <std::same_as<bool> Bool>
  FormatValue(Bool value) : m_Kind(Kind::Bool), m_Integer(value) {}
  FormatValue(char value) : m_Kind(Kind::Character), m_Integer(value) {}
  FormatValue(int value) : m_Kind(Kind::Integer), m_Integer(value) {}
  FormatValue(long value) : m_Kind(Kind::Integer), m_Integer(value) {}
  FormatValue(long long value) : m_Kind(Kind::Integer), m_Integer(value) {}
  FormatValue(unsigned value) : m_Kind(Kind::Integer), m_Integer(value) {}
  FormatValue(unsigned long value) : m_Kind(Kind::Unsigned), m_Unsigned(value) {}
  FormatValue(unsigned long long value) : m_Kind(Kind::Unsigned), m_Unsigned(value) {}
  FormatValue(float value) : m_Kind(Kind::Float), m_Number(value) {}
  FormatValue(double value) : m_Kind(Kind::Double), m_Number(value) {}
  FormatValue(const char* text) : FormatValue(std::string_view(text ? text : "")) {}
  FormatValue(const std::string& text) : FormatValue(std::string_view(text)) {}
  FormatValue(std::string_view text) : m_Kind(Kind::Text), m_Text(text.data()), m_Size(text.size()) {}
  FormatValue(const DateTime& date) : m_Kind(Kind::Date), m_Date(&date) {}
  template <class E>
  requires requires(E value) { EnumTableOf(value); }
  FormatValue(E value)
      : m_Kind(Kind::Enum), m_Integer(static_cast<int>(value)), m_Table(&EnumTableOf(value)) {}

  // An unknown format is ignored.
  void Write(std::string& text, std::string_view format) const;

 private:
  enum class Kind : uint8_t { Bool, Character, Integer, Unsigned, Float, Double, Text, Date, Enum };

  Kind m_Kind;
  union {
    int64_t m_Integer;
    uint64_t m_Unsigned;
    double m_Number;
    const char* m_Text;
    const DateTime* m_Date;
  };
  union {
    size_t m_Size;
    const EnumTable* m_Table;
  };
};

std::string FormatAll(std::string_view pattern, std::span<const FormatValue> values);

// Fills the placeholders of a text: Format("{0:n0} of {1}", 1500, name) gives "1,500 of Ann". A placeholder
// that makes no sense stays as it is. Without values the text is not touched.
//   {0}           plain: 1500, True, Gold, 0.7 (floats with at most 7 digits)
//   D D2 00       so many digits at least
//   N0 n1         thousands separated, so many decimals
//   F2 0.00       so many decimals
//   0.## 0.#      so many decimals at most
//   P0 0.#%       percent: 0.125 gives 13% and 12.5%
//   X2 x2         hex
//   yyyy-MM-dd    parts of a date: see DateTime::ToText
// Numbers with a format are for players: they have the signs of their language. Plain ones keep the point.
inline std::string Format(std::string_view pattern) {
  return std::string(pattern);
}
template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
  const FormatValue list[] = {values...};
  return FormatAll(pattern, list);
}

// One value: ToText(1500, "n0"), ToText(0.7f).
std::string ToText(const FormatValue& value, std::string_view format = "");

struct NumberSigns {
  char Decimals = '.', Thousands = ',';
  std::string Percent = "%";  // with the space before it, where a language has one
};
void SetNumberSigns(NumberSigns signs);

// The shortest text that reads back as exactly the same number. For what is stored or sent, not for players.
std::string ToExactText(float value);
std::string ToExactText(double value);

// Read a number of type int32_t, int64_t, uint32_t, uint64_t, float or double. White space around it is
// allowed, the decimal point is always ".".
template <class Number>
std::optional<Number> FindNumber(std::string_view text);
template <class Number>
Number ParseNumber(std::string_view text, Number fallback) {
  return FindNumber<Number>(text).value_or(fallback);
}
// Throws NumberFormatError, or Overflow when it doesn't fit the type.
template <class Number>
Number ParseNumber(std::string_view text);

}  // namespace engine
