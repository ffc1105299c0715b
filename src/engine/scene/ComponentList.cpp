/*
 * Keeps components sorted by number in a list that may change while it is walked. Add puts
 * newcomers into m_Added and Remove merely empties a place, so the entries that Run points into
 * don't move. Settle, before the next walk, drops the gaps and joins both lists.
 */
#include "engine/scene/ComponentList.h"

#include "engine/scene/Component.h"

namespace engine {

void ComponentList::Add(Component* component, int64_t number) {
  Entry entry{component, number};
  auto place = std::lower_bound(m_Added.begin(), m_Added.end(), entry);
  if (place == m_Added.end() || place->Number != number) {
    m_Added.insert(place, entry);
  } else if (!place->Component) {  // it went and comes back
    place->Component = component;
    --m_Gaps;
  }
}

void ComponentList::Remove(int64_t number) {
  Entry entry{nullptr, number};
  for (std::vector<Entry>* entries : {&m_Added, &m_Entries}) {
    auto place = std::lower_bound(entries->begin(), entries->end(), entry);
    if (place == entries->end() || place->Number != number || !place->Component) continue;
    place->Component = nullptr;
    ++m_Gaps;
    return;
  }
}

void ComponentList::ReportFailure(const Component* component) {
  Console::Exception(std::current_exception(), component);
}

void ComponentList::Settle() {
  if (m_Gaps > 0)
    for (std::vector<Entry>* entries : {&m_Added, &m_Entries})
      std::erase_if(*entries, [](const Entry& entry) { return !entry.Component; });
  m_Gaps = 0;
  if (m_Added.empty()) return;
  auto middle = static_cast<ptrdiff_t>(m_Entries.size());
  m_Entries.insert(m_Entries.end(), m_Added.begin(), m_Added.end());
  m_Added.clear();
  // Merging is needed when a newcomer belongs before the last entry: 5 6 can simply follow 1 4,
  // but 3 6 after 1 4 must become 1 3 4 6.
  if (middle > 0 && m_Entries[middle] < m_Entries[middle - 1])
    std::inplace_merge(m_Entries.begin(), m_Entries.begin() + middle, m_Entries.end());
}

}  // namespace engine
