/*
 * Keeps one untyped pointer for each registered type, without owning the object behind it.
 */
#include "foundation/ServiceLocator.h"

#include "engine/core/Format.h"
#include "engine/core/Static.h"

namespace game {

namespace {
engine::Static<std::unordered_map<std::type_index, void*>> services;
}

void ServiceLocator::Set(const std::type_info& type, void* service) {
  (*services)[type] = service;
}

void ServiceLocator::Remove(const std::type_info& type) {
  services->erase(type);
}

// A registered null looks the same as no entry, so Get throws for it too.
void* ServiceLocator::Find(const std::type_info& type) {
  auto found = services->find(type);
  return found == services->end() ? nullptr : found->second;
}

// The caller casts from void*, which is right only because Set stored the pointer under the same
// type.
void* ServiceLocator::Get(const std::type_info& type) {
  if (void* service = Find(type)) return service;
  throw VexloException(
      engine::Format("No service registered for '{0}'.", engine::ReadableTypeName(type.name())));
}

void ServiceLocator::CleanUpServices() {
  services->clear();
}

}  // namespace game
