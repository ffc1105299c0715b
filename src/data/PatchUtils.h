#pragma once

#include <string>

#include "engine/core/FunctionRef.h"

namespace engine {
class Json;
}

namespace game {

// Documents that change data after it has been loaded: rows of design tables, older texts, settings.
//   PatchUtils::ApplyPatches([&](const Json& patch) { PatchUtils::PatchLocData(document, patch); });
class PatchUtils {
 public:
  // Hands over each patch. One that fails is logged, and the next follows.
  static void ApplyPatches(engine::FunctionRef<void(const engine::Json& patch)> apply);

  // Each changes its kind of document by the part of the patch that is meant for it.
  static void PatchGameData(engine::Json gameData, const engine::Json& patch);
  static void PatchStoreData(engine::Json storeData, const engine::Json& patch);
  static void PatchLocData(engine::Json locData, const engine::Json& patch);
  // Changes the settings by a patch.
  static void PatchGameConfig(const engine::Json& patch);

  // Takes the patches that the package names in "patch.set", and remembers them.
  static void DigestPatchFiles();
  static void CachePatchData();
  static void LoadCachedPatchData();
};

}  // namespace game
