#pragma once

#include <algorithm>
#include <vector>

#include "engine/core/Console.h"
#include "engine/core/Object.h"

namespace engine {

class Component;

// Components in order of their creation: those of a class, or those that get one frame hook.
class ComponentList {
 public:
  struct Entry {
    engine::Component* Component;  // none once it has gone
    int Id;                        // also tells the place of one that has gone
    bool operator==(const Entry&) const = default;
    bool operator<(const Entry& other) const { return Id < other.Id; }
  };

  void Add(Component* component);
  void Remove(Component* component);

  // Frees the places of those that have gone, once they are many. Not while the members are walked.
  void Compact() {
    if (m_Gaps > 100) Settle();
  }

  // The present members, without gaps.
  const std::vector<Entry>& Entries() {
    Settle();
    return m_Entries;
  }

  // Calls each, guarded. The list may change meanwhile: who comes waits for the next run, who goes is left
  // out.
  template <class Call>
  void Run(Call call) {
    Settle();
    // Nothing but gaps changes the entries while they are called.
    const Entry* next = m_Entries.data();
    const Entry* end = next + m_Entries.size();
    while (next != end) {
      try {
        while (next != end)
          if (Component* component = (next++)->Component) call(component);
      } catch (...) {
        ReportFailure(next[-1].Component);
      }
    }
  }

 private:
  // The component may have left the list before it failed.
  static void ReportFailure(const Component* component);
  void Settle();

  // Both by ascending id. Those that come while the entries are walked wait in the second.
  std::vector<Entry> m_Entries;
  std::vector<Entry> m_Added;
  int m_Gaps = 0;  // in both
};

}  // namespace engine
