/*
 * Finds a bundle by its name, and gives null when there is no manager or no such entry.
 */
#include "startup/AssetBundleManager.h"

namespace game {

engine::Bundle* AssetBundleManager::GetAssetBundle(const std::string& key) {
  AssetBundleManager* manager = Instance();
  if (!manager) return nullptr;
  auto found = manager->m_Bundles.find(key);
  return found == manager->m_Bundles.end() ? nullptr : found->second.Get();
}

}  // namespace game
