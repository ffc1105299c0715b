#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/Exceptions.h"

namespace engine {

struct JsonError : Exception {
  using Exception::Exception;
};

namespace detail {
class JsonMemory;
struct JsonContainer;

struct JsonValue {
  // From Text on, they point into the document's memory.
  enum class Type : uint8_t { None, Null, False, True, Integer, Real, Text, List, Object };

  Type Is = Type::None;
  uint32_t Length = 0;  // of Text
  union {
    int64_t Integer = 0;
    double Real;
    const char* Text;
    JsonContainer* Container;
  };
};
}  // namespace detail

class RowField;
class RowReading;

// A value of a JSON document. Copies of a list or an object share it: a change shows in all of them.
//   Json table = Json::Parse(text);
//   for (Json row : table["td_item_data"]) items.emplace_back(row.Int("id"), row.Text("icon", "none"));
//   Json saved = Json::NewObject({{"id", 7}, {"steps", std::vector{1, 2}}});
//   saved.Set("name", "Axe");
//   std::string text = saved.Write();
// Several threads may read a document, but none while another changes it.
class Json {
  using Type = detail::JsonValue::Type;

 public:
  using Member = std::pair<std::string, Json>;

  // None: what an absent member gives. It reads as the defaults.
  Json() = default;
  Json(std::nullptr_t);
  Json(std::string_view text);
  Json(const std::string& text) : Json(std::string_view(text)) {}
  Json(const char* text) : Json(std::string_view(text)) {}
  template <class T>
  requires std::is_arithmetic_v<T> Json(T number);
  template <class T>
  Json(const std::vector<T>& elements);
  static Json NewObject(std::initializer_list<Member> members = {});
  static Json NewList(std::initializer_list<Json> elements = {});

  // Takes any top level. Bad text, and nesting beyond 100 levels, throws JsonError.
  static Json Parse(std::string_view text);
  // For texts that may be missing, damaged or something else: then an empty object.
  static Json ParseOrEmpty(std::string_view text);
  // Many texts at once, on several cores.
  static std::vector<Json> ParseOrEmpty(const std::vector<std::string_view>& texts);

  // On one line, or with one member on each. Floats have the shortest form that reads back exactly.
  std::string Write() const;
  std::string WriteIndented() const;

  // False for none only.
  explicit operator bool() const { return m_Value.Is != Type::None; }
  bool IsNull() const { return m_Value.Is == Type::Null; }
  bool IsNumber() const { return m_Value.Is == Type::Integer || m_Value.Is == Type::Real; }
  bool IsText() const { return m_Value.Is == Type::Text; }
  bool IsList() const { return m_Value.Is == Type::List; }
  bool IsObject() const { return m_Value.Is == Type::Object; }

  // Typed reads of an object's member. An absent one gives the default, null gives 0 or "". Numbers may stand
  // in a text. An int rounds halves to even, and throws Overflow when out of range. Another kind throws.
  bool Bool(std::string_view name, bool absent = false) const;
  int Int(std::string_view name, int absent = 0) const;
  int64_t Long(std::string_view name, int64_t absent = 0) const;
  float Float(std::string_view name, float absent = 0) const;
  double Double(std::string_view name, double absent = 0) const;
  // Numbers read in decimal form, lists and objects as their JSON text.
  std::string Text(std::string_view name, std::string_view absent = "") const;
  // What is absent or no list gives an empty one.
  std::vector<int> Ints(std::string_view name) const;
  std::vector<float> Floats(std::string_view name) const;
  std::vector<std::string> Texts(std::string_view name) const;
  // Makes a T from each element: row.ListOf<CommonParam>("selectPara").
  template <class T>
  std::vector<T> ListOf(std::string_view name) const;

  // This value itself, as for the elements of a list.
  bool AsBool(bool absent = false) const;
  int AsInt(int absent = 0) const;
  int64_t AsLong(int64_t absent = 0) const;
  float AsFloat(float absent = 0) const;
  double AsDouble(double absent = 0) const;
  std::string AsText(std::string_view absent = "") const;
  std::vector<int> AsInts() const;
  std::vector<float> AsFloats() const;
  std::vector<std::string> AsTexts() const;

  bool Has(std::string_view name) const;
  // None when absent, or when this is no object.
  Json operator[](std::string_view name) const;
  // As above, but a member that is there and no object, or no list, throws InvalidCast.
  Json StrictObject(std::string_view name) const;
  Json StrictList(std::string_view name) const;
  // In their order.
  std::vector<Member> Members() const;

  // How many members or elements; 0 for other kinds.
  int Size() const;
  // An element of a list; OutOfRange when there is none.
  Json At(int index) const;
  // Over the elements of a list. Nothing for other kinds.
  class Iterator;
  Iterator begin() const;
  Iterator end() const;

  // Changes an object: a new member comes last. On another kind they throw InvalidOperation.
  void Set(std::string_view name, const Json& value);
  bool Remove(std::string_view name);
  // Changes a list.
  void Add(const Json& value);

  Json(const Json& other);
  Json(Json&& other) noexcept;
  Json& operator=(Json other) noexcept;
  ~Json();

 private:
  friend class RowField;
  friend class RowReading;
  Json(detail::JsonMemory* memory, const detail::JsonValue& value);
  const detail::JsonValue& Find(std::string_view name) const;
  detail::JsonValue Own(const Json& value);
  // The double whose shortest text is that of the float: 0.1, not 0.10000000149.
  static double Widened(float number);

  detail::JsonMemory* m_Memory = nullptr;  // none for numbers and the like
  detail::JsonValue m_Value;
};

class Json::Iterator {
 public:
  Json operator*() const { return m_List->At(m_Index); }
  Iterator& operator++() {
    ++m_Index;
    return *this;
  }
  bool operator!=(const Iterator& other) const { return m_Index != other.m_Index; }

 private:
  friend class Json;
  Iterator(const Json* list, int index) : m_List(list), m_Index(index) {}

  const Json* m_List;
  int m_Index;
};

template <class T>
requires std::is_arithmetic_v<T> Json::Json(T number) {
  if constexpr (std::is_same_v<T, bool>) {
    m_Value.Is = number ? Type::True : Type::False;
  } else if constexpr (std::is_integral_v<T>) {
    if (!std::in_range<int64_t>(number)) throw Overflow("too great for JSON: " + std::to_string(number));
    m_Value.Is = Type::Integer;
    m_Value.Integer = static_cast<int64_t>(number);
  } else {
    m_Value.Is = Type::Real;
    m_Value.Real = std::is_same_v<T, float> ? Widened(number) : number;
  }
}

template <class T>
Json::Json(const std::vector<T>& elements) : Json(NewList()) {
  for (const T& element : elements) Add(element);
}

template <class T>
std::vector<T> Json::ListOf(std::string_view name) const {
  Json list = (*this)[name];
  std::vector<T> result;
  result.reserve(list.Size());
  for (const Json& element : list) result.emplace_back(element);
  return result;
}

inline Json::Iterator Json::begin() const {
  return {this, 0};
}
inline Json::Iterator Json::end() const {
  return {this, IsList() ? Size() : 0};
}

}  // namespace engine
