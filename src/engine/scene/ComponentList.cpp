#include "engine/scene/ComponentList.h"

#include "engine/scene/Component.h"

namespace engine {

void ComponentList::Add(Component* component) {
  m_Added.push_back({component, component->ObjectId()});
}

void ComponentList::Remove(Component* component) {
  Entry entry{component, component->ObjectId()};
  if (!m_Added.empty() && std::erase(m_Added, entry)) return;
  auto place = std::lower_bound(m_Entries.begin(), m_Entries.end(), entry);
  if (place == m_Entries.end() || !(*place == entry)) return;
  place->Component = nullptr;
  m_HasGaps = true;
}

void ComponentList::Settle() {
  if (m_HasGaps) std::erase_if(m_Entries, [](const Entry& entry) { return !entry.Component; });
  m_HasGaps = false;
  if (m_Added.empty()) return;
  std::sort(m_Added.begin(), m_Added.end());
  auto middle = static_cast<ptrdiff_t>(m_Entries.size());
  m_Entries.insert(m_Entries.end(), m_Added.begin(), m_Added.end());
  m_Added.clear();
  std::inplace_merge(m_Entries.begin(), m_Entries.begin() + middle, m_Entries.end());
}

}  // namespace engine
