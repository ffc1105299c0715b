/*
 * Holds JSON documents and converts their values to C++ types. A Json is a small handle: a tagged
 * value and, for texts, lists and objects, a counted reference to the JsonMemory where their
 * content lies. Copies of a list or object share that content, so a change through one shows in
 * the others. Reading by name goes through Find and then one of the To functions, while Set and
 * Add bring values in through Own. None means that a value is missing, which is not the same as a
 * JSON null.
 */
#include "engine/io/Json.h"

#include <charconv>

#include "engine/core/Numbers.h"
#include "engine/core/Parallel.h"
#include "engine/io/JsonMemory.h"

namespace engine {

using detail::JsonContainer;
using detail::JsonMemory;
using detail::JsonNames;
using detail::JsonValue;
using Type = JsonValue::Type;

namespace {

// Room for the text and its values.
size_t MemoryFor(std::string_view text) {
  return text.size() * 3 + 256;
}

[[noreturn]] void ThrowWrongKind(const JsonValue& value, const char* wanted) {
  std::string text;
  detail::WriteJson(text, value, false);
  if (text.size() > 60) text = text.substr(0, 60) + "…";
  throw InvalidCast(text + " is not " + wanted);
}

// The number that stands in a text, with space around it.
JsonValue NumberIn(const JsonValue& value) {
  // Tries a whole number first and takes it only if it uses up the text: "12.5" stops at the point
  // and is read again as a real number. So is a whole number too large for 64 bits. An empty text,
  // or one like "+5" or "5 m", throws.
  std::string_view text(value.Text, value.Length);
  while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
  while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
  const char* end = text.data() + text.size();
  JsonValue number{.Is = Type::Integer};
  auto whole = std::from_chars(text.data(), end, number.Integer);
  if (whole.ptr == end && whole.ec == std::errc()) return number;
  number.Is = Type::Real;
  auto real = std::from_chars(text.data(), end, number.Real);
  if (real.ptr == end && real.ec == std::errc()) return number;
  throw NumberFormatError("\"" + std::string(value.Text, value.Length) + "\" is no number");
}

template <class T>
T ToInteger(const JsonValue& value, T absent) {
  // The absent value stands in for a missing one only; null gives 0. A real number is rounded
  // before it is narrowed. A text is converted once more by what NumberIn finds, which is never a
  // text again, so "12.0" gives 12.
  switch (value.Is) {
    case Type::None:
      return absent;
    case Type::Null:
      return 0;
    case Type::Integer:
      return Narrow<T>(value.Integer);
    case Type::Real:
      return Narrow<T>(Round(value.Real));
    case Type::Text:
      return ToInteger(NumberIn(value), absent);
    default:
      ThrowWrongKind(value, "a number");
  }
}

double ToReal(const JsonValue& value, double absent) {
  switch (value.Is) {
    case Type::None:
      return absent;
    case Type::Null:
      return 0;
    case Type::Integer:
      return static_cast<double>(value.Integer);
    case Type::Real:
      return value.Real;
    case Type::Text:
      return ToReal(NumberIn(value), absent);
    default:
      ThrowWrongKind(value, "a number");
  }
}

// Numbers count as true unless they are 0. A text throws, even "true", unlike in the number
// conversions, which read texts.
bool ToBool(const JsonValue& value, bool absent) {
  switch (value.Is) {
    case Type::None:
      return absent;
    case Type::Null:
    case Type::False:
      return false;
    case Type::True:
      return true;
    case Type::Integer:
    case Type::Real:
      return ToReal(value, 0) != 0;
    default:
      ThrowWrongKind(value, "true or false");
  }
}

std::string ToText(const JsonValue& value, std::string_view absent) {
  switch (value.Is) {
    case Type::None:
      return std::string(absent);
    case Type::Null:
      return "";
    case Type::Text:
      return {value.Text, value.Length};
    case Type::Real: {
      // Fixed notation has no exponent, so 1e21 is written with all its 22 digits. The longest
      // doubles need a little over 320 characters, those near 5e-324, so the room suffices.
      char digits[512];
      return {digits, std::to_chars(digits, std::end(digits), value.Real, std::chars_format::fixed).ptr};
    }
    // True, false and whole numbers become their JSON form, and so do lists and objects, without
    // indentation.
    default: {
      std::string text;
      detail::WriteJson(text, value, false);
      return text;
    }
  }
}

template <class T, class Convert>
std::vector<T> ToVector(const JsonValue& list, Convert convert) {
  std::vector<T> result;
  // Anything but a list gives an empty vector, without an error. In a list a null becomes 0 or an
  // empty text, while an element that can't be converted throws.
  if (list.Is != Type::List) return result;
  result.reserve(list.Container->Count);
  for (uint32_t i = 0; i < list.Container->Count; ++i)
    result.push_back(static_cast<T>(convert(list.Container->Values[i], {})));
  return result;
}

}  // namespace

Json::Json(std::nullptr_t) {
  m_Value.Is = Type::Null;
}

// The text is copied into memory of its own, so the caller's may go away.
Json::Json(std::string_view text) : m_Memory(new JsonMemory(text.size())) {
  m_Memory->Retain();
  m_Value = {
      .Is = Type::Text, .Length = static_cast<uint32_t>(text.size()), .Text = m_Memory->Keep(text).data()};
}

// Relies on the order of Type: from Text on, values point into the memory. Smaller ones stand
// alone and don't hold it, so a number taken from a large document does not keep that alive.
Json::Json(JsonMemory* memory, const JsonValue& value)
    : m_Memory(value.Is >= Type::Text ? memory : nullptr), m_Value(value) {
  if (m_Memory) m_Memory->Retain();
}

Json::Json(const Json& other) : Json(other.m_Memory, other.m_Value) {}

// The other one is left as None without memory, so its destructor releases nothing.
Json::Json(Json&& other) noexcept
    : m_Memory(std::exchange(other.m_Memory, nullptr)), m_Value(std::exchange(other.m_Value, {})) {}

// The parameter is already a copy or was moved into. After the swap it takes the old memory with
// it, and assigning a Json to itself works too.
Json& Json::operator=(Json other) noexcept {
  std::swap(m_Memory, other.m_Memory);
  std::swap(m_Value, other.m_Value);
  return *this;
}

Json::~Json() {
  if (m_Memory) m_Memory->Release();
}

Json Json::NewObject(std::initializer_list<Member> members) {
  auto* memory = new JsonMemory(512);
  JsonValue value{.Is = Type::Object, .Container = memory->New<JsonContainer>()};
  // An object needs its Names before the first Set, which looks the name up there.
  value.Container->Names = memory->New<JsonNames>();
  Json object(memory, value);
  for (const Member& member : members) object.Set(member.first, member.second);
  return object;
}

Json Json::NewList(std::initializer_list<Json> elements) {
  auto* memory = new JsonMemory(256);
  Json list(memory, {.Is = Type::List, .Container = memory->New<JsonContainer>()});
  for (const Json& element : elements) list.Add(element);
  return list;
}

// Finds the double that reads like the float. 0.1f cast directly is 0.10000000149…, but its
// shortest digits are "0.1", which read as a double give 0.1. That is used only if it turns back
// into the same float; NaN fails this and is passed on as it is.
double Json::Widened(float number) {
  char digits[32];
  double widened = number;
  std::from_chars(digits, std::to_chars(digits, std::end(digits), number).ptr, widened);
  return static_cast<float>(widened) == number ? widened : number;
}

Json Json::Parse(std::string_view text) {
  // The unique_ptr frees the memory when ReadJson throws, and also when the top value is a plain
  // number, true, false or null, which needs none.
  auto memory = std::make_unique<JsonMemory>(MemoryFor(text));
  JsonValue top = detail::ReadJson(*memory, text);
  return top.Is >= Type::Text ? Json(memory.release(), top) : Json(nullptr, top);
}

Json Json::ParseOrEmpty(std::string_view text) {
  try {
    Json document = Parse(text);
    // A valid document of another kind, such as "[1]", also ends as an empty object, so the caller
    // can always read and set members.
    if (document.IsObject()) return document;
  } catch (const JsonError&) {
  }
  return NewObject();
}

std::vector<Json> Json::ParseOrEmpty(const std::vector<std::string_view>& texts) {
  // Made in full size first: each task then writes to its own place, nothing moves, and the
  // results keep the order of the texts.
  std::vector<Json> documents(texts.size());
  InParallel(static_cast<int>(texts.size()), [&](int i) { documents[i] = ParseOrEmpty(texts[i]); });
  return documents;
}

std::string Json::Write() const {
  std::string text;
  detail::WriteJson(text, m_Value, false);
  return text;
}

std::string Json::WriteIndented() const {
  std::string text;
  detail::WriteJson(text, m_Value, true);
  return text;
}

const JsonValue& Json::Find(std::string_view name) const {
  // Static, because a reference to it is returned.
  static const JsonValue None{};
  if (!IsObject()) return None;
  uint32_t place = m_Value.Container->Names->Find(name);
  // Names may know a name whose place lies beyond the values of this object. That counts as
  // missing, just as an unknown name does.
  return place < m_Value.Container->Count ? m_Value.Container->Values[place] : None;
}

bool Json::Bool(std::string_view name, bool absent) const {
  return ToBool(Find(name), absent);
}
int Json::Int(std::string_view name, int absent) const {
  return ToInteger(Find(name), absent);
}
int64_t Json::Long(std::string_view name, int64_t absent) const {
  return ToInteger(Find(name), absent);
}
float Json::Float(std::string_view name, float absent) const {
  return static_cast<float>(ToReal(Find(name), absent));
}
double Json::Double(std::string_view name, double absent) const {
  return ToReal(Find(name), absent);
}
std::string Json::Text(std::string_view name, std::string_view absent) const {
  return ToText(Find(name), absent);
}
std::vector<int> Json::Ints(std::string_view name) const {
  return ToVector<int>(Find(name), ToInteger<int>);
}
std::vector<float> Json::Floats(std::string_view name) const {
  return ToVector<float>(Find(name), ToReal);
}
std::vector<std::string> Json::Texts(std::string_view name) const {
  return ToVector<std::string>(Find(name), ToText);
}

bool Json::AsBool(bool absent) const {
  return ToBool(m_Value, absent);
}
int Json::AsInt(int absent) const {
  return ToInteger(m_Value, absent);
}
int64_t Json::AsLong(int64_t absent) const {
  return ToInteger(m_Value, absent);
}
float Json::AsFloat(float absent) const {
  return static_cast<float>(ToReal(m_Value, absent));
}
double Json::AsDouble(double absent) const {
  return ToReal(m_Value, absent);
}
std::string Json::AsText(std::string_view absent) const {
  return ToText(m_Value, absent);
}
std::vector<int> Json::AsInts() const {
  return ToVector<int>(m_Value, ToInteger<int>);
}
std::vector<float> Json::AsFloats() const {
  return ToVector<float>(m_Value, ToReal);
}
std::vector<std::string> Json::AsTexts() const {
  return ToVector<std::string>(m_Value, ToText);
}

// True for a member that is null, false for one that was removed.
bool Json::Has(std::string_view name) const {
  return Find(name).Is != Type::None;
}

// A missing member gives a None, on which this can be called again: doc["a"]["b"] needs no check
// in between.
Json Json::operator[](std::string_view name) const {
  return {m_Memory, Find(name)};
}

Json Json::StrictObject(std::string_view name) const {
  const JsonValue& value = Find(name);
  // A missing member passes as None, but a null is refused like any other wrong kind.
  if (value.Is != Type::None && value.Is != Type::Object) ThrowWrongKind(value, "an object");
  return {m_Memory, value};
}

Json Json::StrictList(std::string_view name) const {
  const JsonValue& value = Find(name);
  if (value.Is != Type::None && value.Is != Type::List) ThrowWrongKind(value, "a list");
  return {m_Memory, value};
}

std::vector<Json::Member> Json::Members() const {
  std::vector<Member> members;
  if (!IsObject()) return members;
  const JsonContainer& object = *m_Value.Container;
  // Removed members leave a None in their place, which is skipped.
  for (uint32_t i = 0; i < object.Count; ++i)
    if (object.Values[i].Is != Type::None)
      members.emplace_back(object.Names->Names[i], Json(m_Memory, object.Values[i]));
  return members;
}

int Json::Size() const {
  if (!IsList() && !IsObject()) return 0;
  const JsonContainer& container = *m_Value.Container;
  if (IsList()) return static_cast<int>(container.Count);
  // Counted one by one for an object, since Count includes the places of removed members.
  return static_cast<int>(std::count_if(container.Values, container.Values + container.Count,
                                        [](const JsonValue& value) { return value.Is != Type::None; }));
}

Json Json::At(int index) const {
  if (!IsList() || index < 0 || static_cast<uint32_t>(index) >= m_Value.Container->Count)
    throw OutOfRange("no element " + std::to_string(index), "index");
  return {m_Memory, m_Value.Container->Values[index]};
}

void Json::Set(std::string_view name, const Json& value) {
  if (!IsObject()) throw InvalidOperation("only an object has members: " + std::string(name));
  JsonContainer& object = *m_Value.Container;
  // Names outlives the caller's text, so a new name is copied into the document first. For a known
  // one this would only use up memory.
  if (object.Names->Find(name) == JsonNames::Unknown) name = m_Memory->Keep(name);
  uint32_t place = detail::PlaceMember(*m_Memory, object.Names, object.Values, object.Count, name);
  // The place of a name can lie beyond the present values, so room is made before it is written
  // to.
  if (place >= object.Count) object.Resize(*m_Memory, place + 1);
  object.Values[place] = Own(value);
}

bool Json::Remove(std::string_view name) {
  if (!IsObject()) throw InvalidOperation("only an object has members: " + std::string(name));
  if (!Has(name)) return false;
  // Has was true, so Find gave a value of this object and not its static None, and writing there
  // is allowed. The place stays, so the other members keep theirs.
  const_cast<JsonValue&>(Find(name)) = {};
  return true;
}

void Json::Add(const Json& value) {
  if (!IsList()) throw InvalidOperation("only a list takes elements");
  JsonContainer& list = *m_Value.Container;
  list.Resize(*m_Memory, list.Count + 1);
  list.Values[list.Count - 1] = Own(value);
}

// As it can stand in this document.
JsonValue Json::Own(const Json& value) {
  JsonValue own = value.m_Value;
  // None would read as missing, so a member set to it becomes null, and Has is true for it
  // afterwards.
  if (own.Is == Type::None) own.Is = Type::Null;
  if (own.Is == Type::Text) own.Text = m_Memory->Keep({own.Text, own.Length}).data();
  // Lists and objects are not copied: this document points into the memory of the other, so the
  // two have to be joined. Later changes through the given value show here too.
  if (own.Is == Type::List || own.Is == Type::Object) m_Memory->Join(value.m_Memory);
  return own;
}

}  // namespace engine
