#pragma once

#include "engine/io/Asset.h"
#include "engine/scene/Component.h"

namespace game {

// Stands alone in the first scene of a package whose store delivers the rest of the game beside it. It goes
// on to the next scene when that is here.
class ObbLoader final : public engine::Component {
 public:
  engine::Ref<engine::TextAsset> EditorSettingsFile;  // without it nothing else is to come
  std::string NextScene = "Start";
  FIELDS(Component, MAYBE(EditorSettingsFile), NextScene)

  void OnStart() override;

 private:
  engine::Routine Load();
  void DrawStatus();
};

}  // namespace game
