#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// Changes what its template names for a tag. Tags ignore case.
class AbstractTagUIReactor : public engine::Component {
 public:
  virtual void OnTagChanged(const std::string& tag) = 0;
};

// Styles a cell by a word, such as the quality or the race of a unit. What each word changes stands in the
// template; the screen only says: cell->SetCurrentTag("Epic").
class TagUIController final : public engine::Component {
 public:
  std::vector<engine::Ref<AbstractTagUIReactor>> Reactors;
  FIELDS(Component, Reactors)

  const std::string& CurrentTag() const { return m_CurrentTag; }
  void SetCurrentTag(const std::string& tag);

 private:
  std::string m_CurrentTag;
};

// Of all objects that are named, shows those of the tag.
class SceneObjectActiveTagUIReactor final : public AbstractTagUIReactor {
 public:
  struct TagActiveEntry {
    std::string Tag;
    std::vector<engine::Ref<engine::SceneObject>> SceneObjects;
    RECORD(Tag, SceneObjects)
  };
  std::vector<TagActiveEntry> Entries;
  FIELDS(AbstractTagUIReactor, Entries)

  void OnTagChanged(const std::string& tag) override;
};

// Gives each of the sprites a drawing, or none where the tag has none for it.
class UISpriteTagUIReactor final : public AbstractTagUIReactor {
 public:
  struct TagSpriteNameEntry {
    std::string Tag;
    std::vector<std::string> SpriteNames;
    RECORD(Tag, SpriteNames)
  };
  std::vector<engine::Ref<engine::ui::Sprite>> Sprites;
  std::vector<TagSpriteNameEntry> Entries;
  FIELDS(AbstractTagUIReactor, Sprites, Entries)

  void OnTagChanged(const std::string& tag) override;
};

// Tints each of the widgets, with white where the tag has no colour for it.
class UIWidgetTintTagUIReactor final : public AbstractTagUIReactor {
 public:
  struct TagColorsEntry {
    std::string Tag;
    std::vector<engine::Color> Colors;
    RECORD(Tag, Colors)
  };
  std::vector<engine::Ref<engine::ui::Widget>> Widgets;
  std::vector<TagColorsEntry> Entries;
  FIELDS(AbstractTagUIReactor, Widgets, Entries)

  void OnTagChanged(const std::string& tag) override;
};

}  // namespace game
