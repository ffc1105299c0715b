/*
 * Turns values into text and text back into numbers. FormatAll walks a pattern and hands each
 * placeholder to FormatValue::Write, which branches by kind. Finite numbers without a hex format
 * become a Decimal, which WriteNumber scales for percent, rounds and writes, in that order.
 * Reading runs through Read, whose error code FindNumber turns into an empty optional and
 * ParseNumber into an exception. The signs set by SetNumberSigns are shared state that affects
 * later formatted numbers.
 */
#include "engine/core/Format.h"

#include <charconv>

#include "engine/core/DateTime.h"
#include "engine/core/EnumTable.h"
#include "engine/core/Exceptions.h"
#include "engine/core/Static.h"

namespace engine {

namespace {

Static<NumberSigns> signsOfPlayer;

// A number as decimal digits, so that rounding sees what the player would see: 2.675 is a half.
class Decimal {
 public:
  // Negating as unsigned also works for the smallest int64_t, whose magnitude no int64_t can hold.
  explicit Decimal(int64_t value)
      : Decimal(value < 0 ? 0 - static_cast<uint64_t>(value) : value, value < 0) {}
  explicit Decimal(uint64_t value, bool isNegative = false)
      : m_IsNegative(isNegative),
        m_Digits(std::to_string(value)),
        m_WholeDigits(static_cast<int>(m_Digits.size())) {}

  // So many digits count; the number is finite.
  Decimal(double value, int precision) : m_IsNegative(std::signbit(value)) {
    // The zero fill ends the text for strtol below, since to_chars writes no terminator.
    char text[40] = {};  // "1.234567e+08"
    // One digit stands before the point, so precision - 1 decimals give precision digits in all.
    // The precision must be at least 2, because the code below skips a point at text[1].
    char* end =
        std::to_chars(text, text + sizeof text, std::abs(value), std::chars_format::scientific, precision - 1)
            .ptr;
    char* exponent = std::find(text, end, 'e');
    // "1.234567e+08" becomes the digits "1234567" with 9 whole digits, which means 123456700.
    m_Digits = text[0] + std::string(text + 2, exponent);
    m_WholeDigits = static_cast<int>(std::strtol(exponent + 1, nullptr, 10)) + 1;
  }

  // Only the point moves, so no binary error creeps in: 0.125 has 0 whole digits, then 2, and
  // reads 12.5.
  void MultiplyByHundred() { m_WholeDigits += 2; }

  // Halves go away from zero.
  void Round(int decimals) {
    // The number of leading digits that survive. For 2.675 and 2 decimals it is 3; the next digit
    // is '5', so "267" becomes "268". It is negative when the number starts further right than the
    // last decimal kept.
    int kept = m_WholeDigits + decimals;
    if (kept >= static_cast<int>(m_Digits.size())) return;
    // With a negative count the number is below a tenth of the last place, so it can't round up.
    bool roundsUp = kept >= 0 && m_Digits[kept] >= '5';
    m_Digits.resize(std::max(kept, 0));
    if (!roundsUp) return;
    while (!m_Digits.empty() && m_Digits.back() == '9') m_Digits.pop_back();
    // Nines that overflow are dropped, as DigitAt supplies zeros for them. If none but nines were
    // kept, the carry needs a new leading digit: 9.99 with one decimal becomes "1" with 2 whole
    // digits, which is 10.
    if (!m_Digits.empty()) {
      ++m_Digits.back();
    } else {
      m_Digits = "1";
      ++m_WholeDigits;
    }
  }

  void Write(std::string& text, int minWhole, int minDecimals, bool hasThousands,
             const NumberSigns& signs) const {
    // Round may have left no digits at all, which counts as zero too. Hence -0.001 with two
    // decimals gives "0.00" without a minus.
    bool isZero = m_Digits.find_first_not_of('0') == m_Digits.npos;
    if (m_IsNegative && !isZero) text += '-';
    // Places count down to 1 for the units. Zero ignores m_WholeDigits, which is 3 for a
    // floating-point 0 after MultiplyByHundred and would give "000".
    for (int place = std::max(isZero ? 0 : m_WholeDigits, minWhole); place > 0; --place) {
      text += DigitAt(m_WholeDigits - place);
      // Separators follow places 4, 7 and so on: in 1500 the '1' stands at place 4 and gets one
      // after it.
      if (hasThousands && place > 1 && place % 3 == 1) text += signs.Thousands;
    }
    // Decimals up to the last digit that isn't 0. It is negative for 1500, where 2 - 4 gives -2,
    // and minDecimals then decides.
    int last = static_cast<int>(m_Digits.find_last_not_of('0') + 1) - m_WholeDigits;
    int decimals = std::max(isZero ? 0 : last, minDecimals);
    if (decimals > 0) text += signs.Decimals;
    for (int i = 0; i < decimals; ++i) text += DigitAt(m_WholeDigits + i);
  }

 private:
  // Places outside the stored digits are zeros. Round relies on this when it cuts digits, and
  // Write when it pads on either side: 0.05 has m_WholeDigits -1, so its first decimal is index
  // -1, a '0'.
  char DigitAt(int index) const {
    return index >= 0 && index < static_cast<int>(m_Digits.size()) ? m_Digits[index] : '0';
  }

  bool m_IsNegative;
  std::string m_Digits;
  int m_WholeDigits;  // how many digits stand before the point; negative for 0.00…
};

struct NumberFormat {
  // The defaults give the plain form. 400 decimals keep even the smallest double whole: near
  // 1e-324 m_WholeDigits is about -323, which leaves room for 77 digits.
  int MinWhole = 1, MinDecimals = 0, MaxDecimals = 400;
  bool HasThousands = false, IsPercent = false;
};

// "00", "0.0", "0.##", "0.#%"
std::optional<NumberFormat> ReadDigitPattern(std::string_view format) {
  const bool isPercent = format.ends_with('%');
  if (isPercent) format.remove_suffix(1);
  if (format.find_first_not_of("0#.") != format.npos) return std::nullopt;
  // Without a point this is the full length, and the decimals come out empty.
  auto point = std::min(format.find('.'), format.size());
  std::string_view whole = format.substr(0, point),
                   decimals = format.substr(std::min(point + 1, format.size()));
  if (decimals.find('.') != decimals.npos) return std::nullopt;
  NumberFormat result;
  // A '#' before the point demands nothing, so "#.##" writes 0.5 as ".5". Behind the point it
  // raises only the maximum: "0.0#" wants one decimal and allows two.
  result.MinWhole = static_cast<int>(std::count(whole.begin(), whole.end(), '0'));
  result.MinDecimals = static_cast<int>(std::count(decimals.begin(), decimals.end(), '0'));
  result.MaxDecimals = static_cast<int>(decimals.size());
  result.IsPercent = isPercent;
  return result;
}

NumberFormat ReadNumberFormat(std::string_view format) {
  if (format.empty()) return {};
  if (auto pattern = ReadDigitPattern(format)) return *pattern;
  std::optional<uint32_t> digits = FindNumber<uint32_t>(format.substr(1));
  // A letter may stand alone; what follows it must otherwise be a number below 100, which bounds
  // the padding.
  bool isSound = format.size() == 1 || (digits && *digits < 100);
  if (!isSound) return {};
  // "N" alone means two decimals, while "D" alone asks for no padding.
  int decimals = static_cast<int>(digits.value_or(2));
  switch (format[0]) {
    case 'D':
    case 'd':
      return {.MinWhole = digits ? std::max(decimals, 1) : 1, .MaxDecimals = 0};
    case 'N':
    case 'n':
      return {.MinDecimals = decimals, .MaxDecimals = decimals, .HasThousands = true};
    case 'F':
    case 'f':
      return {.MinDecimals = decimals, .MaxDecimals = decimals};
    case 'P':
    case 'p':
      return {.MinDecimals = decimals, .MaxDecimals = decimals, .HasThousands = true, .IsPercent = true};
  }
  return {};
}

void WriteNumber(std::string& text, Decimal number, std::string_view format) {
  NumberFormat wanted = ReadNumberFormat(format);
  // Must precede rounding, since the decimals wanted are those of the percentage: 0.125 with "P0"
  // is rounded as 12.5 and gives 13.
  if (wanted.IsPercent) number.MultiplyByHundred();
  number.Round(wanted.MaxDecimals);
  static const NumberSigns plain;
  // A format that isn't understood still selects the player's signs, because only an empty one
  // counts as plain.
  const NumberSigns& signs = format.empty() ? plain : *signsOfPlayer;
  number.Write(text, wanted.MinWhole, wanted.MinDecimals, wanted.HasThousands, signs);
  if (wanted.IsPercent) text += signs.Percent;
}

void WriteFloat(std::string& text, double value, int precision, std::string_view format) {
  // These have no decimal digits and must not reach Decimal, which needs a finite number.
  if (std::isnan(value))
    text += "NaN";
  else if (std::isinf(value))
    text += value < 0 ? "-Infinity" : "Infinity";
  else
    WriteNumber(text, Decimal(value, precision), format);
}

void WriteHex(std::string& text, uint64_t value, std::string_view format) {
  char digits[16];
  std::string_view hex(digits, std::to_chars(digits, digits + 16, value, 16).ptr - digits);
  // The format has at least its letter here, as WriteInteger has checked. 255 with "X4" gives
  // "00FF"; a width of 100 or more is ignored.
  size_t width = FindNumber<uint32_t>(format.substr(1)).value_or(1);
  if (width < 100 && width > hex.size()) text.append(width - hex.size(), '0');
  text += format[0] == 'X' ? ToUpper(hex) : hex;
}

template <class Integer>
void WriteInteger(std::string& text, Integer value, std::string_view format) {
  if (!format.starts_with('X') && !format.starts_with('x')) return WriteNumber(text, Decimal(value), format);
  // A negative int has 8 digits, not 16.
  bool isNegativeInt = value < 0 && std::in_range<int32_t>(value);
  // A long of -1 gives 8 digits as well, since FormatValue keeps int and long as the same kind.
  WriteHex(text, isNegativeInt ? static_cast<uint32_t>(value) : static_cast<uint64_t>(value), format);
}

template <class Number>
std::errc Read(std::string_view text, Number& number) {
  constexpr std::string_view whiteSpace = " \t\r\n\v\f";
  // For text of nothing but white space the search finds no position, and the minimum turns that
  // into removing everything.
  text.remove_prefix(std::min(text.find_first_not_of(whiteSpace), text.size()));
  text = text.substr(0, text.find_last_not_of(whiteSpace) + 1);
  // from_chars takes no plus sign. In "+-5" the plus stays, so that the text fails instead of
  // reading as -5.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  const char* end = text.data() + text.size();
  auto [stop, error] = std::from_chars(text.data(), end, number);
  // The whole text must be used up, so "12px" is no number. Checked before the range, so malformed
  // text with too many digits isn't reported as an overflow.
  if (stop != end) return std::errc::invalid_argument;
  if constexpr (std::is_floating_point_v<Number>) {
    // Out of range are tiny numbers too, but these are as good as 0.
    long double wide = 0;
    // The wider type tells too small from too large: as a float, "1e-50" becomes 0 while "1e50"
    // stays an error.
    if (error == std::errc::result_out_of_range &&
        std::from_chars(text.data(), end, wide).ec == std::errc() && std::abs(wide) < 1) {
      number = 0;
      return {};
    }
  }
  return error;
}

template <class Number>
std::string Exact(Number value) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
  char text[64];
  Number size = std::abs(value);
  // Outside this range fixed notation would be a long row of zeros: 1e20 is written as "1e+20".
  bool isHandy = size == 0 || (size >= Number(1e-5) && size < Number(1e15));
  auto format = isHandy ? std::chars_format::fixed : std::chars_format::scientific;
  return std::string(text, std::to_chars(text, text + sizeof text, value, format).ptr);
}

// Writes the placeholder between these braces. False when it makes no sense.
bool WritePlaceholder(std::string& text, std::string_view inside, std::span<const FormatValue> values) {
  // Only the first colon separates, so the format in "0:HH:mm" is "HH:mm".
  size_t colon = std::min(inside.find(':'), inside.size());
  std::string_view digits = inside.substr(0, colon);
  uint32_t index = 0;
  auto [stop, error] = std::from_chars(digits.data(), digits.data() + digits.size(), index);
  // Nothing has been appended yet, so FormatAll can still copy the placeholder unchanged.
  if (error != std::errc() || stop != digits.data() + digits.size() || index >= values.size()) return false;
  values[index].Write(text, inside.substr(std::min(colon + 1, inside.size())));
  return true;
}

}  // namespace

// m_Kind decides which union members may be read. Text and dates are only pointed to, so the
// originals must still exist during this call. Bool, character, text and enum ignore the format.
void FormatValue::Write(std::string& text, std::string_view format) const {
  switch (m_Kind) {
    case Kind::Bool:
      text += m_Integer ? "True" : "False";
      break;
    case Kind::Character:
      text += static_cast<char>(m_Integer);
      break;
    case Kind::Integer:
      WriteInteger(text, m_Integer, format);
      break;
    case Kind::Unsigned:
      WriteInteger(text, m_Unsigned, format);
      break;
    case Kind::Float:
      // Seven digits hide the error of storing a float in binary: 0.7f gives 0.7, not 0.699999988.
      WriteFloat(text, m_Number, 7, format);
      break;
    case Kind::Double:
      WriteFloat(text, m_Number, 15, format);
      break;
    case Kind::Text:
      text.append(m_Text, m_Size);
      break;
    case Kind::Date:
      text += m_Date->ToText(format.empty() ? "MM/dd/yyyy HH:mm:ss" : format);
      break;
    case Kind::Enum:
      text += m_Table->NameOf(static_cast<int>(m_Integer));
      break;
  }
}

std::string FormatAll(std::string_view pattern, std::span<const FormatValue> values) {
  std::string text;
  while (true) {
    size_t open = pattern.find('{'), close = pattern.find('}', open);
    // Also reached when there is no opening brace, because a search from npos finds nothing.
    if (close == pattern.npos) return text.append(pattern);
    open = pattern.rfind('{', close);  // "{{0}" has its placeholder at the second brace
    text += pattern.substr(0, open);
    if (!WritePlaceholder(text, pattern.substr(open + 1, close - open - 1), values))
      text += pattern.substr(open, close + 1 - open);
    // The scan goes on behind the placeholder, so braces within an inserted value are not
    // expanded.
    pattern.remove_prefix(close + 1);
  }
}

std::string ToText(const FormatValue& value, std::string_view format) {
  std::string text;
  value.Write(text, format);
  return text;
}

void SetNumberSigns(NumberSigns signs) {
  *signsOfPlayer = std::move(signs);
}

std::string ToExactText(float value) {
  return Exact(value);
}

std::string ToExactText(double value) {
  return Exact(value);
}

template <class Number>
std::optional<Number> FindNumber(std::string_view text) {
  Number number;
  // Read leaves the number unset when it fails, so it may be used only after success.
  return Read(text, number) == std::errc() ? std::optional(number) : std::nullopt;
}

template <class Number>
Number ParseNumber(std::string_view text) {
  Number number;
  std::errc error = Read(text, number);
  if (error == std::errc::result_out_of_range)
    throw Overflow("the number is too large: " + std::string(text));
  if (error != std::errc()) throw NumberFormatError("this is not a number: '" + std::string(text) + "'");
  return number;
}

// The templates are defined here and not in the header, so a further number type needs its own
// line below to link.
#define NUMBER(Type)                                         \
  template std::optional<Type> FindNumber(std::string_view); \
  template Type ParseNumber(std::string_view);
NUMBER(int32_t)
NUMBER(int64_t)
NUMBER(uint32_t)
NUMBER(uint64_t)
NUMBER(float)
NUMBER(double)
#undef NUMBER

}  // namespace engine
