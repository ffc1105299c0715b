#pragma once

#include <algorithm>
#include <vector>

#include "engine/core/Console.h"
#include "engine/core/Object.h"

namespace engine {

class Component;

// Components in the order of their numbers: those of a class, as they were created, or those that get one
// frame hook, as they were switched on.
class ComponentList {
 public:
  struct Entry {
    engine::Component* Component;  // none once it has gone
    int64_t Number;                // also tells the place of one that has gone
    bool operator<(const Entry& other) const { return Number < other.Number; }
  };

  void Add(Component* component, int64_t number);
  // An absent one does nothing.
  void Remove(int64_t number);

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

  // Both by ascending number. Those that come while the entries are walked wait in the second.
  std::vector<Entry> m_Entries;
  std::vector<Entry> m_Added;
  int m_Gaps = 0;  // in both
};

}  // namespace engine
