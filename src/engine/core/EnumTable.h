#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Text.h"

// An enum whose names are data: they stand in tables, messages, templates and logs.
//   ENUM(PickupType, Gold, Energy = 5, Fragment)
// The text of a name that can't be an identifier is given beside it:
//   ENUM(LogLevel, NAMED(None, "NONE"), NAMED(Debug, "DEBUG") = 1, NAMED(Info, "INFO") = 2)
// Values are whole numbers or earlier names. It can be declared ahead: `enum class PickupType;`.
#define ENUM(Type, ...)                                        \
  enum class Type : int { __VA_ARGS__ };                       \
  inline const engine::EnumTable& EnumTableOf(Type) {          \
    static const engine::EnumTable table(#Type, #__VA_ARGS__); \
    return table;                                              \
  }                                                            \
  static_assert(true)

// An ENUM inside a class.
#define INNER_ENUM(Type, ...)                                  \
  enum class Type : int { __VA_ARGS__ };                       \
  friend inline const engine::EnumTable& EnumTableOf(Type) {   \
    static const engine::EnumTable table(#Type, #__VA_ARGS__); \
    return table;                                              \
  }                                                            \
  static_assert(true)

#define NAMED(identifier, text) identifier

namespace engine {

// The names and values of an enum.
class EnumTable {
 public:
  struct Member {
    std::string Name;
    int Value;
  };

  // The members as written in the enum: "Gold, Energy = 5, Fragment".
  EnumTable(const char* type, const char* members);

  const std::string& Type() const { return m_Type; }
  // By ascending value.
  const std::vector<Member>& Members() const { return m_Members; }
  bool IsDefined(int value) const { return FindMember(value) != nullptr; }
  // Of two names for one value the first; an unknown number as digits.
  std::string NameOf(int value) const;
  // By name or decimal number. A number need not be defined.
  std::optional<int> Find(std::string_view text, Case letters = Case::Exact) const;
  // Finds it, or throws ArgumentError.
  int Parse(std::string_view text, Case letters = Case::Exact) const;

 private:
  const Member* FindMember(int value) const;

  std::string m_Type;
  std::vector<Member> m_Members;
  std::vector<int> m_ByName;  // indexes of members, ordered by name
};

template <class E>
concept NamedEnum = requires(E value) {
  EnumTableOf(value);
};

template <NamedEnum E>
std::string NameOf(E value) {
  return EnumTableOf(value).NameOf(static_cast<int>(value));
}

template <NamedEnum E>
bool IsDefined(E value) {
  return EnumTableOf(value).IsDefined(static_cast<int>(value));
}

template <NamedEnum E>
std::optional<E> FindEnum(std::string_view text, Case letters = Case::Exact) {
  std::optional<int> value = EnumTableOf(E()).Find(text, letters);
  return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

template <NamedEnum E>
E ParseEnum(std::string_view text, Case letters = Case::Exact) {
  return static_cast<E>(EnumTableOf(E()).Parse(text, letters));
}

// All values, ascending. One with two names comes twice.
template <NamedEnum E>
std::vector<E> ValuesOf() {
  std::vector<E> values;
  for (const EnumTable::Member& member : EnumTableOf(E()).Members())
    values.push_back(static_cast<E>(member.Value));
  return values;
}

}  // namespace engine
