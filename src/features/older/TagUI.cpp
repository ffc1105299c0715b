/*
 * Hands one tag from the controller to its reactors, in the order of their list. Each reactor
 * looks the tag up in its own entries and sets its targets anew, also when the same tag comes
 * again. Where no entry fits, the targets go back to hidden, to an empty drawing name or to the
 * default colour, so nothing of the former tag stays.
 */
#include "features/older/TagUI.h"

#include "engine/core/Class.h"
#include "engine/core/Text.h"
#include "engine/ui/Sprite.h"

namespace game {

void TagUIController::SetCurrentTag(const std::string& tag) {
  m_CurrentTag = tag;
  for (const auto& reactor : Reactors)
    if (reactor) reactor->OnTagChanged(tag);
}

// None when there is none.
template <class Entry>
static const Entry* FindEntry(const std::vector<Entry>& entries, const std::string& tag) {
  // Both sides are lowered, so "epic" finds "Epic"; of two entries with the same tag the first one
  // counts.
  auto found = std::ranges::find_if(
      entries, [&](const Entry& entry) { return engine::ToLower(entry.Tag) == engine::ToLower(tag); });
  return found == entries.end() ? nullptr : &*found;
}

void SceneObjectActiveTagUIReactor::OnTagChanged(const std::string& tag) {
  auto show = [](const TagActiveEntry& entry, bool isShown) {
    for (const auto& object : entry.SceneObjects)
      if (object) object->SetActive(isShown);
  };
  // Hides before it shows: an object may stand in several entries, and the other order could hide
  // it again.
  for (const auto& entry : Entries) show(entry, false);
  if (auto* entry = FindEntry(Entries, tag)) show(*entry, true);
}

void UISpriteTagUIReactor::OnTagChanged(const std::string& tag) {
  auto* entry = FindEntry(Entries, tag);
  // Sprites and names pair by index: with three sprites and two names, the third gets the empty
  // one.
  for (size_t i = 0; i < Sprites.size(); ++i)
    if (Sprites[i])
      Sprites[i]->SetSpriteName(entry && i < entry->SpriteNames.size() ? entry->SpriteNames[i] : "");
}

void UIWidgetTintTagUIReactor::OnTagChanged(const std::string& tag) {
  auto* entry = FindEntry(Entries, tag);
  for (size_t i = 0; i < Widgets.size(); ++i)
    if (Widgets[i])
      Widgets[i]->SetTint(entry && i < entry->Colors.size() ? entry->Colors[i] : engine::Color());
}

REGISTER(TagUIController)
REGISTER(SceneObjectActiveTagUIReactor)
REGISTER(UISpriteTagUIReactor)
REGISTER(UIWidgetTintTagUIReactor)

}  // namespace game
