/*
 * Parses JSON by recursive descent, in one pass over a copy of the text that ends in zero bytes.
 * Each reading method expects m_At on the first byte of its item, so callers skip the space before
 * it. Values of all open lists and objects lie on one stack, m_Values, and move into the
 * document's memory when their container closes. Objects try the name table of an earlier object
 * that began alike, which saves looking up each name. The first mistake throws, with its line.
 */
#include <charconv>

#include "engine/core/Text.h"
#include "engine/io/JsonMemory.h"

namespace engine::detail {

namespace {

constexpr size_t Padding = 8;  // words are read at any byte of the text
constexpr int DeepestNesting = 100;

uint64_t Word(const char* at) {
  uint64_t word;
  std::memcpy(&word, at, sizeof word);
  return word;
}

// How many bytes stand before the first quote, backslash or control character, at most 8.
int PlainBytes(const char* at) {
  constexpr uint64_t Ones = 0x0101010101010101;
  uint64_t word = Word(at), quote = word ^ Ones * '"', backslash = word ^ Ones * '\\';
  uint64_t special =
      ((word - Ones * 0x20) & ~word) | ((quote - Ones) & ~quote) | ((backslash - Ones) & ~backslash);
  // A subtraction can borrow from the next byte and mark it wrongly, but only above a byte that is
  // rightly marked, so the lowest mark is exact. Without a mark the count is 64, which gives 8.
  // Bytes from 0x80 on are plain.
  return std::countr_zero(special & Ones * 0x80) / 8;
}
// The first byte of the text must be the lowest of the word, here and in the mask of IsNext.
static_assert(std::endian::native == std::endian::little);

bool IsDigit(char c) {
  return c >= '0' && c <= '9';
}

// Reads in place: texts without escapes stay where they stand in the document.
class Reader {
 public:
  Reader(JsonMemory& memory, char* text, size_t size)
      : m_Memory(memory), m_Start(text), m_End(text + size), m_At(text) {}

  JsonValue ReadDocument() {
    if (std::string_view(m_Start, m_End).starts_with("\xEF\xBB\xBF")) m_At += 3;
    SkipSpace();
    JsonValue value = ReadValue();
    SkipSpace();
    if (m_At != m_End) Fail("there is more text behind the end");
    return value;
  }

 private:
  using Type = JsonValue::Type;

  [[noreturn]] void Fail(const char* problem) const {
    auto line = std::count(m_Start, m_At, '\n') + 1;
    throw JsonError("line " + std::to_string(line) + ": " + problem);
  }

  void SkipSpace() {
    while (*m_At == ' ' || *m_At == '\n' || *m_At == '\r' || *m_At == '\t') ++m_At;
  }

  // Steps over the character, and the space around it, if it comes next.
  bool Skip(char c) {
    // Tries the character before any space, as compact JSON has none. After a failure the space is
    // already skipped, so a second try with another character is quick.
    if (*m_At != c) {
      SkipSpace();
      if (*m_At != c) return false;
    }
    ++m_At;
    if (*m_At <= ' ') SkipSpace();
    return true;
  }

  JsonValue ReadValue() {
    switch (*m_At) {
      case '{':
        return ReadObject();
      case '[':
        return ReadList();
      case '"': {
        std::string_view text = ReadText();
        return {.Is = Type::Text, .Length = static_cast<uint32_t>(text.size()), .Text = text.data()};
      }
      case 't':
        return ReadWord("true", Type::True);
      case 'f':
        return ReadWord("false", Type::False);
      case 'n':
        return ReadWord("null", Type::Null);
      default:
        return ReadNumber();
    }
  }

  JsonValue ReadWord(std::string_view word, Type type) {
    if (!std::string_view(m_At, m_End).starts_with(word)) Fail("a value is expected");
    m_At += word.size();
    return {.Is = type};
  }

  JsonValue ReadList() {
    Enter();
    size_t first = m_Values.size();
    if (!Skip(']')) {
      do {
        // Nested containers push onto the same stack but cut it back in Leave, so its size is
        // unchanged when this returns. After a trailing comma, ReadValue meets the bracket and
        // fails.
        JsonValue value = ReadValue();
        m_Values.push_back(value);
      } while (Skip(','));
      if (!Skip(']')) Fail("',' or ']' is expected");
    }
    return Leave(Type::List, first, nullptr);
  }

  JsonValue ReadObject() {
    Enter();
    size_t first = m_Values.size();
    // Hashes the four bytes behind the brace and its space, as a rule a quote and three letters,
    // to one of 64 entries by the top six bits of the product.
    JsonNames*& likely = m_LikelyNames[(Word(m_At) << 32) * 0x9E3779B97F4A7C15 >> 58];
    JsonNames* names = likely ? likely : m_Memory.New<JsonNames>();
    if (!Skip('}')) {
      do {
        size_t place = first + ReadName(names, first);
        if (!Skip(':')) Fail("':' is expected");
        JsonValue value = ReadValue();
        // Members that were passed over become none. A repeated name answers an earlier place, so
        // the last value wins: {"a":1,"a":2} keeps 2.
        if (place > m_Values.size()) m_Values.resize(place);
        if (place == m_Values.size())
          m_Values.push_back(value);
        else
          m_Values[place] = value;
      } while (Skip(','));
      if (!Skip('}')) Fail("',' or '}' is expected");
    }
    likely = names;
    return Leave(Type::Object, first, names);
  }

  // Answers the place of the member among the object's values.
  size_t ReadName(JsonNames*& names, size_t first) {
    if (*m_At != '"') Fail("a name in quotes is expected");
    auto count = static_cast<uint32_t>(m_Values.size() - first);
    // If the names come in the order of the table, the name is matched against the raw text,
    // without hashing.
    if (count < names->Count && IsNext(names->Names[count])) {
      m_At += names->Names[count].size() + 2;
      return count;
    }
    const char* start = m_At;
    std::string_view name = ReadText();
    // An escape is longer than what it stands for, so the lengths differ. From then on IsNext
    // gives up, because a stored name may no longer equal its spelling: "a\\n" is stored as a\n,
    // which would match the raw text of a name with a line break.
    m_HaveNamesEscapes |= name.size() + 2 != static_cast<size_t>(m_At - start);
    uint32_t place = PlaceMember(m_Memory, names, m_Values.data() + first, count, name);
    // PlaceMember closed the gaps and lowered count, so the leftover values at the end must go.
    if (first + count < m_Values.size()) m_Values.resize(first + count);
    return place;
  }

  // Whether the name comes next, in quotes, as it stood there before.
  bool IsNext(std::string_view name) const {
    if (m_HaveNamesEscapes) return false;
    const char *expected = name.data(), *at = m_At + 1;
    size_t left = name.size();
    for (; left >= 8; left -= 8, expected += 8, at += 8)
      if (Word(expected) != Word(at)) return false;
    uint64_t difference = Word(expected) ^ Word(at);
    // Compares just the bytes left, from 0 to 7: for 3 the mask is 0xFFFFFF. The quote rules out a
    // longer name that begins the same.
    return (difference & ((uint64_t{1} << 8 * left) - 1)) == 0 && at[left] == '"';
  }

  void Enter() {
    if (++m_Depth > DeepestNesting) Fail("nested too deeply");
    ++m_At;
    SkipSpace();
  }

  JsonValue Leave(Type type, size_t first, JsonNames* names) {
    --m_Depth;
    auto* container = m_Memory.New<JsonContainer>();
    container->Count = container->Capacity = static_cast<uint32_t>(m_Values.size() - first);
    container->Names = names;
    container->Values = static_cast<JsonValue*>(m_Memory.Allocate(container->Count * sizeof(JsonValue)));
    // The container gets exactly the values above first; those below belong to the containers
    // around it.
    std::copy(m_Values.begin() + first, m_Values.end(), container->Values);
    m_Values.resize(first);
    return {.Is = type, .Container = container};
  }

  std::string_view ReadText() {
    char* start = ++m_At;
    while (true) {
      int plain = PlainBytes(m_At);
      m_At += plain;
      if (plain < 8) break;
    }
    // From the first escape on, the text is moved left over its own bytes. An escape must not
    // decode to more bytes than it takes up, or writing would overtake reading.
    char* end = m_At;
    while (*m_At != '"') {
      if (static_cast<unsigned char>(*m_At) < 0x20) Fail("a text does not end, or has a control character");
      if (*m_At == '\\')
        end = ReadEscape(end);
      else
        *end++ = *m_At++;
    }
    ++m_At;
    return {start, end};
  }

  char* ReadEscape(char* out) {
    char c = m_At[1];
    m_At += 2;
    switch (c) {
      case '"':
      case '\\':
      case '/':
        *out++ = c;
        return out;
      case 'b':
        *out++ = '\b';
        return out;
      case 'f':
        *out++ = '\f';
        return out;
      case 'n':
        *out++ = '\n';
        return out;
      case 'r':
        *out++ = '\r';
        return out;
      case 't':
        *out++ = '\t';
        return out;
      case 'u': {
        std::string character;
        AppendCodePoint(character, ReadCodePoint());
        return std::copy(character.begin(), character.end(), out);
      }
      default:
        Fail("a text has an unknown escape");
    }
  }

  // Halves of a pair that stand alone, as in texts that were cut, become the replacement character.
  uint32_t ReadCodePoint() {
    uint32_t first = ReadHex();
    if (first < 0xD800 || first > 0xDFFF) return first;
    if (first > 0xDBFF || m_At[0] != '\\' || m_At[1] != 'u') return 0xFFFD;
    char* behind = m_At;
    m_At += 2;
    uint32_t second = ReadHex();
    // D83D and DE00 give 0x10000 + 0xF400 + 0x200 = 0x1F600.
    if (second >= 0xDC00 && second <= 0xDFFF) return 0x10000 + ((first - 0xD800) << 10) + (second - 0xDC00);
    // The second escape is no lower half, so it is read again as a character of its own.
    m_At = behind;
    return 0xFFFD;
  }

  uint32_t ReadHex() {
    uint32_t value = 0;
    auto [end, error] = std::from_chars(m_At, m_At + 4, value, 16);
    if (end != m_At + 4) Fail("four hexadecimal digits are expected");
    m_At += 4;
    return value;
  }

  JsonValue ReadNumber() {
    char* start = m_At;
    bool isNegative = *m_At == '-';
    if (isNegative) ++m_At;
    if (!IsDigit(*m_At)) Fail("a value is expected");
    char* digits = m_At;
    uint64_t value = 0;
    ReadDigits(value);
    if (*digits == '0' && m_At - digits > 1) Fail("a number begins with 0");
    // Up to 18 digits fit an int64_t. With more, value may have wrapped, and ReadReal parses the
    // text again.
    if (*m_At != '.' && *m_At != 'e' && *m_At != 'E' && m_At - digits < 19) {
      auto integer = static_cast<int64_t>(value);
      // An integer has no negative zero, so -0 becomes a real to keep its sign.
      if (isNegative && integer == 0) return {.Is = Type::Real, .Real = -0.0};
      return {.Is = Type::Integer, .Integer = isNegative ? -integer : integer};
    }
    return ReadReal(start, digits, value);
  }

  void ReadDigits(uint64_t& value) {
    for (; IsDigit(*m_At); ++m_At) value = value * 10 + (*m_At - '0');
  }

  JsonValue ReadReal(char* start, char* digits, uint64_t value) {
    char* point = m_At;
    if (*m_At == '.') {
      ++m_At;
      if (!IsDigit(*m_At)) Fail("digits are expected behind the point");
      ReadDigits(value);
    }
    bool isPlain = *m_At != 'e' && *m_At != 'E';
    if (!isPlain) {
      ++m_At;
      if (*m_At == '+' || *m_At == '-') ++m_At;
      if (!IsDigit(*m_At)) Fail("digits are expected in the exponent");
      while (IsDigit(*m_At)) ++m_At;
    }
    // Both numbers are exact as doubles, so the quotient is the nearest one.
    static constexpr double Powers[] = {1,   1e1, 1e2,  1e3,  1e4,  1e5,  1e6,  1e7,
                                        1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15};
    // The 16 characters include the point, so at most 15 digits remain, which is below 2^53. For
    // 12.5, value is 125 and is divided by 10.
    if (isPlain && *point == '.' && m_At - digits <= 16) {
      double real = static_cast<double>(value) / Powers[m_At - point - 1];
      return {.Is = Type::Real, .Real = *start == '-' ? -real : real};
    }
    JsonValue number{.Is = Type::Integer};
    // Whole numbers of 19 digits or more stay integers while they fit: 9223372036854775807 does,
    // one more becomes a real.
    if (isPlain && *point != '.' && std::from_chars(start, m_At, number.Integer).ec == std::errc())
      return number;
    number.Is = Type::Real;
    if (std::from_chars(start, m_At, number.Real).ec != std::errc()) Fail("a number is out of range");
    return number;
  }

  JsonMemory& m_Memory;
  char* m_Start;
  char* m_End;
  char* m_At;
  int m_Depth = 0;
  bool m_HaveNamesEscapes = false;
  std::vector<JsonValue> m_Values;  // of the lists and objects that are being read
  // Objects that begin alike mostly have the same members.
  std::array<JsonNames*, 64> m_LikelyNames{};
};

}  // namespace

JsonValue ReadJson(JsonMemory& memory, std::string_view text) {
  char* copy = static_cast<char*>(memory.Allocate(text.size() + Padding));
  std::copy(text.begin(), text.end(), copy);
  // The zeros stop every scan at the end, and let Word read eight bytes from the last character.
  std::fill_n(copy + text.size(), Padding, '\0');
  return Reader(memory, copy, text.size()).ReadDocument();
}

}  // namespace engine::detail
