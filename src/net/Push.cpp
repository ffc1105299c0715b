/*
 * Keeps a map from push names to handlers, which constructors fill and Handle reads.
 */
#include "net/Push.h"

#include "model/PlayerNews.h"

namespace game {

namespace {

// Built at the first call, so static pushes can register in whatever order they are constructed.
std::map<std::string, const PushBase*>& Pushes() {
  static std::map<std::string, const PushBase*> pushes;
  return pushes;
}

}  // namespace

PushBase::PushBase(const char* name) {
  Pushes().emplace(name, this);
}

bool PushBase::Handle(const std::string& name, std::string_view bytes) {
  auto found = Pushes().find(name);
  if (found == Pushes().end()) return false;
  found->second->Apply(bytes);
  PlayerNews::TellApplied(name);
  return true;
}

}  // namespace game
