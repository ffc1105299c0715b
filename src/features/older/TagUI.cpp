#include "features/older/TagUI.h"

#include "engine/core/Class.h"
#include "engine/core/Text.h"

namespace game {

void TagUIController::SetCurrentTag(const std::string& tag) {
  m_CurrentTag = tag;
  for (const auto& reactor : Reactors)
    if (reactor) reactor->OnTagChanged(tag);
}

void SceneObjectActiveTagUIReactor::OnTagChanged(const std::string& tag) {
  auto show = [](const TagActiveEntry& entry, bool isShown) {
    for (const auto& object : entry.SceneObjects)
      if (object) object->SetActive(isShown);
  };
  for (const auto& entry : Entries) show(entry, false);
  for (const auto& entry : Entries)
    if (engine::ToLower(entry.Tag) == engine::ToLower(tag)) return show(entry, true);
}

REGISTER(TagUIController)
REGISTER(SceneObjectActiveTagUIReactor)

}  // namespace game
