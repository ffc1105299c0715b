/*
 * Appends the JSON text of a value to a string, walking down through lists and objects by
 * recursion. Write picks the form by type, and WriteContainer calls it again for each element. If
 * it throws, what was written so far stays in the string.
 */
#include <charconv>

#include "engine/io/JsonMemory.h"

namespace engine::detail {

namespace {

class Writer {
 public:
  Writer(std::string& out, bool indented) : m_Out(out), m_Indented(indented) {}

  void Write(const JsonValue& value) {
    switch (value.Is) {
      case JsonValue::Type::None:
      case JsonValue::Type::Null:
        m_Out += "null";
        return;
      case JsonValue::Type::False:
        m_Out += "false";
        return;
      case JsonValue::Type::True:
        m_Out += "true";
        return;
      case JsonValue::Type::Integer:
        WriteNumber(value.Integer);
        return;
      case JsonValue::Type::Real:
        // JSON has no infinity.
        if (std::isfinite(value.Real))
          WriteNumber(value.Real);
        else
          m_Out += "null";
        return;
      case JsonValue::Type::Text:
        WriteText({value.Text, value.Length});
        return;
      case JsonValue::Type::List:
      case JsonValue::Type::Object:
        WriteContainer(*value.Container);
        return;
    }
  }

 private:
  template <class T>
  void WriteNumber(T number) {
    char digits[32];
    // Gives the shortest digits that read back exactly, at most 24 characters. A real 2.0 comes
    // out as 2 and reads back as an integer, while -0.0 comes out as -0 and stays a real.
    m_Out.append(digits, std::to_chars(digits, std::end(digits), number).ptr);
  }

  void WriteContainer(const JsonContainer& container) {
    if (++m_Depth > 1000) throw InvalidOperation("a JSON value holds itself");
    m_Out += container.Names ? '{' : '[';
    bool isFirst = true;
    for (uint32_t i = 0; i < container.Count; ++i) {
      // In an object, none marks a member it lacks. In a list it is written as null, so that later
      // elements keep their index.
      if (container.Names && container.Values[i].Is == JsonValue::Type::None) continue;
      if (!isFirst) m_Out += ',';
      isFirst = false;
      BreakLine(m_Depth);
      if (container.Names) {
        WriteText(container.Names->Names[i]);
        m_Out += m_Indented ? ": " : ":";
      }
      Write(container.Values[i]);
    }
    --m_Depth;
    // Without members the brackets stay together, as {} or [].
    if (!isFirst) BreakLine(m_Depth);
    m_Out += container.Names ? '}' : ']';
  }

  void BreakLine(int depth) {
    if (!m_Indented) return;
    m_Out += '\n';
    m_Out.append(2 * depth, ' ');
  }

  void WriteText(std::string_view text) {
    m_Out += '"';
    // Bytes from 0x80 on pass unchanged; the cast keeps them from counting as negative where char
    // is signed.
    for (char c : text) {
      if (c == '"' || c == '\\')
        (m_Out += '\\') += c;
      else if (static_cast<unsigned char>(c) >= 0x20)
        m_Out += c;
      else
        WriteEscape(c);
    }
    m_Out += '"';
  }

  void WriteEscape(char c) {
    switch (c) {
      case '\n':
        m_Out += "\\n";
        return;
      case '\t':
        m_Out += "\\t";
        return;
      case '\r':
        m_Out += "\\r";
        return;
      default:
        m_Out += "\\u00";
        m_Out += "01"[c >> 4];
        m_Out += "0123456789abcdef"[c & 15];
    }
  }

  std::string& m_Out;
  bool m_Indented;
  int m_Depth = 0;
};

}  // namespace

void WriteJson(std::string& out, const JsonValue& value, bool indented) {
  Writer(out, indented).Write(value);
}

}  // namespace engine::detail
