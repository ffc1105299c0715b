#pragma once

#include "engine/io/Bundle.h"
#include "foundation/Singleton.h"

namespace game {

// The bundles that the launcher has loaded, by name ("extra_gamedata"), for the rest of the run.
class AssetBundleManager final : public Singleton<AssetBundleManager> {
 public:
  // Replaces an earlier one of that name. A file that failed to load is registered as none.
  void OnInitAssetBundleInfo(const std::string& key, engine::Bundle* bundle) { m_Bundles[key] = bundle; }
  // None when there is none. Without a manager, too.
  static engine::Bundle* GetAssetBundle(const std::string& key);
  // A template of a bundle; none when there is none. A bundle that isn't loaded is reported.
  static engine::SceneObject* FindTemplate(const std::string& key, const std::string& name);

  // A reload loads them again.
  void OnDestroy() override;

 private:
  std::map<std::string, engine::Ref<engine::Bundle>> m_Bundles;
};

}  // namespace game
