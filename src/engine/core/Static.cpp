#include "engine/core/Static.h"

#include <algorithm>
#include <vector>

namespace engine {

namespace {

// Never freed: values may be dropped after the program's own statics are gone.
std::vector<StaticBase*>& InUse() {
  static auto* inUse = new std::vector<StaticBase*>;
  return *inUse;
}

}  // namespace

StaticBase::~StaticBase() = default;

std::recursive_mutex& StaticBase::FirstUse() {
  static auto* firstUse = new std::recursive_mutex;
  return *firstUse;
}

void StaticBase::RememberToReset() {
  InUse().push_back(this);
}

void StaticBase::Forget() {
  std::erase(InUse(), this);
}

void StaticBase::ResetAll() {
  while (!InUse().empty()) {
    StaticBase* last = InUse().back();
    InUse().pop_back();
    last->Reset();
  }
}

}  // namespace engine
