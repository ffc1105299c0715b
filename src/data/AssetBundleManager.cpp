#include "data/AssetBundleManager.h"

#include "foundation/LoggerHelper.h"
#include "foundation/Managers.h"

namespace game {

engine::Bundle* AssetBundleManager::GetAssetBundle(const std::string& key) {
  AssetBundleManager* manager = Instance();
  if (!manager) return nullptr;
  auto found = manager->m_Bundles.find(key);
  return found == manager->m_Bundles.end() ? nullptr : found->second.Get();
}

engine::SceneObject* AssetBundleManager::FindTemplate(const std::string& key, const std::string& name) {
  if (engine::Bundle* bundle = GetAssetBundle(key)) return bundle->Find<engine::SceneObject>(name);
  LoggerHelper::Error(key + " assetbundle is null");
  return nullptr;
}

void AssetBundleManager::OnDestroy() {
  for (const auto& [name, bundle] : m_Bundles)
    if (bundle) Destroy(bundle.Get());
}

MANAGER(AssetBundleManager)

}  // namespace game
