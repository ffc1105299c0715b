/*
 * Turns the source text of an enum's members into a table searched by value and by name. The
 * constructor parses the text once with MemberReader, sorts the members by value and then builds
 * an index ordered by name. Lookups rely on both orders, so the members must not change
 * afterwards.
 */
#include "engine/core/EnumTable.h"

#include "engine/core/Exceptions.h"
#include "engine/core/Format.h"

namespace engine {

namespace {

// Reads what stands in the braces of an enum.
class MemberReader {
 public:
  MemberReader(const std::string& type, std::string_view text) : m_Type(type), m_Rest(text) {}

  std::vector<EnumTable::Member> ReadAll() {
    while (!m_Rest.empty()) ReadMember();
    return std::move(m_Members);
  }

 private:
  void ReadMember() {
    std::string identifier = Trim(TakeUntil("=,("));
    std::string name = identifier;
    // The # operator doesn't expand macros, so NAMED still stands in the text. For NAMED(Debug,
    // "DEBUG") = 1 the identifier is Debug and the name DEBUG; the last TakeUntil leaves '=' in
    // m_Stop, so the value is read below as for a plain member.
    if (m_Stop == '(') {  // NAMED(identifier, "name")
      identifier = Trim(TakeUntil(","));
      TakeUntil("\"");
      name = TakeUntil("\"");
      TakeUntil(")");
      TakeUntil("=,");
    }
    if (m_Stop == '=') m_Next = ReadValue(Trim(TakeUntil(",")));
    if (name.empty()) return;  // after a comma at the end
    m_Identifiers.push_back(std::move(identifier));
    // "Gold, Energy = 5, Fragment" gives 0, 5 and 6: a written value sets the counter, and each
    // member moves it on by one.
    m_Members.push_back({std::move(name), m_Next++});
  }

  int ReadValue(const std::string& text) const {
    if (text.starts_with("0x") || text.starts_with("0X"))
      return static_cast<int>(std::strtoul(text.c_str(), nullptr, 16));
    if (auto number = FindNumber<int>(text)) return *number;
    // Both lists grow together, so the position of an identifier is also that of its member. The
    // text given in NAMED doesn't count here.
    auto earlier = std::find(m_Identifiers.begin(), m_Identifiers.end(), text);
    if (earlier == m_Identifiers.end())
      throw InvalidOperation("the enum " + m_Type + " has a value that its table can't read: " + text);
    return m_Members[earlier - m_Identifiers.begin()].Value;
  }

  std::string_view TakeUntil(std::string_view stops) {
    size_t end = std::min(m_Rest.find_first_of(stops), m_Rest.size());
    std::string_view taken = m_Rest.substr(0, end);
    m_Stop = end < m_Rest.size() ? m_Rest[end] : '\0';
    // Without a stop, end is already the size, and removing one character more would be undefined.
    m_Rest.remove_prefix(std::min(end + 1, m_Rest.size()));
    return taken;
  }

  const std::string& m_Type;
  std::string_view m_Rest;
  char m_Stop = '\0';  // at which TakeUntil stopped
  int m_Next = 0;
  std::vector<std::string> m_Identifiers;
  std::vector<EnumTable::Member> m_Members;
};

}  // namespace

EnumTable::EnumTable(const char* type, const char* members)
    : m_Type(type), m_Members(MemberReader(m_Type, members).ReadAll()) {
  // Stable, so that of several names for one value the first declared stays in front, where
  // lower_bound finds it.
  std::stable_sort(m_Members.begin(), m_Members.end(),
                   [](const Member& a, const Member& b) { return a.Value < b.Value; });
  // The index holds positions, so it can only be filled once the members are in their final order.
  for (size_t i = 0; i < m_Members.size(); ++i) m_ByName.push_back(static_cast<int>(i));
  std::sort(m_ByName.begin(), m_ByName.end(),
            [this](int a, int b) { return m_Members[a].Name < m_Members[b].Name; });
}

std::string EnumTable::NameOf(int value) const {
  const Member* member = FindMember(value);
  return member ? member->Name : std::to_string(value);
}

const EnumTable::Member* EnumTable::FindMember(int value) const {
  auto member = std::lower_bound(m_Members.begin(), m_Members.end(), value,
                                 [](const Member& m, int wanted) { return m.Value < wanted; });
  return member != m_Members.end() && member->Value == value ? &*member : nullptr;
}

// An exact name goes before one that differs in case, and both go before a number. Ignoring case
// takes a linear search, in which the lowest value wins.
std::optional<int> EnumTable::Find(std::string_view text, Case letters) const {
  std::string name = Trim(text);
  auto exact =
      std::lower_bound(m_ByName.begin(), m_ByName.end(), name,
                       [this](int i, const std::string& wanted) { return m_Members[i].Name < wanted; });
  if (exact != m_ByName.end() && m_Members[*exact].Name == name) return m_Members[*exact].Value;
  if (letters == Case::Ignored) {
    for (const Member& member : m_Members)
      if (Equals(member.Name, name, letters)) return member.Value;
  }
  return FindNumber<int>(name);
}

int EnumTable::Parse(std::string_view text, Case letters) const {
  if (auto value = Find(text, letters)) return *value;
  throw ArgumentError(m_Type + " has no member '" + std::string(text) + "'");
}

}  // namespace engine
