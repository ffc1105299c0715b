/*
 * Fills records from JSON objects without handing the object to each field. A RowReading points a
 * thread-local source at the current object, and the fields of a row made meanwhile look up their
 * names there. Conversions don't throw but leave their first failure in the source, and the
 * outermost reading throws it at its next call of Next. Nested readings share that source and put
 * its object back when they end.
 */
#include "engine/io/Row.h"

#include "engine/io/JsonMemory.h"

namespace engine {

using detail::JsonValue;
using detail::RowSource;

// The object that is being read, and where its members stand: the same field of the next row is then found by
// comparing two pointers.
struct detail::RowSource {
  struct Place {
    const char* Name = nullptr;
    const JsonNames* Names = nullptr;
    uint32_t Index = 0;
  };

  JsonMemory* Memory = nullptr;
  const JsonContainer* Object = nullptr;
  std::exception_ptr Failure;  // the first one
  std::vector<std::string> Names;
  bool IsFirstRow = true;
  std::array<Place, 256> Places;

  const JsonValue& Find(const char* name) {
    static constexpr JsonValue None{};
    const JsonNames* names = Object->Names;
    // Hashes the addresses, not the text, of the name and the names table. The top 8 bits of the
    // product give a place from 0 to 255. Two fields that meet in one place only cost a new
    // search, since both pointers are compared.
    uint64_t key = reinterpret_cast<uintptr_t>(name) * 31 + reinterpret_cast<uintptr_t>(names);
    Place& place = Places[key * 0x9E3779B97F4A7C15 >> 56];
    if (place.Name != name || place.Names != names) {
      place = {name, names, names->Find(name)};
      if (IsFirstRow) Names.push_back(name);
    }
    // An index beyond the values stands for a member that this object doesn't have.
    return place.Index < Object->Count ? Object->Values[place.Index] : None;
  }
};

namespace {

[[gnu::tls_model("initial-exec")]] thread_local constinit RowSource* source = nullptr;

// Answers a default value when the function throws.
template <class Function>
auto Remember(Function function) noexcept -> decltype(function()) {
  try {
    return function();
  } catch (...) {
    // Later failures of the same row are dropped, as they may only follow from the first. Without
    // a source there is nobody to tell.
    if (source && !source->Failure) source->Failure = std::current_exception();
    return {};
  }
}

const JsonValue& Find(const char* name) {
  static constexpr JsonValue None{};
  return source && source->Object ? source->Find(name) : None;
}

}  // namespace

RowReading::RowReading(const Json& rows) : m_OuterSource(source), m_Source(std::make_unique<RowSource>()) {
  m_Source->Memory = rows.m_Memory;
  // Must come before Start, which already writes to the source.
  source = m_Source.get();
  Start(rows.m_Value);
}

RowReading::RowReading(const char* name) : m_OuterSource(source) {
  if (!source) return;
  // Kept before Start clears it, so that the destructor can return to the outer object. There is
  // no m_Source here, which leaves throwing to the outermost reading.
  m_OuterObject = source->Object;
  Start(Find(name));
}

void RowReading::Start(const JsonValue& rows) {
  if (rows.Is == JsonValue::Type::List) {
    m_Next = rows.Container->Values;
    m_End = m_Next + rows.Container->Count;
  } else if (rows.Is == JsonValue::Type::Object) {
    // A single object is read as a list of one. The pointer leads to the value itself, which must
    // outlive the reading. Anything else, such as an absent member, leaves both pointers null and
    // gives no rows.
    m_Next = &rows;
    m_End = m_Next + 1;
  }
  // Until Next finds an object, fields see nothing and take their defaults.
  source->Object = nullptr;
}

RowReading::~RowReading() {
  if (source) source->Object = m_OuterObject;
  source = m_OuterSource;
}

bool RowReading::Next() {
  // Tells of the row made since the last call, so a loop has to go on until false to hear of the
  // last row. The number has not moved yet: when row 3 was faulty, it is still 3.
  if (m_Source && m_Source->Failure) std::rethrow_exception(std::exchange(m_Source->Failure, nullptr));
  if (m_Next == m_End) return false;
  if (++m_RowNumber == 2 && m_Source) m_Source->IsFirstRow = false;
  if (m_Next->Is == JsonValue::Type::Object) {
    source->Object = m_Next++->Container;
    return true;
  }
  // A row that is no object ends this reading. The outermost one throws at once through the second
  // call of Next; a nested one answers false, and its failure waits for the outermost.
  m_Next = m_End;
  Remember([]() -> bool { throw InvalidCast("a row is no object"); });
  return m_Source && Next();
}

std::vector<std::string> RowReading::Names() const {
  return m_Source ? m_Source->Names : std::vector<std::string>();
}

// The value lives as long as the document, so that no handle is counted.
Json RowField::Value() const {
  return {nullptr, Find(m_Name)};
}

RowField::operator bool() const noexcept {
  return Remember([&] { return Value().AsBool(); });
}
RowField::operator int() const noexcept {
  const JsonValue& value = Find(m_Name);
  // The usual case is answered without the detour through Remember. A number such as 3000000000,
  // which doesn't fit, is left to AsInt.
  if (value.Is == JsonValue::Type::Integer && std::in_range<int>(value.Integer))
    return static_cast<int>(value.Integer);
  return Remember([&] { return Value().AsInt(); });
}
RowField::operator int64_t() const noexcept {
  return Remember([&] { return Value().AsLong(); });
}
RowField::operator float() const noexcept {
  return Remember([&] { return Value().AsFloat(); });
}
RowField::operator double() const noexcept {
  return Remember([&] { return Value().AsDouble(); });
}
RowField::operator std::string() const noexcept {
  const JsonValue& value = Find(m_Name);
  if (value.Is == JsonValue::Type::Text) return {value.Text, value.Length};
  return Remember([&] { return Value().AsText(); });
}
RowField::operator std::vector<int>() const noexcept {
  return Remember([&] { return Value().AsInts(); });
}
RowField::operator std::vector<float>() const noexcept {
  return Remember([&] { return Value().AsFloats(); });
}
RowField::operator std::vector<std::string>() const noexcept {
  return Remember([&] { return Value().AsTexts(); });
}
RowField::operator Json() const noexcept {
  // Hands over the memory, unlike Value, because this Json may be kept longer than the reading.
  return {source ? source->Memory : nullptr, Find(m_Name)};
}

int RowField::AsEnum(const EnumTable& names) const noexcept {
  // ReadOne makes a row even when there is no object. Its enums are then 0, where parsing an
  // absent name would count as a failure.
  if (!source || !source->Object) return 0;
  return Remember([&] { return names.Parse(Value().AsText()); });
}
std::vector<int> RowField::AsEnums(const EnumTable& names) const noexcept {
  // One faulty name makes the whole list empty, since the values gathered so far are lost with the
  // exception.
  return Remember([&] {
    std::vector<int> values;
    for (const Json& name : Value()) values.push_back(names.Parse(name.AsText()));
    return values;
  });
}

bool RowField::IsAbsent() const noexcept {
  return Find(m_Name).Is == JsonValue::Type::None;
}

}  // namespace engine
