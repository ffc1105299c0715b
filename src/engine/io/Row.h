#pragma once

#include <memory>

#include "engine/core/EnumTable.h"
#include "engine/io/Json.h"

namespace engine {

namespace detail {
struct RowSource;
}
class RowField;

// A record that is read from a JSON object. Each field says once what it is, its name in the document, and,
// if it is not 0 or empty, its value when absent:
//   struct ItemPrototype : engine::Row {
//     int Id = Read("id");
//     int Quality = Read("qualityLevel", 1);
//     std::vector<CommonParam> Choices = Read("selectPara");  // a Row, too
//   };
//   auto items = ReadRows<ItemPrototype>(document["td_item_data"]);
// Values are converted as Json does it. A row that is made in another way has the defaults. What a row does
// in its constructor must not throw.
struct Row {
 protected:
  static RowField Read(const char* name) noexcept;
  template <class T>
  static T Read(const char* name, T absent) noexcept;
  static std::string Read(const char* name, const char* absent) noexcept;
};

template <class T>
concept RowType = std::is_base_of_v<Row, T>;

// While it lives, the rows that are made read one object after another:
//   RowReading reading(list);
//   while (reading.Next()) rows.emplace_back();
class RowReading {
 public:
  explicit RowReading(const Json& rows);  // a list, or one object
  explicit RowReading(const char* name);  // a member of the object that is being read
  ~RowReading();
  RowReading(const RowReading&) = delete;

  int Size() const { return static_cast<int>(m_End - m_Next); }
  // False behind the last one. Throws when the last row had a faulty value, or when this one is no object.
  bool Next();
  // Of the row that it came to, from 1 on. When Next has thrown, that one is at fault.
  int RowNumber() const { return m_RowNumber; }
  // The members that the first row has asked for, also in the objects that it holds.
  std::vector<std::string> Names() const;

 private:
  void Start(const detail::JsonValue& rows);

  const detail::JsonValue *m_Next = nullptr, *m_End = nullptr;
  int m_RowNumber = 0;
  const detail::JsonContainer* m_OuterObject = nullptr;
  detail::RowSource* m_OuterSource = nullptr;
  std::unique_ptr<detail::RowSource> m_Source;  // of the outermost reading
};

namespace detail {

template <RowType T>
std::vector<T> ReadAll(RowReading&& reading) {
  std::vector<T> rows;
  rows.reserve(reading.Size());
  while (reading.Next()) rows.emplace_back();
  return rows;
}

template <RowType T>
T ReadOne(RowReading&& reading) {
  reading.Next();
  T row;
  reading.Next();  // tells what was wrong
  return row;
}

}  // namespace detail

template <RowType T>
std::vector<T> ReadRows(const Json& list) {
  return detail::ReadAll<T>(RowReading(list));
}
template <RowType T>
T ReadRow(const Json& object) {
  return detail::ReadOne<T>(RowReading(object));
}

// A member of the object that is being read. It becomes what the field is. What is wrong with it is thrown
// only when the row is complete: the code that makes rows is then half as long, and there is much of it.
class RowField {
 public:
  explicit RowField(const char* name) noexcept : m_Name(name) {}

  operator bool() const noexcept;
  operator int() const noexcept;
  operator int64_t() const noexcept;
  operator float() const noexcept;
  operator double() const noexcept;
  operator std::string() const noexcept;
  operator std::vector<int>() const noexcept;
  operator std::vector<float>() const noexcept;
  operator std::vector<std::string>() const noexcept;
  // For what has no fixed form.
  operator Json() const noexcept;
  // By name or number. An absent one without a default is wrong, too.
  template <NamedEnum T>
  operator T() const noexcept {
    return static_cast<T>(AsEnum(EnumTableOf(T())));
  }
  template <NamedEnum T>
  operator std::vector<T>() const noexcept {
    std::vector<T> values;
    for (int value : AsEnums(EnumTableOf(T()))) values.push_back(static_cast<T>(value));
    return values;
  }
  template <RowType T>
  operator T() const noexcept {
    return detail::ReadOne<T>(RowReading(m_Name));
  }
  // None when absent.
  template <RowType T>
  operator std::shared_ptr<T>() const noexcept {
    return IsAbsent() ? nullptr : std::make_shared<T>(detail::ReadOne<T>(RowReading(m_Name)));
  }
  template <RowType T>
  operator std::vector<T>() const noexcept {
    return detail::ReadAll<T>(RowReading(m_Name));
  }

  bool IsAbsent() const noexcept;

 private:
  Json Value() const;
  int AsEnum(const EnumTable& names) const noexcept;
  std::vector<int> AsEnums(const EnumTable& names) const noexcept;

  const char* m_Name;
};

inline RowField Row::Read(const char* name) noexcept {
  return RowField(name);
}
template <class T>
T Row::Read(const char* name, T absent) noexcept {
  RowField field(name);
  return field.IsAbsent() ? absent : static_cast<T>(field);
}
inline std::string Row::Read(const char* name, const char* absent) noexcept {
  return Read<std::string>(name, absent);
}

}  // namespace engine
