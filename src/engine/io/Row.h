#pragma once

#include <memory>

#include "engine/core/EnumTable.h"
#include "engine/io/Json.h"

namespace engine {

class RowField;

// A record that is read from a JSON object. Each field says once what it is, its name in the document, and,
// if it is not 0 or empty, its value when absent:
//   struct ItemPrototype : engine::Row {
//     int Id = Read("id");
//     int Quality = Read("qualityLevel", 1);
//     std::vector<CommonParam> Choices = Read("selectPara");  // a Row, too
//   };
//   auto items = ReadRows<ItemPrototype>(document["td_item_data"]);
// Values are converted as Json does it. A row that is made in another way has the defaults.
struct Row {
 protected:
  static RowField Read(const char* name);
  template <class T>
  static T Read(const char* name, T absent);
  static std::string Read(const char* name, const char* absent);
};

template <class T>
concept RowType = std::is_base_of_v<Row, T>;

namespace detail {

struct RowSource;

// While it lives, the rows that are made read one object after another.
class RowReading {
 public:
  explicit RowReading(const Json& rows);  // a list, or one object
  explicit RowReading(const char* name);  // a member of the object that is being read
  ~RowReading();
  RowReading(const RowReading&) = delete;

  int Size() const { return static_cast<int>(m_End - m_Next); }
  // Throws InvalidCast when the next one is no object.
  void Next();

 private:
  void Start(const JsonValue& rows);

  const JsonValue *m_Next = nullptr, *m_End = nullptr;
  const JsonContainer* m_OuterObject = nullptr;
  RowSource* m_OuterSource = nullptr;
  std::unique_ptr<RowSource> m_Source;
};

template <RowType T>
std::vector<T> ReadAll(RowReading&& reading) {
  std::vector<T> rows;
  rows.reserve(reading.Size());
  while (reading.Size() > 0) {
    reading.Next();
    rows.emplace_back();
  }
  return rows;
}

template <RowType T>
T ReadOne(RowReading&& reading) {
  if (reading.Size() > 0) reading.Next();
  return T();
}

}  // namespace detail

template <RowType T>
std::vector<T> ReadRows(const Json& list) {
  return detail::ReadAll<T>(detail::RowReading(list));
}
template <RowType T>
T ReadRow(const Json& object) {
  return detail::ReadOne<T>(detail::RowReading(object));
}

// A member of the object that is being read. It becomes what the field is.
class RowField {
 public:
  explicit RowField(const char* name) : m_Name(name) {}

  operator bool() const;
  operator int() const;
  operator int64_t() const;
  operator float() const;
  operator double() const;
  operator std::string() const;
  operator std::vector<int>() const;
  operator std::vector<float>() const;
  operator std::vector<std::string>() const;
  operator std::vector<std::vector<int>>() const;
  // For what has no fixed form.
  operator Json() const;
  // By name or number. Another text throws ArgumentError, and so does an absent one without a default.
  template <NamedEnum T>
  operator T() const {
    return IsReading() ? ParseEnum<T>(std::string(*this)) : T();
  }
  template <NamedEnum T>
  operator std::vector<T>() const {
    std::vector<T> values;
    for (const std::string& name : std::vector<std::string>(*this)) values.push_back(ParseEnum<T>(name));
    return values;
  }
  template <RowType T>
  operator T() const {
    return detail::ReadOne<T>(detail::RowReading(m_Name));
  }
  // None when absent.
  template <RowType T>
  operator std::shared_ptr<T>() const {
    return IsAbsent() ? nullptr : std::make_shared<T>(detail::ReadOne<T>(detail::RowReading(m_Name)));
  }
  template <RowType T>
  operator std::vector<T>() const {
    return detail::ReadAll<T>(detail::RowReading(m_Name));
  }

  bool IsAbsent() const;

 private:
  static bool IsReading();
  Json Value() const;

  const char* m_Name;
};

inline RowField Row::Read(const char* name) {
  return RowField(name);
}
template <class T>
T Row::Read(const char* name, T absent) {
  RowField field(name);
  return field.IsAbsent() ? absent : static_cast<T>(field);
}
inline std::string Row::Read(const char* name, const char* absent) {
  return Read<std::string>(name, absent);
}

}  // namespace engine
