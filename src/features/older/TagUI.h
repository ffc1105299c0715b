#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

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

}  // namespace game
