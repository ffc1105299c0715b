#include "startup/VersionManager.h"

#include "engine/core/Static.h"

namespace game {

namespace {

struct Versions {
  std::string Big, Small;
};
engine::Static<Versions> local;

}  // namespace

const std::string& VersionManager::GetLocalBigVersion() {
  return local->Big;
}

const std::string& VersionManager::GetLocalSmallVersion() {
  return local->Small;
}

void VersionManager::SetLocalVersions(const std::string& big, const std::string& small) {
  *local = {big, small};
}

}  // namespace game
