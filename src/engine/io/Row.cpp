#include "engine/io/Row.h"

#include "engine/io/JsonMemory.h"

namespace engine {

namespace detail {

// The object that is being read, and where its members stand: the same field of the next row is then found by
// comparing two pointers.
struct RowSource {
  struct Place {
    const char* Name = nullptr;
    const JsonNames* Names = nullptr;
    uint32_t Index = 0;
  };

  JsonMemory* Memory = nullptr;
  const JsonContainer* Object = nullptr;
  std::array<Place, 256> Places;

  const JsonValue& Find(const char* name) {
    static constexpr JsonValue None{};
    if (!Object) return None;
    const JsonNames* names = Object->Names;
    uint64_t key = reinterpret_cast<uintptr_t>(name) * 31 + reinterpret_cast<uintptr_t>(names);
    Place& place = Places[key * 0x9E3779B97F4A7C15 >> 56];
    if (place.Name != name || place.Names != names) place = {name, names, names->Find(name)};
    return place.Index < Object->Count ? Object->Values[place.Index] : None;
  }
};

namespace {

[[gnu::tls_model("initial-exec")]] thread_local constinit RowSource* source = nullptr;

}  // namespace

RowReading::RowReading(const Json& rows) : m_OuterSource(source), m_Source(std::make_unique<RowSource>()) {
  m_Source->Memory = rows.m_Memory;
  source = m_Source.get();
  Start(rows.m_Value);
}

RowReading::RowReading(const char* name) : m_OuterSource(source) {
  if (!source) return;
  m_OuterObject = source->Object;
  Start(source->Find(name));
}

void RowReading::Start(const JsonValue& rows) {
  if (rows.Is == JsonValue::Type::List) {
    m_Next = rows.Container->Values;
    m_End = m_Next + rows.Container->Count;
  } else if (rows.Is == JsonValue::Type::Object) {
    m_Next = &rows;
    m_End = m_Next + 1;
  }
  source->Object = nullptr;
}

RowReading::~RowReading() {
  if (source) source->Object = m_OuterObject;
  source = m_OuterSource;
}

void RowReading::Next() {
  if (m_Next->Is != JsonValue::Type::Object) throw InvalidCast("a row is no object");
  source->Object = m_Next++->Container;
}

}  // namespace detail

// The value lives as long as the document, so that no handle is counted.
Json RowField::Value() const {
  return detail::source ? Json(nullptr, detail::source->Find(m_Name)) : Json();
}

RowField::operator bool() const {
  return Value().AsBool();
}
RowField::operator int() const {
  return Value().AsInt();
}
RowField::operator int64_t() const {
  return Value().AsLong();
}
RowField::operator float() const {
  return Value().AsFloat();
}
RowField::operator double() const {
  return Value().AsDouble();
}
RowField::operator std::string() const {
  return Value().AsText();
}
RowField::operator std::vector<int>() const {
  return Value().AsInts();
}
RowField::operator std::vector<float>() const {
  return Value().AsFloats();
}
RowField::operator std::vector<std::string>() const {
  return Value().AsTexts();
}
RowField::operator std::vector<std::vector<int>>() const {
  std::vector<std::vector<int>> lists;
  for (const Json& list : Json(*this)) lists.push_back(list.AsInts());
  return lists;
}
RowField::operator Json() const {
  return detail::source ? Json(detail::source->Memory, detail::source->Find(m_Name)) : Json();
}
bool RowField::IsAbsent() const {
  return !Value();
}
bool RowField::IsReading() {
  return detail::source && detail::source->Object;
}

}  // namespace engine
